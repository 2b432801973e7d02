import { Model, type OneOf } from '../Model';

export const OrvaneBroadcastPriority = { NORMAL: 'normal', HIGH: 'high', URGENT: 'urgent' } as const;
export type OrvaneBroadcastPriority = OneOf<typeof OrvaneBroadcastPriority>;

export const OrvaneBroadcastStatus = {
  DRAFT: 'draft',
  SCHEDULED: 'scheduled',
  PUBLISHING: 'publishing',
  PUBLISHED: 'published',
  CANCELLED: 'cancelled',
} as const;
export type OrvaneBroadcastStatus = OneOf<typeof OrvaneBroadcastStatus>;

/** A group to which a message goes, with all groups below it. */
export class OrvaneTarget extends Model {
  nodeId: number | null = null;
  name: string | null = null;
}

/** Whom a message has reached. */
export class OrvaneDelivery extends Model {
  static override dates = ['readAt'];
  /** Of the person. */
  id: number | null = null;
  name: string | null = null;
  resourceUrl: string | null = null;
  readAt: Date | null = null;
}

/** A message to some or all people of an organization. */
export class OrvaneBroadcast extends Model {
  static override nested = { targets: () => OrvaneTarget };
  static override dates = ['publishedAt', 'createdAt'];
  id: number | null = null;
  organizationId: number | null = null;
  title: string | null = null;
  body: string | null = null;
  priority: OrvaneBroadcastPriority | null = null;
  status: OrvaneBroadcastStatus | null = null;
  /** Who has written it. */
  authorName: string | null = null;
  authorResourceUrl: string | null = null;
  targets: OrvaneTarget[] = [];
  /** Whether the reader has still to read it. */
  isUnread: boolean | null = null;
  /** Managers see how far it has come. */
  deliveryCount: number | null = null;
  readCount: number | null = null;
  publishedAt: Date | null = null;
  createdAt: Date | null = null;
}
