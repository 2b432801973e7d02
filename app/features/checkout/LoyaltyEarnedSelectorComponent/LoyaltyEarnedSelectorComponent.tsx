/*
 * Shows the points of an order, with any cash change, and finds a customer for them if the order
 * has none yet. She can be found by phone number, by scanning a card or in the customer picker,
 * and all three ways end in attachCustomer, which gives her the order. If that brings points, the
 * sheet turns to what they are made of, her balance, the next reward and her card; if not, it
 * closes. Her standing is read on its own and fills in when it arrives. Dismissing the sheet hands
 * the latest order back.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { LoyaltyApi } from '@/api/loyalty';
import CustomerPicker from '@/features/customers/CustomerPicker';
import { calculateLoyaltyEarned, loyaltyEarnableTotal } from '@/features/loyalty/loyaltyPoints';
import { getBalanceTypeAttributes } from '@/foundation/captions/loyaltyAttributes';
import { formatAmount, formatNumber } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { lightColors, type Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { loyalty } from '@/foundation/texts/loyalty';
import { payment } from '@/foundation/texts/payments/payment';
import type { Customer } from '@/models/customers/Customer';
import { BalanceType } from '@/models/loyalty/Balance';
import type { Loyalty } from '@/models/loyalty/Loyalty';
import { quoteLoyaltyCredit } from '@/models/loyalty/quoteLoyaltyCredit';
import type { Order } from '@/models/orders/Order';
import type { Navigation } from '@/shell/navigation/navigate';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import { createConfettiAnimation } from '@/ui/parts/animations/confetti';
import LottieComponent from '@/ui/parts/LottieComponent';
import StatusComponent from '@/ui/parts/StatusComponent';
import { type ScreenBelow, SheetComponent } from '@/ui/sheets/SheetComponent';
import { giveOrderTo, mayCollect } from '../charge/collectPoints';
import type { Earned } from '../charge/findEarned';
import { scanMember } from '../scanMember';
import FindMember from './FindMember';
import MemberCard from './MemberCard';
import NextReward from './NextReward';

const texts = textsOf(loyalty, payment);

type Params = Earned & {
  /** What she gets back in cash: she waits for it while she is asked about her points. */
  change?: string;
  /** However the sheet ends; with the order as it is then. */
  onComplete: (order: Order) => void;
};

/** What the customer has, and what for. */
interface Standing {
  balance: number;
  visitedToday: boolean;
  /**
   * Null when the business has no loyalty programme; the balance is then shown without parts,
   * worth or next reward.
   */
  programme: Loyalty | null;
}

interface State {
  order: Order | null;
  /**
   * What is on display: at first the points on offer, later those the order really brought.
   * Whether she has been given any is read from the order, not from here.
   */
  points: number;
  change?: string;
  /**
   * Null until it has been read, and also after a failed reading.
   */
  standing: Standing | null;
  /** One card may belong to several records. */
  matches: Customer[] | null;
  busy: boolean;
  problem: string | null;
}

/**
 * Taken from the light palette whatever the appearance, since the animation is made once and does
 * not follow a change of colours.
 */
const { positive, gold, primaryAccent, aux02 } = lightColors;
const CONFETTI = [positive, gold, primaryAccent, aux02];
/**
 * What has to be forgotten between two customers. Order, points and change are missing because
 * opened() sets them each time.
 */
const NEW = { standing: null, matches: null, busy: false, problem: null };

/**
 * The confetti covers the whole sheet and is drawn last, so it must let touches through or nothing
 * beneath it could be pressed.
 */
const styles = (colors: Palette) => ({
  content: { alignItems: 'center', gap: 12, paddingBottom: 24 },
  points_text: { fontFamily: FontFamily.bold, fontSize: 48, color: colors.primaryText },
  change_text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText, textAlign: 'center' },
  name_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  problem_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.destructive, textAlign: 'center' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 8 },
  links: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 24, rowGap: 8 },
  button: { alignSelf: 'stretch' },
  confetti: { ...theme(colors).absolute_fill, pointerEvents: 'none' },
});

/** Tells a customer what she has earned, and finds whoever wants to collect points from now on. */
class LoyaltyEarnedSelectorComponent extends SheetComponent<{ navigation: Navigation & ScreenBelow }, Params, State> {
  override state: State = { ...NEW, order: null, points: 0 };
  private people = React.createRef<InstanceType<typeof CustomerPicker>>();
  private confetti = createConfettiAnimation(CONFETTI);

  protected override opened({ order, points, change }: Params) {
    // The change is written even when it is undefined; setState merges, so leaving it out would
    // keep the amount of the previous sale on screen.
    this.setState({ ...NEW, order, points, change });
    if (order.loyaltyReceiptPointsEarned) this.readStanding(order);
  }

  protected override dismissed({ onComplete, order }: Params) {
    // The order in the state is the one that may have got a customer meanwhile, so it goes before
    // the one from the parameters.
    onComplete(this.state.order ?? order);
  }

  protected override look() {
    // The sheet grows from 480 to 720 once the order has points, as parts, reward and card need
    // more room than the offer.
    return {
      snapPoints: [this.state.order?.loyaltyReceiptPointsEarned ? 720 : 480],
      label: texts.loyalty_popup_title,
      testID: 'loyalty-earned',
    };
  }

  private async readStanding({ id, requestCustomerId }: Order) {
    const owner = session().getOwner();
    // Marks this reading as the latest. The mark is checked after the requests, so that a slow
    // answer about an earlier order cannot overwrite a newer one.
    const current = this.turn('standing');
    if (!owner) return;
    const { userId, businessId } = owner;
    try {
      const client = ConnectionManager.getInstance(LoyaltyApi);
      // Both are needed to explain the points, so they are fetched together, and if either fails
      // neither is shown. Only the first programme counts; an empty list gives null.
      const [status, [programme = null]] = await Promise.all([
        client.retrieveLoyaltyRewardsStatus(userId, businessId, null, requestCustomerId, id),
        client.retrieveLoyalties(userId, businessId),
      ]);
      // The balance and the visit mark come from the status, the programme is added beside them.
      if (current()) this.setState({ standing: { ...status, programme } });
    } catch (failure) {
      // Not shown to anyone: the points are given already, and the sheet works without the
      // standing.
      error('LoyaltyEarnedSelectorComponent/readStanding', failure);
    }
  }

  /** The order is hers from now on, and with it its points. */
  private attachCustomer = async (customer: Customer) => {
    const { order, busy } = this.state;
    // A scan, the picker and FindMember can all call this, so a second customer is turned away
    // here while the first is still being written.
    if (!order || busy) return;
    // Clearing the matches changes the key of FindMember if a list was open, which brings back the
    // phone field for another try.
    if (!mayCollect(customer)) return this.setState({ matches: null, problem: texts.loyalty_popup_not_allowed });
    // Written down without a network: the cloud does not know her yet.
    if (!customer.id) return this.setState({ problem: texts.connection_generic_error });
    // Also passed to FindMember as loading, which locks its buttons and its keyboard submit.
    this.setState({ busy: true, problem: null });
    try {
      const changed = await giveOrderTo(order, customer);
      const points = changed.loyaltyReceiptPointsEarned ?? 0;
      // With 0 points the number on offer is kept: had the sheet offered 5, it goes on saying +5
      // while it closes and does not drop to +0. The order is stored before dismiss(), because
      // dismissed() hands over the one in the state.
      this.setState({ order: changed, points: points || this.state.points });
      // What was offered may be for the first visit of a day, and this is not hers.
      if (points) this.readStanding(changed);
      else this.dismiss();
    } catch (failure) {
      error('LoyaltyEarnedSelectorComponent/attachCustomer', failure);
      this.setState({ problem: connectionErrorTitle(failure) });
    }
    // The early returns above come before busy is set, so only a real attempt has to release it.
    this.setState({ busy: false });
  };

  private choose = () => this.people.current?.present(undefined, ([{ customer }]) => this.attachCustomer(customer));

  /**
   * Leaves the sheet for the scanner and takes up the result on return. A single record is
   * attached at once, several are left to choose from, and an empty list is reported as not found.
   * No list at all means there is nothing to report, so the sheet stays as it was.
   */
  private openMemberScan = () => {
    const { navigation } = this.props;
    // Filled by goOn when the scanner opens and called only in the last callback, so goOn must
    // have run by then.
    let read: ReturnType<typeof scanMember>;
    const goOn = () => {
      read = scanMember(navigation);
    };
    this.stepAside(navigation, goOn, async () => {
      try {
        // Awaited inside the try block so that a failed lookup ends up as a problem on the sheet
        // and not as an unhandled rejection.
        const found = await read();
        if (found?.length === 1) this.attachCustomer(found[0]);
        else if (found?.length) this.setState({ matches: found });
        else if (found) this.setState({ problem: texts.loyalty_popup_member_not_found });
      } catch (failure) {
        error('LoyaltyEarnedSelectorComponent/handleMemberCardScanned', failure);
        this.setState({ problem: connectionErrorTitle(failure) });
      }
    });
  };

  /**
   * FindMember copies its matches only when it is mounted. The key changes when a scan turns null
   * into a list, which mounts it anew with that list; without the key it would go on asking for a
   * phone number.
   */
  private renderOffer() {
    const { matches, busy } = this.state;
    return (
      <>
        <FindMember
          key={matches ? 'matches' : 'phone'}
          matches={matches}
          loading={busy}
          onFound={this.attachCustomer}
        />
        <View style={this.styles.links}>
          <LinkButtonComponent
            title={texts.loyalty_popup_scan}
            onPress={this.openMemberScan}
            testID="loyalty-earned-scan"
          />
          <LinkButtonComponent
            title={texts.loyalty_popup_by_name}
            onPress={this.choose}
            testID="loyalty-earned-by-name"
          />
          <LinkButtonComponent
            title={texts.loyalty_popup_without}
            onPress={this.dismiss}
            testID="loyalty-earned-skip"
          />
        </View>
      </>
    );
  }

  /** What the points are for: the visit, the order, and what was spent. */
  private renderParts(order: Order, { programme, visitedToday }: Standing) {
    if (!programme) return null;
    const { pointsVisit, pointsOrder, pointsTotal } = programme;
    // Each part is calculated with the other two rates at 0, so the result is the share of that
    // one rule.
    const nothing = { pointsVisit: 0, pointsOrder: 0, pointsTotal: 0 };
    // The total the points are reckoned on, which need not be the total of the order.
    const total = loyaltyEarnableTotal(order);
    const parts = [
      [BalanceType.CUSTOMER_LOYALTY_VISIT_BALANCE, { ...nothing, pointsVisit }, texts.loyalty_popup_visit],
      [BalanceType.CUSTOMER_LOYALTY_ORDER_COUNT_BALANCE, { ...nothing, pointsOrder }, texts.loyalty_popup_order],
      [BalanceType.CUSTOMER_LOYALTY_ORDER_AMOUNT_BALANCE, { ...nothing, pointsTotal }, texts.loyalty_popup_spending],
    ] as const;
    // The visit rule depends on whether she has been here today, hence the last argument; parts
    // that bring nothing are dropped.
    const worth = parts
      .map(([type, rates, name]) => ({ type, name, points: calculateLoyaltyEarned(total, rates, !visitedToday) }))
      .filter(({ points }) => points > 0);
    // A split needs at least two parts. If only the visit brought points, say 5, a single chip
    // would just repeat the +5 above it.
    if (worth.length < 2) return null;
    return (
      <View style={this.styles.chips}>
        {worth.map(({ type, name, points }) => (
          <StatusComponent
            key={type}
            status={`${formatNumber(String(points), order.currency)} ${name}`}
            color={getBalanceTypeAttributes(type).color}
          />
        ))}
      </View>
    );
  }

  /**
   * Words the balance, with its worth in money if the programme turns points into credit. Without
   * a programme the rates are undefined, and the plain wording is meant to cover that.
   */
  private describeBalance({ currency }: Order, { balance, programme }: Standing) {
    // The quote is about the whole balance and not about paying a particular order, so the amount
    // due is set as high as it goes and does not limit the credit.
    const worth = quoteLoyaltyCredit({
      enabled: programme?.pointsCreditEnabled,
      creditPoints: programme?.pointsCreditPoints,
      creditAmount: programme?.pointsCreditAmount,
      pointBalance: balance,
      amountStillDue: Number.MAX_SAFE_INTEGER,
    });
    const points = formatNumber(String(balance), currency);
    const amount = worth && formatAmount(currency, worth.amount);
    // No quote gives no amount, and then only the points are named.
    return amount
      ? fillText(texts.loyalty_popup_balance_worth, { points, amount })
      : fillText(texts.loyalty_popup_balance, { points });
  }

  /**
   * Name and card come from the order and are there at once; parts, balance and reward wait for
   * the standing. The blank holds the place of the balance until then. The card is keyed by
   * customer, so it starts afresh for another one.
   */
  private renderEarned(order: Order) {
    const { standing } = this.state;
    return (
      <>
        <Text style={this.styles.name_text}>{order.requestCustomer?.getFullName()}</Text>
        {standing && this.renderParts(order, standing)}
        <Text style={this.styles.text} testID="loyalty-earned-balance">
          {standing ? this.describeBalance(order, standing) : ' '}
        </Text>
        {standing?.programme && (
          <NextReward rewards={standing.programme.loyaltyRewards ?? []} points={standing.balance} />
        )}
        {order.requestCustomer && <MemberCard key={order.requestCustomer.id} customer={order.requestCustomer} />}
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
   * The change stands at the top because it is owed now, whatever becomes of the points. The
   * picker stays mounted beside both halves so that choose() finds it, and it gets this sheet's
   * stepAside because it too may have to make way for another screen.
   */
  protected override content() {
    const { order, points, change, problem } = this.state;
    return (
      <>
        <ScrollView keyboardShouldPersistTaps="handled">
          <View style={[this.theme.tablet_center, this.theme.ph24, this.styles.content]}>
            {change && (
              <Text style={this.styles.change_text} testID="loyalty-earned-change">
                {texts.payment_change}: {change}
              </Text>
            )}
            <Text style={this.styles.points_text} testID="loyalty-earned-points">
              +{formatNumber(String(points), order?.currency)}
            </Text>
            <Text style={this.styles.text}>{texts.loyalty_popup_title}</Text>
            {problem && <Text style={this.styles.problem_text}>{problem}</Text>}
            {order?.loyaltyReceiptPointsEarned ? this.renderEarned(order) : this.renderOffer()}
            <CustomerPicker
              ref={this.people}
              navigation={this.props.navigation}
              stepAside={goOn => this.stepAside(this.props.navigation, goOn)}
              ownScans
            />
          </View>
        </ScrollView>
        <LottieComponent source={this.confetti} autoPlay style={this.styles.confetti} />
      </>
    );
  }
}

export default withAppearance(LoyaltyEarnedSelectorComponent, styles);
