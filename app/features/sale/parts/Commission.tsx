/*
 * Lets the cashier pick who gets the commission, and shows that person above the lines. The
 * sellers come from the application, while the choice lives on the order as a user id, so the name
 * is looked up anew for each action and render. Choosing and removing both go through the same
 * setter, which changes the order by way of the till.
 */
import React from 'react';
import { commission } from '@/foundation/texts/commission';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import SaleEntryComponent from './SaleEntryComponent';
import { type SaleAction, SalePart } from './SalePart';

const texts = textsOf(commission);

/** Who earns a commission with this sale. */
export class Commission extends SalePart {
  static override readonly isAboveLines = true;
  private sheet = React.createRef<InstanceType<typeof ActionSheet>>();

  /**
   * When commissions are not assigned the list is empty, which is enough to hide both the action
   * and the entry.
   */
  private getSellers(): User[] {
    const application = ApplicationManager.getInstance();
    return application.isCommissionAssignation() ? application.getCommissionUsers() : [];
  }
  /**
   * Undefined when the order's id matches none of the sellers; then there is neither a subtitle
   * nor an entry.
   */
  private getSeller() {
    return this.getSellers().find(({ id }) => id === this.props.order.commissionUserId);
  }

  /**
   * Null takes the commission off the order again.
   */
  private set = (userId: number | null) => this.props.till.change(order => order.setCommissionUserId(userId));
  private choose = () => {
    const { commissionUserId } = this.props.order;
    const actions = this.getSellers().map(user => ({
      title: user.getFullName(),
      selected: user.id === commissionUserId,
      onPress: () => this.set(user.id),
    }));
    this.sheet.current?.present({ title: texts.commission_title, actions });
  };

  override actions(): SaleAction[] {
    if (!this.getSellers().length) return [];
    const subtitle = this.getSeller()?.getFullName();
    const title = texts.commission_title;
    return [{ title, subtitle, icon: 'account-cash-outline', color: 'launcherTeal', onPress: this.choose }];
  }

  override render() {
    const seller = this.getSeller();
    return (
      <>
        {seller && (
          <SaleEntryComponent
            icon="account-cash-outline"
            title={seller.getFullName()}
            text={texts.commission_title}
            onRemove={() => this.set(null)}
            removeLabel={texts.word_remove}
            testID="order-sale-control-3"
          />
        )}
        <ActionSheet ref={this.sheet} testID="order-sale-commission" />
      </>
    );
  }
}
