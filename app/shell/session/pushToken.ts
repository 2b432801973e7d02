import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { within } from '@/foundation/attempts';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DeviceEnvironment, DeviceOs } from '@/models/devices/Device';
import { device } from '@/platform/device';
import { state } from './state';
import { attempt } from './steps';
import { read } from './stored';

/** Nobody waits longer at the door when the server cannot be reached. */
export const PATIENCE_MS = 3_000;

/** The server stops sending this person's messages to this device. */
export const unregisterPushToken = () =>
  attempt('logout', async () => {
    const token = await read(ApplicationPreference.NOTIFICATION_TOKEN);
    if (!token) return;
    const os = device.profile().platform === 'ios' ? DeviceOs.IOS : DeviceOs.ANDROID;
    await within('ApplicationManager/unregisterPushToken', PATIENCE_MS, () =>
      ConnectionManager.getInstance(AssistanceApi).notificationUnregisterDevice(
        state.user?.id,
        token,
        DeviceEnvironment.PRODUCTION,
        os,
      ),
    );
  });
