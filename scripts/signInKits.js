const firebaseFile = require('./firebaseFile');

/** With what people sign in on devices by an account elsewhere, and the setting that a build must have for it. */
const KITS = {
  '@react-native-google-signin/google-signin': 'EXPO_PUBLIC_GOOGLE_WEB_CLIENTID',
  '@invertase/react-native-apple-authentication': 'EXPO_PUBLIC_APPLE_CLIENT_ID',
  'react-native-fbsdk-next': 'EXPO_PUBLIC_FACEBOOK_APP_ID',
};

/** The packages that a build leaves out. Only Firebase can tell whether what a provider says is true. */
module.exports = platform => Object.keys(KITS).filter(name => !(firebaseFile(platform) && process.env[KITS[name]]));
