/** What devices have of Firebase. Browsers have the same functions, from one package. */
export type { FirebaseApp } from '@react-native-firebase/app';
export type { Auth, AuthCredential } from '@react-native-firebase/auth';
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
} from '@react-native-firebase/auth';
export type { DocumentSnapshot, Firestore, QueryConstraint, Transaction } from '@react-native-firebase/firestore';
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
} from '@react-native-firebase/firestore';
export type { Functions } from '@react-native-firebase/functions';
export { httpsCallable } from '@react-native-firebase/functions';
