import type { OrderListQuery } from '@/api/orderLists';
import { shopDays } from '@/foundation/format/shopDays';
import { DeviceProfile } from '@/models/devices/DeviceProfile';
import type { FilterValues } from '@/ui/archetypes/FilterSheet';

/** Typed into a field, and sent as it is. */
const TEXTS = [
  'id',
  'reference',
  'customerName',
  'customerPhone',
  'requestCustomerId',
  'transactionId',
  'last4',
  'startTotal',
  'endTotal',
] as const;
/** Any number of them. */
const CHOICES = ['orderStatuses', 'sourceEntity'] as const;

const NEWEST_FIRST = { orderField: 'created_at', orderDirection: 'desc' } as const;

/** What the server is asked for when people have combined filters. */
export function toOrderQuery({ dates, device, oldestFirst, ...values }: FilterValues): OrderListQuery {
  const chosen = CHOICES.flatMap(name => (values[name]?.length ? [[name, values[name].join(',')]] : []));
  const typed = TEXTS.flatMap(name => (values[name] ? [[name, values[name]]] : []));
  // As it stands on receipts.
  const number = values.id && { id: values.id.trim().replace(/^#/, '') };
  return {
    ...NEWEST_FIRST,
    ...(oldestFirst && { orderDirection: 'asc' }),
    ...Object.fromEntries([...typed, ...chosen]),
    ...number,
    ...(dates && { startCreatedAt: dates.from, endCreatedAt: dates.to }),
    ...(device && { deviceProfileId: (device as DeviceProfile).id }),
  };
}

const readMoment = (value: unknown) => (value ? new Date(value as string) : null);

/** The filters behind a query, which other screens open the list with. They may add the device that it names. */
export function fromOrderQuery(query: OrderListQuery): FilterValues {
  const { orderStatus, startCreatedAt, endCreatedAt, deviceProfileId: id } = query;
  const values: FilterValues = {};
  for (const name of TEXTS) if (query[name] != null) values[name] = String(query[name]);
  for (const name of CHOICES) {
    const chosen = String(query[name] ?? '')
      .split(',')
      .filter(Boolean);
    if (chosen.length) values[name] = chosen;
  }
  if (!values.orderStatuses && orderStatus) values.orderStatuses = [orderStatus];
  const today = shopDays();
  if (startCreatedAt || endCreatedAt)
    values.dates = { from: readMoment(startCreatedAt) ?? today.from, to: readMoment(endCreatedAt) ?? today.to };
  if (id) values.device = new DeviceProfile().deserialize(query.device ?? { id: Number(id) });
  if (query.orderDirection === 'asc') values.oldestFirst = true;
  return values;
}

/** Shorter ones are numbers of orders. */
const PHONE_DIGITS = 7;
const isPhone = (text: string) => /^[+\d\s().-]+$/.test(text) && text.replace(/\D/g, '').length >= PHONE_DIGITS;

/**
 * One field finds orders by their numbers, by the names and phone numbers of their customers, and by the plates of their
 * cars. What has letters may be a number or a plate.
 */
export const searchQuery = (text: string): OrderListQuery => {
  const words = text.trim().replace(/^#/, '');
  if (isPhone(words)) return { ...NEWEST_FIRST, customerPhone: words };
  return { ...NEWEST_FIRST, ...(/^\d+$/.test(words) ? { id: words } : { search: words }) };
};

export const everyOrder: OrderListQuery = NEWEST_FIRST;
