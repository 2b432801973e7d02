/*
 * Shows the points of an order's customer in a sheet and lets them be spent on rewards or on part
 * of the amount due. Opening it loads the programme and the balance; scanning a member card can
 * put another customer on the order and loads again. Changes to the order go through `spending`,
 * while this class keeps only what was loaded, a busy flag and a message. Scanning and paying with
 * credit go through `run`, which allows one at a time; choosing or removing a reward closes the
 * sheet at once.
 */
import { ScrollView, Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { LoyaltyApi } from '@/api/loyalty';
import LoyaltyRewardComponent from '@/features/loyalty/LoyaltyRewardComponent';
import { formatAmount, formatNumber } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { loyalties } from '@/foundation/texts/loyalties';
import { loyalty as loyaltyTexts } from '@/foundation/texts/loyalty';
import { toAmount } from '@/models/amounts';
import type { Loyalty } from '@/models/loyalty/Loyalty';
import type { LoyaltyReward } from '@/models/loyalty/LoyaltyReward';
import { quoteLoyaltyCredit } from '@/models/loyalty/quoteLoyaltyCredit';
import type { Order } from '@/models/orders/Order';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import type { Navigation } from '@/shell/navigation/navigate';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import Section from '@/ui/parts/Section';
import { type ScreenBelow, SheetComponent } from '@/ui/sheets/SheetComponent';
import { scanMember } from '../scanMember';
import { type PointsRequest, promisedPoints, type Spending } from './spending';

const texts = textsOf(loyalties, loyaltyTexts);

interface Props {
  navigation: Navigation & ScreenBelow;
  spending: Spending;
}

interface State {
  programme: Loyalty | null;
  /**
   * As loaded, before the points promised to this order are taken off in `content`.
   */
  balance: number;
  /**
   * True during the first load and during an operation of `run`, which refuses to start while it
   * is set.
   */
  loading: boolean;
  problem: string | null;
}

/**
 * Starts as loading, so the first drawing shows a dash instead of a balance of 0 and no hint about
 * missing rewards.
 */
const UNREAD: State = { programme: null, balance: 0, loading: true, problem: null };

const styles = (colors: Palette) => ({
  head: { alignItems: 'center', gap: 4, paddingTop: 8, paddingHorizontal: 24 },
  name_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  balance_text: { fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  problem_text: { marginTop: 8, fontFamily: FontFamily.medium, fontSize: 15, color: colors.destructive },
  credit: { margin: 24, marginBottom: 0 },
});

/** What the customer of an order can buy with her points: rewards, or a part of what is due. */
class LoyaltyRewardSelectorComponent extends SheetComponent<Props, PointsRequest, State> {
  override state = UNREAD;

  /**
   * Clears what an earlier opening loaded, so that its points do not appear under another order.
   */
  protected override opened({ order }: PointsRequest) {
    this.setState(UNREAD);
    this.loadRewards(order);
  }

  private async loadRewards(order: Order) {
    const owner = session().getOwner();
    // Taken before the first wait. The state is set below only if `current()` still holds when the
    // answer comes.
    const current = this.turn('load');
    if (!owner) return;
    const { userId, businessId } = owner;
    const client = ConnectionManager.getInstance(LoyaltyApi);
    // The id stays null for an unknown customer, and then no balance is requested and 0 is used.
    const customerId = order.hasKnownCustomer() ? order.requestCustomer!.id : null;
    try {
      // Both are fetched at the same time, and if one fails neither is used. Only the first
      // programme counts; an empty list gives null.
      const [[programme = null], balance] = await Promise.all([
        client.retrieveLoyalties(userId, businessId),
        customerId ? client.retrieveLoyaltyRewardsBalances(userId, businessId, null, customerId) : 0,
      ]);
      if (current()) this.setState({ programme, balance: toAmount(balance), loading: false });
    } catch (failure) {
      error('LoyaltyRewardSelectorComponent/loadRewards', failure);
      if (current()) this.setState({ loading: false, problem: connectionErrorTitle(failure) });
    }
  }

  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.loyalties_title, testID: 'loyalty-rewards' };
  }

  /** One thing at a time. What has not worked is said here, and everything stays as it was. */
  private async run(operation: string, work: () => Promise<unknown>) {
    // A press during a load or another operation is dropped, not queued.
    if (this.state.loading) return;
    this.setState({ loading: true, problem: null });
    try {
      await work();
    } catch (failure) {
      error(`LoyaltyRewardSelectorComponent/${operation}`, failure);
      // Only the message is set, so the programme and balance that were loaded stay visible.
      this.setState({ problem: connectionErrorTitle(failure) });
    }
    // Reached after success and failure alike; otherwise later presses would be ignored.
    this.setState({ loading: false });
  }

  /**
   * Takes the complete new list, not just the change. The sheet closes first and does not wait for
   * the outcome.
   */
  private setDiscounts(relatedDiscounts: OrderDiscount[]) {
    this.dismiss();
    void this.props.spending.setDiscounts(relatedDiscounts);
  }

  private redeem({ relatedDiscounts }: Order, reward: LoyaltyReward) {
    // A reward without a discount has nothing to put on the order, so the sheet stays open with a
    // message.
    if (!reward.discount) return this.setState({ problem: texts.loyalty_rewards_discount_required });
    // The reward id on the entry is what later marks it as applied; the reward itself goes along
    // so it can be shown even if the programme no longer lists it.
    const entry = new OrderDiscount()
      .loadFromDiscount(reward.discount)
      .copyWith({ loyaltyRewardId: reward.id, loyaltyReward: reward });
    this.setDiscounts([...(relatedDiscounts ?? []), entry]);
  }

  // Whose points -----------------------------------------------------------------------------------------------------------

  handleOnPressScan = () => {
    // `goOn` starts the scan and keeps its reader in `read`, so it must have run before the last
    // callback waits for the result there.
    const { navigation, spending } = this.props;
    let read: ReturnType<typeof scanMember>;
    const goOn = () => {
      read = scanMember(navigation);
    };
    this.stepAside(navigation, goOn, () =>
      this.run('handleMemberCardScanned', async () => {
        const found = await read();
        // A scan without a result ends silently. Any count of members other than one, so none or
        // several, gives the message below.
        if (!found) return;
        if (found.length !== 1) return this.setState({ problem: texts.loyalty_popup_member_not_found });
        const request = await spending.setCustomer(found[0]);
        // Without a new request the sheet keeps the customer it had.
        if (!request) return;
        // The new request comes first, so that name and order already match when the points of the
        // new customer arrive.
        this.renew(request);
        await this.loadRewards(request.order);
      }),
    );
  };

  // What is seen -----------------------------------------------------------------------------------------------------------

  private format = (points: number) => formatNumber(String(points), session().getCurrency());

  /**
   * Offers to remove a credit that is applied, or else to pay with points if a quote is possible;
   * otherwise it draws nothing.
   */
  private renderCredit({ order, pending }: PointsRequest, balance: number) {
    const { programme, loading } = this.state;
    const { spending } = this.props;
    const applied = toAmount(order.loyaltyCreditApplyAmount);
    // A credit of 0 does not count as applied. If `removeCredit` is not provided, the code goes on
    // to a new quote.
    if (applied && spending.removeCredit) {
      const amount = formatAmount(order.currency, applied);
      const points = this.format(toAmount(order.loyaltyCreditApplyPoints));
      const remove = () => {
        this.dismiss();
        spending.removeCredit?.();
      };
      return (
        <View style={this.styles.credit}>
          <ButtonComponent
            title={fillText(texts.loyalty_credit_remove, { amount, points })}
            inverse
            onPress={remove}
            testID="loyalty-rewards-remove-credit"
          />
        </View>
      );
    }
    // Works with the balance left after promised points and with what is still pending, not with
    // the order total.
    const quote = quoteLoyaltyCredit({
      enabled: programme?.pointsCreditEnabled,
      creditPoints: programme?.pointsCreditPoints,
      creditAmount: programme?.pointsCreditAmount,
      pointBalance: balance,
      amountStillDue: pending,
    });
    if (!quote) return null;
    const pay = () =>
      this.run('handleOnSelectCredit', async () => {
        // The sheet closes only after the payment went through, and the returned step runs after
        // that. If `payCredit` fails, the sheet stays and `run` shows why.
        const goOn = await spending.payCredit(quote);
        this.dismiss();
        goOn();
      });
    const amount = formatAmount(order.currency, quote.amount);
    return (
      <View style={this.styles.credit}>
        <ButtonComponent
          title={fillText(texts.loyalty_credit_pay, { amount, points: this.format(quote.points) })}
          onPress={pay}
          loading={loading}
          testID="loyalty-rewards-credit"
        />
      </View>
    );
  }

  /** Rewards that came off the order already: a press takes one back. */
  private renderApplied({ relatedDiscounts }: Order, known: readonly LoyaltyReward[]) {
    // Discounts without a reward id drop out here. The programme's own reward is preferred, with
    // the copy on the entry as a fallback, so a reward that is no longer offered can still be
    // taken back.
    const applied = (relatedDiscounts ?? []).flatMap(entry => {
      const reward = known.find(({ id }) => id === entry.loyaltyRewardId) ?? entry.loyaltyReward;
      return entry.loyaltyRewardId && reward ? { entry, reward } : [];
    });
    if (!applied.length) return null;
    return (
      <Section title={texts.loyalty_rewards_applied}>
        {applied.map(({ entry, reward }) => (
          <LoyaltyRewardComponent
            key={reward.id}
            reward={reward}
            action={texts.word_remove}
            onPress={() => this.setDiscounts(relatedDiscounts!.filter(other => other !== entry))}
            testID="loyalty-rewards-applied"
          />
        ))}
      </Section>
    );
  }

  private renderRewards(order: Order, balance: number) {
    const known = this.state.programme?.loyaltyRewards ?? [];
    const isApplied = ({ id }: LoyaltyReward) => order.relatedDiscounts?.some(one => one.loyaltyRewardId === id);
    // An applied reward leaves this list, so it cannot be chosen twice for the same order. The
    // rest stay visible, but are disabled if they cost more than the balance; one that costs
    // exactly the balance can be chosen.
    const rewards = known.filter(reward => !isApplied(reward));
    // Also true when loading failed, because the programme is null then.
    if (!known.length)
      return (
        <HelpMessageComponent icon="gift-outline" title={texts.loyalty_rewards_empty_text} style={this.theme.mh24} />
      );
    return (
      <>
        {this.renderApplied(order, known)}
        {rewards.length > 0 && (
          <Section title={texts.loyalty_rewards_header}>
            {rewards.map(reward => (
              <LoyaltyRewardComponent
                key={reward.id}
                reward={reward}
                disabled={toAmount(reward.pointsRequired) > balance}
                onPress={() => this.redeem(order, reward)}
                testID="loyalty-rewards-reward"
              />
            ))}
          </Section>
        )}
      </>
    );
  }

  /**
   * Until the first load ends only the head is drawn. Later operations leave the programme in
   * place, so the rewards do not vanish while one runs.
   */
  protected override content(request: PointsRequest) {
    const { order } = request;
    const { loading, problem, programme } = this.state;
    // With 500 points loaded and 120 promised to this order, 380 can be spent. If more is promised
    // than loaded, it stops at 0.
    const balance = Math.max(0, this.state.balance - promisedPoints(order));
    const isKnown = order.hasKnownCustomer();
    return (
      <ScrollView contentContainerStyle={this.theme.tablet_center}>
        <View style={this.styles.head}>
          <Text style={this.styles.name_text}>
            {isKnown ? order.requestCustomer!.getFullName() : texts.loyalty_rewards_no_customer}
          </Text>
          {isKnown && (
            <>
              <Text style={this.styles.balance_text} testID="loyalty-rewards-balance">
                {loading && !programme ? '–' : this.format(balance)}
              </Text>
              <Text style={this.styles.text}>{texts.word_points}</Text>
            </>
          )}
          <LinkButtonComponent
            title={isKnown ? texts.loyalty_rewards_other : texts.loyalty_popup_scan}
            onPress={this.handleOnPressScan}
            testID="loyalty-rewards-open-member-scan"
          />
          {problem && <Text style={this.styles.problem_text}>{problem}</Text>}
        </View>
        {programme && this.renderCredit(request, balance)}
        {(programme || !loading) && this.renderRewards(order, balance)}
      </ScrollView>
    );
  }
}

export default withAppearance(LoyaltyRewardSelectorComponent, styles);
