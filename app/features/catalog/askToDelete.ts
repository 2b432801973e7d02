/*
 * Puts together the text of a delete confirmation. The caller's predicate tells which items go;
 * the subscriptions held are then fetched, and plans that include such an item are named in a
 * warning before the question. Without an owner, without management memberships or without a plan
 * concerned, the question comes back alone. A failed request rejects, so the caller then gets no
 * text.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionsApi } from '@/api/subscriptions';
import { session } from '@/foundation/session';
import { deletion } from '@/foundation/texts/delete';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import type { Item } from '@/models/catalog/Item';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const texts = textsOf(itemRecords, deletion);

/**
 * Names once each, in order of first appearance: Gold, Spa, Gold reads "Gold, Spa".
 */
const namesOf = (named: { name: string | null }[]) => [...new Set(named.map(({ name }) => name))].join(', ');

/** The question before items go, which says first what members lose with them. */
export async function askToDelete(isGoing: (item: Item) => boolean, question = texts.delete_question): Promise<string> {
  const owner = session().getOwner();
  if (!owner || !ApplicationManager.getInstance().hasManagementMemberships()) return question;
  const client = ConnectionManager.getInstance(SubscriptionsApi);
  const held = await client.retrieveSubscriptionsHeld(owner.userId, owner.businessId);
  // Serves twice, to sift the plans and to name the items; a null item never reaches the
  // predicate.
  const lost = (plan: (typeof held)[number]) =>
    (plan.items ?? []).flatMap(({ item }) => (item && isGoing(item) ? item : []));
  const plans = held.filter(plan => lost(plan).length);
  if (!plans.length) return question;
  const warning = fillText(texts.item_delete_members, { plans: namesOf(plans), items: namesOf(plans.flatMap(lost)) });
  return `${warning} ${question}`;
}
