import { Model } from '../Model';

/** The signed-in user's key to the server. A secret: never log it, never keep it among the preferences. */
export class Session extends Model {
  static override dates = ['expiresAt'];

  token: string | null = null;
  refreshToken: string | null = null;
  expiresAt: Date | null = null;
  /** Good only for letting in whoever works here next. */
  atDoor = false;
  /** Renews the one that let this person in at a till, should the server end hers. */
  door: string | null = null;

  isExpired() {
    return !this.expiresAt || Date.now() >= this.expiresAt.getTime();
  }
}
