/** What devices have of Firebase besides the sign-in. */
export * from '@react-native-firebase/firestore';
export { getFunctions, httpsCallable } from '@react-native-firebase/functions';
