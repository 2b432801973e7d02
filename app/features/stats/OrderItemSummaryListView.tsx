/*
 * Supplies the name, title and empty text for the summary of sold articles; filters, requests and
 * layout come from `SoldSummary`.
 */
import { figures } from '@/foundation/texts/figures';
import { textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { SoldSummary } from './SoldSummary';

const texts = textsOf(figures);

/** How many of each article were sold. */
class OrderItemSummaryListView extends SoldSummary {
  /**
   * False lets `fetch` pass on a `revenueCenterId` from the route.
   */
  protected readonly onlyWashes = false;

  about() {
    return { name: 'OrderItemSummaryListView', title: texts.figures_sales, testID: 'order-item-summary-list' };
  }

  protected nothing() {
    return { icon: 'clipboard-list-outline', title: texts.figures_no_sales };
  }
}

export default withAppearance(OrderItemSummaryListView);
