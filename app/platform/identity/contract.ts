/** The provider's word for who somebody is. */
interface Identification {
  token: string;
  /** What the token was bound to, where the provider binds it. */
  nonce?: string;
  /** Of the account at the provider, when it tells. */
  email: string | null;
}

export interface IdentityKit {
  /** Asks the person; fails when she closes the provider's window. */
  signIn(): Promise<Identification>;
}

export interface FacebookKit {
  /** The kit signs in without tracking; its tokens are then bound to a nonce. */
  limited: boolean;
  logIn(permissions: string[], nonceDigest: string | null): Promise<{ isCancelled: boolean }>;
  logOut(): void;
  /** Of the last login. */
  token(): Promise<string | null>;
  email(): Promise<string | null>;
}

/** Null where the build has no key for the provider, or the provider no kit for the platform. */
export interface Identity {
  google: IdentityKit | null;
  apple: IdentityKit | null;
  facebook: FacebookKit | null;
}
