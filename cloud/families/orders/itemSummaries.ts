import { writeDay } from '@/foundation/format/readDate';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Shift } from '@/models/team/Shift';
import { type Call, missing, withinRights } from '../../rest/call';
import type { Rules } from '../../rest/family';
import type { OwnerPath, Row } from '../../rest/records';
import type { Where } from '../../rest/search';
import { type Answer, byStaff, inLauncher, type Rule } from '../../rest/who';
import { type Period, periodOf, segmentOf } from '../dashboards/periods';
import { isWithinShift } from '../team/shifts';
import { countUnits, soldLines } from './sold';
import { links } from './view';

// Which orders ---------------------------------------------------------------------------------------------------------

/** A person's own sales for whichever account, or for the one she has chosen; of a business all that she may see. */
function limitsOf(call: Call): { owners: OwnerPath[]; where: Where } {
  const { owner, caller, query, access } = call;
  const seller = Number(query.get('professionalUserId'));
  if (!owner.startsWith('users/')) {
    const own = withinRights(call, 'sellerUserId', Permission.VIEW_ALL_ORDERS);
    return { owners: [owner], where: { ...(seller > 0 && { sellerUserId: seller }), ...own } };
  }
  const chosen = Number(query.get('businessId') ?? query.get('currentBusinessId'));
  const owners = access.accounts().filter(one => !chosen || one === `businesses/${chosen}`);
  return { owners, where: { 'sellerUserId|userId': caller.user.id } };
}

/** What the query leaves of the days and hours. The local cloud stands in the shop, so its own day is the shop's. */
function timesOf({ records, query }: Call, owners: OwnerPath[]): (moment: Date) => boolean {
  const days = query.get('weekdays');
  const shiftId = Number(query.get('shiftId'));
  const row = shiftId ? records.get('shifts', shiftId) : null;
  if (shiftId && (!row || !owners.includes(records.ownerOf(row.id)!))) throw missing();
  const shift = row && new Shift().deserialize(row);
  return moment =>
    (days === null || (Number(days) & (1 << moment.getDay())) !== 0) && (!shift || isWithinShift(shift, moment));
}

export function ordersIn(call: Call, createdAt: Period): Row[] {
  const { owners, where } = limitsOf(call);
  const isMeant = timesOf(call, owners);
  const place = Number(call.query.get('revenueCenterId'));
  const sold: Where = { orderStatus: ['in-progress', 'completed'], createdAt };
  const search = { where: { ...sold, ...where, ...(place > 0 && { revenueCenterId: place }) }, order: 'createdAt' };
  return owners
    .flatMap(owner => call.records.find('orders', owner, search))
    .filter(order => isMeant(new Date(order.createdAt)));
}

// What was sold --------------------------------------------------------------------------------------------------------

interface Sold {
  day: string;
  category: Row | null;
  itemId: number | null;
  name: string;
  quantity: number;
}

function linesOf({ records, query }: Call, orders: Row[]): Sold[] {
  const link = links(records);
  const onlyWashes = query.get('isWash') === 'true';
  const chosen = query.get('itemIds')?.split(',').map(Number);
  return orders.flatMap(order => {
    const day = writeDay(new Date(order.createdAt))!;
    return soldLines(records, order).flatMap(({ line, quantity }) => {
      const item = link('items', line.itemId);
      const isMeant = (!onlyWashes || item?.isWash) && (!chosen || chosen.includes(line.itemId));
      const category = link('item-categories', item?.itemCategoryId);
      return isMeant
        ? [{ day, category, itemId: line.itemId ?? null, name: item?.name ?? line.name ?? '', quantity }]
        : [];
    });
  });
}

function groupBy<Key>(lines: readonly Sold[], keyOf: (line: Sold) => Key): [Key, Sold[]][] {
  const groups = new Map<Key, Sold[]>();
  for (const line of lines) {
    const known = groups.get(keyOf(line));
    if (known) known.push(line);
    else groups.set(keyOf(line), [line]);
  }
  return [...groups];
}

/** The groups of which most was sold come first. */
const rank = (lines: readonly Sold[], keyOf: (line: Sold) => unknown) =>
  groupBy(lines, keyOf)
    .map(([, group]) => group)
    .sort((one, other) => countUnits(other) - countUnits(one));

/** By category and article. What is not in the catalog is told by its name. */
const summarize = (lines: readonly Sold[]) =>
  rank(lines, ({ category }) => category?.id).map(ofCategory => ({
    itemCategoryId: ofCategory[0].category?.id ?? null,
    name: ofCategory[0].category?.name ?? null,
    items: rank(ofCategory, ({ itemId, name }) => itemId ?? name).map(ofItem => ({
      itemId: ofItem[0].itemId,
      name: ofItem[0].name,
      quantity: countUnits(ofItem),
    })),
  }));

const summary =
  (when: (call: Call) => Period): Answer =>
  call => {
    const lines = linesOf(call, ordersIn(call, when(call)));
    return { summaries: summarize(lines), total: countUnits(lines) };
  };

const dailySummary: Answer = call => {
  const lines = linesOf(call, ordersIn(call, periodOf(call)));
  return {
    dailySummaries: groupBy(lines, ({ day }) => day)
      .sort(([one], [other]) => one.localeCompare(other))
      .map(([date, ofDay]) => ({ date, categories: summarize(ofDay), total: countUnits(ofDay) })),
  };
};

const ofStatistics = (rule: Rule) => inLauncher([Permission.LAUNCHER_ANALYTICS], rule);

/** How many pieces of each article were sold, in all and by the day. */
export const itemSummaryRules: Rules = {
  'GET ORDER_ITEM_SUMMARY_BUSINESS': ofStatistics(byStaff(summary(periodOf))),
  'GET ORDER_ITEM_SUMMARY_BUSINESS_SEGMENT': ofStatistics(byStaff(summary(segmentOf))),
  'GET ORDER_ITEM_DAILY_SUMMARY_BUSINESS': ofStatistics(byStaff(dailySummary)),
};
