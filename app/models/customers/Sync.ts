import { type Json, Model, type OneOf } from '../Model';

/** What devices may keep copies of. */
export const SyncEntityType = {
  CUSTOMER: 'customer',
  ITEM_CATEGORY: 'item-category',
  ITEM: 'item',
  COUPON: 'coupon',
  ITEM_ASSIGNATION: 'item-assignation',
  ITEM_TAX: 'item-tax',
  ITEM_MODIFIER_ASSIGNATION: 'item-modifier-assignation',
  ORDER: 'order',
  SERVICE: 'service',
  INVOICE: 'invoice', // assumed
  /** The weekly hours of somebody or of the business, and the days that differ from them. */
  SCHEDULE: 'schedule', // assumed
  /** Who works in the business, and as what. */
  MEMBER: 'business-user', // assumed
  RESERVATION: 'reservation', // assumed
  EVENT: 'event', // assumed
  /** How the account works: every till goes by it at once. */
  OPTIONS: 'entity-option', // assumed
  TIPS: 'tip-setting', // assumed
  TERMINAL: 'terminal', // assumed
} as const;
export type SyncEntityType = OneOf<typeof SyncEntityType>;

export const EntityAction = {
  CREATED: 'created',
  UPDATED: 'updated',
  DELETED: 'deleted',
  /** Older changes are told no longer: whoever comes to this one has not heard of all. */
  MISSED: 'missed', // assumed
} as const;
export type EntityAction = OneOf<typeof EntityAction>;

/** One change to a record, told to every device that may keep a copy. */
export class Sync extends Model {
  static override dates = ['date'];
  id: number | null = null;
  entity: SyncEntityType | null = null;
  entityId: number | null = null;
  action: EntityAction | null = null;
  /** Grows with each change; they are applied in this order. */
  version: number | null = null;
  date: Date | null = null;
  /** Of the request that made the change. */
  key: string | null = null; // assumed
  /** The record as it is now. */
  payload: Json | null = null;
}
