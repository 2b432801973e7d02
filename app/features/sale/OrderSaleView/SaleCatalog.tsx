import React from 'react';
import { View } from 'react-native';
import { isLineDiscount } from '@/features/draft/orderDiscounts';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import type { Item } from '@/models/catalog/Item';
import type { Order } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { HeaderNavigation } from '@/ui/headers/HeaderHost';

const texts = textsOf(sale);

/** The next unit of such a line is a line of its own. */
const linesWithDiscount = ({ relatedDiscounts }: Order) =>
  (relatedDiscounts ?? [])
    .filter(isLineDiscount)
    .map(({ discount }) => discount?.lineKey)
    .join();

interface SaleCatalogProps {
  pickerRef: React.Ref<InstanceType<typeof SearchItemSelectorComponent>>;
  order: Order;
  extended: boolean;
  navigation: HeaderNavigation;
  onCompleted: (lines: OrderProduct[]) => void;
  onItemAdded: (line: OrderProduct, lines: OrderProduct[]) => boolean;
  onUnknownCode: (code: string) => void;
  onScannedUnseen: (item: Item) => void;
}

/**
 * The catalog of the sale: beside the cart, or as a sheet over it. It knows its own lines and is told of all others, so it
 * is not drawn again with the cart.
 */
export class SaleCatalog extends React.Component<SaleCatalogProps> {
  override shouldComponentUpdate({ order, extended }: SaleCatalogProps) {
    const now = this.props;
    const isOtherCatalog = extended !== now.extended || order.catalogMenuId !== now.order.catalogMenuId;
    return isOtherCatalog || linesWithDiscount(order) !== linesWithDiscount(now.order);
  }

  override render() {
    const { pickerRef, order, extended, navigation, onCompleted, onItemAdded, onUnknownCode, onScannedUnseen } =
      this.props;
    const application = ApplicationManager.getInstance();
    const picker = (
      <SearchItemSelectorComponent
        key={extended ? 'beside' : 'sheet'}
        ref={pickerRef}
        navigation={navigation}
        testIDPrefix="order-sale-search-completed"
        userId={application.getUser()?.id}
        businessId={order.businessId}
        order={order}
        catalogMenuId={order.catalogMenuId}
        extended={extended}
        showSearchBar
        showCategories
        showSalesCategories
        showSections={false}
        itemColumnLayout={application.getItemColumnLayout() ?? undefined}
        itemLayoutDirection={application.getItemLayoutDirection() ?? undefined}
        categoryDirection={application.getCategoryDirection() ?? undefined}
        showCartButton={!extended}
        cartButtonSingularLabel={texts.sale_items_one}
        cartButtonPluralLabel={texts.sale_items_several}
        onCompleted={onCompleted}
        onItemAdded={onItemAdded}
        onUnknownCode={onUnknownCode}
        onScannedUnseen={onScannedUnseen}
      />
    );
    return extended ? <View style={{ flex: 2 }}>{picker}</View> : picker;
  }
}
