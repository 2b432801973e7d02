import type { Order } from '@/models/orders/Order';
import type { Action } from '@/ui/archetypes/ActionSheet';
import type { ScreenProps } from '@/ui/base/ScreenComponent';

/** What the parts of an order's page ask of the screen around them. */
export interface OrderPage {
  readonly props: Pick<ScreenProps, 'navigation'>;
  /** Changes something on the server; an order that comes back is how it is now, for every screen. */
  run(work: () => Promise<unknown>, done?: string): void;
  /** Asks the server for something to show. */
  ask<Answer>(name: string, ask: () => Promise<Answer>, show: (answer: Answer) => void): void;
  /** For a moment, below the page. */
  say(text: string): void;
  /** Takes the payment; at once, where the customer has transferred it already. */
  collect(order: Order, isTransferred?: boolean): void;
  offer(title: string, actions: Action[]): void;
  /** Before something that nobody takes back by accident. */
  confirm(question: string, act: string, onConfirm: () => void): void;
}
