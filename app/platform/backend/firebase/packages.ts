/** What browsers have of Firebase. Devices have the same functions, from other packages. */
export type { FirebaseApp } from '@firebase/app';
export type { Auth, AuthCredential } from '@firebase/auth';
export {
  createUserWithEmailAndPassword,
  EmailAuthProvider,
  FacebookAuthProvider,
  fetchSignInMethodsForEmail,
  GoogleAuthProvider,
  getIdToken,
  linkWithCredential,
  OAuthProvider,
  signInWithCredential,
  signInWithCustomToken,
  signInWithEmailAndPassword,
  signOut,
  verifyBeforeUpdateEmail,
} from '@firebase/auth';
export type { DocumentSnapshot, Firestore, QueryConstraint, Transaction } from '@firebase/firestore';
export {
  collection,
  doc,
  documentId,
  getDocFromServer,
  getDocsFromServer,
  limit,
  onSnapshot,
  orderBy,
  query,
  runTransaction,
  serverTimestamp,
  startAfter,
  where,
} from '@firebase/firestore';
export type { Functions } from '@firebase/functions';
export { httpsCallable } from '@firebase/functions';
