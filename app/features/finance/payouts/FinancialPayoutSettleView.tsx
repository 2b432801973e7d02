/*
 * Loads the open shares of one recipient for a range of days, lets each be paid in full or in
 * part, and sends the result as one payout. The fetched data holds what is open, while the typed
 * amounts sit beside it in the state, by share id, and are laid over the remainders by amountOf.
 * The rows, the button's amount and the request all go through that overlay, so they agree.
 * Settling checks the amounts first, then sends the lines through once, and either goes back or
 * reloads, depending on whether the answer belongs to an earlier payout.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { once } from '@/api/core/once';
import { FinanceApi, type PayoutOpenTransfer } from '@/api/finance';
import { EventManager, EventType } from '@/foundation/EventManager';
import { getPrettyDateSmallDayMonth } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import { type Owner, session } from '@/foundation/session';
import { financial } from '@/foundation/texts/financial';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import type { FinancialAccount } from '@/models/finance/FinancialAccount';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { type OpenedWith, openedDays } from '@/shell/session/openedDays';
import { PeriodOverview } from '@/ui/archetypes/PeriodOverview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ChoiceField from '@/ui/controls/ChoiceField';
import FactRow from '@/ui/lists/FactRow';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import OpenShareRow from './OpenShareRow';
import { type Amounts, amountOf, handedOut, linesOf } from './settlement';

const texts = textsOf(financial);

interface Params extends OpenedWith {
  target?: string;
  memberUserId?: number | null;
  name?: string;
  currency?: string;
}
/**
 * What one fetch returns. The transfers are already narrowed to those with something left, and the
 * accounts to those that can be chosen for them.
 */
interface Open {
  transfers: PayoutOpenTransfer[];
  /** What has gone back after it was paid out. */
  takenBack: number;
  accounts: FinancialAccount[];
}
interface Extra {
  /**
   * A share without an entry is paid in full, and an entry of null counts as 0. With a remainder
   * of 12, no entry pays 12, an entry of 5 pays 5, and a cleared field pays nothing and drops the
   * share from the lines.
   */
  typed: Amounts;
  /** The one whose amount is being changed. */
  openId: number | null;
  /**
   * Null means that no account was chosen, and is sent to the server as it is.
   */
  financialAccountId: number | null;
}

/** Pays out what one person has earned, all of it or a part, once. */
class FinancialPayoutSettleView extends PeriodOverview<Open, ScreenProps<Params>, Extra> {
  about() {
    const { name } = this.params;
    return {
      name: 'FinancialPayoutSettleView',
      title: name || texts.financial_target_business,
      testID: 'financial-payout-settle',
    };
  }

  private get params() {
    return this.props.route.params ?? {};
  }
  /**
   * Whatever is not 'member', a missing target included, is handled as a payout to the business
   * itself.
   */
  private get isMember() {
    return this.params.target === 'member';
  }

  protected firstDays() {
    return openedDays(this.params, ScheduleSegment.TODAY);
  }
  protected override extra() {
    return { ...super.extra(), typed: {}, openId: null, financialAccountId: null };
  }

  /**
   * Both requests run side by side, and if one fails the whole fetch fails. The member's id and
   * the currency are added to the query just when they apply, so a business payout carries no
   * member id.
   */
  async fetch({ userId, businessId }: Owner): Promise<Open> {
    const { from, to } = this.state.range;
    const { memberUserId, currency } = this.params;
    const api = ConnectionManager.getInstance(FinanceApi);
    const [open, accounts] = await Promise.all([
      api.listPayouts(userId, businessId, {
        target: this.isMember ? 'member' : 'business',
        dateFrom: from.toISOString(),
        dateTo: to.toISOString(),
        ...(this.isMember && { memberUserId }),
        ...(currency && { currency }),
      }),
      api.listFinancialAccounts(userId, businessId),
    ]);
    // Everything below relies on a remainder above zero: a share that is paid up would otherwise
    // show as a row with nothing to pay, and could lend its currency to the screen as the first in
    // the list.
    const transfers = open.transfers.filter(({ remainder }) => Number(remainder) > 0);
    // What was typed is about what was open before.
    this.setState({ typed: {}, openId: null });
    // Accounts are matched to the shares fetched in this same call, not to those in the state,
    // which may still be from the previous range. If the first share is in EUR, a USD account is
    // not offered.
    return {
      transfers,
      takenBack: open.takenBack,
      accounts: accounts.filter(one => !one.isClosed() && one.currency === this.currencyOf(transfers)),
    };
  }

  /**
   * One currency stands for the whole screen: that of the first open share, else the one asked
   * for, else the session's. Amounts are added up without conversion, so the shares have to be in
   * the same currency.
   */
  private currencyOf = ([first]: PayoutOpenTransfer[]) =>
    first?.currency ?? this.params.currency ?? session().getCurrency();

  // What people do -------------------------------------------------------------------------------------------------------

  private handleOnChange = (id: number, amount: number | null) =>
    this.setState(({ typed }) => ({ typed: { ...typed, [id]: amount } }));
  /**
   * A second press on the same share closes it, and a press on another moves the field there, so
   * at most one is open.
   */
  private handleOnPressShare = (id: number) => this.setState(({ openId }) => ({ openId: openId === id ? null : id }));

  /**
   * Paying exactly the remainder is allowed; only more than that counts as too much.
   */
  private isTooMuch = (transfer: PayoutOpenTransfer) =>
    amountOf(transfer, this.state.typed) > Number(transfer.remainder);

  /**
   * Sends nothing without an owner, before data has arrived, or when no share has an amount above
   * zero. The owner and the state are read once at the top, so the request uses the amounts that
   * were checked.
   */
  handleOnPressSettle = () => {
    const owner = session().getOwner();
    const { data, typed, financialAccountId } = this.state;
    if (!owner || !data) return;
    const lines = linesOf(data.transfers, typed);
    const wrong = data.transfers.find(this.isTooMuch);
    // Opens the first share with too large an amount, so that its field and warning come into view
    // instead of the press seeming to do nothing.
    if (wrong) this.setState({ openId: wrong.id });
    if (wrong || !lines.length) return;
    const { memberUserId = null } = this.params;
    const target = this.isMember ? 'member' : 'business';
    // Tells payouts apart by business and recipient: business 12 paying member 7 gives "payout of
    // 12 to 7", and paying itself "payout of 12 to business". Without a business id, "me" takes
    // its place.
    const name = `payout of ${owner.businessId ?? 'me'} to ${memberUserId ?? target}`;
    this.act(
      'FinancialPayoutSettleView/settle',
      () =>
        once(ConnectionManager.getInstance(FinanceApi), name, null, client =>
          client.createPayout(owner.userId, owner.businessId, { target, memberUserId, financialAccountId, lines }),
        ),
      ({ isEarlier }) => {
        // Dispatched before the two outcomes part, since in both of them a payout has been made
        // that other finance screens may not show yet.
        EventManager.getInstance().dispatchEvent(EventType.FINANCIAL_CHANGED);
        if (!isEarlier) return this.props.navigation.goBack();
        // What was asked for now has not been paid: she looks at what is left first.
        this.dialogComponent.current?.present({ title: texts.financial_payout_earlier });
        this.loadData(true);
      },
    );
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderShare = (transfer: PayoutOpenTransfer) => {
    const { id, type, orderId, orderSequence: sequence, earnedAt } = transfer;
    const { typed, openId } = this.state;
    const day = getPrettyDateSmallDayMonth(inShop(earnedAt));
    const kinds = { tip: texts.word_tip, commission: texts.financial_commission, sale: texts.financial_kind_sales };
    // The trim removes the space left behind when the order has no label.
    const order = `${texts.word_order} ${formatOrderDisplayLabel({ orderId, sequence })}`.trim();
    return (
      <OpenShareRow
        key={id}
        transfer={transfer}
        name={type === 'sale' ? fillText(texts.financial_payout_of_day, { day }) : order}
        text={type === 'sale' ? kinds.sale : `${kinds[type]} · ${day}`}
        amount={amountOf(transfer, typed)}
        isOpen={openId === id}
        onPress={this.handleOnPressShare}
        onChange={this.handleOnChange}
      />
    );
  };

  /**
   * These figures come from the full remainders and ignore what is typed; the button shows the
   * amount for now. Tips of 20 and commissions of 50 with 30 taken back give a total of 40. With
   * 90 taken back the total stops at 0 instead of falling to -20.
   */
  private renderTotals({ transfers, takenBack }: Open) {
    const currency = this.currencyOf(transfers);
    const sum = (type?: string) =>
      sumOf(
        transfers.filter(one => !type || one.type === type),
        ({ remainder }) => remainder,
      );
    // Besides tips, a member has commissions and the business has sales. The total below adds up
    // the shares of all types, not just these two lines.
    const second = this.isMember ? 'commission' : 'sale';
    return (
      <Section title={texts.word_total}>
        <FactRow label={texts.word_tips} value={formatAmount(currency, sum('tip'))} />
        <FactRow
          label={this.isMember ? texts.financial_commissions : texts.financial_kind_sales}
          value={formatAmount(currency, sum(second))}
        />
        {takenBack > 0 && (
          <FactRow label={texts.financial_payout_taken_back} value={formatAmount(currency, -takenBack)} />
        )}
        <FactRow
          label={texts.word_total}
          value={formatAmount(currency, Math.max(0, sum() - takenBack))}
          strong
          testID="financial-payout-settle-total"
        />
      </Section>
    );
  }

  sections(open: Open) {
    const { transfers, accounts } = open;
    // With no open share there is nothing to settle, so totals and accounts are left out too, and
    // renderData hides the button on the same condition.
    if (!transfers.length)
      return [{ body: <InfoCardComponent icon="cash-check" title={texts.financial_payout_empty} /> }];
    const none = { value: null, title: texts.financial_payout_no_account };
    return [
      {
        side: true,
        body: (
          <>
            {this.renderTotals(open)}
            {accounts.length > 0 && (
              <Section fields>
                <ChoiceField
                  value={this.state.financialAccountId}
                  onChange={financialAccountId => this.setState({ financialAccountId })}
                  options={[none, ...accounts.map(({ id, name }) => ({ value: id, title: name ?? '' }))]}
                  placeholder={this.isMember ? texts.financial_payout_from : texts.financial_payout_into}
                  testID="financial-payout-settle-account"
                />
              </Section>
            )}
          </>
        ),
      },
      { body: <Section title={texts.word_details}>{transfers.map(this.renderShare)}</Section> },
    ];
  }

  override renderData(open: Open) {
    // Follows each change of the typed amounts. Remainders of 30 and 20 with 10 typed for the
    // first make lines of 10 and 20; with 15 taken back the button shows 15. The lines are sent
    // without that deduction, which is made here for display.
    const amount = formatAmount(
      this.currencyOf(open.transfers),
      handedOut(linesOf(open.transfers, this.state.typed), open.takenBack),
    );
    const title = this.isMember ? texts.financial_payout_settle : texts.financial_payout_bank;
    return (
      <>
        {super.renderData(open)}
        {open.transfers.length > 0 && (
          <ActionBar
            main={{
              title: fillText(title, { amount }),
              onPress: this.handleOnPressSettle,
              testID: 'financial-payout-settle-settle',
            }}
          />
        )}
      </>
    );
  }
}

export default withAppearance(FinancialPayoutSettleView);
