/** What browsers fetch of Firebase once the first picture stands. Devices have the same functions, from other packages. */
export type { DocumentSnapshot, Firestore, QueryConstraint } from '@firebase/firestore';
export {
  collection,
  doc,
  documentId,
  getDocFromServer,
  getDocsFromServer,
  getFirestore,
  limit,
  onSnapshot,
  orderBy,
  query,
  runTransaction,
  serverTimestamp,
  startAfter,
  where,
} from '@firebase/firestore';
export { getFunctions, httpsCallable } from '@firebase/functions';
