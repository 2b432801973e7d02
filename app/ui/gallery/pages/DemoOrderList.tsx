import { getOrderStatusAttributes, getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import type { Owner } from '@/foundation/session';
import { OrderStatus } from '@/models/orders/Order';
import { OrderType } from '@/models/orders/values';
import type { FilterField } from '@/ui/archetypes/FilterSheet';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PillButton from '@/ui/controls/PillButton';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import DemoOrderRow from './DemoOrderRow';
import { answer, type DemoOrder, demoOrders } from './demoOrders';

const types = [OrderType.QUICK_ORDER, OrderType.DINE_IN, OrderType.TAKE_OUT, OrderType.DELIVERY];

class DemoOrderList extends PagedList<DemoOrder, { type: string | null }> {
  about() {
    return {
      name: 'DemoOrderList',
      title: 'Orders',
      testID: 'demo-orders',
      empty: 'No orders yet',
      emptyText: 'What you sell appears here as soon as it is saved or paid.',
      icon: 'receipt-text-outline',
      add: 'New order',
      table: true,
      lineFrom: 96,
    };
  }
  protected override noFilter() {
    return { type: null };
  }
  page(_owner: Owner, from: number, limit: number) {
    const { search, filter, advanced } = this.state;
    const wanted = search.toLowerCase();
    const found = demoOrders.filter(
      ({ id, customer, type, status }) =>
        `${id} ${customer}`.toLowerCase().includes(wanted) &&
        (!filter.type || type === filter.type) &&
        (!advanced.id || String(id).includes(advanced.id)) &&
        (!advanced.statuses || advanced.statuses.includes(status)),
    );
    return answer(found.slice(from, from + limit));
  }
  protected override day({ day }: DemoOrder) {
    return day;
  }
  row(order: DemoOrder) {
    return new DemoOrderRow({ order, onPress: this.press });
  }
  open(order: DemoOrder | null) {
    this.dialogComponent.current?.present({ title: order ? `Order ${order.id}` : 'A new order' });
  }
  protected override quickAction(order: DemoOrder) {
    const isDone = order.status === OrderStatus.COMPLETED;
    return <PillButton title={isDone ? 'Print' : 'Edit'} label={String(order.id)} onPress={() => this.open(order)} />;
  }
  protected override filters() {
    const choices = types.map(value => ({ value, text: getOrderTypeAttributes(value).text }));
    return (
      <ChoiceChips
        choices={[{ value: null, text: 'All' }, ...choices]}
        value={this.state.filter.type}
        onChange={type => this.choose({ type })}
      />
    );
  }
  protected override filterFields(): FilterField[] {
    return [
      { kind: 'text', name: 'id', label: 'Order number', keyboardType: 'number-pad' },
      {
        kind: 'choices',
        name: 'statuses',
        label: 'State',
        choices: Object.values(OrderStatus).map(value => ({ value, ...getOrderStatusAttributes(value) })),
      },
      { kind: 'dates', name: 'dates', label: 'Only some days' },
    ];
  }
}

export default withAppearance(DemoOrderList);
