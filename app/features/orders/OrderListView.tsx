import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { OrderBoard } from './OrderBoard';
import { fromOrderQuery } from './orderQuery';

interface Params {
  /** Filters that another screen asks for, as JSON. */
  advancedSearchQuerySerialized?: string;
  /** How many they are; without any the whole list is shown. */
  advancedFilterCount?: number;
}

const readFilters = ({ advancedSearchQuerySerialized, advancedFilterCount = 0 }: Params = {}) =>
  advancedSearchQuerySerialized && advancedFilterCount > 0
    ? fromOrderQuery(JSON.parse(advancedSearchQuerySerialized))
    : {};

/** Every order there has been. */
class OrderListView extends OrderBoard<object, Params> {
  about() {
    return this.aboutOrders('OrderListView', 'order-list');
  }

  protected override given() {
    return readFilters(this.props.route.params);
  }

  /** Somebody comes back with other filters. */
  override componentDidUpdate({ route }: ScreenProps<Params>) {
    const { params } = this.props.route;
    const isOther = params?.advancedSearchQuerySerialized !== route.params?.advancedSearchQuerySerialized;
    if (isOther && params?.advancedFilterCount) this.searchAdvanced(readFilters(params));
  }
}

export default withAppearance(OrderListView);
