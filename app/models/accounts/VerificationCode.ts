/*
 * Tells whether a code has run out and how long to wait before another may be sent, both by the
 * clock of the device.
 */
import { Model, type OneOf } from '../Model';

export const VerificationCodeType = {
  PHONE_VERIFICATION: 'phone-verification',
  EMAIL_VERIFICATION: 'email-verification',
  PASSWORD_RECOVERY: 'password-recovery',
  PASSWORD_RESET: 'password-reset',
} as const;
export type VerificationCodeType = OneOf<typeof VerificationCodeType>;

const SECONDS_BETWEEN_CODES = 60;

/** That a code was sent, not the code itself. */
export class VerificationCode extends Model {
  static override dates = ['sentAt', 'usedAt', 'expiresAt', 'createdAt'];

  id: number | null = null;
  userId: number | null = null;
  type: VerificationCodeType | null = null;
  sentAt: Date | null = null;
  usedAt: Date | null = null;
  expiresAt: Date | null = null;
  createdAt: Date | null = null;

  isExpired() {
    // No expiry date counts as expired, and so does the very instant of expiry.
    return !this.expiresAt || Date.now() >= this.expiresAt.getTime();
  }

  secondsToResend() {
    if (!this.sentAt) return 0;
    // Part of a second does not count: 12.7 s passed become 12 and leave 48. The inner `Math.max`
    // keeps a `sentAt` ahead of the clock from stretching the wait beyond 60.
    const passed = Math.max(0, Math.floor((Date.now() - this.sentAt.getTime()) / 1000));
    return Math.max(0, SECONDS_BETWEEN_CODES - passed);
  }
}
