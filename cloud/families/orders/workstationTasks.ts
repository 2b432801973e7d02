import { isDeepStrictEqual } from 'node:util';
import { ItemType } from '@/models/catalog/Item';
import { isSameLine } from '@/models/orders/kitchenTickets';
import { WorkstationType } from '@/models/workstations/Workstation';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import { isOpenTask, shareProgress, shareTask } from '../workstations/live';
import { customerOf, isBegun, lineOfTask, platesIn, seenPlates, waitsForMoney, workOf } from './lines';
import { beginOf, plannedLines, wakeFor, watchPlanned } from './planned';

type Fields = Record<string, any>;

const MINUTE_MS = 60_000;
const later = (minutes: unknown) => new Date(Date.now() + (Number(minutes) || 0) * MINUTE_MS).toISOString();

const isTunnel = (records: Records, { workstationId }: Row) =>
  records.get('workstations', workstationId)?.type === WorkstationType.TUNNEL_DISPLAY;

/** A tunnel takes one car at a time: two washes on one line are two things to do. */
function portionsOf(records: Records, tag: Row, work: Fields): Fields[] {
  if (!isTunnel(records, tag)) return [work];
  return Array.from({ length: Math.ceil(work.quantity) }, (_, portion) => ({
    ...work,
    quantity: 1,
    portion: portion || null,
  }));
}

/** What a screen is to say of a line. What was made before its money went back has been made. */
function countWanted(task: Row | undefined, ordered: number, left: number) {
  return task && !isOpenTask(task) ? Math.min(Math.max(task.quantity, left), ordered) : left;
}

const MADE: ItemType[] = [ItemType.PRODUCT, ItemType.BUNDLE];

/** Kitchens to which no tag leads. They get whatever is made and goes nowhere else, so that a new one works at once. */
const openKitchens = (records: Records, owner: OwnerPath, tags: Row[]): Row[] =>
  records
    .list('workstations', owner, { type: WorkstationType.KITCHEN_DISPLAY })
    .filter(({ id }) => !tags.some(({ workstationId }) => workstationId === id))
    .map(({ id: workstationId }) => ({ id: null, workstationId }) as unknown as Row);

const tunnelsOf = (records: Records, owner: OwnerPath) =>
  records.list('workstations', owner, { type: WorkstationType.TUNNEL_DISPLAY });

/**
 * Where a wash goes that no tag leads anywhere: to the tunnel that came last, with whatever its own tag switches on there.
 * So a new tunnel works from the first car, and a new programme from its first sale.
 */
function wayToTunnel(records: Records, owner: OwnerPath, tagIds: number[], tags: Row[]): Row[] {
  const tunnel = tunnelsOf(records, owner).at(-1);
  // Somebody has said which washes this tunnel does.
  const isLeftOut = tagIds.length && tags.some(tag => tag.id !== null && isTunnel(records, tag));
  if (!tunnel || isLeftOut) return [];
  const [own] = records.list('tags', owner).filter(({ id, command }) => command && tagIds.includes(id));
  return [{ ...(own ?? { id: null, triggerAfterPayment: true }), workstationId: tunnel.id } as unknown as Row];
}

/** The tag by which it came to a screen, or that screen itself. */
export const wayOf = ({ tagId, workstationId }: Fields): unknown => tagId ?? `screen ${workstationId}`;

/** The lines of an order, each with the tags that send it to a screen. */
function findWork(records: Records, order: Row, services: Row[], tags: Row[]) {
  const owner = records.ownerOf(order.id)!;
  const isPaid = order.paymentStatus === 'completed';
  return plannedLines(records, order, services).flatMap(({ line, ids, left: wanted, tagIds, wantedAt, made }) => {
    const own = tags.filter(tag => tagIds.includes(tag.id));
    const item = !own.length && line.itemId ? records.get('items', line.itemId) : null;
    const toTunnel = item?.isWash ? wayToTunnel(records, owner, tagIds, tags) : [];
    const toKitchen = MADE.includes(item?.type) ? tags.filter(({ id }) => id === null) : [];
    const ways = [own, toTunnel, toKitchen].find(some => some.length) ?? [];
    return ways.flatMap(tag => {
      const isDue = (isPaid || !waitsForMoney(order, tag)) && made < wanted;
      // A car comes when it comes.
      const time = isTunnel(records, tag) ? null : wantedAt;
      let left = wanted;
      return portionsOf(records, tag, workOf(line, ids)).map(work => {
        const units = Math.min(left, work.quantity);
        left -= units;
        return { tag, work, left: units, isDue, wantedAt: time };
      });
    });
  });
}

const isFor = (work: Fields) => (task: Fields) =>
  (task.portion ?? null) === (work.portion ?? null) && isSameLine(lineOfTask(task), lineOfTask(work));
const asRead = ({ quantity, modifiersDetails, name, itemNotes }: Fields) => [
  quantity,
  modifiersDetails,
  name,
  itemNotes,
];
const before = ({ quantity, modifiersDetails }: Row) => ({ quantity, modifiersDetails });

/** Of the cars that a camera has seen at the sale; else of those that the customer is known to drive. */
function platesOf(records: Records, owner: OwnerPath, order: Row): string | null {
  const seen = seenPlates(order);
  if (seen.length) return seen.join(' ');
  const member = records.getOwn(owner, 'subscribers', order.requestSubscriptionSubscriberId);
  const ids = (member?.details ?? []).flatMap(({ vehicleId }: Fields) => vehicleId ?? []);
  const own = order.requestCustomerId
    ? records.list('customer-vehicles', owner, { customerId: order.requestCustomerId })
    : [];
  return platesIn(ids.length ? own.filter(({ id }) => ids.includes(id)) : own).join(' ') || null;
}

/** Of an order that was made and served before anybody could tell the screens. A car still waits before its tunnel. */
export function finishTasks(records: Records, order: Row) {
  const owner = records.ownerOf(order.id)!;
  const completedAt = new Date().toISOString();
  for (const task of records.list('workstation-tasks', owner, { orderId: order.id })) {
    if (isTunnel(records, task) || !isOpenTask(task)) continue;
    shareTask(records, records.update(task, { status: 'completed', completedAt, updatedAt: completedAt }));
  }
  shareProgress(records, owner, order.id);
}

/** What every task says of its order. */
const headOf = (records: Records, owner: OwnerPath, order: Row): Fields => ({
  orderId: order.id,
  orderReference: order.reference,
  orderSequence: order.sequence,
  orderCustomerName: customerOf(records, order),
  orderType: order.type ?? null,
  sourceEntity: order.sourceEntity ?? null,
  notes: order.notes ?? null,
  licensePlate: platesOf(records, owner, order),
});

function begin({ startAfterTime, estimatedCompletionTime }: Row, wantedAt: string | null) {
  const isAhead = !!wantedAt && Date.parse(wantedAt) > Date.now();
  // Nobody is late with what has no time.
  const usual = estimatedCompletionTime ? later((startAfterTime ?? 0) + estimatedCompletionTime) : null;
  return {
    status: 'pending',
    marked: false,
    startedAt: later(startAfterTime),
    estimatedCompletionAt: isAhead ? wantedAt : usual,
    completedAt: null,
    cancelledAt: null,
  };
}

/** How a task follows its line; null while both say the same. */
function follow(task: Row, work: Fields, head: Fields, again: Fields): Fields | null {
  const isNew = !isDeepStrictEqual(asRead(task), asRead(work));
  const isSameHead = Object.entries(head).every(([name, value]) => (task[name] ?? null) === (value ?? null));
  if (!isNew && isSameHead) return null;
  // Who has finished it must hear that there is more to do.
  const hasMore = isNew && work.quantity >= task.quantity && !isOpenTask(task);
  return { ...work, ...head, ...(hasMore && again), ...(isNew && { previousData: before(task) }) };
}

/** What becomes of a task that nobody wants any more; null once it says so. */
function giveUp(records: Records, task: Row, isOff: boolean): Fields | null {
  const end = { status: 'canceled', cancelledAt: new Date().toISOString() };
  if (!isOff) return end;
  const gone = { quantity: 0, previousData: before(task) };
  if (isTunnel(records, task)) return { ...gone, ...end };
  // Cooks see that, and take it off themselves.
  return task.quantity === 0 ? null : gone;
}

/**
 * Brings the tasks of kitchen screens and wash tunnels in line with an order: one for each line and tag, made when the
 * order is saved or, where the tag says so, once it is paid; of what is wanted later, when it is time to begin. A task
 * remembers what it was before its last change.
 */
export function refreshTasks(records: Records, order: Row, services: Row[]) {
  const owner = records.ownerOf(order.id)!;
  const led = records.list('tags', owner).filter(tag => tag.workstationId);
  const tags = [...led, ...openKitchens(records, owner, led)];
  const known = records.list('workstation-tasks', owner, { orderId: order.id });
  if (!tags.length && !known.length && !tunnelsOf(records, owner).length) return wakeFor(records, order, []);
  const updatedAt = new Date().toISOString();
  const goesOn = isBegun(order);
  const head = headOf(records, owner, order);
  let isChanged = false;
  const share = (task: Row) => {
    shareTask(records, task);
    isChanged = true;
  };

  const kept = new Set<number>();
  const begins: number[] = [];
  for (const { tag, work, left, isDue, wantedAt } of goesOn ? findWork(records, order, services, tags) : []) {
    const { id: tagId, workstationId } = tag;
    // What came without a tag stays where it is, though a tag leads there now.
    const isIts = (one: Row) => (one.tagId == null ? one.workstationId === workstationId : one.tagId === tagId);
    const task = known.filter(isFor(work)).find(isIts);
    work.quantity = countWanted(task, work.quantity, left);
    if (!work.quantity) continue;
    if (task) {
      kept.add(task.id);
      const changes = follow(task, work, head, begin(tag, wantedAt));
      if (changes) share(records.update(task, { ...changes, updatedAt }));
    } else if (isDue) {
      const beginsAt = wantedAt ? beginOf(wantedAt, tag) : 0;
      const more = { ...ownerFields(owner), tagId, workstationId, previousData: null, createdAt: updatedAt, updatedAt };
      if (beginsAt > Date.now()) begins.push(beginsAt);
      else share(records.insert('workstation-tasks', owner, { ...work, ...head, ...begin(tag, wantedAt), ...more }));
    }
  }
  wakeFor(records, order, begins);

  // The line was taken out, or the whole order is off.
  const isOff = goesOn || order.orderStatus === 'canceled';
  for (const task of known.filter(one => !kept.has(one.id) && isOpenTask(one))) {
    const changes = giveUp(records, task, isOff);
    if (changes) share(records.update(task, { ...changes, updatedAt }));
  }
  if (isChanged || !goesOn) shareProgress(records, owner, order.id);
}

/** Tells the screens of what was planned, once it is time to begin. */
export const beginPlanned = (records: Records) =>
  watchPlanned(records, order => refreshTasks(records, order, records.list('services', null, { orderId: order.id })));
