import { cpSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import plist from 'plist';
import { edit, mirror } from './files.mjs';
import { redraw } from './pictures.mjs';

/** The oldest Safari that Angular builds for. */
const OLDEST_IOS = '16.4';
/** iPhones alone; with iPads it is "1,2". Apple lets no later version of an app drop a device. */
const DEVICES = '1';
const FIREBASE_FILE = 'GoogleService-Info.plist';

/** Every step leads to the same result on a fresh project and on one that was prepared before. */
export async function prepareIos(project, app) {
  const sources = join(project, 'App/App');
  const xcodeProject = join(project, 'App/App.xcodeproj/project.pbxproj');

  cpSync(new URL('ios', import.meta.url), sources, { recursive: true });
  edit(join(sources, 'Base.lproj/Main.storyboard'), [
    /customClass="\w+" customModule="\w+"/,
    'customClass="AppViewController" customModule="App"',
  ]);
  writeInfo(join(sources, 'Info.plist'), app);

  edit(
    xcodeProject,
    [/IPHONEOS_DEPLOYMENT_TARGET = .*;/g, `IPHONEOS_DEPLOYMENT_TARGET = ${OLDEST_IOS};`],
    [/PRODUCT_BUNDLE_IDENTIFIER = .*;/g, `PRODUCT_BUNDLE_IDENTIFIER = ${app.iosBundleId};`],
    [/MARKETING_VERSION = .*;/g, `MARKETING_VERSION = ${app.version};`],
    [/CURRENT_PROJECT_VERSION = .*;/g, `CURRENT_PROJECT_VERSION = ${app.buildNumber};`],
    [/TARGETED_DEVICE_FAMILY = .*;/g, `TARGETED_DEVICE_FAMILY = "${DEVICES}";`],
    [
      /APPICON_NAME = AppIcon;(\s*CODE_SIGN_ENTITLEMENTS = .*;)?/g,
      'APPICON_NAME = AppIcon;\n\t\t\t\tCODE_SIGN_ENTITLEMENTS = App/App.entitlements;',
    ],
  );
  mirror(app.pushIosFile, join(sources, FIREBASE_FILE));
  listResource(xcodeProject, FIREBASE_FILE, 'F1BA', Boolean(app.pushIosFile));
  listResource(xcodeProject, 'PrivacyInfo.xcprivacy', 'F1BB');
  listResource(xcodeProject, 'Localizable.strings', 'F1BC');

  await redraw(sources, /AppIcon.*\.png$/, { share: 0.72 });
  await redraw(sources, /Splash\.imageset.*\.png$/, { share: 0.14 });
}

function writeInfo(file, { appName, facebookAppId, facebookClientToken, googleIosClientId }) {
  const hasFacebook = facebookAppId && facebookClientToken;
  // The addresses under which the two sign-ins return to the app.
  const schemes = [hasFacebook && `fb${facebookAppId}`, googleIosClientId.split('.').reverse().join('.')];
  const info = {
    ...plist.parse(readFileSync(file, 'utf8')),
    CFBundleDisplayName: appName,
    CFBundleDevelopmentRegion: 'es',
    CFBundleURLTypes: schemes.filter(Boolean).map((scheme) => ({ CFBundleURLSchemes: [scheme] })),
    LSApplicationQueriesSchemes: ['whatsapp', 'mailto', 'fbapi', 'fbauth2', 'fb-messenger-share-api'],
    // Both hold while the app is launched; from then on it sets them itself.
    UIStatusBarStyle: 'UIStatusBarStyleLightContent',
    UISupportedInterfaceOrientations: ['UIInterfaceOrientationPortrait'],
    NSCameraUsageDescription: `${appName} usa la cámara para tu foto de perfil y las fotos de una devolución.`,
    NSPhotoLibraryUsageDescription: `${appName} usa las fotos que elijas para tu perfil o para una devolución.`,
    NSPhotoLibraryAddUsageDescription: `${appName} guarda en tus fotos las imágenes que decidas conservar.`,
    // Only the sign-in with Facebook asks this.
    NSUserTrackingUsageDescription: `Facebook usa estos datos para su publicidad, y solo así te deja entrar a ${appName} con tu cuenta.`,
  };
  const facebook = {
    FacebookAppID: facebookAppId,
    FacebookClientToken: facebookClientToken,
    FacebookDisplayName: appName,
  };
  if (hasFacebook) Object.assign(info, facebook);
  else Object.keys(facebook).forEach((key) => delete info[key]);
  writeFileSync(file, `${plist.build(info)}\n`);
}

/** Xcode bundles only what its project lists. Each line about "config.xml" gets a twin, under ids that begin with `id`. */
function listResource(xcodeProject, file, id, isWanted = true) {
  const type = file.endsWith('.strings') ? 'text.plist.strings' : 'text.plist.xml';
  const twin = (line) =>
    line
      .replace(/\b[0-9A-F]{4}(?=[0-9A-F]{20}\b)/g, id)
      .replace('text.xml; path = config.xml', `${type}; path = "${file}"`)
      .replaceAll('config.xml', file);
  const lines = readFileSync(xcodeProject, 'utf8')
    .split('\n')
    .filter((line) => !line.includes(file))
    .flatMap((line) => (isWanted && line.includes('config.xml') ? [line, twin(line)] : [line]));
  writeFileSync(xcodeProject, lines.join('\n'));
}
