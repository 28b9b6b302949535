import { installPackages, root, run } from '../machine.mjs';
import { addressFaults } from './addresses.mjs';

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
const settingsIn = async (file) => (await tsImport(`../../src/config/${file}.ts`, import.meta.url)).settings;
const settings = await settingsIn('settings.real');

console.log(await generate(platform, settings, root, 'dist/real-shop'));

const faults = Object.entries(addressFaults(settings, await settingsIn('settings.local'))).filter(
  ([, names]) => names.length > 0,
);
for (const [fault, names] of faults) console.warn(`${fault}: ${names.join(', ')}.\n`);
if (faults.length > 0)
  console.warn('The app will not work until these settings are right in src/config/settings.real.ts.\n');
console.log(`The project has been generated. Open ${editors[platform]}.`);
