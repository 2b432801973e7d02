import { roundToTwoDecimals } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import type { OrderLine } from '@/models/orders/OrderLine';

/** With its extras in its price, as receipts expect it of a line that the cloud has written. */
const withExtras = <Line extends OrderLine>(line: Line): Line =>
  line.copyWith({ price: roundToTwoDecimals(toAmount(line.price) + line.getModifierDetailsTotal()) } as Partial<Line>);

/** An order of this device as the cloud would write it. */
export const asWritten = (order: Order) =>
  order.copyWith({
    products: order.products?.map(withExtras),
    services: order.services?.map(service => service.copyWith({ serviceItems: service.serviceItems?.map(withExtras) })),
  });
