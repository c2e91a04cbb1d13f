import { cpSync, mkdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { join, resolve } from 'node:path';

import { expo } from './tool';

// Without these a ride ends when the phone goes into the pocket.
const PERMISSIONS = [
  'ACCESS_FINE_LOCATION',
  'ACCESS_BACKGROUND_LOCATION',
  'FOREGROUND_SERVICE',
  'FOREGROUND_SERVICE_LOCATION',
  'CAMERA',
  'READ_CONTACTS',
  'REQUEST_IGNORE_BATTERY_OPTIMIZATIONS',
];
const ENTRIES = [
  ['links of the app', /android:scheme="ostra"/],
  [
    'tracks shared into the app',
    /android\.intent\.action\.SEND"[^]*?android:mimeType="application\/gpx\+xml"/,
  ],
  ['the icon of notifications', /default_notification_icon/],
  ['verified links of the site', /android:autoVerify="true"[^]*?android:pathPrefix="\/e\/"/],
  ['the ban on clear text', /android:usesCleartextTraffic="false"/],
  ['the removal of SYSTEM_ALERT_WINDOW', /SYSTEM_ALERT_WINDOW" tools:node="remove"/],
  ['the removal of WRITE_CONTACTS', /WRITE_CONTACTS" tools:node="remove"/],
  // The system's picker needs no permission, and the app only adds to the gallery.
  ['doing without READ_MEDIA_IMAGES and READ_MEDIA_VIDEO', /^(?![^]*READ_MEDIA_(IMAGES|VIDEO))/],
] as const;

/** Generates the Android project beside this one and looks at its manifest. Names what is missing. */
export async function checkAndroidProject(): Promise<string[]> {
  const copy = resolve('.cache/android');
  rmSync(copy, { recursive: true, force: true });
  mkdirSync(copy, { recursive: true });
  for (const name of [
    'package.json',
    'app.json',
    'app.config.js',
    'assets',
    'index.ts',
    'tsconfig.json',
    'babel.config.js',
  ]) {
    cpSync(name, join(copy, name), { recursive: true });
  }
  symlinkSync(resolve('node_modules'), join(copy, 'node_modules'));
  await expo(['prebuild', '--platform', 'android', '--no-install'], {
    cwd: copy,
    env: { EXPO_PUBLIC_LOCAL_SERVER: '' },
  });
  const manifest = readFileSync(join(copy, 'android/app/src/main/AndroidManifest.xml'), 'utf8');
  rmSync(copy, { recursive: true, force: true });
  return [
    ...PERMISSIONS.filter((name) => !manifest.includes(`android.permission.${name}"`)),
    ...ENTRIES.filter(([, form]) => !form.test(manifest)).map(([name]) => name),
  ];
}
