/*
 * Answers what people do with their own memberships at whichever shop sold them: reading, joining,
 * leaving and sharing. The paths name no shop, so ownMember and planOnSale find the owner from the
 * record, check the caller or the plan, and then enter that shop through access. Member rows pass
 * through asOfNow, since a stored status may have been overtaken by time, and compose turns them
 * into what people read. Joining runs from planOnSale through cars, coupon and trial to join and
 * chargeFirst, while the preview makes the same reckoning without joining. Shares are rows under
 * the shop that go from invited to active, and are kept as declined once withdrawn.
 */
import { randomBytes } from 'node:crypto';
import { addDays } from 'date-fns/addDays';
import { toAmount } from '@/models/amounts';
import { plateOf } from '@/models/customers/plates';
import { holdsNow } from '@/models/orders/saleTerms';
import type { Reduction } from '@/models/orders/saleTotals';
import { SubscriptionShareStatus as ShareStatus } from '@/models/subscriptions/SubscriptionShare';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { businessFields, publicPerson } from '../../identity/people';
import { actsFor, type Call, findsEntry, missing } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import { findByCode } from '../../rest/codes';
import { announce } from '../../rest/feed';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { shown } from '../../rest/shown';
import type { Answer } from '../../rest/who';
import { customerOf } from '../customers/ofUser';
import { receiptForCaller } from '../fiscal/document';
import { requireUsesLeft } from '../orders/coupons';
import { hasToldCode } from '../orders/discounts';
import { couponOf as couponWith } from '../orders/soldCoupons';
import { publicShop } from '../presence/storeTerms';
import { requireChoice } from '../savedCards/cards';
import { chargeFirst } from './charges';
import { endMembership, join, preview, requireNew } from './enrolment';
import { asOfNow, isCurrent, isHeld, memberComposer } from './members';

type Fields = Record<string, any>;

// What people do with their own memberships, whoever sold them.

/** What a plan gives, and how much of that a member has left. */
export const benefitFields = shown(
  'id itemId quantity rate value maxDailyUse dailyChoice remainingPeriod remainingToday',
  {
    item: shown('id name'),
  },
);
const PLAN = 'id name description price currency frequency maxUse maxDailyUse vehicleRequired userId businessId';
/** What members read of a membership, and not what the team writes about them. */
export const ownFields = shown(
  'id subscriptionId userId status code amount currency startAt nextPaymentAt endAt pausedUntil usedPeriod usedToday',
  {
    subscription: shown(PLAN, { items: benefitFields, business: businessFields }),
    paymentMethod: shown('id type brand last4 expirationMonth expirationYear'),
    details: shown('id vehicleId', { userVehicle: shown('id brand model year color licensePlate') }),
  },
);
/**
 * The code is among the fields, so an answer that must hide it blanks it beforehand, as readShares
 * does for the shop.
 */
export const shareFields = shown('id subscriptionSubscriberId userId code status invitedAt respondedAt createdAt', {
  subscriptionSubscriber: ownFields,
  user: shown('id firstName lastName'),
});

const SHARES = 'subscription-shares';

/**
 * Passing null as owner looks across shops. Invitations not yet accepted are included, but their
 * userId is null, so they do not match a search for a guest.
 */
const sharesOf = (records: Records, where: Fields) =>
  records.list(SHARES, null, where).filter(({ status }) => status !== ShareStatus.DECLINED);

/** A membership of the caller, or one that its member shares with her. */
export function ownMember({ records, access, caller }: Call, id: unknown, isShared = false) {
  const known = records.get('subscribers', Number(id));
  const owner = known && records.ownerOf(known.id);
  const userId = caller.user.id;
  // Looked up only when the caller is not the member herself and the request is open to guests.
  const isGuest = () => sharesOf(records, { subscriptionSubscriberId: known?.id, userId }).length > 0;
  // A stranger gets the same answer as for an id that does not exist, and so learns nothing about
  // other people's memberships.
  if (!known || !owner || !(known.userId === userId || (isShared && isGuest()))) throw missing();
  // Comes after the check, so that a refused caller enters no shop.
  access.enter(owner);
  return { owner, member: asOfNow(records, known) };
}

/** A membership as its member reads it, with the shop that has sold it. */
export function compose(records: Records, member: Row): Row {
  // The row must be one that records holds, since its owner is taken for granted here.
  const owner = records.ownerOf(member.id)!;
  const view = memberComposer(records, owner)(member);
  const business = publicShop(records, records.get('businesses', ownerFields(owner).businessId ?? 0));
  return { ...view, subscription: view.subscription && { ...view.subscription, business } } as Row;
}

/** Whoever may use a membership need not know which card pays for it. */
const forGuests = (view: Row): Row => ({ ...view, paymentMethod: null });

export const readOwn: Answer = ({ records, caller, query }) => {
  const statuses = query.get('statuses')?.split(',').filter(Boolean) ?? [];
  // The state is brought up to now before the filter below, so a membership is found under its
  // present status and not under the one last stored.
  const own = records.list('subscribers', null, { userId: caller.user.id }).map(member => asOfNow(records, member));
  // No statuses, or an empty "statuses=", asks for all of them.
  const asked = own.filter(({ status }) => !statuses.length || statuses.includes(status));
  return { subscriptionsSubscribers: asked.map(member => compose(records, member)) };
};

export const readOne: Answer = call => {
  const { member } = ownMember(call, call.params.subscriptionSubscriberId, true);
  const view = compose(call.records, member);
  // Guests may read it, too, but without the card that pays.
  return member.userId === call.caller.user.id ? view : forGuests(view);
};

export const leave: Answer = call => {
  // Called without isShared, so a guest cannot end a membership that she merely uses.
  const { owner, member } = ownMember(call, call.params.subscriptionSubscriberId);
  return endMembership(call.records, owner, member);
};

// Joining --------------------------------------------------------------------------------------------------------------

/** The seller keeps the cars that a membership is for, as the member has described them. */
export function takeCars(call: Call, owner: OwnerPath, customer: Row, vehicleIds: unknown[], userId: number): Fields[] {
  const { records } = call;
  // Read anew at each call, so a car inserted for one id is found for the next. Two vehicles with
  // the plates "VA 1" and "va-1" therefore end up as one car at the shop.
  const known = () => records.list('customer-vehicles', owner, { customerId: customer.id });
  const details = vehicleIds.filter(Boolean).map(id => {
    // Looks among the caller's own vehicles, so somebody else's vehicle id is answered as missing.
    const own = records.getOwn(`users/${userId}`, 'vehicles', id);
    if (!own) throw missing();
    const { brand, model, year, color, licensePlate } = own;
    const same = known().find(car => plateOf(car.licensePlate) === plateOf(licensePlate));
    const car = { brand, model, year, color, licensePlate, customerId: customer.id };
    return { vehicleId: (same ?? records.insert('customer-vehicles', owner, car)).id };
  });
  // The customer's list of plates is rebuilt from all cars the shop knows of her, not just those
  // named now; cars without a plate add nothing.
  const licensePlates = known().flatMap(car => car.licensePlate || []);
  // Joining without a car leaves the customer untouched and announces nothing.
  if (details.length) announce({ ...call, owner }, 'customer', 'updated', records.update(customer, { licensePlates }));
  return details;
}

/** A plan that people can join. */
export function planOnSale({ records, access }: Call, id: unknown) {
  const plan = records.get('subscriptions', Number(id));
  const owner = plan && records.ownerOf(plan.id);
  // A plan that has ended is answered like one that never existed.
  if (!plan || !owner || plan.isEnded) throw missing();
  access.enter(owner);
  return { plan, owner };
}

/**
 * Details hold ids of the shop's copies made by takeCars, not of the vehicles in the member's own
 * account.
 */
const carOf = (records: Records, { vehicleId }: Fields) => records.get('customer-vehicles', vehicleId);

/** Whoever comes back has tried the plan, and so has a car, in whose name it may be. */
function hasTried(
  records: Records,
  owner: OwnerPath,
  plan: Row,
  customerId: number | null,
  cars: readonly (Row | null)[],
) {
  // Empty plates are dropped, so two cars without a plate are not taken for the same one.
  const plates = new Set(cars.map(car => plateOf(car?.licensePlate)).filter(Boolean));
  const isAmong = (detail: Fields) => plates.has(plateOf(carOf(records, detail)?.licensePlate));
  // Status is not looked at, so memberships that are long over count as well. For the same reason
  // this must be asked before a new membership is stored, or it would find that one.
  return records
    .list('subscribers', owner, { subscriptionId: plan.id })
    .some(one => one.requestCustomerId === customerId || one.details.some(isAmong));
}

/** The coupon with whose code she joins, if it is good for this plan and has not been used up. */
function couponOf(call: Call, owner: OwnerPath, plan: Row): Row | null {
  const { records, caller, body } = call;
  // Reads the first coupon and passes over others. A missing or empty list falls back to no
  // coupon.
  const [{ couponId = null } = {}]: Fields[] = body.coupons ?? [];
  if (!couponId) return null;
  const coupon = couponWith(records, owner, couponId);
  // A coupon that names no plan is good for any plan of this shop; one that names a plan is good
  // for that plan alone.
  const isMeant = coupon?.type === 'subscription' && [null, undefined, plan.id].includes(coupon.subscriptionId);
  // Knowing a coupon's id does not suffice: she must have told its code before. A wrong kind, a
  // wrong plan and an untold code are all answered as missing.
  if (!coupon || !isMeant || !hasToldCode(records, owner, caller.user.id, coupon.id)) throw missing();
  const uses = records.list('coupon-uses', owner, { couponId: coupon.id });
  // Gets the uses by everybody and a test for her own. The new use must not be stored yet when
  // this runs.
  requireUsesLeft(coupon, uses, ({ userId }) => userId === caller.user.id);
  return coupon;
}

/** Whoever has tried the plan pays at once. A coupon may give more days than the plan, which it replaces. */
function firstPaymentOf(plan: Row, coupon: Row | null, isKnown: boolean): Date {
  // A coupon with 14 days beats a plan with 7, and so does one with 3; a coupon with 0 or none
  // leaves the plan's 7.
  const days = toAmount(coupon?.trialDays) || toAmount(plan.trialDays);
  return addDays(new Date(), isKnown ? 0 : Math.max(0, days));
}

/** What it takes off the first payment, besides the days that it may give. */
function reductionOf(records: Records, owner: OwnerPath, coupon: Row | null): Reduction | null {
  // A discount carried by the coupon itself comes before one that it points to by id.
  const discount = coupon?.discount ?? records.getOwn(owner, 'discounts', coupon?.discountId);
  // The shop's clock decides whether the discount holds. If it does not, there is no reduction,
  // but the coupon's trial days still count.
  return discount && holdsNow(discount, clockOf(records, owner).shown())
    ? { rate: toAmount(discount.rate), value: toAmount(discount.value) }
    : null;
}

/** With a card of hers, or at the counter. */
export const subscribe: Answer = call => {
  const { records, caller, params, body } = call;
  const { plan, owner } = planOnSale(call, params.subscriptionId);
  const customer = customerOf(call, owner, caller.user);
  // Stands before cars and coupon uses are written, so a refused second joining leaves neither
  // behind.
  requireNew(records, owner, plan, customer);
  const vehicleIds = (body.details ?? []).map(({ vehicleId }: Fields) => vehicleId);
  const details = takeCars(call, owner, customer, vehicleIds, caller.user.id);
  const coupon = couponOf(call, owner, plan);
  if (coupon) {
    // This row is what couponOf counts the next time; orderId is null because the coupon went to a
    // joining and not to an order.
    const use = { couponId: coupon.id, orderId: null, customerId: customer.id, userId: caller.user.id };
    records.insert('coupon-uses', owner, use);
  }
  const cars = details.map(detail => carOf(records, detail));
  // Must stay above join, since hasTried would otherwise find the new membership and nobody would
  // get a trial.
  const nextPaymentAt = firstPaymentOf(plan, coupon, hasTried(records, owner, plan, customer.id, cars));
  const reduction = reductionOf(records, owner, coupon);
  const member = join(records, owner, { plan, customer, details, nextPaymentAt, coupon: reduction });
  requireChoice(call, owner, { requestCustomerId: customer.id, requestUserId: caller.user.id }, body.paymentMethodId);
  const receiptFor = body.requestTaxReceipt === true ? receiptForCaller(call, owner) : null;
  // A missing id gives NaN and so null, which stands for paying at the counter.
  const paymentMethodId = Number(body.paymentMethodId) || null;
  const paying = asOfNow(records, records.update(member, { paymentMethodId, receiptFor }));
  chargeFirst(call, owner, paying);
  // Read again from records, because the first charge may have changed the row since join returned
  // it.
  return compose(records, asOfNow(records, records.get('subscribers', member.id)!));
};

/** What joining would cost, with the coupon that she has told, and when. */
export const previewOwn: Answer = call => {
  const { records, caller, body } = call;
  const { plan, owner } = planOnSale(call, call.params.subscriptionId);
  const coupon = couponOf(call, owner, plan);
  // Just looks for a customer whom the shop already knows; somebody new has none, and that is no
  // error here.
  const [known] = records.list('customers', owner, { referenceUserId: caller.user.id });
  // Taken from her own vehicles, since a preview makes no copies for the shop. An unknown id is
  // passed over here, whereas subscribe refuses it.
  const cars = (body.details ?? []).map(({ vehicleId }: Fields) =>
    records.getOwn(`users/${caller.user.id}`, 'vehicles', vehicleId),
  );
  // A newcomer can still count as known if her car has been in the plan under another customer.
  const isKnown = hasTried(records, owner, plan, known?.id ?? null, cars);
  return {
    ...preview(call, reductionOf(records, owner, coupon)),
    relatedCoupons: coupon ? [coupon] : [],
    firstPaymentAt: firstPaymentOf(plan, coupon, isKnown).toISOString(),
  };
};

// Sharing --------------------------------------------------------------------------------------------------------------

const withPeople = (records: Records, share: Row) => {
  // The membership may be gone, which leaves null here for sharedWith to filter out. The card is
  // hidden from whoever reads the share, the member included.
  const member = records.get('subscribers', share.subscriptionSubscriberId);
  const user = share.userId ? publicPerson(records.get('users', share.userId)) : null;
  return { ...share, user, subscriptionSubscriber: member && forGuests(compose(records, member)) };
};

/** Whoever enters the code may use the membership too; it invites one person. */
export const invite: Answer = call => {
  const { owner, member } = ownMember(call, call.query.get('subscriptionSubscriberId'));
  // Waiting for payment is not enough to invite somebody; the membership has to be current.
  if (!isCurrent(member)) throw missing();
  const now = new Date().toISOString();
  // Stored under the shop, with no userId until somebody accepts. Six random bytes make a code of
  // twelve hex digits, in capitals because acceptShare puts what is typed into capitals before it
  // looks.
  return call.records.insert(SHARES, owner, {
    subscriptionSubscriberId: member.id,
    userId: null,
    code: randomBytes(6).toString('hex').toUpperCase(),
    status: ShareStatus.INVITED,
    invitedAt: now,
    createdAt: now,
  });
};

/** With whom somebody shares. Whoever sees the customers there may know it, too, but not the code that lets people in. */
export const readShares: Answer = call => {
  const { records, access, caller, query } = call;
  const id = query.get('subscriptionSubscriberId');
  const known = records.get('subscribers', Number(id));
  const owner = known && records.ownerOf(known.id);
  // Somebody on the team who asks about her own membership is treated as its member, and so does
  // see the codes.
  const isSeller =
    !!owner &&
    known.userId !== caller.user.id &&
    actsFor(caller, owner) &&
    findsEntry(records, caller, owner, BusinessRolePermissionsEnum.LAUNCHER_CUSTOMERS);
  if (isSeller) access.enter(owner);
  // Anybody who is not the seller must be the member; ownMember refuses guests here and enters the
  // shop itself.
  const { id: subscriptionSubscriberId } = isSeller ? known : ownMember(call, id).member;
  const shares = sharesOf(records, { subscriptionSubscriberId }).map(share => withPeople(records, share));
  return { subscriptionsShares: isSeller ? shares.map(share => ({ ...share, code: null })) : shares };
};

/** The member takes back what she has shared. */
export const withdrawShare: Answer = call => {
  const { records, params, query } = call;
  const { owner, member } = ownMember(call, query.get('subscriptionSubscriberId'));
  const share = records.getOwn(owner, SHARES, params.shareId);
  // The share must belong to this very membership, or a member could withdraw those of others at
  // the same shop. An unknown share fails the same comparison.
  if (share?.subscriptionSubscriberId !== member.id) throw missing();
  // Works for an invitation that is still open, too: once declined, its code is no longer found by
  // acceptShare.
  return records.update(share, { status: ShareStatus.DECLINED, respondedAt: new Date().toISOString() });
};

export const acceptShare: Answer = call => {
  const { records, access, caller, body } = call;
  // " ab12 " becomes "AB12"; a missing code becomes empty, and then no search is made.
  const code = String(body.code ?? '')
    .trim()
    .toUpperCase();
  // Searches across shops, as the code is all that the guest has, and among invited shares alone,
  // so that a code that was accepted or withdrawn finds nothing.
  const share = findByCode(call, 'share', 'system', () =>
    code ? records.list(SHARES, null, { code, status: ShareStatus.INVITED })[0] : null,
  );
  const member = records.get('subscribers', share.subscriptionSubscriberId);
  // The membership may have lapsed since the invitation, and a member cannot take up her own.
  if (!member || !isHeld(asOfNow(records, member)) || member.userId === caller.user.id) throw missing();
  access.enter(records.ownerOf(member.id)!);
  // Setting userId is what makes the caller a guest for ownMember from now on.
  const accepted = { userId: caller.user.id, status: ShareStatus.ACTIVE, respondedAt: new Date().toISOString() };
  return withPeople(records, records.update(share, accepted));
};

/** Those that still run. */
export const sharedWith = ({ records, caller }: Call): Row[] =>
  sharesOf(records, { userId: caller.user.id })
    .map(share => withPeople(records, share))
    .filter(({ subscriptionSubscriber: member }) => member && isHeld(member));

/**
 * A share drops out of this list when its membership is no longer held, although its own status
 * stays active.
 */
export const readSharedWithMe: Answer = call => ({ subscriptionsShares: sharedWith(call) });
