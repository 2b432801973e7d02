import { VerificationCodeType } from '@/models/accounts/VerificationCode';
import type { DeviceEnvironment, DeviceOs } from '@/models/devices/Device';
import { applicationKey } from './accounts';
import { ApiCore, type Id } from './core/ApiCore';
import { at } from './core/address';
import { nothing } from './core/answers';
import { url } from './urls/assistance';

/** Messages to people, on their devices and by mail. */
export class AssistanceApi extends ApiCore {
  /** The server sends this person's messages to this device no more. */
  notificationUnregisterDevice(userId: Id, token: string, environment: DeviceEnvironment, os: DeviceOs) {
    const address = at(url.NOTIFICATION_DEVICE_UNREGISTER, { userId: userId || 'me' });
    return this.post(address, { token, environment, os }, nothing);
  }

  /** Sends whoever owns the address what she needs for a new password. */
  recoverUserPassword(email: string) {
    const body = { email, verificationCodeType: VerificationCodeType.PASSWORD_RECOVERY };
    return this.post(at(url.USER_PASSWORD_RECOVERY, { key: applicationKey() }), body, nothing, { anonymous: true });
  }
}
