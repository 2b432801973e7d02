/*
 * Lets the cashier book the sale to one of the business's revenue centers. They are loaded once
 * after mounting and kept in state, while the chosen one is an id on the order. The action and its
 * sheet draw on the same filtered list, and without a center to select there is no action.
 */
import React from 'react';
import { RevenueCenterManager } from '@/features/business/RevenueCenterManager';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { revenueCenters } from '@/foundation/texts/revenueCenters';
import type { RevenueCenter } from '@/models/business/RevenueCenter';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { type SaleAction, SalePart } from './SalePart';

const texts = textsOf(revenueCenters);

/** Which part of the business the sale is booked to. Most shops have none, and see nothing of it. */
export class RevenueCenters extends SalePart<{ revenueCenters: RevenueCenter[] }> {
  override state = { revenueCenters: [] as RevenueCenter[] };
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();

  override componentDidMount() {
    void this.loadRevenueCenters();
  }

  private async loadRevenueCenters() {
    const businessId = ApplicationManager.getInstance().getBusiness()?.id;
    // Without a business there is nothing to load, and the list stays empty.
    if (!businessId) return;
    const isCurrent = this.turn('centers');
    try {
      const loaded = await RevenueCenterManager.getInstance().load(businessId);
      // The result counts only while this turn is current, so a late answer does not replace a
      // newer one.
      if (isCurrent()) this.setState({ revenueCenters: loaded });
    } catch (failure) {
      // A failed load is only logged; the action then stays away and the sale goes on.
      error('OrderSaleView/loadRevenueCenters', failure);
    }
  }

  /** The one that the sale is booked to stays on offer after it was closed. */
  private selectableRevenueCenters() {
    const { revenueCenterId } = this.props.order;
    // With center 1 open, 2 and 3 archived, and the order booked to 2, the choice is 1 and 2.
    return this.state.revenueCenters.filter(({ id, archived }) => !archived || id === revenueCenterId);
  }

  private choose = () => {
    const { order, till } = this.props;
    const actions = this.selectableRevenueCenters().map(({ id, name }) => ({
      title: name ?? '',
      selected: id === order.revenueCenterId,
      onPress: () => till.change(sale => sale.setRevenueCenterId(id)),
    }));
    this.sheet.current?.present({ title: texts.revenue_center_title, actions });
  };

  override actions(): SaleAction[] {
    const centers = this.selectableRevenueCenters();
    if (!centers.length) return [];
    // Undefined while the order is booked to none of these, so the action then has no subtitle.
    const subtitle = centers.find(({ id }) => id === this.props.order.revenueCenterId)?.name;
    const title = texts.revenue_center_title;
    return [{ title, subtitle, icon: 'store-outline', color: 'launcherViolet', onPress: this.choose }];
  }

  override render() {
    return <ActionSheet ref={this.sheet} testID="order-sale-centers" />;
  }
}
