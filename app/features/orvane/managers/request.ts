import { EventManager, type EventType } from '@/foundation/EventManager';
import type { Json } from '@/models/Model';

type Change =
  | typeof EventType.ORVANE_BROADCAST_CHANGED
  | typeof EventType.ORVANE_MEMBERSHIP_CHANGED
  | typeof EventType.ORVANE_NODE_CHANGED;

/** The list of an answer; one that is empty may be missing. */
export const itemsOf = async (answer: Promise<Json | null>): Promise<Json[]> => (await answer)?.items ?? [];

/** Tells every screen what has become of a record, before whoever has changed it hears that. */
export async function announced(event: Change, change: Promise<Json>): Promise<Json> {
  const record = await change;
  EventManager.getInstance().dispatchEvent(event, record);
  return record;
}
