/** What devices have of Firebase besides the sign-in. */
export type { DocumentSnapshot, Firestore, QueryConstraint, Transaction } from '@react-native-firebase/firestore';
export {
  collection,
  doc,
  documentId,
  getDocFromServer,
  getDocsFromServer,
  initializeFirestore,
  limit,
  onSnapshot,
  orderBy,
  query,
  runTransaction,
  serverTimestamp,
  startAfter,
  where,
} from '@react-native-firebase/firestore';
export { getFunctions, httpsCallable } from '@react-native-firebase/functions';
