import type { FulfillmentQuestion } from '@/features/sale/fulfillmentPort';
import type { User } from '@/models/accounts/User';
import { OrderType } from '@/models/orders/values';
import { type Moment, readMoment } from './MomentField';

/** When something is due or was done, and by whom. */
export interface Task extends Moment {
  user: User | null;
}
export interface PlannedLine extends Task {
  name: string;
  quantity: number;
  /** How much of it the customer has already, as it is typed. */
  fulfilledText: string;
}

/** What somebody has entered so far. */
export interface PlanDraft {
  /** All lines share what `all` says. */
  applyAll: boolean;
  /** The customer has everything already. */
  allImmediate: boolean;
  all: Task;
  lines: PlannedLine[];
  delivery: Task & { notes: string };
}

export interface FulfillmentSetupItem {
  /** The line's place in the order. */
  index: number;
  fulfilledQuantity: number | null;
  status: 'fulfilled' | 'partially-fulfilled' | 'pending' | null;
  expectedCompletionAt: string | null;
  completedAt: string | null;
  startedAt: string | null;
  assignedToId: number | null;
}

/** How the goods of an order reach their customer, as it is sent with the order. */
export interface FulfillmentSetup {
  expectedDeliveryAt: string | null;
  assignedDeliveryPersonId: number | null;
  deliveryNotes: string | null;
  deliveryAddressId: number | null;
  expectedCompletionAt: string | null;
  completedAt: string | null;
  assignedToId: number | null;
  items: FulfillmentSetupItem[];
}

type About = Pick<FulfillmentQuestion, 'deliveryEnabled' | 'orderType' | 'address'>;

/** Whether it is asked how the order is picked up or brought. */
export const hasDelivery = ({ deliveryEnabled, orderType }: About) =>
  deliveryEnabled && (orderType === OrderType.TAKE_OUT || orderType === OrderType.DELIVERY);

/** Null when nobody has typed a number. */
export function fulfilledNumber(text: string): number | null {
  const typed = text.trim().replace(',', '.');
  const number = Number(typed);
  return typed && Number.isFinite(number) ? Math.max(0, number) : null;
}

const toIso = (moment: Moment) => readMoment(moment).toISOString();

/** A line whose quantity was typed by itself. */
function planLine(line: PlannedLine, now: Date): Omit<FulfillmentSetupItem, 'index' | 'assignedToId'> {
  const done = fulfilledNumber(line.fulfilledText);
  const at = toIso(line);
  const base = { fulfilledQuantity: done, expectedCompletionAt: at, completedAt: null, startedAt: null };
  if (!done) return { ...base, status: done === null ? null : 'pending' };
  if (line.quantity > 0 && done >= line.quantity)
    return { ...base, fulfilledQuantity: line.quantity, status: 'fulfilled', completedAt: at };
  return { ...base, status: 'partially-fulfilled', startedAt: now.toISOString() };
}

/** What is sent for what was entered. Where one person does everything, it is hers whatever was chosen. */
export function planFulfillment(draft: PlanDraft, about: About, people: readonly User[], now = new Date()) {
  const { applyAll, allImmediate, all, lines, delivery } = draft;
  const sole = people.length === 1 ? people[0] : null;
  const whose = ({ user }: Task) => (sole ?? user)?.id ?? null;
  const at = toIso(all);
  const completedAt = allImmediate ? at : null;
  const isAsked = hasDelivery(about);
  const setup: FulfillmentSetup = {
    expectedDeliveryAt: isAsked ? toIso(delivery) : null,
    assignedDeliveryPersonId: isAsked ? whose(delivery) : null,
    deliveryNotes: (isAsked && delivery.notes.trim()) || null,
    deliveryAddressId: about.orderType === OrderType.DELIVERY ? (about.address?.id ?? null) : null,
    expectedCompletionAt: applyAll ? at : null,
    completedAt: applyAll ? completedAt : null,
    assignedToId: applyAll ? whose(all) : null,
    items: lines.map((line, index) => {
      if (!applyAll) return { index, ...planLine(line, now), assignedToId: whose(line) };
      return {
        index,
        fulfilledQuantity: allImmediate ? line.quantity : 0,
        status: allImmediate ? 'fulfilled' : 'pending',
        expectedCompletionAt: at,
        completedAt,
        startedAt: null,
        assignedToId: whose(all),
      };
    }),
  };
  return setup;
}
