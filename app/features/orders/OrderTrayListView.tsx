import { getOrderTypeAttributes, getOrderTypeFilterAttributes } from '@/foundation/captions/orderAttributes';
import { OrderType } from '@/models/orders/values';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import { OrderBoard } from './OrderBoard';
import PendingOrders from './PendingOrders';

/** The orders of a working day: what waits for an answer first, then the newest. */
class OrderTrayListView extends OrderBoard<{ type: OrderType | null }> {
  about() {
    return this.aboutOrders('OrderTrayListView', 'order-tray');
  }

  protected override hasWayBack() {
    return false;
  }
  protected override noFilter() {
    return { type: null };
  }
  protected override narrow() {
    const { type } = this.state.filter;
    return type ? { type } : {};
  }

  protected override filters() {
    const choices = Object.values(OrderType).map(value => ({ value, text: getOrderTypeAttributes(value).text }));
    return (
      <ChoiceChips<OrderType | null>
        choices={[{ value: null, text: getOrderTypeFilterAttributes().text }, ...choices]}
        value={this.state.filter.type}
        onChange={type => this.choose({ type })}
        testID="order-tray-type"
      />
    );
  }

  protected override header() {
    return <PendingOrders onPress={this.press} />;
  }
}

export default withAppearance(OrderTrayListView);
