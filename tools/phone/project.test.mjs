/*
 * Generates real Android and iOS projects in a temporary folder from the finished release build,
 * and inspects the files that come out. For each platform, `describeProject` calls `generate` with
 * `bare` and then with `full`, so the tests look at a project that was updated in place. Its last
 * test returns to `bare` and compares the texts with those saved after the first call, so the
 * order of the tests matters. No native code is compiled: the Java and Swift are searched as text,
 * together with the Capacitor sources that they rely on.
 */
import {
  copyFileSync,
  existsSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  realpathSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { JSDOM } from 'jsdom';
import plist from 'plist';
import sharp from 'sharp';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { settings } from '../../src/config/settings';
import { readJson, root } from '../machine.mjs';
import { generate } from './project.mjs';

// These tests take the release build as it is: run "npm run build" first.

const FCM = '@capacitor-community/fcm';
const TIME_LIMIT_MS = 300_000;

/**
 * Only dependencies whose own package.json has a `capacitor` entry count as plugins. They keep the
 * order of package.json, and the tests compare the generated lists in that order.
 */
const plugins = Object.keys(readJson('package.json').dependencies).filter(
  (name) => readJson(`node_modules/${name}/package.json`).capacitor,
);

// On a Mac, the folder for such files is a link.
const folder = realpathSync(mkdtempSync(join(tmpdir(), 'phone-')));
/**
 * Paths given to `read` start in the temporary folder, while a plain `readFileSync` in these tests
 * reads from the repository.
 */
const read = (path) => readFileSync(join(folder, path), 'utf8');
/**
 * Parsed as XML, names such as `android:name` keep their prefix, and a file that is not
 * well-formed throws.
 */
const xml = (path) => new JSDOM(read(path), { contentType: 'text/xml' }).window.document;

const bare = {
  ...settings,
  facebookAppId: '',
  facebookClientToken: '',
  googleIosClientId: '',
  pushAndroidFile: '',
  pushIosFile: '',
};
/**
 * The apostrophe and the ampersand in the name show whether it is escaped for each file format.
 * Both push files are the same dummy, which is only copied, so its text can be looked for later.
 */
const full = {
  ...settings,
  appName: "Tico's & Co",
  androidPackageId: 'cr.tico.android',
  iosBundleId: 'cr.tico.ios',
  facebookAppId: '1234',
  facebookClientToken: 'abcd',
  googleIosClientId: '56-ef.apps.googleusercontent.com',
  pushAndroidFile: join(folder, 'firebase'),
  pushIosFile: join(folder, 'firebase'),
};

// This hook runs before those inside `describeProject`, so the folder is ready when `generate`
// starts Capacitor in it.
beforeAll(() => {
  copyFileSync('package.json', join(folder, 'package.json'));
  symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'));
  writeFileSync(join(folder, 'firebase'), 'sender');
});
// Removing the folder deletes the link to `node_modules`, not the packages behind it.
afterAll(() => rmSync(folder, { recursive: true }));

/**
 * Maps each text file's path to its content, so that one comparison notices files that were added,
 * removed or changed. Pictures are left out.
 */
const textsOf = (platform) =>
  Object.fromEntries(
    readdirSync(join(folder, platform), { recursive: true })
      .filter((path) => /\.(xml|gradle|properties|plist|pbxproj|storyboard|swift|json)$/.test(path))
      .map((path) => [path, read(join(platform, path))]),
  );

/** In the app's blue, with the logo's white in it. */
async function expectOwnPicture(path) {
  const picture = sharp(join(folder, path));
  const { dominant, channels } = await picture.stats();
  // sharp sorts each channel into 16 steps and reports the middle of the fullest one. The
  // background #002856 is 0, 40, 86: 0 falls in 0 to 15 and gives 8, 40 falls in 32 to 47 and
  // gives 40, and 86 falls in 80 to 95 and gives 88.
  expect(dominant, path).toEqual({ r: 8, g: 40, b: 88 });
  // The background has no red at all, so a red of 255 can only come from the logo.
  expect(channels[0].max, path).toBe(255);
}

function expectBuildAndConfig(assets) {
  const upgrade = '<meta http-equiv="Content-Security-Policy" content="upgrade-insecure-requests">';
  // Without the tag, `after` is undefined and spoils the comparison below. With the tag twice, a
  // third part is lost, and the comparison fails as well.
  const [before, after] = read(`${assets}/public/index.html`).split(upgrade);
  const page = readFileSync('dist/app/browser/index.html', 'utf8');
  const scale = 'width=device-width, initial-scale=1';
  expect(before + after).toBe(page.replace(scale, `${scale}, maximum-scale=1`));
  // `replace` leaves the page as it is when it does not find the text, so the comparison above
  // could then pass without any limit on the scale.
  expect(page).toContain(scale);
  // What is asked for earlier would not be upgraded.
  expect(before).toMatch(/<head>$/);
  expect(read(`${assets}/public/3rdpartylicenses.txt`)).toContain('Package: @ionic/core');
  expect(JSON.parse(read(`${assets}/capacitor.config.json`))).toMatchObject({
    loggingBehavior: 'none',
    plugins: { CapacitorHttp: { enabled: true } },
  });
}

/** Generates the project without the optional settings, then again with all of them; the last test goes back. */
function describeProject(platform, tests, expectOff) {
  describe(platform, { timeout: TIME_LIMIT_MS }, () => {
    let first;
    // The time limit of `describe` covers only its tests, so the hook needs its own.
    beforeAll(async () => {
      await generate(platform, bare, folder);
      // Has to be taken between the two calls, because the second one changes the same project.
      first = textsOf(platform);
      await generate(platform, full, folder);
    }, TIME_LIMIT_MS);

    tests();

    // Must stay last: it takes away the full settings that the tests above look for.
    it('keeps nothing of settings that are taken back, and nothing twice', async () => {
      await generate(platform, bare, folder);
      expect(textsOf(platform)).toEqual(first);
      // Equal texts alone would not notice something that was wrongly there from the first call
      // on.
      expectOff();
    });
  });
}

const main = 'android/app/src/main';
/**
 * An entry with `tools:node="remove"` makes Android's build drop a permission that a library
 * brings along.
 */
const removedPermissions = () =>
  [...xml(`${main}/AndroidManifest.xml`).querySelectorAll('uses-permission')]
    .filter((entry) => entry.getAttribute('tools:node') === 'remove')
    .map((entry) => entry.getAttribute('android:name'));
const androidPlugins = () => JSON.parse(read(`${main}/assets/capacitor.plugins.json`)).map(({ pkg }) => pkg);

describeProject(
  'android',
  () => {
    it('has the build, the configuration and every plugin', () => {
      expectBuildAndConfig(`${main}/assets`);
      // The iOS checks filter this name out of the list, which would prove nothing if it were not
      // in there.
      expect(plugins).toContain(FCM);
      expect(androidPlugins()).toEqual(plugins);
      const { errorPath } = JSON.parse(read(`${main}/assets/capacitor.config.json`)).server;
      expect(read(`${main}/assets/public/${errorPath}`)).toContain('actualiza');
    });

    it('has the names, keys and permissions of the settings in its manifest and build files', () => {
      const application = xml(`${main}/AndroidManifest.xml`).querySelector('application');
      const strings = xml(`${main}/res/values/strings.xml`);
      const text = (reference) =>
        strings.querySelector(`[name="${reference.replace('@string/', '')}"]`).textContent;
      // Takes the attribute values by position, name first, and expects the icon's entry before
      // those of Facebook.
      const [icon, ...facebook] = [...application.children]
        .filter(({ tagName }) => tagName === 'meta-data')
        .map((entry) => [...entry.attributes].map(({ value }) => value));

      expect(application.getAttribute('android:allowBackup')).toBe('false');
      expect(application.getAttribute('android:dataExtractionRules')).toBe('@xml/data_extraction_rules');
      // Android's string resources need a backslash before an apostrophe. The ampersand is already
      // unescaped by the XML parser.
      expect(text(application.getAttribute('android:label'))).toBe("Tico\\'s & Co");
      // Android restarts an activity on any change that is not listed here, and the page in it
      // would start over.
      expect(application.querySelector('activity').getAttribute('android:configChanges').split('|')).toEqual(
        expect.arrayContaining(['density', 'fontScale', 'fontWeightAdjustment']),
      );
      expect(icon[1]).toBe('@drawable/ic_notification');
      expect(existsSync(join(folder, main, 'res/drawable/ic_notification.xml'))).toBe(true);
      expect(facebook.map(([name, value]) => [name, text(value)])).toEqual([
        ['com.facebook.sdk.ApplicationId', '1234'],
        ['com.facebook.sdk.ClientToken', 'abcd'],
      ]);
      expect(removedPermissions()).toEqual([]);
      expect(read('android/app/build.gradle')).toContain('applicationId "cr.tico.android"');
      expect(read('android/app/google-services.json')).toBe('sender');
    });

    it('has Gradle run on the Java that its plugins ask for', () => {
      const daemon = read('android/gradle/gradle-daemon-jvm.properties');
      const sources = plugins.map((name) =>
        readFileSync(`node_modules/${name}/android/build.gradle`, 'utf8'),
      );
      // Every version found must match the one in the properties, so plugins that ask for
      // different ones fail here. For example, `jvmToolchain(21)` wants the line
      // `toolchainVersion=21`.
      for (const [, version] of sources.join('').matchAll(/jvmToolchain\((\d+)\)/g))
        expect(daemon).toMatch(new RegExp(`^toolchainVersion=${version}$`, 'm'));
    });

    it('keeps its data out of backups and of transfers to another phone', () => {
      const rules = xml(`${main}/res/xml/data_extraction_rules.xml`);
      const kept = (section) =>
        [...rules.querySelectorAll(`${section} > exclude[path="."]`)].map((rule) =>
          rule.getAttribute('domain'),
        );
      const stores = ['root', 'file', 'database', 'sharedpref', 'external'];
      expect(kept('cloud-backup')).toEqual(expect.arrayContaining(stores));
      expect(kept('device-transfer')).toEqual(expect.arrayContaining(stores));
    });

    it("starts the page again after Android has ended it, and replaces Capacitor's cookie manager", () => {
      const activity = readdirSync(join(folder, main), { recursive: true }).find((path) =>
        path.endsWith('MainActivity.java'),
      );
      const text = read(join(main, activity));
      // `[^}]*` keeps `recreate()` in the same block as the handler, and the rest demands that the
      // listener is added before `super.onCreate`.
      expect(text).toMatch(
        /addWebViewListener\([^]*onRenderProcessGone\([^}]*recreate\(\)[^]*super\.onCreate\(/,
      );
      // The default cookie handler is one for the whole process and the last call wins, so ours
      // has to follow `super.load()`.
      expect(text).toMatch(/super\.load\(\)[^}]*setDefault\(new CookieManager\(\)\)/);

      // Nothing compiles the Java here either: Capacitor's has to be set by the time that its `load` ends.
      const source = (name) =>
        readFileSync(
          `node_modules/@capacitor/android/capacitor/src/main/java/com/getcapacitor/${name}.java`,
          'utf8',
        );
      const cookies = source('plugin/CapacitorCookies');
      expect(source('BridgeActivity')).toMatch(/protected void load\(\) {[^}]*\.create\(\)/);
      expect(cookies).toMatch(/void load\(\) {[^}]*CookieHandler\.setDefault/);
      // The name that the activity removes, quotes included, must still occur in Capacitor's
      // plugin, or the removal would hit nothing.
      expect(cookies).toContain(/removeJavascriptInterface\(("\w+")\)/.exec(text)[1]);
    });

    it('shows the icon and the splash', async () => {
      await expectOwnPicture(`${main}/res/mipmap-xxxhdpi/ic_launcher.png`);
      await expectOwnPicture(`${main}/res/drawable-port-xhdpi/splash.png`);
      expect(
        xml(`${main}/res/values/styles.xml`).querySelector('[name="windowSplashScreenBackground"]'),
      ).toBeTruthy();
    });
  },
  () => {
    // Unlike on iOS, the Firebase plugin stays without its file, because `capacitorConfig` sets
    // `includePlugins` for iOS only.
    expect(androidPlugins()).toEqual(plugins);
    // The call with `full` put this file there, so it has to be deleted, not just left uncopied.
    expect(existsSync(join(folder, 'android/app/google-services.json'))).toBe(false);
    expect(removedPermissions()).toContain('com.google.android.gms.permission.AD_ID');
  },
);

const app = 'ios/App/App';
const xcodeProject = () => read('ios/App/App.xcodeproj/project.pbxproj');
const iosPlugins = () =>
  [...read('ios/App/CapApp-SPM/Package.swift').matchAll(/node_modules\/(.*)"/g)].map(([, name]) => name);

describeProject(
  'ios',
  () => {
    it('has the build, the configuration and every plugin', () => {
      expectBuildAndConfig(app);
      expect(iosPlugins()).toEqual(plugins);
      expect(JSON.parse(read(`${app}/capacitor.config.json`)).packageClassList).toHaveLength(plugins.length);
    });

    it('has the names and keys of the settings in Info.plist and in the Xcode project', () => {
      const usage = expect.stringContaining(full.appName);
      // `toMatchObject` still compares the length of arrays, so a URL scheme added twice would
      // fail. Google's is the client id turned round: `56-ef.apps.googleusercontent.com` becomes
      // `com.googleusercontent.apps.56-ef`.
      expect(plist.parse(read(`${app}/Info.plist`))).toMatchObject({
        CFBundleDisplayName: full.appName,
        CFBundleURLTypes: [
          { CFBundleURLSchemes: ['fb1234'] },
          { CFBundleURLSchemes: ['com.googleusercontent.apps.56-ef'] },
        ],
        LSApplicationQueriesSchemes: expect.arrayContaining(['whatsapp', 'fbapi']),
        NSCameraUsageDescription: usage,
        NSPhotoLibraryUsageDescription: usage,
        NSPhotoLibraryAddUsageDescription: usage,
        NSUserTrackingUsageDescription: usage,
        FacebookAppID: '1234',
        FacebookClientToken: 'abcd',
      });
      expect(Object.keys(plist.parse(read(`${app}/App.entitlements`)))).toEqual([
        'aps-environment',
        'com.apple.developer.applesignin',
      ]);

      // Collects every occurrence of a setting. The exact counts below show that no build
      // configuration kept another value and that none was added twice.
      const values = (name) =>
        [...xcodeProject().matchAll(new RegExp(`${name} = (.*);`, 'g'))].map(([, value]) => value);
      expect(values('IPHONEOS_DEPLOYMENT_TARGET')).toEqual(Array(4).fill('16.4'));
      expect(values('PRODUCT_BUNDLE_IDENTIFIER')).toEqual(Array(2).fill('cr.tico.ios'));
      expect(values('CODE_SIGN_ENTITLEMENTS')).toEqual(Array(2).fill('App/App.entitlements'));
      expect(values('TARGETED_DEVICE_FAMILY')).toEqual(Array(2).fill('"1"'));
      // The comma at the end picks the entry in the list of resources to bundle; the definition of
      // the same file goes on with an equals sign.
      for (const file of ['GoogleService-Info.plist', 'PrivacyInfo.xcprivacy', 'Localizable.strings'])
        expect(xcodeProject()).toContain(`/* ${file} in Resources */,`);
      expect(read(`${app}/GoogleService-Info.plist`)).toBe('sender');
      expect(plist.parse(read(`${app}/PrivacyInfo.xcprivacy`)).NSPrivacyAccessedAPITypes).toHaveLength(2);
    });

    it('shows the icon and the splash', async () => {
      const icon = `${app}/Assets.xcassets/AppIcon.appiconset/AppIcon-512@2x.png`;
      await expectOwnPicture(icon);
      await expectOwnPicture(`${app}/Assets.xcassets/Splash.imageset/splash-2732x2732.png`);
      expect(await sharp(join(folder, icon)).metadata()).toMatchObject({ width: 1024, hasAlpha: false });
    });

    it("lets only the app's own page call plugins, not a page in a frame, and answers no page's `prompt()`", () => {
      expect(read(`${app}/SceneDelegate.swift`)).toContain('guard message.frameInfo.isMainFrame');
      // The storyboard decides which controller class is created, so without this name the app's
      // own class would not be used.
      expect(read(`${app}/Base.lproj/Main.storyboard`)).toContain('customClass="AppViewController"');

      // Nothing compiles the Swift here, so an update of Capacitor has to be noticed this way.
      const source = (name) =>
        readFileSync(`node_modules/@capacitor/ios/Capacitor/Capacitor/${name}.swift`, 'utf8');
      expect(source('WebViewDelegationHandler')).toContain('handlerName = "bridge"');
      expect(source('CAPBridgeViewController')).toContain('navigationDelegate = delegationHandler');
      expect(source('CAPBridgeViewController')).toContain('open func capacitorDidLoad()');
      // The web view has to be prepared before the `capacitorDidLoad` hook is called.
      expect(source('CAPBridgeViewController')).toMatch(/ prepareWebView\([^]* capacitorDidLoad\(\)/);
    });
  },
  () => {
    expect(iosPlugins()).toEqual(plugins.filter((name) => name !== FCM));
    // Xcode stops a build when a listed resource is missing, so the reference has to go along with
    // the file.
    expect(xcodeProject()).not.toContain('GoogleService-Info');
    expect(read(`${app}/Info.plist`)).not.toContain('FacebookAppID');
  },
);
