/*
 * Asks whether notifications may be shown, fetches the token of the device and passes the data of
 * messages to a listener as plain text values. Both permission calls translate the system's answer
 * through one table.
 */
import {
  getAPNSToken,
  getInitialNotification,
  getMessaging,
  getToken,
  onMessage,
  onNotificationOpenedApp,
  type RemoteMessage,
} from '@react-native-firebase/messaging';
import { Platform } from 'react-native';
import { checkNotifications, type PermissionStatus, requestNotifications } from 'react-native-permissions';
import type { HostedPush, PushPermission } from '../contract';

/** Whoever is called denied there may still be asked. */
const answers: Partial<Record<PermissionStatus, PushPermission>> = {
  granted: 'authorized',
  limited: 'provisional',
  denied: 'undetermined',
};

/** Its own part only: what the system shows of it says the same. */
const dataOf = ({ data = {} }: RemoteMessage) =>
  Object.fromEntries(Object.entries(data).map(([name, value]) => [name, String(value)]));

export const push: HostedPush = {
  // Whatever the table lacks, such as `blocked` or `unavailable`, counts as denied.
  permission: async () => answers[(await checkNotifications()).status] ?? 'denied',
  requestPermission: async () => answers[(await requestNotifications(['alert', 'badge', 'sound'])).status] ?? 'denied',
  // On iOS this is Apple's token and not Firebase's, so whoever sends must address the two
  // platforms differently.
  token: () => (Platform.OS === 'ios' ? getAPNSToken(getMessaging()) : getToken(getMessaging())),
  listen(tell) {
    const messaging = getMessaging();
    // The first notification comes by a promise, which cannot be unsubscribed; this flag keeps a
    // late answer from a listener that has stopped.
    let isOver = false;
    // These two hear messages in the foreground and taps that bring a running application back. A
    // tap that started it is told only by `getInitialNotification`.
    const stops = [onMessage, onNotificationOpenedApp].map(hear => hear(messaging, message => tell(dataOf(message))));
    getInitialNotification(messaging)
      .then(message => message && !isOver && tell(dataOf(message)))
      .catch(() => {});
    return () => {
      isOver = true;
      for (const stop of stops) stop();
    };
  },
};
