import { type FirebaseApp, initializeApp } from '@firebase/app';
import { browserLocalPersistence, indexedDBLocalPersistence, initializeAuth } from '@firebase/auth';
import { getFirestore } from '@firebase/firestore';
import { getFunctions } from '@firebase/functions';
import type { HostedBackend } from '../contract';
import { type Access, firebaseBackend } from './firebaseBackend';

/** As Firebase's console shows it for a web application. */
const configuration = JSON.parse(process.env.EXPO_PUBLIC_FIREBASE ?? '{}');

const access = (app: FirebaseApp): Access => ({
  auth: initializeAuth(app, { persistence: [indexedDBLocalPersistence, browserLocalPersistence] }),
  store: getFirestore(app),
});

const app = initializeApp(configuration);

/** Browsers are told by live documents alone. Firebase takes no crash reports of theirs yet; the operations log does. */
export const backend: HostedBackend = firebaseBackend({
  ...access(app),
  open: async name => access(initializeApp(configuration, name)),
  functions: region => getFunctions(app, region),
  push: null,
  recordError: () => {},
  initializeRemoteConfig: async () => {},
});
