import { describeHours } from '@/foundation/captions/describeValidity';
import { getSubscriptionStatusAttributes } from '@/foundation/captions/subscriptionAttributes';
import { getFormattedDate } from '@/foundation/format/dateFields';
import { formatAmount, formatPercent } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import { nameFromWeekdaysBitwise } from '@/foundation/format/weekdays';
import { textsOf } from '@/foundation/texts/Localization';
import { plan as planTexts } from '@/foundation/texts/plan';
import { toAmount } from '@/models/amounts';
import type { Currency } from '@/models/places/Currency';
import type { SubscriptionItem, SubscriptionSpecial } from '@/models/subscriptions/Subscription';
import {
  type SubscriptionSubscriber,
  SubscriptionSubscriberStatus,
} from '@/models/subscriptions/SubscriptionSubscriber';
import { isFree, percentOf, type Terms } from '@/models/subscriptions/terms';

const texts = textsOf(planTexts);

/** What is taken off: everything, a part in percent, or an amount. */
export function describeTerms(terms: Terms, currency: Currency | null): string {
  if (isFree(terms)) return texts.plan_free;
  if (toAmount(terms.rate) > 0) return formatPercent(-percentOf(terms));
  return toAmount(terms.value) > 0 ? formatAmount(currency, -toAmount(terms.value)) : '';
}

/** What stands in a plan again holds for whatever goes beyond its first terms. */
export const isBeyond = (item: SubscriptionItem, items: readonly SubscriptionItem[]) =>
  items.findIndex(({ itemId }) => itemId === item.itemId) < items.indexOf(item);

/** How often a member gets it; nothing where there is no limit. */
export function describeLimits(item: SubscriptionItem, items: readonly SubscriptionItem[]): string {
  const { quantity, maxDailyUse, dailyChoice } = item;
  return [
    isBeyond(item, items) && texts.plan_beyond,
    toAmount(quantity) > 0 && texts.formatString(texts.plan_per_period, toAmount(quantity)),
    toAmount(maxDailyUse) > 0 && texts.formatString(texts.plan_per_day, toAmount(maxDailyUse)),
    dailyChoice && texts.plan_choice,
  ]
    .filter(Boolean)
    .join(' · ');
}

/** When a special price holds, and for how many periods after the first. */
export function describeSpecial(special: SubscriptionSpecial): string {
  const { startedAt, endedAt, days, scheduled, followingPeriods } = special;
  const when = scheduled !== false && [
    [startedAt, endedAt].flatMap(date => (date ? getFormattedDate(date) : [])).join(' – '),
    toAmount(days) ? nameFromWeekdaysBitwise(days!).join(', ') : '',
    describeHours(special),
  ];
  const following =
    toAmount(followingPeriods) > 0 && texts.formatString(texts.plan_following, toAmount(followingPeriods));
  return [...(when || []), following].filter(Boolean).join(' · ');
}

const SHOWN = 2;

/** What a member has left in this period, the most first: "4 × The Works". */
export function describeLeft({ subscription }: SubscriptionSubscriber): string {
  const countOf = ({ remainingPeriod, remainingToday }: SubscriptionItem) => remainingPeriod ?? remainingToday;
  const counted = (subscription?.items ?? []).filter(item => countOf(item) !== null);
  const left = counted.sort((one, other) => countOf(other)! - countOf(one)!);
  const names = left.slice(0, SHOWN).map(one => {
    const { remainingPeriod, remainingToday } = one;
    const isForToday = remainingToday !== 0 || remainingPeriod === 0;
    const name = one.item?.name ?? '';
    // Today she pays for it, although there is more to come.
    const rest = remainingPeriod === null && !isForToday ? name : `${countOf(one)} × ${name}`;
    return isForToday ? rest : texts.formatString(texts.plan_from_tomorrow, rest);
  });
  return [...names, left.length > SHOWN && `+${left.length - SHOWN}`].filter(Boolean).join(' · ');
}

/** For the till: which car it is for, and how it stands. */
export const describeAtSale = (membership: SubscriptionSubscriber): string =>
  [...membership.getVehicles().map(({ licensePlate }) => licensePlate), describeMembership(membership)]
    .filter(Boolean)
    .join(' · ');

/** Whether it runs, or from when on. */
export const describeStatus = (membership: SubscriptionSubscriber): string =>
  membership.isPaused() ? describeMembership(membership) : getSubscriptionStatusAttributes(membership.status).text;

/** In one line: what is in the way of it, else what is left. */
export function describeMembership(membership: SubscriptionSubscriber): string {
  if (membership.isPaused()) {
    const until = membership.isToCome() ? texts.plan_begins : texts.plan_paused_until;
    return texts.formatString(until, getFormattedDate(inShop(membership.pausedUntil)));
  }
  const isRunning = membership.status === SubscriptionSubscriberStatus.ACTIVE;
  return isRunning ? describeLeft(membership) : getSubscriptionStatusAttributes(membership.status).text;
}
