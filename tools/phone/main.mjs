import { installPackages, root, run } from '../machine.mjs';

const editors = {
  android: "android in Android Studio, and leave Gradle's version as it is",
  ios: 'ios/App/App.xcodeproj in Xcode',
};
const platform = process.argv[2];
if (!Object.hasOwn(editors, platform)) {
  console.error('Say which: "npm run phone android" or "npm run phone ios".');
  process.exit(1);
}

installPackages();
if (!run('npm', ['run', 'build', '--', '--configuration=production,real-shop'])) process.exit(1);

// These need the packages, which may only just have been installed.
const { tsImport } = await import('tsx/esm/api');
const { generate } = await import('./project.mjs');
const { settings } = await tsImport('../../src/config/settings.real.ts', import.meta.url);

console.log(await generate(platform, settings, root, 'dist/real-shop'));

const warn = (text, isAtFault) => {
  const names = Object.keys(settings).filter((name) => isAtFault(String(settings[name])));
  if (names.length > 0) console.warn(`${text}: ${names.join(', ')}.\n`);
};
const isLocal = (value) => /\blocalhost\b/.test(value);
warn('A phone cannot reach the local shop. These settings still lead there', isLocal);
warn(
  'Phones let no request through that is not encrypted. These settings begin with "http://"',
  (value) => value.startsWith('http://') && !isLocal(value),
);
console.log(`Ready: open ${editors[platform]}.`);
