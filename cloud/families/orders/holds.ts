import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import { Refusal } from '../../http';
import { type Call, recordOf } from '../../rest/call';
import type { OwnerPath, Row } from '../../rest/records';
import { deviceOf } from '../deviceProfile';
import { links } from './view';

// Money that a terminal is about to give back is held for it. Until it is known how that went, no other till, and no
// drawer, gives the same money back.

const HOLDS = 'refund-holds';

/** Of a payment, of a refund by item, or of everything that an order has paid. */
type Subject = { transactionId: number } | { orderRefundId: number } | { orderId: number };

export interface Hold {
  type: string;
  transactionId: number | null;
  orderRefundId: number | null;
  orderId: number | null;
  amount: number;
}

/** The report of an operation has the key under which its money is held. */
const isOwn =
  ({ exchange }: Call) =>
  ({ reference }: Row) =>
    reference === exchange.headers['x-tandrel-idempotency-key'];

const othersOf = (call: Call, subject: Subject) => {
  const own = isOwn(call);
  return call.records.list(HOLDS, null, { ...subject }).filter(hold => !own(hold));
};

/** Refuses an amount that is there only as long as other tills do not give back what they have begun with. */
export function requireFree(call: Call, subject: Subject, amount: number, rest: number) {
  const others = othersOf(call, subject);
  if (!others.length || round(amount + sumOf(others, hold => hold.amount)) <= rest) return;
  const { reference, type, userId, createdAt, amount: held } = others.at(-1)!;
  const user = links(call.records)('users', userId);
  const details = { reference, type, amount: held, user, createdAt };
  throw new Refusal(409, 'refund/under_way', 'Another till is giving this money back', details);
}

export const hasOwnHold = (call: Call, subject: Subject) =>
  call.records.list(HOLDS, null, { ...subject }).some(isOwn(call));

/** Whether the money was held for the operation that is reported now; from here on its record stands for it. */
export function endOwnHold(call: Call, subject: Subject, amount: number): boolean {
  const hold = call.records.list(HOLDS, null, { ...subject }).find(isOwn(call));
  if (hold) call.records.remove(hold.id);
  return !!hold && amount <= hold.amount;
}

/** The device tells which earlier operations it still waits for: what it held for all others is free again. */
export function insertHold(call: Call, owner: OwnerPath, hold: Hold) {
  const { records, params, body, caller } = call;
  const { reference } = params;
  const device = deviceOf(call);
  const open = [...(body.open ?? []), reference];
  for (const old of records.list(HOLDS, owner, { device })) if (!open.includes(old.reference)) records.remove(old.id);
  if (records.list(HOLDS, owner, { reference }).length) return;
  const createdAt = new Date().toISOString();
  records.insert(HOLDS, owner, { ...hold, reference, device, userId: caller.user.id, createdAt });
}

/** Nothing went back, as the terminal says, or somebody who has looked at it. */
export function releaseHold(call: Call) {
  for (const { id } of call.records.list(HOLDS, null, { reference: call.params.reference }))
    call.records.remove(recordOf(call, HOLDS, id).id);
}
