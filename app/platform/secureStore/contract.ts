/** Keeps secrets, as the session, apart from the preferences, which are copied to the server. */
export interface SecureStore {
  read(key: string): Promise<string | null>;
  write(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
}
