/*
 * Renders the lines of an order as up to two sections, visits first and goods after them, each
 * titled with its own count and left out when the order counts none of that kind. It keeps no
 * state: presses and deletions go to the callbacks of whoever shows it, and a row is keyed by its
 * id or, without one, by a reference.
 */
import { countProducts, countServices } from '@/features/orders/countLines';
import OrderProductMiniComponent from '@/features/orders/OrderProductMiniComponent';
import OrderServiceMiniComponent from '@/features/orders/OrderServiceMiniComponent';
import type { Order } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import Section from '@/ui/parts/Section';

interface OrderLinesProps {
  order: Order;
  onPressProduct?: (line: OrderProduct) => void;
  onPressService?: (service: Service) => void;
  /**
   * Giving this also hides the icon of the visits, as hideIcon is derived from its presence.
   */
  onDeleteService?: (service: Service) => void;
  /**
   * Becomes the prefix of the rows: "order-request" gives "order-request-service" and
   * "order-request-product".
   */
  testID: string;
}

/** What a customer has chosen: her visits with their hour, and what she takes along. */
export const OrderLinesSection = ({ order, testID, ...on }: OrderLinesProps) => (
  <>
    {order.getServiceCount() > 0 && (
      <Section title={countServices(order)}>
        {order.services?.map(service => (
          <OrderServiceMiniComponent
            key={service.id ?? service.reference}
            service={service}
            onPress={on.onPressService}
            onDelete={on.onDeleteService}
            hideIcon={!!on.onDeleteService}
            smallSeparator
            testIDPrefix={`${testID}-service`}
          />
        ))}
      </Section>
    )}
    {order.getProductsCount() > 0 && (
      <Section title={countProducts(order)}>
        {order.products?.map(line => (
          <OrderProductMiniComponent
            key={line.id ?? line.orderReference}
            product={line}
            currency={order.currency}
            onPress={on.onPressProduct}
            smallSeparator
            testIDPrefix={`${testID}-product`}
          />
        ))}
      </Section>
    )}
  </>
);
