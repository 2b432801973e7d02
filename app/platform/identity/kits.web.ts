import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto';
import { askProvider } from './askProvider';
import type { FacebookKit, Identity, IdentityKit } from './contract';
import { emailAtFacebook, emailIn } from './emails';

// The build replaces each of these by its value, which works only for names that are written out.
const googleId = process.env.EXPO_PUBLIC_GOOGLE_WEB_CLIENTID;
const facebookId = process.env.EXPO_PUBLIC_FACEBOOK_APP_ID;
const appleId = process.env.EXPO_PUBLIC_APPLE_CLIENT_ID;
const appleRedirect = process.env.EXPO_PUBLIC_APPLE_REDIRECT_URL ?? '';

/** Google and Apple hand out a token that names the person; the identity service checks it. */
const kit = (address: string, parameters: Record<string, string>): IdentityKit => ({
  async signIn() {
    const nonce = crypto.randomUUID();
    // Its digest comes back in the token. Whoever checks that wants the nonce itself, which nobody else has seen.
    const digest = await digestStringAsync(CryptoDigestAlgorithm.SHA256, nonce);
    const token = (await askProvider(address, { ...parameters, nonce: digest })).get('id_token');
    if (!token) throw new Error('The provider has sent no token');
    return { token, nonce, email: emailIn(token) };
  },
});

const facebook = (client_id: string): FacebookKit => {
  let token: string | null = null;
  return {
    limited: false,
    async logIn(permissions) {
      const scope = permissions.join();
      const parameters = { client_id, scope, response_type: 'token' };
      token = (await askProvider('https://www.facebook.com/dialog/oauth', parameters)).get('access_token');
      return { isCancelled: !token };
    },
    logOut() {
      token = null;
    },
    token: async () => token,
    email: async () => token && emailAtFacebook(token),
  };
};

export const identity: Identity = {
  google: googleId
    ? kit('https://accounts.google.com/o/oauth2/v2/auth', {
        client_id: googleId,
        response_type: 'id_token',
        scope: 'openid profile email',
        prompt: 'select_account',
      })
    : null,
  apple: appleId
    ? kit('https://appleid.apple.com/auth/authorize', {
        client_id: appleId,
        redirect_uri: appleRedirect,
        response_type: 'code id_token',
        response_mode: 'fragment',
      })
    : null,
  facebook: facebookId ? facebook(facebookId) : null,
};
