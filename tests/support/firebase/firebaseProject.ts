/*
 * Starts a document store, a sign-in server and a line in front of the store, and hands out
 * application backends connected to them. Documents travel through the line, while sign-in and
 * function calls go to their server directly. Every application opened is kept in one list, so
 * that closing can delete them all.
 */
import { deleteApp, type FirebaseApp, initializeApp, setLogLevel } from '@firebase/app';
import { connectAuthEmulator, initializeAuth, type Persistence } from '@firebase/auth';
import { connectFirestoreEmulator } from '@firebase/firestore';
import { connectFunctionsEmulator } from '@firebase/functions';
import { type Access, firebaseBackend } from '@/platform/backend/firebase/firebaseBackend';
import * as kit from '@/platform/backend/firebase/laterPackages';
import { openLine } from '../line';
import { openDocumentStore } from './documentStore';
import { openSignIn } from './signIn';

/**
 * The sign-in server gets the same id, because it knows function calls by a path that begins with
 * it.
 */
const projectId = 'demo-tandrel';
setLogLevel('silent');

/** Applications of one process are told apart by a number, which a device that starts again does not keep. */
const nameOf = (key: string) => key.replace(/\d+ /, '');

/** Where Firebase keeps a sign-in over restarts; browsers have a database for that. */
function keptIn(kept: Map<string, unknown>): Persistence {
  // Auth creates the instance itself, so the map reaches it through the closure. A new class for
  // each call keeps devices with different maps apart.
  return class {
    static readonly type = 'LOCAL';
    readonly type = 'LOCAL';
    _isAvailable = async () => true;
    /**
     * A key ending in "0 person" is kept under "person", so the same map still answers when the
     * next start is called "3 person".
     */
    _get = async (key: string) => kept.get(nameOf(key)) ?? null;
    _set = async (key: string, value: unknown) => void kept.set(nameOf(key), value);
    _remove = async (key: string) => void kept.delete(nameOf(key));
    _addListener() {}
    _removeListener() {}
  } as never;
}

/** A Firebase project on this machine, and devices that use it. */
export async function openFirebaseProject() {
  const store = await openDocumentStore();
  const signIn = await openSignIn(projectId);
  const line = await openLine(store.port);
  const apps: FirebaseApp[] = [];

  // Pass the map of an earlier device to start that device again, still signed in; without one,
  // nobody is.
  function device(kept = new Map<string, unknown>()) {
    // Opening "person" below lengthens the list at once, so the next device gets a higher number.
    const start = apps.length;
    const open = (name: string): Access & { app: FirebaseApp } => {
      const app = initializeApp({ projectId, apiKey: 'any' }, `${start} ${name}`);
      apps.push(app);
      const auth = initializeAuth(app, { persistence: keptIn(kept) });
      // Has to follow directly, before Auth sends its first request.
      connectAuthEmulator(auth, signIn.address, { disableWarnings: true });
      const firestore = kit.getFirestore(app);
      connectFirestoreEmulator(firestore, '127.0.0.1', line.port);
      return { app, auth, store: async () => ({ kit, firestore }) };
    };
    const { app, ...access } = open('person');
    return firebaseBackend({
      ...access,
      open: async name => open(name),
      call(name, region, data) {
        const functions = kit.getFunctions(app, region);
        connectFunctionsEmulator(functions, '127.0.0.1', signIn.port);
        return kit.httpsCallable(functions, name)(data);
      },
      push: null,
      recordError: () => {},
      initializeRemoteConfig: async () => {},
    });
  }

  const server = device();
  return {
    device,
    line,
    customToken: signIn.customToken,
    // For 7, the user is "device-7" with the claim deviceId 7.
    deviceKey: (id: number) => signIn.customToken(`device-${id}`, { deviceId: id }),
    write: (path: string, data: object) => server.documents.set(path, { ...data }),
    async close() {
      line.close();
      // Applications go before the servers that they talk to.
      await Promise.all(apps.map(deleteApp));
      store.close();
      await signIn.close();
    },
  };
}
