/** What devices have of Firebase. Browsers have the same functions, from other packages. */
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
