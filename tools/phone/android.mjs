import { copyFileSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from '../machine.mjs';
import { edit, mirror } from './files.mjs';
import { BACKGROUND, redraw } from './pictures.mjs';

/** All the places in which Android keeps an app's data. None includes another. */
const inside = ['root', 'file', 'database', 'sharedpref'];
const places = [...inside, ...inside.map((place) => `device_${place}`), 'external'];
const excluded = places.map((place) => `    <exclude domain="${place}" path="." />\n`).join('');
const EXTRACT_NOTHING = `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
  <cloud-backup>
${excluded}  </cloud-backup>
  <device-transfer>
${excluded}  </device-transfer>
</data-extraction-rules>
`;

/** Facebook's SDK brings these along. The Play Store refuses an app that has them and declares no advertising. */
const ADVERTISING = [
  'com.google.android.gms.permission.AD_ID',
  'android.permission.ACCESS_ADSERVICES_AD_ID',
  'android.permission.ACCESS_ADSERVICES_ATTRIBUTION',
  'android.permission.ACCESS_ADSERVICES_CUSTOM_AUDIENCE',
  'android.permission.ACCESS_ADSERVICES_TOPICS',
];

/** Every step leads to the same result on a fresh project and on one that was prepared before. */
export async function prepareAndroid(project, app) {
  const main = join(project, 'app/src/main');
  const res = join(main, 'res');

  edit(
    join(project, 'app/build.gradle'),
    [/applicationId ".*"/, `applicationId "${app.androidPackageId}"`],
    [/versionCode \d+/, `versionCode ${app.buildNumber}`],
    [/versionName ".*"/, `versionName "${app.version}"`],
  );
  // Sign-in and app events each bring a part of Facebook's SDK, and the parts have to be of one version.
  edit(join(project, 'variables.gradle'), [
    /ext \{(\s*facebookSdkVersion = .*)?/,
    `ext {\n    facebookSdkVersion = '${facebookLoginVersion()}'`,
  ]);
  mirror(app.pushAndroidFile, join(project, 'app/google-services.json'));
  // Android Studio's own Java is too new for the project's Gradle. With this file, Gradle downloads Java 21, which the
  // plugins need, and runs on that.
  copyFileSync(source('gradle-daemon-jvm.properties'), join(project, 'gradle/gradle-daemon-jvm.properties'));

  edit(
    join(main, 'AndroidManifest.xml'),
    // A backup would copy the session and the stored charges to another phone. From Android 12 on,
    // `allowBackup="false"` does not prevent a direct transfer to a new phone. Only `dataExtractionRules` does.
    [
      /android:allowBackup="\w+"(\s*android:dataExtractionRules=".*")?/,
      'android:allowBackup="false"\n        android:dataExtractionRules="@xml/data_extraction_rules"',
    ],
    [
      /(\s*<meta-data android:name=.*)*\s*<\/application>/,
      `
        <meta-data android:name="com.google.firebase.messaging.default_notification_icon" android:resource="@drawable/ic_notification" />
        <meta-data android:name="com.facebook.sdk.ApplicationId" android:value="@string/facebook_app_id" />
        <meta-data android:name="com.facebook.sdk.ClientToken" android:value="@string/facebook_client_token" />
    </application>`,
    ],
    // Without these two, the app restarts when the customer makes the phone's letters larger or bolder.
    [
      /android:configChanges="(fontScale\|fontWeightAdjustment\|)?/,
      'android:configChanges="fontScale|fontWeightAdjustment|',
    ],
    // The app locks it too, but only once it runs: a phone on its side would show the start like that.
    [
      /android:launchMode="singleTask"(\s*android:screenOrientation=".*")?/,
      'android:launchMode="singleTask"\n            android:screenOrientation="portrait"',
    ],
    [
      /<manifest [^>]*>/,
      `<manifest xmlns:android="http://schemas.android.com/apk/res/android"
    xmlns:tools="http://schemas.android.com/tools">`,
    ],
    [
      /(\s*<uses-permission .* tools:node="remove" \/>)*\s*<\/manifest>/,
      `${app.facebookAppId ? '' : without(ADVERTISING)}\n</manifest>`,
    ],
  );
  copyFileSync(source('ic_notification.xml'), join(res, 'drawable/ic_notification.xml'));
  // The package stays the one that the project was created with.
  const activity = readdirSync(main, { recursive: true }).find((path) => path.endsWith('MainActivity.java'));
  edit(join(main, activity), [/(?<=^package .*;\n)[^]*/, readFileSync(source('MainActivity.java'), 'utf8')]);
  writeFileSync(join(res, 'xml/data_extraction_rules.xml'), EXTRACT_NOTHING);
  writeStrings(join(res, 'values/strings.xml'), {
    app_name: app.appName,
    title_activity_main: app.appName,
    package_name: app.androidPackageId,
    custom_url_scheme: app.androidPackageId,
    facebook_app_id: app.facebookAppId,
    facebook_client_token: app.facebookClientToken,
  });

  edit(join(res, 'values/ic_launcher_background.xml'), [/#\w{6}/, BACKGROUND]);
  edit(join(res, 'values/styles.xml'), [
    /parent="Theme\.SplashScreen">(\s*<item name="windowSplashScreen.*)*/,
    `parent="Theme.SplashScreen">
        <item name="windowSplashScreenBackground">@color/ic_launcher_background</item>
        <item name="windowSplashScreenAnimatedIcon">@mipmap/ic_launcher_foreground</item>`,
  ]);
  await redraw(res, /ic_launcher\.png$/, { share: 0.76, radius: 0.2 });
  await redraw(res, /ic_launcher_round\.png$/, { share: 0.72, radius: 0.5 });
  // The launcher shows only the middle two thirds of this one.
  await redraw(res, /ic_launcher_foreground\.png$/, { share: 0.48, radius: null });
  await redraw(res, /splash\.png$/, { share: 0.16 });
}

const source = (name) => new URL(`android/${name}`, import.meta.url);

const without = (permissions) =>
  permissions.map((name) => `\n    <uses-permission android:name="${name}" tools:node="remove" />`).join('');

function facebookLoginVersion() {
  const gradle = readFileSync(join(root, 'node_modules/@capgo/capacitor-social-login/android/build.gradle'));
  return /facebook-login:([\d.]+)/.exec(gradle)[1];
}

function writeStrings(file, strings) {
  const escaped = (text) =>
    text
      .replaceAll('&', '&amp;')
      .replaceAll('<', '&lt;')
      .replace(/['"\\@?]/g, '\\$&');
  const lines = Object.entries(strings).map(
    ([name, text]) => `    <string name="${name}">${escaped(text)}</string>`,
  );
  writeFileSync(
    file,
    ['<?xml version="1.0" encoding="utf-8"?>', '<resources>', ...lines, '</resources>\n'].join('\n'),
  );
}
