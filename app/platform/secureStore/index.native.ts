/*
 * Hands each call straight to `expo-secure-store`, so a failure there rejects the caller's
 * promise.
 */
import { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import type { SecureStore } from './contract';

export const secureStore: SecureStore = {
  read: key => getItemAsync(key),
  write: (key, value) => setItemAsync(key, value),
  remove: key => deleteItemAsync(key),
};
