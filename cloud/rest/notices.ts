import { randomUUID } from 'node:crypto';
import { inLanguage } from '@/foundation/texts/Localization';
import { MessageSettingStatus } from '@/models/accounts/MessageSetting';
import { MessageStatus, MessageType } from '@/models/notifications/Message';
import { sendMessage } from '../identity/outbox';
import { type Call, MANAGING } from './call';
import { inLanguageOf, languageAt } from './language';
import type { OwnerPath, Records, Row } from './records';

// What people are told: it lies behind the bell of each, and her devices hear of it at once.

export const MESSAGES = 'messages';
export const SETTINGS = 'message-settings';

const MOST_DAYS = 90;
const DAY_MS = 24 * 60 * 60 * 1000;

const ownerOf = ({ id }: Row) => `users/${id}` as const;
const feedOf = ({ firebaseId }: Row) => `users/${firebaseId}/notifications`;

/** What people hear of in the way that each has chosen for it. */
export const TOLD = [
  MessageType.CHAT,
  MessageType.APPOINTMENT,
  MessageType.ORDER,
  MessageType.INVOICE,
  MessageType.PAYMENT_COLLECTION,
  MessageType.BUSINESS,
  MessageType.BUSINESS_JOIN_REQUEST,
  MessageType.BUSINESS_JOIN_RESPONSE,
  MessageType.BUSINESS_USER_UPDATE,
  MessageType.BUSINESS_USER_REMOVE,
  MessageType.INVENTORY_LOW_STOCK,
  MessageType.ETAX_SEQUENCE_ALERT,
] as const;
/** Organizations have an application of their own, which asks nobody how. */
type OfOrganization = typeof MessageType.ORVANE_MEMBERSHIP | typeof MessageType.ORVANE_BROADCAST;

export interface Notice {
  type: (typeof TOLD)[number] | OfOrganization;
  /** The order, appointment or chat that it is about. */
  entityId: number | string | null;
  /** The business whose it is: whoever leaves that reads it no more. */
  businessId?: number | null;
  /** In the language of whoever reads it, where that is known. */
  words(): { title: string; content: string };
}

/** How somebody wants to hear of this, beside finding it behind the bell. */
export const channelsOf = (
  records: Records,
  owner: OwnerPath,
  type: MessageType,
): Record<'email' | 'sms' | 'push', MessageSettingStatus> => ({
  email: MessageSettingStatus.INACTIVE,
  sms: MessageSettingStatus.INACTIVE,
  push: MessageSettingStatus.ACTIVE,
  ...records.list(SETTINGS, owner, { type })[0],
});

/** An address counts once it is proven. */
export const emailOf = ({ email, emailVerified }: Row): string | null => (emailVerified === true && email) || null;
export function phoneOf({ phoneVerified, userDetail }: Row): string | null {
  const { country, digits } = userDetail?.phoneNumber ?? {};
  return phoneVerified === true && digits ? `+${country?.phoneCode ?? ''}${digits}` : null;
}

function share(records: Records, person: Row, message: Row) {
  if (!person.firebaseId) return;
  const data = { ...message, createdAt: new Date(message.createdAt), memberIds: [person.firebaseId] };
  records.share(`${feedOf(person)}/${message.id}`, data);
}

const clearOld = (records: Records, owner: OwnerPath) => {
  const isOver = ({ createdAt }: Row) => Date.parse(createdAt) < Date.now() - MOST_DAYS * DAY_MS;
  for (const old of records.find(MESSAGES, owner, { limit: 5 })) if (isOver(old)) records.remove(old.id);
};

/** Tells these people something, in the transaction of what has happened. Whoever has done it knows. */
export const tell = (call: Call, people: Iterable<number | null>, notice: Notice) =>
  inLanguageOf(call, () => notify(call.records, call.caller.user.id, people, notice));

export function notify(records: Records, by: number | null, people: Iterable<number | null>, notice: Notice) {
  const { type, entityId, businessId = null, words } = notice;
  for (const userId of new Set(people)) {
    const person = userId && userId !== by ? records.get('users', userId) : null;
    if (!person) continue;
    const owner = ownerOf(person);
    // What nobody has asked for is told in the language of the place.
    const language = person.userDetail?.language ?? (by ? null : languageAt(records, businessId));
    const { title, content } = language ? inLanguage(language, words) : words();
    const { email, sms, push } = channelsOf(records, owner, type);
    clearOld(records, owner);
    const message = records.insert(MESSAGES, owner, {
      ...{ userId, by, type, entityId, businessId, title, content },
      reference: randomUUID(),
      extra: null,
      status: MessageStatus.SENT,
      internal: false,
      isRead: false,
      createdAt: new Date().toISOString(),
    });
    // Her devices count anew, and only alert her if she wants that.
    share(records, person, { ...message, internal: push !== MessageSettingStatus.ACTIVE });
    const ways = [
      email === MessageSettingStatus.ACTIVE && emailOf(person),
      sms === MessageSettingStatus.ACTIVE && phoneOf(person),
    ];
    for (const to of ways) if (to) sendMessage(records, { to, title, text: content });
  }
}

/** Tells all her devices something that is not for her, and that they count anew. The last such word is enough. */
export function tellDevices(records: Records, person: Row, said: { type?: MessageType; extra?: string } = {}) {
  const owner = ownerOf(person);
  for (const { id } of records.find(MESSAGES, owner, { where: { internal: true } })) {
    records.remove(id);
    records.share(`${feedOf(person)}/${id}`, null);
  }
  const word = { ...said, userId: person.id, internal: true, isRead: true, status: MessageStatus.ARCHIVED };
  share(records, person, records.insert(MESSAGES, owner, { ...word, createdAt: new Date().toISOString() }));
}

/** Takes these off the bell of one person. */
export function markRead(records: Records, person: Row, where: Record<string, string | number> = {}) {
  const unread = records.find(MESSAGES, ownerOf(person), { where: { ...where, isRead: false } });
  for (const message of unread) records.update(message, { isRead: true });
  if (unread.length) tellDevices(records, person);
}

/** Whoever leaves a business reads no more of what it has told her. */
export function forgetNotices(records: Records, businessId: number, userId: number) {
  const person = records.get('users', userId);
  if (!person) return;
  for (const { id } of records.list(MESSAGES, ownerOf(person), { businessId })) records.remove(id);
  if (person.firebaseId) records.share(feedOf(person), null);
}

// Whom a matter of the business concerns ------------------------------------------------------------------------------

const teamOf = (records: Records, owner: OwnerPath) => records.list('business-users', owner, { status: 'active' });

/** Those of the team for whom this holds, or the professional who works alone. */
export function peopleOf(records: Records, owner: OwnerPath, isMeant: (member: Row) => boolean): number[] {
  const [kind, id] = owner.split('/');
  if (kind === 'users') return [Number(id)];
  return teamOf(records, owner).flatMap(member => (isMeant(member) ? [member.userId] : []));
}

export const managersOf = (records: Records, owner: OwnerPath) =>
  peopleOf(records, owner, ({ role }) => MANAGING.includes(role));
