import { Model, type OneOf } from '../Model';

/** What a message is about: it decides the icon and the screen that opens. */
export const MessageType = {
  GENERAL: 'general', // assumed
  CHAT: 'chat', // assumed
  APPOINTMENT: 'appointment', // assumed
  SERVICE: 'service', // assumed
  ORDER: 'order', // assumed
  INVOICE: 'invoice', // assumed
  EXPENSE: 'expense', // assumed
  PAYMENT_COLLECTION: 'payment-collection', // assumed
  CONFIGURATION: 'configuration', // assumed
  BUSINESS: 'business', // assumed
  BUSINESS_JOIN_REQUEST: 'business-join-request', // assumed
  BUSINESS_JOIN_RESPONSE: 'business-join-response', // assumed
  BUSINESS_USER_REMOVE: 'business-user-remove', // assumed
  BUSINESS_USER_UPDATE: 'business-user-update', // assumed
  INVENTORY_LOW_STOCK: 'inventory-low-stock', // assumed
  /** The numbers for fiscal documents are running out. */
  ETAX_SEQUENCE_ALERT: 'etax-sequence-alert', // assumed
  ORVANE_MEMBERSHIP: 'orvane-membership', // assumed
  ORVANE_BROADCAST: 'orvane-broadcast', // assumed
} as const;
export type MessageType = OneOf<typeof MessageType>;

export const MessageStatus = {
  SENT: 'sent', // assumed
  ARCHIVED: 'archived', // assumed
} as const;
export type MessageStatus = OneOf<typeof MessageStatus>;

/** One of the messages behind a person's bell, from the server, a live document or a push. */
export class Message extends Model {
  static override dates = ['createdAt'];
  /** Later messages have higher ones. */
  id: number | null = null;
  reference: string | null = null;
  type: MessageType | null = null;
  /** The order, invoice or chat that it is about; a chat's id is a text. */
  entityId: number | string | null = null;
  extra: string | null = null;
  title: string | null = null;
  content: string | null = null;
  status: MessageStatus | null = null;
  /** For the application alone: nobody is told. */
  internal: boolean | null = null;
  isRead: boolean | null = null; // assumed
  createdAt: Date | null = null;

  /** A push spells the entity's id in small letters. */
  protected override normalize() {
    this.entityId ??= (this.undeclared('entityid') as string | undefined) || null;
  }
}
