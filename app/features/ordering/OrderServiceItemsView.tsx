/*
 * Lets a customer pick what is to be done in one visit and hands it to the shared OrderManager
 * before the page for the hour opens. The choice starts from what the manager's current service
 * holds, is given to the picker once that has mounted, and then lives in an instance field which
 * the picker's callback replaces. Nothing is written to the manager until Continue is pressed with
 * at least one item.
 */
import React from 'react';
import { View } from 'react-native';
import { OrderManager } from '@/features/draft/OrderManager';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import type { Item } from '@/models/catalog/Item';
import { OrderProduct } from '@/models/orders/OrderProduct';
import { leaveFor } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';

const texts = textsOf(orderRequest);
const manager = () => OrderManager.getInstance();

/**
 * Wraps the items in OrderProduct, the form in which the picker takes and returns them. Entries
 * without an item are dropped, and without a current service the list is empty.
 */
const chosenBefore = () =>
  (manager().getCurrentService()?.serviceItems ?? []).flatMap(({ item }) =>
    item ? [new OrderProduct().loadFromItem(item)] : [],
  );

/** All that is to be done in one visit. */
class OrderServiceItemsView extends ScreenComponent<ScreenProps> {
  /** Whoever presses Continue at once has chosen the last one all the same. */
  private lines = chosenBefore();
  private picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();

  /**
   * The ref is filled only after mounting, so the earlier choice is handed over here and not while
   * rendering.
   */
  override componentDidMount() {
    this.picker.current?.updateProducts({ products: this.lines });
  }

  private handleOnCompleted = (lines: OrderProduct[]) => {
    // A plain field and not state, so the count on the button changes only through the forceUpdate
    // below.
    this.lines = lines;
    this.forceUpdate();
  };

  handleOnPressContinue = () => {
    // Has to come before the lines are read: a choice that the picker still holds back would
    // otherwise be missing from the items.
    this.picker.current?.flush();
    // An empty array flattens to nothing, so three lines of which one has no item give two items.
    const items: Item[] = this.lines.flatMap(({ item }) => item ?? []);
    if (!items.length) return this.dialogComponent.current?.present({ title: texts.order_service_required });
    manager().setItems(items);
    return leaveFor(this.props.navigation, Screens.SERVICE_WHEN);
  };

  override render() {
    const { business, user } = manager();
    const { length } = this.lines;
    return this.frame(
      { title: texts.order_service_items_title, back: true, backTestID: 'order-service-items-back' },
      <>
        <View style={this.theme.flex_1}>
          <SearchItemSelectorComponent
            ref={this.picker}
            navigation={this.props.navigation as never}
            userId={user?.id}
            businessId={business?.id}
            business={business}
            cashDiscounts={false}
            extended
            showSearchBar
            showCategories
            servicesOnly
            multiSelect
            onCompleted={this.handleOnCompleted}
            testIDPrefix="order-service-items"
          />
        </View>
        <ActionBar
          main={{
            title: length ? `${texts.word_continue} (${length})` : texts.word_continue,
            onPress: this.handleOnPressContinue,
            testID: 'order-service-items-continue',
          }}
        />
      </>,
    );
  }
}

export default withAppearance(OrderServiceItemsView);
