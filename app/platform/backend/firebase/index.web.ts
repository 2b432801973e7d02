import { type FirebaseApp, initializeApp } from '@firebase/app';
import { browserLocalPersistence, indexedDBLocalPersistence, initializeAuth } from '@firebase/auth';
import type { HostedBackend } from '../contract';
import { type Access, firebaseBackend } from './firebaseBackend';

/** As Firebase's console shows it for a web application. */
const configuration = JSON.parse(process.env.EXPO_PUBLIC_FIREBASE ?? '{}');

/** It is larger than all else that the first picture needs. */
const fetchKit = () => import('./laterPackages');

const access = (app: FirebaseApp): Access => ({
  auth: initializeAuth(app, { persistence: [indexedDBLocalPersistence, browserLocalPersistence] }),
  async store() {
    const kit = await fetchKit();
    return { kit, firestore: kit.getFirestore(app) };
  },
});

const app = initializeApp(configuration);

/** Browsers are told by live documents alone. Firebase takes no crash reports of theirs yet; the operations log does. */
export const backend: HostedBackend = firebaseBackend({
  ...access(app),
  open: async name => access(initializeApp(configuration, name)),
  async call(name, region, data) {
    const { getFunctions, httpsCallable } = await fetchKit();
    return httpsCallable(getFunctions(app, region), name)(data);
  },
  push: null,
  recordError: () => {},
  initializeRemoteConfig: async () => {},
});
