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
import { type CreditQuote, quoteLoyaltyCredit } from '@/models/loyalty/quoteLoyaltyCredit';
import type { Order } from '@/models/orders/Order';
import { OrderDiscount } from '@/models/orders/OrderDiscount';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import Section from '@/ui/parts/Section';
import { payOnce } from '../charge/payOnce';
import type { TenderSheetRequest } from '../charge/tenderSheet';

const texts = textsOf(loyalties, loyaltyTexts);

interface Props {
  /** What comes off the order now. */
  onAdjusted: (adjustment: { relatedDiscounts: OrderDiscount[] }) => void;
  /** Points have paid a part of it. */
  onPaid: (order: Order) => void;
}

interface State {
  programme: Loyalty | null;
  balance: number;
  loading: boolean;
  problem: string | null;
}

const UNREAD: State = { programme: null, balance: 0, loading: true, problem: null };

const styles = (colors: Palette) => ({
  head: { alignItems: 'center', paddingTop: 8, paddingHorizontal: 24 },
  name_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  balance_text: { fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  problem_text: { marginTop: 8, fontFamily: FontFamily.medium, fontSize: 15, color: colors.destructive },
  credit: { margin: 24, marginBottom: 0 },
});

/** What the customer of an order can buy with her points: rewards, or a part of what is due. */
class LoyaltyRewardSelectorComponent extends AnswerSheet<Props, TenderSheetRequest, void, State> {
  override state = UNREAD;

  protected override opened({ order }: TenderSheetRequest) {
    this.setState(UNREAD);
    this.loadRewards(order, this.turn('load'));
  }

  private async loadRewards({ requestCustomer }: Order, current: () => boolean) {
    const owner = session().getOwner();
    if (!owner) return;
    const { userId, businessId } = owner;
    const client = ConnectionManager.getInstance(LoyaltyApi);
    try {
      const [[programme = null], balance] = await Promise.all([
        client.retrieveLoyalties(userId, businessId),
        client.retrieveLoyaltyRewardsBalances(userId, businessId, null, requestCustomer?.id ?? null),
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

  private redeem({ relatedDiscounts }: Order, reward: LoyaltyReward) {
    if (!reward.discount) return;
    const entry = new OrderDiscount()
      .loadFromDiscount(reward.discount)
      .copyWith({ loyaltyRewardId: reward.id, loyaltyReward: reward });
    this.answer();
    this.props.onAdjusted({ relatedDiscounts: [...(relatedDiscounts ?? []), entry] });
  }

  private pay = async (request: TenderSheetRequest, { amount }: CreditQuote) => {
    if (this.state.loading) return;
    this.setState({ loading: true, problem: null });
    const { order, skippedTotal, tips, paymentBillId } = request;
    const attempt = { billId: paymentBillId ?? null, received: { amount, change: 0 } };
    try {
      const paid = await payOnce(order, attempt, client =>
        client.loyaltyCreditPaymentReceived(
          session().getUser()?.id ?? null,
          order.id,
          amount,
          order.cashDiscount === true,
          skippedTotal,
          tips,
          paymentBillId,
        ),
      );
      this.answer();
      this.props.onPaid(paid.order);
    } catch (failure) {
      error('LoyaltyRewardSelectorComponent/handleOnSelectCredit', failure);
      this.setState({ problem: connectionErrorTitle(failure) });
    }
    this.setState({ loading: false });
  };

  renderCredit(request: TenderSheetRequest) {
    const { programme, balance, loading } = this.state;
    const quote = quoteLoyaltyCredit({
      enabled: programme?.pointsCreditEnabled,
      creditPoints: programme?.pointsCreditPoints,
      creditAmount: programme?.pointsCreditAmount,
      pointBalance: balance,
      amountStillDue: request.pending,
    });
    if (!quote) return null;
    const points = formatNumber(String(quote.points), request.currency);
    return (
      <View style={this.styles.credit}>
        <ButtonComponent
          title={fillText(texts.loyalty_credit_pay, { amount: formatAmount(request.currency, quote.amount), points })}
          onPress={() => this.pay(request, quote)}
          loading={loading}
          testID="loyalty-rewards-credit"
        />
      </View>
    );
  }

  renderRewards({ order }: TenderSheetRequest) {
    const { programme, balance } = this.state;
    const isApplied = ({ id }: LoyaltyReward) => order.relatedDiscounts?.some(one => one.loyaltyRewardId === id);
    const rewards = (programme?.loyaltyRewards ?? []).filter(reward => !isApplied(reward));
    if (!rewards.length) return <HelpMessageComponent icon="gift-outline" title={texts.loyalty_rewards_empty_text} />;
    return (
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
    );
  }

  protected override content(request: TenderSheetRequest) {
    const { balance, loading, problem, programme } = this.state;
    return (
      <ScrollView contentContainerStyle={this.theme.tablet_center}>
        <View style={this.styles.head}>
          <Text style={this.styles.name_text}>{request.order.requestCustomer?.getFullName()}</Text>
          <Text style={this.styles.balance_text} testID="loyalty-rewards-balance">
            {loading && !programme ? '–' : formatNumber(String(balance), request.currency)}
          </Text>
          <Text style={this.styles.text}>{texts.word_points}</Text>
          {problem && <Text style={this.styles.problem_text}>{problem}</Text>}
        </View>
        {programme && this.renderCredit(request)}
        {(programme || !loading) && this.renderRewards(request)}
      </ScrollView>
    );
  }
}

export default withAppearance(LoyaltyRewardSelectorComponent, styles);
