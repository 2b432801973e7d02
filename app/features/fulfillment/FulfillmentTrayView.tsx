/*
 * Lists orders by how far their preparation is, as the `fulfillment` variety of `FulfillmentTray`.
 * The base loads, sorts and opens them; this class adds the captions, the filters, the facts to
 * sort by and the look of a row.
 */
import { fulfillmentScheduleLabel, statusAttributes } from '@/foundation/captions/fulfillmentAttributes';
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import type { FulfillmentRow } from '@/models/orders/FulfillmentRow';
import { withAppearance } from '@/ui/base/BaseComponent';
import FulfillmentSimpleComponent from './FulfillmentSimpleComponent';
import { FulfillmentTray, type TrayRow } from './FulfillmentTray';

const texts = textsOf(fulfillment, launcher);

/** What is still to be prepared, an order in each row. */
class FulfillmentTrayView extends FulfillmentTray {
  protected readonly mode = 'fulfillment';

  about() {
    return {
      name: 'FulfillmentTrayView',
      title: texts.launcher_fulfillment,
      testID: 'fulfillment-tray',
      empty: texts.fulfillment_empty_title,
      emptyText: texts.fulfillment_empty_text,
      icon: 'clipboard-check-outline',
      table: true,
    };
  }

  protected choices() {
    // The values are what `fetch` sends as the filter, the texts only their captions. Chips by
    // time carry no colour, those by status do.
    const byTime = ['overdue', 'due-today'].map(value => ({ value, text: fulfillmentScheduleLabel(value) }));
    const byStatus = ['pending', 'in-progress', 'partially-fulfilled', 'on-hold', 'fulfilled'].map(value => {
      const { text, color } = statusAttributes(value);
      return { value, text, color };
    });
    return [...byTime, ...byStatus];
  }

  /**
   * Takes the order's own status and completion time, not those of its delivery.
   */
  protected part({ status, expectedCompletionAt }: FulfillmentRow) {
    return { status, due: expectedCompletionAt };
  }

  row(row: TrayRow) {
    return new FulfillmentSimpleComponent({ row, mode: this.mode, onPress: () => this.open(row) });
  }
}

export default withAppearance(FulfillmentTrayView);
