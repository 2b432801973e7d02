/*
 * Shows the order board for the whole history, opened with filters when the route brings some, and
 * adds an export to its menu. The export makes a report on the server and offers its link through
 * the share sheet. A search is exported as it stands, while an unsearched list first asks for a
 * range of days. Filters that arrive later through changed route params start a new search on the
 * same screen.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { OrderListQuery } from '@/api/orderLists';
import { ReportsApi } from '@/api/reports';
import { textsOf } from '@/foundation/texts/Localization';
import { liteShop } from '@/foundation/texts/lites/liteShop';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { orderScope } from '@/shell/session/orderScope';
import { withAppearance } from '@/ui/base/BaseComponent';
import { isLiteFocus } from '@/ui/base/LitePalette';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ExportDaysSheet from './ExportDaysSheet';
import { OrderBoard } from './OrderBoard';
import { fromOrderQuery } from './orderQuery';

const texts = textsOf(orderRecords, liteShop);

interface Params {
  /** Filters that another screen asks for, as JSON. */
  advancedSearchQuerySerialized?: string;
  /** How many they are; without any the whole list is shown. */
  advancedFilterCount?: number;
}

/**
 * Both params have to be there: text with a count of 0 or no count gives no filters, as does a
 * route without params. The text must be valid JSON, because JSON.parse throws on anything else.
 */
const readFilters = ({ advancedSearchQuerySerialized, advancedFilterCount = 0 }: Params = {}) =>
  advancedSearchQuerySerialized && advancedFilterCount > 0
    ? fromOrderQuery(JSON.parse(advancedSearchQuerySerialized))
    : {};

/** Every order there has been. */
class OrderListView extends OrderBoard<object, Params> {
  private days = React.createRef<InstanceType<typeof ExportDaysSheet>>();

  about() {
    const about = this.aboutOrders('OrderListView', 'order-list');
    // The simple till knows sales alone.
    return isLiteFocus() ? { ...about, title: texts.lite_settings_sales } : about;
  }

  protected override given() {
    return readFilters(this.props.route.params);
  }

  /** All that is found; of a list that nobody has narrowed down, the days that somebody chooses. */
  handleOnPressExport = () => {
    // The two reports differ in what narrows them: the advanced one gets the query of the search
    // alone, the other one also gets the chosen days as limits on the creation time.
    if (this.isSearched) this.export('generateReportOrdersAdvanced');
    else
      this.days.current?.present(undefined, ({ from, to }) =>
        this.export('generateReportOrders', { startCreatedAt: from, endCreatedAt: to }),
      );
  };

  /**
   * The days are spread last, so they win over limits of the same name in the board's query. A
   * reply without a resourceUrl opens no share sheet.
   */
  private export(make: 'generateReportOrders' | 'generateReportOrdersAdvanced', days: OrderListQuery = {}) {
    const { userId, businessId } = orderScope();
    this.act(
      'OrderListView/handleOnPressExport',
      () => ConnectionManager.getInstance(ReportsApi)[make](userId, businessId, { ...this.query(), ...days }),
      ({ resourceUrl }) => resourceUrl && this.share.current?.present({ title: texts.order_export, link: resourceUrl }),
    );
  }

  protected override menu() {
    return [{ title: texts.order_export, icon: 'file-delimited-outline', onPress: this.handleOnPressExport }];
  }

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ExportDaysSheet ref={this.days} />
      </>
    );
  }

  /** Somebody comes back with other filters. */
  override componentDidUpdate({ route }: ScreenProps<Params>) {
    const { params } = this.props.route;
    // Compares the serialized text, so updates for other reasons do not repeat the search. New
    // params without a filter count leave the present search as it is.
    const isOther = params?.advancedSearchQuerySerialized !== route.params?.advancedSearchQuerySerialized;
    if (isOther && params?.advancedFilterCount) this.searchAdvanced(readFilters(params));
  }
}

export default withAppearance(OrderListView);
