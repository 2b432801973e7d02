/** What browsers have of Firebase at the start, and nothing else. Devices have the same functions, from other packages. */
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
