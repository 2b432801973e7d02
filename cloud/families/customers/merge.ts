import { Refusal } from '../../http';
import { type Call, missing, ownRecord } from '../../rest/call';
import { announce } from '../../rest/feed';
import type { Row } from '../../rest/records';
import { cardsOf, makeDefault } from '../savedCards/cards';

/** What somebody has said of her. */
const toldOf = (customer: Row) =>
  Object.fromEntries(Object.entries(customer).filter(([, value]) => value !== null && value !== ''));

/** A customer has one card of her own; all others belong to it. */
function keepOneMainCard({ records, owner }: Call, customerId: number) {
  const cards = records.list('platform-cards', owner, { customerId }).filter(({ type }) => type === 'loyalty');
  const [main, ...others] = cards.filter(({ parentId }) => !parentId);
  for (const card of others) {
    for (const part of cards) if (part.parentId === card.id) records.update(part, { parentId: main.id });
    records.update(card, { parentId: main.id });
  }
}

/** Makes several records of one person the one that is kept, with everything that any of them has. */
export function mergeCustomers(call: Call): Row {
  const { records, params, body } = call;
  const kept = ownRecord(call, 'customers', params.customerId);
  const sources: Row[] = [...new Set<number>(body.customerIds ?? [])].map(id => ownRecord(call, 'customers', id));
  if ([kept, ...sources].some(one => one.default === true))
    throw new Refusal(409, 'customer/general', 'The walk-in customer stands for many people');
  if (!sources.length || sources.some(({ id }) => id === kept.id)) throw missing();
  records.takePlace(kept.id, ...sources.map(({ id }) => id));
  for (const { id } of sources) records.remove(id);
  keepOneMainCard(call, kept.id);
  const saved = cardsOf(records, { owner: call.owner, customerId: kept.id }).find(card => card.default);
  if (saved) makeDefault(records, saved);
  const licensePlates = [kept, ...sources].flatMap(one => one.licensePlates ?? []);
  // An allergy may stand in the notes of one record alone.
  const notes = [...new Set([kept, ...sources].flatMap(one => one.notes?.trim() || []))].join('\n') || null;
  // What was only known of the others is known of her now.
  const merged = records.update(Object.assign({}, kept, ...sources.toReversed().map(toldOf), toldOf(kept)), {
    licensePlates,
    notes,
  });
  announce(call, 'customer', 'updated', merged);
  for (const source of sources) announce(call, 'customer', 'deleted', source);
  return merged;
}
