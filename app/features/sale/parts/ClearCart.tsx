/*
 * Offers to empty the cart, but only while the order has lines to count. Pressing the action asks
 * the till to confirm, and the order changes only once the positive button is pressed. Nothing is
 * drawn, because the part consists of its action alone.
 */
import { themeColors } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { applyCart, countLines } from '../saleLines';
import { type SaleAction, SalePart } from './SalePart';

const texts = textsOf(order);

/** Begins the cart anew, for the same customer. */
export class ClearCart extends SalePart {
  private ask = () => {
    const { till } = this.props;
    till.ask({
      title: texts.order_clear_cart_confirm,
      buttonPositiveTitle: texts.order_clear_cart,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveStyle: { backgroundColor: themeColors.destructive },
      // The other button has no handler here, so cancelling leaves the cart as it was.
      buttonPositiveOnPress: () => till.change(() => applyCart([])),
    });
  };

  override actions(): SaleAction[] {
    if (!countLines(this.props.order)) return [];
    return [{ title: texts.order_clear_cart, icon: 'cart-remove', color: 'launcherAmber', onPress: this.ask }];
  }

  override render() {
    return null;
  }
}
