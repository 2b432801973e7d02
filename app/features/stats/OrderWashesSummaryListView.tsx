/*
 * Supplies the name, title and empty text for the summary of washes; filters, requests and layout
 * come from `SoldSummary`.
 */
import { figures } from '@/foundation/texts/figures';
import { textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { SoldSummary } from './SoldSummary';

const texts = textsOf(figures);

/** How many cars were washed, and how. */
class OrderWashesSummaryListView extends SoldSummary {
  /**
   * Sent with the request and given to the article picker; `fetch` then ignores a
   * `revenueCenterId`.
   */
  protected readonly onlyWashes = true;

  about() {
    return { name: 'OrderWashesSummaryListView', title: texts.figures_washes, testID: 'order-washes-summary-list' };
  }

  protected nothing() {
    return { icon: 'car-wash', title: texts.figures_no_washes };
  }
}

export default withAppearance(OrderWashesSummaryListView);
