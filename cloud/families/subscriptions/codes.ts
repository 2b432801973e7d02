import { randomInt, randomUUID } from 'node:crypto';
import { plateOf } from '@/models/customers/plates';
import { type Call, missing } from '../../rest/call';
import type { Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { withCustomer } from '../balances/giftCardDesk';
import { asOfNow, isCurrent, isHeld, memberComposer } from './members';
import { ownMember } from './own';

const CODES = 'subscription-codes';
const VALID_MS = 2 * 60 * 1000;

/** A member shows it at the counter: it is new each time, opens once, and only for a moment. */
export function issueCode(call: Call) {
  const { records, params, body } = call;
  const { owner, member: known } = ownMember(call, params.subscriptionSubscriberId, true);
  if (!isCurrent(known)) throw missing();
  for (const old of records.list(CODES, owner, { subscriptionSubscriberId: known.id })) records.remove(old.id);
  return records.insert(CODES, owner, {
    subscriptionSubscriberId: known.id,
    subscriptionSubscriberDetailId: Number(body.subscriptionSubscriberDetailId) || null,
    code: randomUUID(),
    barcode: String(randomInt(10 ** 11, 10 ** 12)),
    expiresAt: new Date(Date.now() + VALID_MS).toISOString(),
    usedAt: null,
    createdAt: new Date().toISOString(),
  });
}

/** Takes the code that somebody shows; nobody gets in with it a second time. */
function takeCode(call: Call): Row | null {
  const { records, owner, body } = call;
  const [known] = (['code', 'barcode'] as const).flatMap(field =>
    body[field] ? records.list(CODES, owner, { [field]: String(body[field]) }) : [],
  );
  const now = new Date().toISOString();
  if (!known || known.usedAt || known.expiresAt < now) return null;
  const member = records.getOwn(owner, 'subscribers', known.subscriptionSubscriberId);
  if (!member || !isCurrent(asOfNow(records, member))) return null;
  return { ...records.update(known, { usedAt: now }), subscriptionSubscriber: memberComposer(records, owner)(member) };
}

export const letIn: Answer = call => {
  const used = takeCode(call);
  if (!used) throw missing();
  return used;
};

const digitsOf = (text: string) => text.replace(/\D/g, '');
/** Shorter ones say too little about anybody. */
const PHONE_DIGITS = 7;
const PLATE_SIGNS = 4;

interface Known {
  customerId: number;
  /** The car by which she is known. */
  vehicleId?: number;
}

/** Who has this phone number, with or without its country, or drives the car with this plate. */
function findCustomers({ records, owner }: Call, read: string): Known[] {
  const digits = /^[\d\s()+.-]+$/.test(read) ? digitsOf(read) : '';
  const where = { 'phoneNumber.digits': { part: digits.slice(-9) } };
  const byPhone = digits.length < PHONE_DIGITS ? [] : records.find('customers', owner, { where });
  if (byPhone.length) return byPhone.map(({ id }) => ({ customerId: id }));
  const plate = plateOf(read);
  const cars = plate.length < PLATE_SIGNS ? [] : records.list('customer-vehicles', owner);
  return cars
    .filter(({ licensePlate }) => plateOf(licensePlate) === plate)
    .map(({ id, customerId }) => ({ customerId, vehicleId: id }));
}

/** The membership behind the code of a member, or those of whoever is known by her card, phone number or car. */
export const verifyMembership: Answer = call => {
  const { records, owner, body } = call;
  const subscriptionCode = takeCode(call);
  if (subscriptionCode) return { type: 'subscription-code', subscriptionCode, memberships: [] };
  const read = String(body.code || body.barcode || '').trim();
  if (!read) throw missing();
  const compose = memberComposer(records, owner);
  const membershipsOf = ({ customerId, vehicleId }: Known) =>
    records
      .list('subscribers', owner, { requestCustomerId: customerId })
      .map(member => asOfNow(records, member))
      .filter(isHeld)
      .map(compose)
      .flatMap((member): Row[] => {
        if (!vehicleId || member.subscription?.vehicleRequired !== true) return [member];
        // Her other car pays as everybody's does.
        const details = member.details.filter((detail: Row) => detail.vehicleId === vehicleId);
        return details.length ? [{ ...member, details }] : [];
      });
  const [card] = ['code', 'cardNumber'].flatMap(field => records.list('platform-cards', owner, { [field]: read }));
  if (card?.status === 'active') {
    const memberships = card.customerId ? membershipsOf({ customerId: card.customerId }) : [];
    return { type: 'card', card: withCustomer(records, card), memberships };
  }
  const found = findCustomers(call, read);
  if (!found.length) throw missing();
  const ids = [...new Set(found.map(({ customerId }) => customerId))];
  const customers = ids.flatMap(id => records.getOwn(owner, 'customers', id) ?? []);
  // Whoever has no membership, or comes with another car, is a customer all the same.
  return { type: 'customer', memberships: found.flatMap(membershipsOf), customers };
};
