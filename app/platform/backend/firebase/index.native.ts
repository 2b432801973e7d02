/*
 * Gives the shared Firebase backend what it needs from the native packages: sign-in, documents,
 * callable functions, push, crash reports and remote configuration. The default app serves the
 * backend itself, while `open` gives the same kind of access to an app with another name. Both
 * pass through `access`, so neither keeps documents on disk.
 */
import { type FirebaseApp, getApp, getApps, initializeApp } from '@react-native-firebase/app';
import { getAuth } from '@react-native-firebase/auth';
import { getCrashlytics, recordError } from '@react-native-firebase/crashlytics';
import { fetchAndActivate, getRemoteConfig } from '@react-native-firebase/remote-config';
import type { HostedBackend } from '../contract';
import { type Access, firebaseBackend } from './firebaseBackend';
import * as kit from './laterPackages';
import { push } from './push';

/** Nothing that people share stays on the disk of a device. */
function access(app: FirebaseApp): Access {
  const firestore = kit.initializeFirestore(app, { persistence: false });
  return { auth: getAuth(app), store: async () => ({ kit, firestore }) };
}

/** It is described by the file that was built into the application. */
const app = getApp();

async function open(name: string) {
  // Both fields are taken out and put back with a default, so that `initializeApp` gets a string
  // for each even where the options lack them.
  const { databaseURL = '', storageBucket = '', ...options } = app.options;
  // An app already opened under this name is used again, since initializing the same name twice
  // fails.
  const known = getApps().find(one => one.name === name);
  return access(known ?? (await initializeApp({ ...options, databaseURL, storageBucket }, name)));
}

export const backend: HostedBackend = firebaseBackend({
  ...access(app),
  open,
  call: (name, region, data) => kit.httpsCallable(kit.getFunctions(app, region), name)(data),
  push,
  // Crashlytics wants an `Error`, so anything else that was thrown, such as a plain text, is
  // wrapped first.
  recordError: error => recordError(getCrashlytics(), error instanceof Error ? error : new Error(String(error))),
  initializeRemoteConfig: async () => void (await fetchAndActivate(getRemoteConfig())),
});
