/*
 * Shows the type of the order above its lines and lets the cashier change it from a sheet. It
 * appears only where the application requires an order type. The sheet lists the values of
 * OrderType with the current one marked, and a press sets the new type through the till.
 */
import React from 'react';
import { getOrderTypeAttributes } from '@/foundation/captions/orderAttributes';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { OrderType } from '@/models/orders/values';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import SaleEntryComponent from './SaleEntryComponent';
import { SalePart } from './SalePart';

const texts = textsOf(sale);

/** Eaten here, taken along or delivered, where the business tells them apart. */
export class Kind extends SalePart {
  static override readonly isAboveLines = true;
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();

  private choose = () => {
    const { order, till } = this.props;
    // The choices come straight from OrderType, so a value added there shows up here too and needs
    // its text and icon in getOrderTypeAttributes.
    const actions = Object.values(OrderType).map(type => {
      const { text, icon } = getOrderTypeAttributes(type);
      const onPress = () => till.change(sale => sale.setOrderType(type));
      return { title: text, icon, selected: type === order.type, onPress };
    });
    this.sheet.current?.present({ title: texts.sale_type, actions });
  };

  override render() {
    const { order } = this.props;
    if (!ApplicationManager.getInstance().isOrderTypeRequired()) return null;
    const { text, icon } = getOrderTypeAttributes(order.type);
    // A table's guests are at the table, and an order of a provider is its own.
    const isFixed = !!order.restaurantTableSessionId || order.isExternalProviderOrder();
    // A fixed type is still shown, but without onPress the entry does not lead to the sheet.
    return (
      <>
        <SaleEntryComponent
          icon={icon}
          title={text}
          onPress={isFixed ? undefined : this.choose}
          testID="order-sale-type"
        />
        <ActionSheet ref={this.sheet} testID="order-sale-types" />
      </>
    );
  }
}
