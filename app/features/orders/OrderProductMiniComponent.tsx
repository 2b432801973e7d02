import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Currency } from '@/models/places/Currency';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import OrderMiniFrame, { type MiniLineProps } from './OrderMiniFrame';
import OrderProductSimpleComponent from './OrderProductSimpleComponent';

interface ProductMiniProps extends MiniLineProps<OrderProduct> {
  product: OrderProduct;
  /** Of the order; a line may not know it. */
  currency?: Currency | null;
  /** The choices have no prices beside them: the line's own has them in it. */
  priceIncludesModifiers?: boolean;
}

/** One product line where an order is only looked at, or put together by its customer. */
class OrderProductMiniComponent extends BasePureComponent<ProductMiniProps> {
  override render() {
    const { product, currency, priceIncludesModifiers, onPress, onEdit, onDelete, ...frame } = this.props;
    return (
      <OrderMiniFrame
        {...frame}
        minHeight={65}
        onPress={onPress && (() => onPress(product))}
        onEdit={onEdit && (() => onEdit(product))}
        onDelete={onDelete && (() => onDelete(product))}
      >
        <OrderProductSimpleComponent
          line={product}
          currency={currency ?? product.currency}
          hidesModifierPrices={priceIncludesModifiers}
        />
      </OrderMiniFrame>
    );
  }
}

export default withAppearance(OrderProductMiniComponent);
