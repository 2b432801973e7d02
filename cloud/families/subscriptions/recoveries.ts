/*
 * Takes a request to go on with a membership held elsewhere from its filing to its one answer.
 * Filing stores a row with the status REQUESTED and creates no membership; approving is what joins
 * the customer to the plan. Declining and approving both pass the same check of that status, so a
 * row that has been answered is refused with 409. The reading handlers and the filing one send
 * rows through one view, which puts the plan, the person and the cars in place of bare ids.
 */
import { SubscriptionRecoveryStatus as Status } from '@/models/subscriptions/SubscriptionRecovery';
import { Refusal } from '../../http';
import { publicPerson } from '../../identity/people';
import { type Call, ownRecord } from '../../rest/call';
import { ownerFields, type Records, type Row } from '../../rest/records';
import { shown } from '../../rest/shown';
import type { Answer } from '../../rest/who';
import { customerOf } from '../customers/ofUser';
import { CARDS, requireChoice } from '../savedCards/cards';
import { joinOn, requireNew } from './enrolment';
import { memberComposer } from './members';
import { planOnSale, takeCars } from './own';

type Fields = Record<string, any>;

// Somebody had a membership elsewhere, before the business came here, and asks to go on with it.

const RECOVERIES = 'subscription-recoveries';
const CAR = shown('id brand model year color licensePlate');
export const recoveryFields = shown('id userId subscriptionId reference status createdAt', {
  subscription: shown('id name price currency frequency'),
  userVehicles: CAR,
});

/**
 * Takes vehicleIds out of the answer and gives the cars themselves. An id that finds no car among
 * the user's is dropped: [4, 9] with 9 gone gives one car, not a gap.
 */
const view = (records: Records, { vehicleIds, ...recovery }: Row): Fields => ({
  ...recovery,
  subscription: records.get('subscriptions', recovery.subscriptionId),
  user: publicPerson(records.get('users', recovery.userId)),
  userVehicles: vehicleIds.flatMap((id: number) => records.getOwn(`users/${recovery.userId}`, 'vehicles', id) ?? []),
});

/**
 * The body may leave things out: without details there are no cars, a detail without vehicleId is
 * skipped, and a paymentMethodId that is absent, 0 or no number is stored as null.
 */
export const request: Answer = call => {
  const { records, caller, body } = call;
  const { plan, owner } = planOnSale(call, body.subscriptionId);
  // Stands before the insert, so that a choice refused here leaves no request behind.
  requireChoice(call, owner, { requestUserId: caller.user.id }, body.paymentMethodId);
  const recovery = records.insert(RECOVERIES, owner, {
    ...ownerFields(owner),
    userId: caller.user.id,
    requesterId: caller.user.id,
    subscriptionId: plan.id,
    reference: String(body.reference ?? ''),
    paymentMethodId: Number(body.paymentMethodId) || null,
    vehicleIds: (body.details ?? []).flatMap(({ vehicleId }: Fields) => vehicleId ?? []),
    status: Status.REQUESTED,
    createdAt: new Date().toISOString(),
  });
  return view(records, recovery);
};

export const readRequested: Answer = ({ records, caller }) => ({
  subscriptionsRecoveries: records
    .list(RECOVERIES, null, { requesterId: caller.user.id })
    .map(one => view(records, one)),
});

export const readPending: Answer = ({ records, owner }) => ({
  subscriptionsRecoveries: records.list(RECOVERIES, owner, { status: Status.REQUESTED }).map(one => view(records, one)),
});

const named = (call: Call) => ownRecord(call, RECOVERIES, call.params.subscriptionRecoveryId);

/** Nobody answers the same request twice. */
function requested(call: Call): Row {
  const recovery = named(call);
  if (recovery.status !== Status.REQUESTED)
    throw new Refusal(409, 'subscription_recovery/answered', 'Somebody has answered this request already');
  return recovery;
}

export const readRecovery: Answer = call => view(call.records, named(call));

export const decline: Answer = call => {
  call.records.update(requested(call), { status: Status.DECLINED });
  return {};
};

/** It goes on here as it was agreed there. */
export const approve: Answer = call => {
  const { records, owner, body } = call;
  // Comes before all that writes, so a second approval ends here and cannot join the customer
  // twice.
  const recovery = requested(call);
  const plan = ownRecord(call, 'subscriptions', recovery.subscriptionId);
  const customer = customerOf(call, owner, records.get('users', recovery.userId)!);
  requireNew(records, owner, plan, customer);
  const details = takeCars(call, owner, customer, recovery.vehicleIds, recovery.userId);
  const joined = joinOn(call, { plan, customer, details }, body);
  // Her old card may still name it.
  const { reference, userId, paymentMethodId } = recovery;
  // Looked up among the cards of the person who asked; one that is gone by now leaves the
  // membership with null.
  const card = records.getOwn(`users/${userId}`, CARDS, paymentMethodId);
  const member = records.update(joined, { reference, paymentMethodId: card?.id ?? null });
  // Comes last: if a step above throws, this line has not marked the request as answered.
  records.update(recovery, { status: Status.APPROVED });
  return memberComposer(records, owner)(member);
};
