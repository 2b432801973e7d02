import { deleteItemAsync, getItem, setItem } from 'expo-secure-store';
import { cloudBackend } from './cloud/cloudBackend';
import type { HostedBackend } from './contract';

const KEY = 'tandrel.sign-in';

/** The build names the machine on which the local cloud runs. */
export const backend: HostedBackend = cloudBackend(process.env.EXPO_PUBLIC_HOST_DOMAIN ?? '', {
  read: () => getItem(KEY),
  write: text => void (text ? setItem(KEY, text) : deleteItemAsync(KEY)),
});
