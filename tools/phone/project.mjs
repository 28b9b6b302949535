import { execFile } from 'node:child_process';
import { copyFileSync, existsSync, writeFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import { promisify } from 'node:util';
import { bin, readJson, root } from '../machine.mjs';
import { prepareAndroid } from './android.mjs';
import { edit } from './files.mjs';
import { prepareIos } from './ios.mjs';

const execute = promisify(execFile);
const { version, dependencies } = readJson(join(root, 'package.json'));

/**
 * The shop's data may hold pictures with an `http:` address. On a phone, the address of the app's page begins with
 * `https:` or `capacitor:`, and such a page loads none of them. With this tag, the page requests them by https. The tag
 * does not stand in `index.html`, because Safari would then also request the local shop by https.
 */
const UPGRADE = '<meta http-equiv="Content-Security-Policy" content="upgrade-insecure-requests">';
/**
 * On an iPhone, a bank's page with a field in small letters enlarges the whole app, and Capacitor leaves nobody a way back.
 * In a browser, customers may enlarge what they like.
 */
const SCALE = ', maximum-scale=1';
const pages = { android: 'app/src/main/assets/public/index.html', ios: 'App/App/public/index.html' };

/**
 * An older web view lacks `structuredClone`, and the app would blame the connection. Huawei's counts its own versions: from
 * 13 on it holds Chromium 99. The page also opens after any other failure, and leads back unless the web view is too old.
 */
const OLD_WEB_VIEW = {
  android: { minWebViewVersion: 98, minHuaweiWebViewVersion: 13 },
  server: { errorPath: 'old-web-view.html' },
};

/** The stores want a number that grows with each release: 1.0.109 is 1000109. */
const buildNumber = version.split('.').reduce((number, part) => number * 1000 + Number(part), 0);

/**
 * Creates the native project in `folder` unless it is there, brings it in line with the settings, and copies the
 * release `build` into it. Resolves to what Capacitor has to say about the plugins.
 */
export async function generate(platform, settings, folder, build = 'dist/app') {
  const webDir = relative(folder, join(root, build, 'browser'));
  const config = capacitorConfig(platform, settings, webDir);
  writeFileSync(join(folder, 'capacitor.config.json'), `${JSON.stringify(config, null, 2)}\n`);

  const project = join(folder, platform);
  if (!existsSync(project)) await capacitor(folder, 'add', platform);
  const prepare = platform === 'ios' ? prepareIos : prepareAndroid;
  await prepare(project, { ...settings, version, buildNumber });
  const report = await capacitor(folder, 'sync', platform);
  const page = join(project, pages[platform]);
  edit(page, [/(?<=<head>)/, UPGRADE], [/(?<=initial-scale=1)/, SCALE]);
  const errorPage = config.server?.errorPath;
  if (errorPage)
    copyFileSync(new URL(`${platform}/${errorPage}`, import.meta.url), join(dirname(page), errorPage));
  return report;
}

function capacitorConfig(platform, settings, webDir) {
  return {
    appId: platform === 'ios' ? settings.iosBundleId : settings.androidPackageId,
    appName: settings.appName,
    webDir,
    // Debug builds would log the arguments of every plugin call, card data included.
    loggingBehavior: 'none',
    ...(platform === 'android' && OLD_WEB_VIEW),
    // Firebase's plugin configures itself when the app starts, and crashes it when its file is missing.
    ...(!settings.pushIosFile && {
      ios: {
        includePlugins: Object.keys(dependencies).filter((name) => name !== '@capacitor-community/fcm'),
      },
    }),
    plugins: {
      CapacitorHttp: { enabled: true },
      PushNotifications: { presentationOptions: ['badge', 'sound', 'alert'] },
      SocialLogin: { logLevel: 1 },
      // No fade, because with one, Android 12 and 13 may end the app if the customer leaves it during the start.
      SplashScreen: { launchAutoHide: false, launchFadeOutDuration: 0 },
      // The start is dark down to the phone's lower edge.
      SystemBars: { style: 'DARK', initialViewportFitValueHint: 'cover' },
    },
  };
}

let node;

async function capacitor(cwd, ...args) {
  const { stdout, stderr } = await execute(await (node ??= newEnoughNode()), [bin('cap'), ...args], { cwd });
  return stdout + stderr;
}

/** Capacitor's command line needs Node.js 22, which npm can fetch. */
async function newEnoughNode() {
  if (parseInt(process.versions.node) >= 22) return process.execPath;
  const { stdout } = await execute('npx', ['-y', '-p', 'node@22', '-c', 'node -p process.execPath']);
  return stdout.trim().split('\n').at(-1);
}
