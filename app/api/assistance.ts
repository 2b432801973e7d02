import { VerificationCodeType } from '@/models/accounts/VerificationCode';
import type { DeviceEnvironment, DeviceOs } from '@/models/devices/Device';
import { applicationKey } from './accounts';
import { ApiCore, type Id } from './core/ApiCore';
import { nothing } from './core/answers';

/** Messages to people, on their devices and by mail. */
export class AssistanceApi extends ApiCore {
  /** The server sends this person's messages to this device no more. */
  notificationUnregisterDevice(userId: Id, token: string, environment: DeviceEnvironment, os: DeviceOs) {
    const call = { method: 'POST', body: { token, environment, os } } as const;
    return this.call('NOTIFICATION_DEVICE_UNREGISTER', { userId: userId || 'me' }, call, nothing);
  }

  /** Sends whoever owns the address what she needs for a new password. */
  recoverUserPassword(email: string) {
    const body = { email, verificationCodeType: VerificationCodeType.PASSWORD_RECOVERY };
    const call = { method: 'POST', body, anonymous: true } as const;
    return this.call('USER_PASSWORD_RECOVERY', { key: applicationKey() }, call, nothing);
  }
}
