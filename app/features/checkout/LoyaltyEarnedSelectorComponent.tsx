/*
 * Shows the points of an order in a sheet and, if the order has earned none for anyone yet, offers
 * to pick a customer for it. A picked customer is written to the order on the server, and the
 * changed order with its points replaces the one in the state, which switches the sheet from the
 * offer to the customer's name and balance. The balance is read separately and may arrive later or
 * not at all. Whoever opened the sheet gets the latest order back when it is dismissed.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { LoyaltyApi } from '@/api/loyalty';
import { OrdersApi } from '@/api/orders';
import CustomerPicker from '@/features/customers/CustomerPicker';
import { formatNumber } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { loyalty } from '@/foundation/texts/loyalty';
import type { Customer } from '@/models/customers/Customer';
import type { Order } from '@/models/orders/Order';
import type { Navigation } from '@/shell/navigation/navigate';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import type { Earned } from './charge/findEarned';

const texts = textsOf(loyalty);

type Params = Earned & {
  /** However the sheet ends; with the order as it is then. */
  onComplete: (order: Order) => void;
};

interface State {
  order: Order | null;
  points: number;
  /**
   * Null until the balance has been read, which is not the same as a balance of 0.
   */
  balance: number | null;
  busy: boolean;
  problem: string | null;
}

const styles = (colors: Palette) => ({
  content: { alignItems: 'center', gap: 12 },
  points_text: { fontFamily: FontFamily.bold, fontSize: 48, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText, textAlign: 'center' },
  name_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  problem_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.destructive, textAlign: 'center' },
  button: { alignSelf: 'stretch' },
});

/** Tells a customer what she has earned, and finds whoever wants to collect points from now on. */
class LoyaltyEarnedSelectorComponent extends SheetComponent<
  { navigation: Navigation & { addListener(event: 'focus', run: () => void): () => void } },
  Params,
  State
> {
  override state: State = { order: null, points: 0, balance: null, busy: false, problem: null };
  private people = React.createRef<InstanceType<typeof CustomerPicker>>();

  /**
   * The component outlives a single showing, so every field is set again; otherwise the balance or
   * problem of the previous customer would still be there.
   */
  protected override opened({ order, points }: Params) {
    this.setState({ order, points, balance: null, busy: false, problem: null });
    if (order.loyaltyReceiptPointsEarned) this.readBalance(order);
  }

  /**
   * The state holds the order as attachCustomer changed it; the one from the parameters only
   * stands in when the state has none.
   */
  protected override dismissed({ onComplete, order }: Params) {
    onComplete(this.state.order ?? order);
  }

  protected override look() {
    return { snapPoints: [400], label: texts.loyalty_popup_title, testID: 'loyalty-earned' };
  }

  private async readBalance({ requestCustomerId }: Order) {
    const owner = session().getOwner();
    // Taken before the request goes out and asked again after it: an answer that a later reading
    // has overtaken must not replace the newer balance.
    const current = this.turn('balance');
    if (!owner) return;
    try {
      const client = ConnectionManager.getInstance(LoyaltyApi);
      const { balance } = await client.retrieveLoyaltyRewardsStatus(
        owner.userId,
        owner.businessId,
        null,
        requestCustomerId,
      );
      if (current()) this.setState({ balance });
    } catch (failure) {
      // Only logged, since the points are earned regardless; the balance stays null and its line
      // stays blank.
      error('LoyaltyEarnedSelectorComponent/readBalance', failure);
    }
  }

  /** The order is hers from now on, and with it its points. */
  private attachCustomer = async (customer: Customer) => {
    const { order, busy } = this.state;
    // While one customer is being written to the order, a second pick is dropped, so two edits of
    // the same order never run side by side from here.
    if (!order || !customer.id || busy) return;
    this.setState({ busy: true, problem: null });
    try {
      const client = ConnectionManager.getInstance(OrdersApi);
      const userId = session().getUser()?.id ?? null;
      const hers = await client.editOrderCustomerAtCheckout(userId, order.id, customer.referenceUserId, customer.id);
      // Only the customer and the points are taken from the answer, the rest of the order stays as
      // it was. If the answer names no customer, the picked one is kept so that her name can be
      // shown.
      const changed = order.copyWith({
        requestCustomer: hers.requestCustomer ?? customer,
        requestCustomerId: customer.id,
        loyaltyReceiptPointsEarned: hers.loyaltyReceiptPointsEarned,
      });
      // With 0 points the order still carries the customer, but content() goes on showing the
      // offer.
      this.setState({ order: changed, points: hers.loyaltyReceiptPointsEarned ?? 0 });
      // Not awaited: the button need not stay busy for a balance, and readBalance catches its own
      // failures.
      this.readBalance(changed);
    } catch (failure) {
      error('LoyaltyEarnedSelectorComponent/attachCustomer', failure);
      this.setState({ problem: connectionErrorTitle(failure) });
    }
    // Reached after success and failure alike; without it a failed attempt would block the next
    // one.
    this.setState({ busy: false });
  };

  /**
   * The picker hands over a list, of which the first entry is used.
   */
  private choose = () => this.people.current?.present(undefined, ([{ customer }]) => this.attachCustomer(customer));

  renderOffer() {
    return (
      <>
        <Text style={this.styles.text}>{texts.loyalty_popup_offer}</Text>
        <ButtonComponent
          title={texts.loyalty_popup_find}
          onPress={this.choose}
          loading={this.state.busy}
          style={this.styles.button}
          testID="loyalty-earned-find"
        />
        <LinkButtonComponent title={texts.loyalty_popup_without} onPress={this.dismiss} testID="loyalty-earned-skip" />
      </>
    );
  }

  renderEarned(order: Order) {
    // A blank is drawn while the balance is unknown, so the line keeps its place and the button
    // below does not jump. The 0 in the total is never shown for an unknown balance.
    const { balance } = this.state;
    const total = formatNumber(String(balance ?? 0), order.currency);
    return (
      <>
        <Text style={this.styles.name_text}>{order.requestCustomer?.getFullName()}</Text>
        <Text style={this.styles.text} testID="loyalty-earned-balance">
          {balance === null ? ' ' : fillText(texts.loyalty_popup_balance, { points: total })}
        </Text>
        <ButtonComponent
          title={texts.word_done}
          onPress={this.dismiss}
          style={this.styles.button}
          testID="loyalty-earned-done"
        />
      </>
    );
  }

  /**
   * The points on the order decide which half is shown, not the number in the state. The picker is
   * mounted in both cases, so its ref is there when choose() needs it.
   */
  protected override content() {
    const { order, points, problem } = this.state;
    return (
      <View style={[this.theme.tablet_center, this.theme.ph24, this.styles.content]}>
        <Text style={this.styles.points_text} testID="loyalty-earned-points">
          +{formatNumber(String(points), order?.currency)}
        </Text>
        <Text style={this.styles.text}>{texts.loyalty_popup_title}</Text>
        {problem && <Text style={this.styles.problem_text}>{problem}</Text>}
        {order?.loyaltyReceiptPointsEarned ? this.renderEarned(order) : this.renderOffer()}
        <CustomerPicker ref={this.people} navigation={this.props.navigation} ownScans />
      </View>
    );
  }
}

export default withAppearance(LoyaltyEarnedSelectorComponent, styles);
