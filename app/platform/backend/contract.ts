/**
 * The hosted backend: sign-in, documents that devices share, callable functions and crash reports.
 * Everything the application knows of it is in this file. Local cloud and Firebase pass `cloud/backend/contract.test.ts`.
 */
export interface HostedBackend {
  auth: HostedAuth;
  documents: HostedDocuments;
  /** The documents that a device may read by a key of its own, whoever is signed in there. */
  documentsWith(key: string): HostedDocuments;
  getDocument(collection: string, id: string): Promise<Fields | null>;
  /** Calls a function of the backend; rejects with a `HostedFailure`. */
  call(name: string, region: string, data: unknown): Promise<unknown>;
  /** Null where no service is connected that would send any. */
  push: HostedPush | null;
  recordError(error: unknown): void;
  initializeRemoteConfig(): Promise<void>;
}

/** Messages that reach a device while the application is closed. */
export interface HostedPush {
  permission(): Promise<PushPermission>;
  /** The system asks the person, unless she has answered before. */
  requestPermission(): Promise<PushPermission>;
  token(): Promise<string | null>;
  /** Delivers what comes while the application is open, and what has opened it, until the returned function is called. */
  listen(onMessage: (data: Record<string, string>) => void): () => void;
}
export type PushPermission = 'authorized' | 'provisional' | 'denied' | 'undetermined';

/** What every operation rejects with: `auth/…` for sign-in, `documents/…` and `functions/…` for the others. */
export interface HostedFailure extends Error {
  code: string;
}

export type ProviderId = 'password' | 'google' | 'facebook' | 'apple';

/** Proof of one identity; opaque, and never written anywhere. */
export interface Credential {
  readonly providerId: string;
}

export interface HostedUser {
  uid: string;
  email: string | null;
}

/** The sign-in lasts over restarts, until `signOut`. */
export interface HostedAuth {
  currentUser(): HostedUser | null;
  signInWithPassword(email: string, password: string): Promise<void>;
  createUser(email: string, password: string): Promise<void>;
  /** The provider ids with which this e-mail signs in; empty without an account, and where nobody is told of others. */
  signInMethods(email: string): Promise<string[]>;
  /** The proof of `password` is the e-mail, with the password as the second one. */
  credential(provider: ProviderId, proof: string, secondProof?: string): Credential;
  signInWithCredential(credential: Credential): Promise<void>;
  signInWithCustomToken(token: string): Promise<void>;
  link(credential: Credential): Promise<void>;
  /** She may have to open a link that is sent there first. */
  updateEmail(email: string): Promise<void>;
  idToken(forceRefresh?: boolean): Promise<string>;
  signOut(): Promise<void>;
}

/** What a document holds: JSON values and dates, and no list in a list. All else is refused. */
export type Fields = Record<string, unknown>;

export interface HostedDocument {
  id: string;
  /** Collection and id in turns: `customerDisplays/7/requests/a1`. */
  path: string;
  /** Null when there is no such document. */
  data: Fields | null;
}

/** A field may be a path into maps, as `members.abc.unread`. */
export type Condition =
  | [field: string, test: '==', value: unknown]
  | [field: string, test: '>' | '>=', value: number | Date]
  | [field: string, test: 'in', values: unknown[]]
  | [field: string, test: 'array-contains', value: unknown];

export interface Query {
  collection: string;
  where?: Condition[];
  orderBy?: [field: string, direction: 'asc' | 'desc'];
  /** Goes on behind the document of this id, where no other order is asked for. */
  after?: string;
  limit?: number;
}

export interface DocumentTransaction {
  /** Reads come before writes. */
  get(path: string): Promise<HostedDocument>;
  set(path: string, data: Fields): void;
  update(path: string, fields: Fields): void;
  delete(path: string): void;
}

export interface HostedDocuments {
  newId(): string;
  /** Stands in written data for the server's clock at the moment of the write; what is written together has one time. */
  serverTime(): unknown;
  get(path: string): Promise<HostedDocument>;
  find(query: Query): Promise<HostedDocument[]>;
  /** Writes the whole document. */
  set(path: string, data: Fields): Promise<void>;
  /** Changes the named fields of an existing document; a key may be a path, as `members.abc.unread`. */
  update(path: string, fields: Fields): Promise<void>;
  delete(path: string): Promise<void>;
  /** All writes or none. Runs again when another device changed what it read, so it must only read and write. */
  transaction<T>(run: (transaction: DocumentTransaction) => Promise<T>): Promise<T>;
  /**
   * Delivers the current state and every later one, also after a lost connection, until the returned function is
   * called. After an error the listener has ended.
   */
  listen(
    path: string,
    onChange: (document: HostedDocument) => void,
    onError: (error: HostedFailure) => void,
  ): () => void;
  listenToQuery(
    query: Query,
    onChange: (documents: HostedDocument[]) => void,
    onError: (error: HostedFailure) => void,
  ): () => void;
  /** Tells whether listeners hear what happens, at each change; nothing until that is known. */
  watchConnection(tell: (isConnected: boolean) => void): () => void;
}
