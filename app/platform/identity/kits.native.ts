import { appleAuth, appleAuthAndroid } from '@invertase/react-native-apple-authentication';
import { GoogleSignin } from '@react-native-google-signin/google-signin';
import { randomUUID } from 'expo-crypto';
import { Platform } from 'react-native';
import { AccessToken, AuthenticationToken, LoginManager, Profile, Settings } from 'react-native-fbsdk-next';
import type { FacebookKit, Identity, IdentityKit } from './contract';
import { emailAtFacebook, emailIn } from './emails';

// The providers' own kits. A package is read at its first use: the build leaves out those that have no key here.
const googleId = process.env.EXPO_PUBLIC_GOOGLE_WEB_CLIENTID;
const facebookId = process.env.EXPO_PUBLIC_FACEBOOK_APP_ID;
const appleId = process.env.EXPO_PUBLIC_APPLE_CLIENT_ID;
const appleRedirect = process.env.EXPO_PUBLIC_APPLE_REDIRECT_URL ?? '';

const isApple = Platform.OS === 'ios';

const google = (webClientId: string): IdentityKit => ({
  async signIn() {
    GoogleSignin.configure({ webClientId, scopes: ['profile', 'email'], offlineAccess: true });
    // Else whoever was here last would be signed in again without a question.
    await GoogleSignin.signOut();
    const { data } = await GoogleSignin.signIn();
    if (!data?.idToken) throw new Error('Google has sent no token');
    return { token: data.idToken, email: data.user.email };
  },
});

const askApple = async (nonce: string) =>
  (
    await appleAuth.performRequest({
      requestedOperation: appleAuth.Operation.LOGIN,
      requestedScopes: [appleAuth.Scope.EMAIL],
      nonce,
    })
  ).identityToken;

/** Apple has no kit for other devices: there a page of hers asks. */
async function askApplesPage(clientId: string, nonce: string) {
  const { Scope, ResponseType } = appleAuthAndroid;
  appleAuthAndroid.configure({
    ...{ clientId, redirectUri: appleRedirect, nonce },
    ...{ scope: Scope.EMAIL, responseType: ResponseType.ALL },
  });
  return (await appleAuthAndroid.signIn()).id_token;
}

/** Both ways send the digest of the nonce. */
const apple = (clientId: string): IdentityKit => ({
  async signIn() {
    const nonce = randomUUID();
    const token = await (isApple ? askApple(nonce) : askApplesPage(clientId, nonce));
    if (!token) throw new Error('Apple has sent no token');
    return { token, nonce, email: emailIn(token) };
  },
});

const accessToken = async () => (await AccessToken.getCurrentAccessToken())?.accessToken ?? null;

const facebook = (appId: string): FacebookKit => ({
  limited: isApple,
  async logIn(permissions, nonceDigest) {
    const { isCancelled } = nonceDigest
      ? await LoginManager.logInWithPermissions(permissions, 'limited', nonceDigest)
      : await LoginManager.logInWithPermissions(permissions);
    return { isCancelled };
  },
  /** Every sign-in begins with it, and Facebook hears nothing before. */
  logOut() {
    Settings.setAppID(appId);
    Settings.initializeSDK();
    LoginManager.logOut();
  },
  token: async () =>
    isApple ? ((await AuthenticationToken.getAuthenticationTokenIOS())?.authenticationToken ?? null) : accessToken(),
  async email() {
    if (isApple) return (await Profile.getCurrentProfile())?.email ?? null;
    const token = await accessToken();
    return token && emailAtFacebook(token);
  },
});

export const identity: Identity = {
  google: googleId ? google(googleId) : null,
  apple: appleId && (isApple || appleRedirect) ? apple(appleId) : null,
  facebook: facebookId ? facebook(facebookId) : null,
};
