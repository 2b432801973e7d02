import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import type { DateInput } from '@/foundation/format/readDate';
import { inShop } from '@/foundation/format/shopDays';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import type { FulfillmentRow } from '@/models/orders/FulfillmentRow';

const texts = textsOf(fulfillment);

/** By the clocks of the shop; empty for a date that is missing or cannot be read. */
export const formatWhen = (value: DateInput) => formatOrderDateWithHour(inShop(value));

/** What people call the order. */
export const orderLabel = ({ orderSequence, orderId }: FulfillmentRow) =>
  `${texts.word_order} ${formatOrderDisplayLabel({ sequence: orderSequence, orderId })}`.trim();

/** Nobody has to do anything for these any more. */
const OVER = ['fulfilled', 'completed', 'canceled', 'delivered', 'picked-up', 'failed'];
export const isOver = ({ status }: { status?: string | null }) => OVER.includes(status ?? '');
