/*
 * Lets a sale be charged with other taxes than usual. The menu entry and the row in the cart both
 * open the same sheet, whose answer goes to the order through the till; null takes the change off
 * again.
 */
import React from 'react';
import OrderTaxOverrideSelectorComponent from '@/features/checkout/adjustments/OrderTaxOverrideSelectorComponent';
import { textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import type { TaxConfigurationOverride } from '@/models/prices/TaxSetting';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import SaleEntryComponent from './SaleEntryComponent';
import { type SaleAction, SalePart } from './SalePart';

const texts = textsOf(sale);

/** Whoever works alone or manages the business. */
const mayChange = () => ApplicationManager.getInstance().hasProfessionalPermission();

/** Which taxes are charged, where somebody has changed that: taken off, it is as usual again. */
export class Taxes extends SalePart {
  private sheet = React.createRef<InstanceType<typeof OrderTaxOverrideSelectorComponent>>();

  private choose = () => {
    const { type, currency, taxConfigurationOverride } = this.props.order;
    // `this.set` is declared further down but looked up at the press, when all fields exist.
    this.sheet.current?.present({ type, currency, taxConfigurationOverride }, this.set);
  };
  private set = (override: TaxConfigurationOverride | null) =>
    this.props.till.change(order => order.setTaxConfigurationOverride(override));

  override actions(): SaleAction[] {
    // Asked each time the menu is read, so a change of permission shows without mounting again.
    if (!mayChange()) return [];
    return [{ title: texts.sale_taxes, icon: 'percent-outline', color: 'launcherIndigo', onPress: this.choose }];
  }

  override render() {
    // Without permission the row still tells that taxes were changed, but can be neither pressed
    // nor removed. The sheet stands outside the condition, because the menu opens it while there
    // is no override yet.
    return (
      <>
        {this.props.order.taxConfigurationOverride && (
          <SaleEntryComponent
            icon="percent-outline"
            title={texts.sale_taxes_changed}
            onPress={mayChange() ? this.choose : undefined}
            onRemove={mayChange() ? () => this.set(null) : undefined}
            removeLabel={texts.word_remove}
            testID="order-sale-taxes"
          />
        )}
        <OrderTaxOverrideSelectorComponent ref={this.sheet} />
      </>
    );
  }
}
