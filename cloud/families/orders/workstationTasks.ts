import { isDeepStrictEqual } from 'node:util';
import type { Records, Row } from '../../rest/records';

type Fields = Record<string, any>;

const MINUTE_MS = 60_000;
const later = (minutes: unknown) => new Date(Date.now() + (Number(minutes) || 0) * MINUTE_MS).toISOString();

const isBegun = ({ orderStatus, orderState }: Row) =>
  ['in-progress', 'completed'].includes(orderStatus) && orderState !== 'pending-request-approval';

/** What the screen reads of a line. */
const workOf = (line: Fields, ids: Fields) => ({
  ...ids,
  itemId: line.itemId ?? null,
  name: line.name ?? '',
  quantity: Number(line.quantity ?? 1),
  modifiersDetails: (line.modifiersDetails ?? []).map(({ name, quantity }: Fields) => ({ name, quantity })),
  itemNotes: line.notes ?? null,
});

/** The lines of an order, each with the tags that send it to a screen. */
function findWork(records: Records, order: Row, services: Row[], tags: Row[]) {
  const isPaid = order.paymentStatus === 'completed';
  const lines = [
    ...(order.products ?? []).map((line: Fields) => ({ line, ids: { orderProductId: line.id } })),
    ...services.flatMap(({ serviceItems }) =>
      serviceItems.map((line: Fields) => ({ line: { ...line, quantity: 1 }, ids: { serviceItemId: line.id } })),
    ),
  ];
  return lines.flatMap(({ line, ids }) => {
    const itemTagIds = (line.itemId && records.get('items', line.itemId)?.itemTagIds) || [];
    return tags
      .filter(tag => itemTagIds.includes(tag.id))
      .map(tag => ({ tag, work: workOf(line, ids), isDue: isPaid || tag.triggerAfterPayment !== true }));
  });
}

const LINE = ['orderProductId', 'serviceItemId'];
const isSameLine = (task: Fields, work: Fields) => LINE.every(id => (task[id] ?? null) === (work[id] ?? null));
const asRead = ({ quantity, modifiersDetails, name, itemNotes }: Fields) => [
  quantity,
  modifiersDetails,
  name,
  itemNotes,
];

/**
 * Brings the tasks of kitchen screens and wash tunnels in line with an order: one for each line and tag, made when the
 * order is saved or, where the tag says so, once it is paid. A task remembers what it was before its last change.
 */
export function refreshTasks(records: Records, order: Row, services: Row[]) {
  const owner = records.ownerOf(order.id)!;
  const tags = records.list('tags', owner).filter(tag => tag.workstationId);
  const known = records.list('workstation-tasks', owner, { orderId: order.id });
  if (!tags.length && !known.length) return;
  const updatedAt = new Date().toISOString();
  const wanted = isBegun(order) ? findWork(records, order, services, tags) : [];
  const kept = new Set<Row>();
  for (const { tag, work, isDue } of wanted) {
    const task = known.find(one => one.tagId === tag.id && isSameLine(one, work));
    if (task) kept.add(task);
    if (!task && isDue)
      records.insert('workstation-tasks', owner, {
        ...work,
        orderId: order.id,
        tagId: tag.id,
        workstationId: tag.workstationId,
        orderReference: order.reference,
        orderSequence: order.sequence,
        orderType: order.type ?? null,
        sourceEntity: order.sourceEntity ?? null,
        notes: order.notes ?? null,
        status: 'pending',
        marked: false,
        previousData: null,
        createdAt: updatedAt,
        updatedAt,
        startedAt: later(tag.startAfterTime),
        estimatedCompletionAt: later((tag.startAfterTime ?? 0) + (tag.estimatedCompletionTime ?? 0)),
      });
    else if (task && (!isDeepStrictEqual(asRead(task), asRead(work)) || task.notes !== (order.notes ?? null)))
      records.update(task, { ...work, notes: order.notes ?? null, previousData: before(task), updatedAt });
  }
  for (const task of known) {
    if (kept.has(task) || ['completed', 'canceled'].includes(task.status)) continue;
    // Of an order that goes on, the line was taken out.
    const gone = order.orderStatus === 'canceled' ? {} : { quantity: 0, previousData: before(task) };
    records.update(task, { ...gone, status: 'canceled', cancelledAt: updatedAt, updatedAt });
  }
}

const before = ({ quantity, modifiersDetails }: Row) => ({ quantity, modifiersDetails });
