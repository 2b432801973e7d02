/*
 * Decides how a notification looks and reads, and which colour a conversation's flag has. Icons
 * come from a table by message type; title and content come from the message itself, with standard
 * texts to fill in for some types. Configuration messages follow rules of their own, checked
 * before the others.
 */
import { notification } from '@/foundation/texts/notifications/notification';
import { Flag } from '@/models/chats/Chat';
import { type Message, MessageType } from '@/models/notifications/Message';
import { fillText } from '../texts/Localization';
import { captionsOf } from './displayAttributes';

const { attributes, texts } = captionsOf(notification);

/**
 * Captions stay null, since the words come from getNotificationTitle and getNotificationContent;
 * rows differ in their icon alone.
 */
export const getMessageAttributes = attributes(
  () => ({
    [MessageType.GENERAL]: [null, 'primaryAccent', 'file-document'],
    [MessageType.CHAT]: [null, 'primaryAccent', 'chat'],
    [MessageType.APPOINTMENT]: [null, 'primaryAccent', 'calendar-clock'],
    [MessageType.PAYMENT_COLLECTION]: [null, 'primaryAccent', 'cash-multiple'],
    [MessageType.SERVICE]: [null, 'primaryAccent', 'briefcase'],
    [MessageType.ORDER]: [null, 'primaryAccent', 'receipt'],
    [MessageType.INVOICE]: [null, 'primaryAccent', 'file-document-outline'],
    [MessageType.EXPENSE]: [null, 'primaryAccent', 'cash-minus'],
    [MessageType.BUSINESS]: [null, 'primaryAccent', 'storefront'],
    [MessageType.BUSINESS_JOIN_REQUEST]: [null, 'primaryAccent', 'store-settings'],
    [MessageType.BUSINESS_JOIN_RESPONSE]: [null, 'primaryAccent', 'store-alert'],
    [MessageType.BUSINESS_USER_REMOVE]: [null, 'primaryAccent', 'store-remove'],
    [MessageType.BUSINESS_USER_UPDATE]: [null, 'primaryAccent', 'store-edit'],
    [MessageType.CONFIGURATION]: [null, 'primaryAccent', 'cog-outline'],
    [MessageType.INVENTORY_LOW_STOCK]: [null, 'primaryAccent', 'package-down'],
    [MessageType.ETAX_SEQUENCE_ALERT]: [null, 'primaryAccent', 'file-certificate-outline'],
    [MessageType.ORVANE_MEMBERSHIP]: [null, 'primaryAccent', 'storefront'],
    [MessageType.ORVANE_BROADCAST]: [null, 'primaryAccent', 'chat'],
  }),
  [null, 'primaryAccent', 'bell'],
);

/** Messages about these may come without words of their own. */
const defaults = {
  [MessageType.INVOICE]: ['notification_invoice_update', 'notification_invoice_general_update'],
  [MessageType.EXPENSE]: ['notification_expense_update', 'notification_expense_general_update'],
} as const;
/**
 * The empty list lets callers destructure for any type and get undefined where there are no
 * standard texts.
 */
const defaultsOf = ({ type }: Message) => defaults[type as keyof typeof defaults] ?? [];

export const getNotificationTitle = (message: Message) => {
  // Comes first, so a configuration message never shows its own title.
  if (message.type === MessageType.CONFIGURATION) return texts.notification_configuration_update;
  const [title] = defaultsOf(message);
  // An empty title counts as missing. Invoice 42 reads "Invoice 42"; without an entity the id is
  // filled with nothing and trim removes the space left over.
  return message.title || (title ? fillText(texts[title], { id: message.entityId ?? '' }).trim() : '');
};

export const getNotificationContent = (message: Message) => {
  // Here just null or undefined brings the standard text: an empty content is kept as empty,
  // unlike below.
  if (message.type === MessageType.CONFIGURATION)
    return message.content ?? texts.notification_configuration_update_text;
  const [, content] = defaultsOf(message);
  // An empty content also falls back here, to the standard text of an invoice or expense, or to
  // nothing for other types.
  return message.content || (content ? texts[content] : '');
};

/** The colour with which somebody marked a conversation. */
export const getFlagAttributes = attributes(
  () => ({
    [Flag.BLUE]: [null, 'aux06', 'circle-slice-8'],
    [Flag.RED]: [null, 'aux07', 'circle-slice-8'],
    [Flag.GREEN]: [null, 'positiveDark', 'circle-slice-8'],
    [Flag.YELLOW]: [null, 'aux05', 'circle-slice-8'],
  }),
  [null, 'primaryText', 'circle-off-outline'],
);
