import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { MessageSetting, type MessageSettingStatus } from '@/models/accounts/MessageSetting';
import { VerificationCodeType } from '@/models/accounts/VerificationCode';
import { Device, type DeviceEnvironment, type DeviceOs } from '@/models/devices/Device';
import { Message, MessageStatus, type MessageType } from '@/models/notifications/Message';
import { ApiCore, type Code, type Id } from './core/ApiCore';
import { at, atOwner } from './core/address';
import { list, nothing, one, simple } from './core/answers';
import { applicationKey } from './core/applicationKey';
import { url } from './urls/assistance';

/** An assistant thinks longer than a record takes to read. */
const ASSISTANT_MS = 120_000;

/** On which of her channels somebody may be told something. */
type Channel = keyof Pick<MessageSetting, 'email' | 'sms' | 'push'>;

/** Messages to people, on their devices and by mail, and what they ask of the assistant. */
export class AssistanceApi extends ApiCore {
  // On this device -----------------------------------------------------------------------------------------------------

  /** From now on the server sends this person's messages to this device. */
  notificationRegisterDevice(userId: Id, token: string, environment: DeviceEnvironment, os: DeviceOs) {
    const address = at(url.NOTIFICATION_DEVICE_REGISTER, { userId: userId || 'me' });
    return this.post(address, { token, environment, os }, one(Device));
  }

  /** The server sends this person's messages to this device no more. */
  notificationUnregisterDevice(userId: Id, token: string, environment: DeviceEnvironment, os: DeviceOs) {
    const address = at(url.NOTIFICATION_DEVICE_UNREGISTER, { userId: userId || 'me' });
    return this.post(address, { token, environment, os }, nothing);
  }

  notificationRetrieveSettings(userId: Id) {
    return this.get(at(url.NOTIFICATION_SETTINGS_RETRIEVE, { userId }), list(MessageSetting, 'settings'));
  }

  notificationUpdateSetting(userId: Id, channel: Channel, type: string, status: MessageSettingStatus) {
    return this.put(at(url.NOTIFICATION_SETTINGS_UPDATE, { userId }), { channel, type, status }, nothing);
  }

  // Behind the bell ----------------------------------------------------------------------------------------------------

  notificationRetrieveMessages(userId: Id, from: number, limit: number) {
    return this.get(at(url.NOTIFICATION_MESSAGES_RETRIEVE, { userId, from, limit }), list(Message, 'messages'));
  }

  /** How many are unread. The device keeps the answer, so that the bell shows it before the next one. */
  notificationRetrieveMessagesCounts(userId: Id) {
    const keep = async ({ counts }: { counts: Record<string, number> }) => {
      await DatabaseManager.getInstance().setPreference(
        ApplicationPreference.NOTIFICATIONS_COUNTER,
        JSON.stringify(counts),
      );
      return counts;
    };
    return this.get(at(url.NOTIFICATION_MESSAGES_COUNTS, { userId }), keep);
  }

  /** Without a type, all of them. */
  notificationUpdateMessagingRead(userId: Id, type?: MessageType | null) {
    const address = type
      ? at(url.NOTIFICATION_MESSAGES_READ_BY_TYPE, { userId, type })
      : at(url.NOTIFICATION_MESSAGES_READ, { userId });
    return this.put(address, {}, nothing);
  }

  notificationUpdateMessagingArchive(userId: Id) {
    return this.put(at(url.NOTIFICATION_MESSAGES_ARCHIVE, { userId }), {}, nothing);
  }

  notificationArchiveMessage(userId: Id, messageId: Id) {
    const address = at(url.NOTIFICATION_MESSAGES_STATUS, { userId, messageId });
    return this.put(address, { status: MessageStatus.ARCHIVED }, nothing);
  }

  // The account --------------------------------------------------------------------------------------------------------

  /** For good. The e-mail shows that she means her own. */
  deleteUserAccount(userId: Id, email: string) {
    return this.post(at(url.USER_ACCOUNT_DELETE, { userId: userId || 'me' }), { email }, simple);
  }

  /** Sends whoever owns the address what she needs for a new password. */
  recoverUserPassword(email: string) {
    const body = { email, verificationCodeType: VerificationCodeType.PASSWORD_RECOVERY };
    return this.post(at(url.USER_PASSWORD_RECOVERY, { key: applicationKey() }), body, nothing, { anonymous: true });
  }

  /** The same for somebody who is signed in. */
  resetUserPassword(userId: Id) {
    return this.post(at(url.USER_PASSWORD_RESET, { userId: userId || 'me' }), {}, nothing);
  }

  /** Grows with every change of the account's records, so a device knows whether it has missed any. */
  retrieveCounters(userId: Id, businessId: Id) {
    return this.get(atOwner(url.USER_COUNTERS, { userId, businessId }), body => Number(body.value));
  }

  // The assistant ------------------------------------------------------------------------------------------------------

  assistantRequest(userId: Id, businessId: Id, context: unknown, query: string) {
    const address = atOwner(url.BUSINESS_ASSISTANT_REQUEST, { userId, businessId });
    return this.post(address, { context, query }, body => body, { timeout: ASSISTANT_MS });
  }

  /** On behalf of a customer, who asks about a business or a professional. */
  assistantRequestPublic(businessCode: Code, userCode: Code, context: unknown, query: string) {
    const address = at(url.BUSINESS_ASSISTANT_REQUEST_PUBLIC, { businessCode, userCode });
    return this.post(address, { context, query }, body => body, { timeout: ASSISTANT_MS });
  }

  // Files --------------------------------------------------------------------------------------------------------------

  /** Where the pictures can be read now, by the address that their records keep. */
  async resolveImageUrls(urls: string[]): Promise<Record<string, string>> {
    if (!urls.length) return {};
    return this.post(at(url.IMAGES_RESOLVE, {}), { urls }, ({ images }) => {
      if (!images || typeof images !== 'object') return {};
      return images.urls && typeof images.urls === 'object' ? images.urls : images;
    });
  }

  /** The document behind a shared link, and the link to hand out. */
  resolveResourceUrl(link: string): Promise<{ url: string; link: string }> {
    return this.post(at(url.RESOURCE_URL_RESOLVE, {}), { link }, body => body);
  }
}
