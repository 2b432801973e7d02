import type { HostedBackend, HostedPush } from '../contract';
import { FirebaseAuth } from './FirebaseAuth';
import { FirebaseDocuments, type Store } from './FirebaseDocuments';
import { withFailures } from './failures';
import { type Auth, signInWithCustomToken } from './packages';

/** One sign-in, and the documents that it opens. */
export interface Access {
  auth: Auth;
  store(): Promise<Store>;
}

/** What devices and browsers set up in different ways. */
interface Project extends Access {
  /** A further sign-in beside that of the person; it lasts under its name. */
  open(name: string): Promise<Access>;
  call(name: string, region: string, data: unknown): Promise<{ data: unknown }>;
  push: HostedPush | null;
  recordError(error: unknown): void;
  initializeRemoteConfig(): Promise<void>;
}

/** The key is good for an hour only. What it opens stays open under its last letters, also over a restart. */
function enterWith(project: Project, key: string) {
  const opened = project.open(`key-${key.slice(-20)}`);
  const enter = async () => {
    const { auth, store } = await opened;
    await auth.authStateReady();
    if (!auth.currentUser) await withFailures('auth', () => signInWithCustomToken(auth, key));
    return store();
  };
  let entering: Promise<Store> | null = null;
  return () => {
    entering ??= enter().catch(failure => {
      entering = null;
      throw failure;
    });
    return entering;
  };
}

/** The hosted backend as a Firebase project offers it. */
export function firebaseBackend(project: Project): HostedBackend {
  const { auth, store, push, recordError, initializeRemoteConfig } = project;
  const byKey = new Map<string, FirebaseDocuments>();
  const documents = new FirebaseDocuments(async () => {
    await auth.authStateReady();
    return store();
  });
  return {
    auth: new FirebaseAuth(auth),
    documents,
    documentsWith: key => {
      const own = byKey.get(key) ?? new FirebaseDocuments(enterWith(project, key));
      byKey.set(key, own);
      return own;
    },
    getDocument: async (collection, id) => (await documents.get(`${collection}/${id}`)).data,
    call: (name, region, data) =>
      withFailures('functions', async () => {
        await auth.authStateReady();
        return (await project.call(name, region, data)).data;
      }),
    push,
    recordError,
    initializeRemoteConfig,
  };
}
