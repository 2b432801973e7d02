import type { Item } from '@/models/catalog/Item';
import type { Order } from '@/models/orders/Order';

/** What of an order is known by its picture, each once. */
export const picturedItems = ({ products }: Order): Item[] => [
  ...new Map((products ?? []).flatMap(({ item }) => (item?.getImage() ? [[item.id, item]] : []))).values(),
];
