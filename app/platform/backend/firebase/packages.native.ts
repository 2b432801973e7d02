/** What devices have of Firebase's sign-in, by the names that browsers use. They keep whole packages anyway. */
export * from '@react-native-firebase/auth';
