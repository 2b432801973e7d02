import { OrderStatus, SourceEntity } from '@/models/orders/Order';
import { OrderType } from '@/models/orders/values';

export interface DemoOrder {
  id: number;
  customer: string;
  content: string;
  amount: number;
  type: string;
  source: string | null;
  status: string;
  day: string;
}

const customers = [
  'Marta Soler',
  'General',
  'Omar Haddad',
  'Grace Whitcomb',
  'General',
  'Íñigo García',
  'Harbor Yoga Studio',
  'General',
  'Priya Natarajan',
  'Daniel Okafor',
];
const amounts = [12.42, 4.05, 38.6, 21.15, 7.29, 64.8, 186.3, 3.51, 16.2, 9.99, 27.54];
const kinds = [
  [OrderType.QUICK_ORDER, SourceEntity.CASHIER],
  [OrderType.DELIVERY, SourceEntity.UBER_EATS],
  [OrderType.QUICK_ORDER, null],
  [OrderType.TAKE_OUT, SourceEntity.ECOMMERCE],
  [OrderType.DINE_IN, SourceEntity.CASHIER],
  [OrderType.QUICK_ORDER, SourceEntity.KIOSK],
] as const;
const states = [
  OrderStatus.IN_PROGRESS,
  'pending-payment',
  OrderStatus.COMPLETED,
  OrderStatus.REQUESTED,
  OrderStatus.COMPLETED,
  OrderStatus.COMPLETED,
  OrderStatus.CANCELED,
];

export const demoOrders: DemoOrder[] = Array.from({ length: 120 }, (_, place) => {
  const [type, source] = kinds[place % kinds.length];
  const count = 1 + ((place * 5) % 7);
  return {
    id: 1048 - place,
    customer: customers[place % customers.length],
    content: `${count} ${count === 1 ? 'product' : 'products'}`,
    amount: amounts[place % amounts.length],
    type,
    source,
    status: states[place % states.length],
    day: place < 7 ? 'Today, Friday, January 1' : `December ${31 - Math.floor((place - 7) / 9)}`,
  };
});

/** As a server answers: after a while. */
export const answer = <T>(value: T) => new Promise<T>(resolve => setTimeout(() => resolve(value), 300));
