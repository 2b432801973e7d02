/*
 * Counts the pieces of each article sold in a period, from orders and from invoice lines that
 * belong to no order, and answers them by category, in all or by day. A request is first turned
 * into limits: which accounts, whose sales, which weekdays and shift. The sold lines are gathered
 * day by day under these limits and only then matched with the catalog, where the filters by
 * article apply. The groups are formed last, from what is left.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { subscriptions } from '@/foundation/texts/subscriptions';
import { addUp, toAmount } from '@/models/amounts';
import { InvoiceStatus } from '@/models/documents/values';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { type Call, hasRight, missing } from '../../rest/call';
import { type Clock, clockOf } from '../../rest/clocks';
import type { Rules } from '../../rest/family';
import { groupBy } from '../../rest/groupBy';
import type { Period } from '../../rest/KeptDays';
import { inLanguageOf } from '../../rest/language';
import type { OwnerPath, Row } from '../../rest/records';
import type { Where } from '../../rest/search';
import { type Answer, byStaff, inLauncher, type Rule } from '../../rest/who';
import { periodOf, segmentOf } from '../dashboards/periods';
import { isWithinShift, readShift } from '../team/shifts';
import { countUnits, SELLING, soldLines } from './sold';
import { links } from './view';

const texts = textsOf(subscriptions);

// Which orders ---------------------------------------------------------------------------------------------------------

/** Whose sales they are: a manager may look at all or at one colleague's, everybody else at her own. */
function limitsOf(call: Call): { owners: OwnerPath[]; where: Where; userId: number | null } {
  const { owner, caller, query, access, records } = call;
  // One person matches an order in any of three roles, while null sets no limit at all.
  const by = (userId: number | null): Where => (userId ? { 'sellerUserId|userId|workedOnBy[].userId': userId } : {});
  if (!owner.startsWith('users/')) {
    const seller = Number(query.get('professionalUserId')) || null;
    // Without the right to see all, the seller named in the query is ignored and the caller's own
    // id takes its place.
    const userId = hasRight(records, caller, owner) ? seller : caller.user.id;
    return { owners: [owner], where: by(userId), userId };
  }
  // Without either parameter this is 0, which leaves all accounts of the caller. An account that
  // is not hers leaves an empty list.
  const chosen = Number(query.get('businessId') ?? query.get('currentBusinessId'));
  const owners = access.accounts().filter(one => !chosen || one === `businesses/${chosen}`);
  return { owners, where: by(caller.user.id), userId: caller.user.id };
}

/** What the query leaves of the days and hours. */
function timesOf({ records, query }: Call, owners: OwnerPath[], clock: Clock): (moment: string) => boolean {
  // A bit for each day, Sunday being the lowest: 34 = 2 + 32 stands for Monday and Friday. Without
  // the parameter each day passes, with 0 none does.
  const days = query.get('weekdays');
  const shiftId = Number(query.get('shiftId'));
  const row = shiftId ? records.get('shifts', shiftId) : null;
  // A shift of some other account is answered just like one that does not exist.
  if (shiftId && (!row || !owners.includes(records.ownerOf(row.id)!))) throw missing();
  const shift = row && readShift(records, row);
  return moment =>
    (days === null || (Number(days) & (1 << clock.shown(moment).getDay())) !== 0) &&
    (!shift || isWithinShift(shift, new Date(moment)));
}

// What was sold --------------------------------------------------------------------------------------------------------

interface SoldItem {
  /**
   * Written like 2026-03-02, so that sorting the days as text puts them in order of time.
   */
  day: string;
  itemId: number | null;
  name: string;
  quantity: number;
  amount: number;
  /** Money on a gift card: the goods that it pays for are sold later. */
  isGiftCard: boolean;
  /** A period of a membership. */
  isFee: boolean;
}

/** What is in no catalog is told by its name. */
export const articleOf = ({ itemId, name }: SoldItem) => itemId ?? name;

/** Where figures count it: memberships stand together as a category does, all else that is in none has no name. */
export function categoryFinder(call: Call) {
  const link = links(call.records);
  const ofFees = { id: null, name: inLanguageOf(call, () => texts.subscriptions_title) };
  return ({ itemId, isFee }: Pick<SoldItem, 'itemId' | 'isFee'>): { id: number | null; name: string | null } => {
    const category = link('item-categories', link('items', itemId)?.itemCategoryId);
    // A fee goes to the group of memberships even if its article has a category of its own.
    return isFee ? ofFees : { id: category?.id ?? null, name: category?.name ?? null };
  };
}

/** What invoices have sold by themselves: their other lines ask for orders, which have sold it. */
function billedIn(
  { records }: Call,
  owners: OwnerPath[],
  where: Where,
  isMeant: (moment: string) => boolean,
  clock: Clock,
): SoldItem[] {
  // An invoice counts on the day it was created, also when it is paid later. The total of a line
  // is taken as it stands and not multiplied: 2 pieces with a total of 90 add 90.
  return records
    .find('invoices', owners, { where: { ...where, invoiceStatus: [InvoiceStatus.OPEN, InvoiceStatus.PAID] } })
    .filter(({ createdAt }) => isMeant(createdAt))
    .flatMap(({ createdAt, items }) =>
      (items as Row[])
        .filter(({ orderId }) => !orderId)
        .map(({ itemId, title, quantity, total }) => ({
          ...{ day: clock.dayOf(createdAt), itemId: itemId ?? null, name: title ?? '' },
          ...{ isGiftCard: false, isFee: false, quantity: toAmount(quantity), amount: toAmount(total) },
        })),
    );
}

/** Of each article what was sold on each day. */
export async function soldIn(call: Call, period: Period): Promise<SoldItem[]> {
  const { records, query } = call;
  const { owners, where: limits, userId } = limitsOf(call);
  // All accounts are read by this one clock, so a moment falls on the same weekday for each of
  // them.
  const clock = clockOf(records, call.owner);
  const isMeant = timesOf(call, owners, clock);
  const place = Number(query.get('revenueCenterId'));
  // A missing or unreadable place compares as not above 0 and sets no limit.
  const atPlace: Where = place > 0 ? { revenueCenterId: place } : {};
  const where: Where = { orderStatus: SELLING, ...limits, ...atPlace };
  const isWhole = !query.get('shiftId') && !query.get('weekdays');
  // The name holds whatever else the lines of a day depend on: account limits, place and seller.
  // Weekdays and shift are not in it, so there is no name when either is asked for. A new filter
  // inside the callback has to go into the name too.
  const name = isWhole ? JSON.stringify(['goods and fees as charged', where, userId]) : null;
  const days = await records.eachDay('orders', owners, name, period, (owner, createdAt, day) => {
    // An order made on Monday may have its service on Tuesday. It is looked up for Tuesday through
    // the service, as its own date would not find it.
    const visited = records.fieldsOf('services', owner, ['orderId'], { where: { reservationDate: createdAt } }).flat();
    const ofDay: Where[] = [{ createdAt }, { id: visited }];
    const found = ofDay.flatMap(limit => records.find('orders', owner, { where: { ...where, ...limit } }));
    // An order found both by its date and by its service is kept once, or its lines would count
    // twice.
    const orders = new Map(found.map(order => [order.id, order]));
    // An order may bring lines of other days, which are dropped here by their own time. It may
    // also match a person by just one role, so each line is checked again for who sold it.
    const lines = [...orders.values()]
      .flatMap(order => soldLines(records, order))
      .filter(({ at }) => at >= createdAt.from && at <= createdAt.to && isMeant(at))
      .filter(line => !userId || line.userId === userId)
      .map(({ line: { itemId = null, name = '', type }, quantity, amount }) => ({
        ...{ day, itemId, name, quantity, amount },
        isGiftCard: type === 'gift-card',
        isFee: type === 'renewal',
      }));
    return addUp(lines, articleOf);
  });
  // Invoices name the person in a field of their own, so the limits for orders cannot be used for
  // them.
  const written: Where = { createdAt: period, ...atPlace, ...(userId && { creatorUserId: userId }) };
  // The invoice lines are not added up yet, so an article may still occur several times on one
  // day.
  return [...days.flat(), ...billedIn(call, owners, written, isMeant, clock)];
}

interface Sold extends SoldItem {
  category: { id: number | null; name: string | null };
}

/** With what the catalog says of each article, as far as the query asks for it. */
function inCatalog(call: Call, lines: readonly SoldItem[]): Sold[] {
  const { records, query } = call;
  const link = links(records);
  const categoryOf = categoryFinder(call);
  const onlyWashes = query.get('isWash') === 'true';
  // Something without an article number compares as 0, so it drops out as soon as articles are
  // chosen.
  const chosen = query.get('itemIds')?.split(',').map(Number);
  return lines.flatMap(sold => {
    const item = link('items', sold.itemId);
    const isMeant = (!onlyWashes || item?.isWash) && (!chosen || chosen.includes(Number(sold.itemId)));
    // The catalog's present name goes before the one on the sold line, which is kept only where no
    // article is found.
    return isMeant ? [{ ...sold, category: categoryOf(sold), name: item?.name ?? sold.name }] : [];
  });
}

/** The groups of which most was sold come first. */
const rank = (lines: readonly Sold[], keyOf: (line: Sold) => unknown) =>
  [...groupBy(lines, keyOf)].map(([, group]) => group).sort((one, other) => countUnits(other) - countUnits(one));

/** By category and article. */
const summarize = (lines: readonly Sold[]) =>
  rank(lines, ({ category }) => category.id ?? category.name).map(ofCategory => ({
    itemCategoryId: ofCategory[0].category.id,
    name: ofCategory[0].category.name,
    items: rank(ofCategory, articleOf).map(ofItem => ({
      itemId: ofItem[0].itemId,
      name: ofItem[0].name,
      quantity: countUnits(ofItem),
    })),
  }));

const summary =
  (when: (call: Call) => Period): Answer =>
  async call => {
    // Adds up once more, now across days and invoices, so each article is looked up in the catalog
    // once.
    const lines = inCatalog(call, addUp(await soldIn(call, when(call)), articleOf));
    return { summaries: summarize(lines), total: countUnits(lines) };
  };

const dailySummary: Answer = async call => {
  // Not added up across days, which would lose the day of each line. A day without sales does not
  // appear in the answer.
  const lines = inCatalog(call, await soldIn(call, periodOf(call)));
  return {
    dailySummaries: [...groupBy(lines, ({ day }) => day)]
      .sort(([one], [other]) => one.localeCompare(other))
      .map(([date, ofDay]) => ({ date, categories: summarize(ofDay), total: countUnits(ofDay) })),
  };
};

/**
 * The permission only opens the statistics. Whose sales they show is still decided for each call
 * by the limits above.
 */
const ofStatistics = (rule: Rule) => inLauncher([Permission.LAUNCHER_ANALYTICS], rule);

/** How many pieces of each article were sold, in all and by the day. */
export const itemSummaryRules: Rules = {
  'GET ORDER_ITEM_SUMMARY_BUSINESS': ofStatistics(byStaff(summary(periodOf))),
  'GET ORDER_ITEM_SUMMARY_BUSINESS_SEGMENT': ofStatistics(byStaff(summary(segmentOf))),
  'GET ORDER_ITEM_DAILY_SUMMARY_BUSINESS': ofStatistics(byStaff(dailySummary)),
};
