/*
 * Gives commands with no record to return a common answer: one word out of a fixed list. A new
 * instance says 'unknown' until an action is filled in, though null is allowed too.
 */
import { Model, type OneOf } from './Model';

export const ActionResponse = {
  UNKNOWN: 'unknown',
  UPDATED: 'updated',
  CREATED: 'created',
  DELETED: 'deleted',
  SUCCESS: 'success',
  SENT: 'sent',
  REGISTERED: 'registered',
  UNREGISTERED: 'unregistered',
  VALIDATED: 'validated',
  MATCHED: 'matched',
  UNMATCHED: 'unmatched',
  SUPPORT: 'support',
  UNSUPPORTED: 'unsupported',
} as const;
export type ActionResponse = OneOf<typeof ActionResponse>;

/** The answer of commands that only tell what they did. */
export class SimpleActionResponse extends Model {
  action: ActionResponse | null = ActionResponse.UNKNOWN;
}
