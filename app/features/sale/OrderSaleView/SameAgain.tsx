/*
 * Offers what a customer bought in her last completed order as a single entry. After mounting,
 * findLast fetches that order and linesOf rebuilds its lines from the present catalog; pressing
 * the entry hands those lines to onPress, which decides what happens to them. Until the answer is
 * there, after a failure, or when none of it is sold any more, nothing is shown.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { formatDateYear } from '@/foundation/format/dates';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { type Order, OrderStatus } from '@/models/orders/Order';
import { OrderProduct } from '@/models/orders/OrderProduct';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import SaleEntryComponent from './SaleEntryComponent';

const texts = textsOf(sale);

/**
 * The lines may be empty although there was an order, namely when none of its items is in the
 * catalog now.
 */
interface Last {
  date: Date | null;
  lines: OrderProduct[];
}

/** What an order sold, at the prices of today; what is sold no longer is left out. */
async function linesOf({ services, products }: Order, businessId: number): Promise<OrderProduct[]> {
  const { items } = await ItemManager.getInstance().getItemsAndCategories(null, businessId);
  // Answers a list of one line or none, so that flatMap drops what is no longer found. The
  // quantity and the modifiers of the old sale are assigned after the item is loaded and so
  // replace what loading set.
  const again = (sold: ServiceItem | OrderProduct, quantity = 1) => {
    const item = items.find(({ id }) => id === sold.itemId);
    const { modifiersDetails } = sold;
    return item ? [Object.assign(new OrderProduct().loadFromItem(item), { quantity, modifiersDetails })] : [];
  };
  // Services come first, and both kinds become product lines. Two service items and a product sold
  // three times give quantities 1, 1 and 3. The callback around again matters: passed directly, it
  // would receive the index from flatMap as its quantity, 0 for the first.
  return [
    ...(services ?? []).flatMap(({ serviceItems }) => (serviceItems ?? []).flatMap(sold => again(sold))),
    ...(products ?? []).flatMap(sold => again(sold, sold.quantity ?? 1)),
  ];
}

async function findLast(requestCustomerId: number): Promise<Last | null> {
  const businessId = ApplicationManager.getInstance().getBusiness()?.id;
  if (!businessId) return null;
  // Newest first and limited to one, so the first result is the latest order.
  const newest = { orderField: 'created_at', orderDirection: 'desc', limit: 1 } as const;
  const query = { requestCustomerId, orderStatuses: [OrderStatus.COMPLETED], ...newest };
  const [last] = await ConnectionManager.getInstance(OrderListsApi).advancedSearchBusinessOrders(businessId, query);
  // An empty result leaves last undefined, which becomes null here without loading the catalog.
  return last ? { date: last.createdAt, lines: await linesOf(last, businessId) } : null;
}

interface SameAgainProps {
  customerId: number;
  onPress: (lines: OrderProduct[]) => void;
}

/** For customers who want what they had last time, and for cashiers who do not remember it. */
class SameAgain extends ManagedComponent<SameAgainProps, { last: Last | null }> {
  override state = { last: null as Last | null };

  override componentDidMount() {
    // The search runs once per mount. A different customerId alone does not start another, so the
    // parent has to mount a new instance for another customer.
    const isCurrent = this.turn('last');
    // Nobody waits for it.
    findLast(this.props.customerId).then(
      last => isCurrent() && this.setState({ last }),
      failure => error('SameAgain/findLast', failure),
    );
  }

  override render() {
    const { last } = this.state;
    // Covers both a missing order and one without lines, so the date never appears on its own.
    if (!last?.lines.length) return null;
    return (
      <SaleEntryComponent
        icon="history"
        title={texts.sale_same_again}
        text={[...last.lines.map(line => line.getName()), formatDateYear(last.date)].join(' · ')}
        onPress={() => this.props.onPress(last.lines)}
        testID="order-sale-same-again"
      />
    );
  }
}

export default withAppearance(SameAgain);
