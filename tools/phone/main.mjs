import { installPackages, root, run } from '../machine.mjs';

const editors = { android: 'android in Android Studio', ios: 'ios/App/App.xcodeproj in Xcode' };
const platform = process.argv[2];
if (!Object.hasOwn(editors, platform)) {
  console.error('Say which: "npm run phone android" or "npm run phone ios".');
  process.exit(1);
}

installPackages();
if (!run('npm', ['run', 'build'])) process.exit(1);

// These need the packages, which may only just have been installed.
const { tsImport } = await import('tsx/esm/api');
const { generate } = await import('./project.mjs');
const { settings } = await tsImport('../../src/config/settings.ts', import.meta.url);

console.log(await generate(platform, settings, root));

const local = Object.keys(settings).filter((name) => /\blocalhost\b/.test(settings[name]));
if (local.length > 0) {
  console.warn(
    `A phone cannot reach the local shop. These settings still lead there: ${local.join(', ')}.\n`,
  );
}
console.log(`Ready: open ${editors[platform]}.`);
