/*
 * Shows what is still owed to each person and to the business for a range of days, with a total
 * per currency for the team. The range starts several months back, is kept in the state and is
 * sent with the request. It also travels on to the two screens opened from here, so settling and
 * history begin with the same days. FINANCIAL_CHANGED is named as this screen's event, and
 * settling or voiding a payout dispatches it.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { FinanceApi, type PayoutPerson } from '@/api/finance';
import { EventType } from '@/foundation/EventManager';
import { formatAmount } from '@/foundation/format/money';
import { getInitialsFromName } from '@/foundation/format/names';
import type { Owner } from '@/foundation/session';
import { financial } from '@/foundation/texts/financial';
import { textsOf } from '@/foundation/texts/Localization';
import { launcher } from '@/foundation/texts/launcher';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PeriodOverview } from '@/ui/archetypes/PeriodOverview';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import AmountRow from '@/ui/lists/AmountRow';
import FactRow from '@/ui/lists/FactRow';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';
import { financialPeriod } from '../financialPeriod';
import { nameOf, owedToTeam } from './settlement';

const texts = textsOf(financial, launcher);
/**
 * Asks for the manager at each call, not once on import, so nothing from an earlier moment is held
 * on to.
 */
const application = () => ApplicationManager.getInstance();
/**
 * Gives undefined when nobody matches or the member has no user; the avatar is handed initials as
 * well.
 */
const pictureOf = (userId: number | null) =>
  application()
    .getBusinessUsers()
    .find(member => member.userId === userId)
    ?.user?.getImage();

/** How much is still to be paid to whom, of what some days have brought. */
class FinancialPayoutView extends PeriodOverview<PayoutPerson[]> {
  about() {
    return {
      name: 'FinancialPayoutView',
      title: texts.launcher_payouts,
      testID: 'financial-payouts',
      event: EventType.FINANCIAL_CHANGED,
    };
  }

  /** Whoever has not been paid yet is owed it, however long ago she earned it. */
  protected firstDays() {
    // The period comes as two ISO strings and is turned back into dates for the range. In March
    // 2026 the month index is 2, and 2 - 6 + 1 = -3 leads to 1 October 2025 as the first day; the
    // end is the present moment.
    const [from, to] = financialPeriod().map(moment => new Date(moment));
    return { from, to };
  }

  fetch({ userId, businessId }: Owner) {
    const { from, to } = this.state.range;
    const api = ConnectionManager.getInstance(FinanceApi);
    return api.listPayoutOverview(userId, businessId, from.toISOString(), to.toISOString());
  }

  /** What was earned at the beginning of a month is still owed at its end. */
  private renderNobody() {
    const { from, to } = this.state.range;
    const { from: earliest } = this.firstDays();
    // Decides whether looking further back makes sense. With days chosen from 1 March and an
    // earliest day of 1 October, the button is offered and moves the start to October while the
    // end stays. Once the range starts there or earlier, the button gets no title.
    const isAll = from <= earliest;
    return (
      <InfoCardComponent
        icon="cash-check"
        title={texts.launcher_payouts}
        subtitle={texts.financial_payout_empty}
        buttonTitle={isAll ? undefined : texts.financial_payout_before}
        onPress={() => this.chooseDays({ from: earliest, to })}
        testID="financial-payouts-empty"
        buttonTestID="financial-payouts-before"
      />
    );
  }

  /**
   * Handed over as plain millisecond numbers, which the next screens turn into their first range
   * through openedDays.
   */
  private get days() {
    const { from, to } = this.state.range;
    return { dateFromMs: from.getTime(), dateToMs: to.getTime() };
  }

  /**
   * The currency goes along because a person owed in two currencies has two rows, and each is
   * settled on its own.
   */
  private settle = (person: PayoutPerson) => {
    const isBusiness = person.target === 'business';
    navigate(this.props.navigation, Screens.FINANCIAL_PAYOUT_SETTLE, {
      target: person.target,
      memberUserId: person.userId,
      currency: person.currency,
      name: nameOf(isBusiness, person),
      ...this.days,
    });
  };

  protected override buttons() {
    return (
      <IconButton
        icon="history"
        label={texts.financial_payout_history}
        accent
        onPress={() => navigate(this.props.navigation, Screens.FINANCIAL_PAYOUT_HISTORY, this.days)}
        testID="financial-payouts-open-history"
      />
    );
  }

  /**
   * The key joins user and currency, as the user's id alone would repeat for somebody owed in both
   * USD and EUR.
   */
  private renderPerson = (person: PayoutPerson) => {
    const { target, userId, remainder, currency } = person;
    const isBusiness = target === 'business';
    const name = nameOf(isBusiness, person);
    return (
      <AmountRow
        key={`${userId} ${currency}`}
        id={userId}
        picture={
          <AvatarComponent
            size={40}
            source={isBusiness ? application().getBusiness()?.getImage() : pictureOf(userId)}
            initials={getInitialsFromName(name)}
          />
        }
        name={name}
        text={isBusiness ? texts.financial_summary_sales : texts.financial_payout_owed}
        amount={formatAmount(currency, remainder)}
        onPress={() => this.settle(person)}
        testID="financial-payouts-person"
      />
    );
  };

  /**
   * The currency can serve as the key since owedToTeam returns each one once.
   */
  private renderOwed = (owed: ReturnType<typeof owedToTeam>) => (
    <Section title={texts.financial_summary_team}>
      {owed.map(({ currency, total }) => (
        <FactRow
          key={currency}
          label={currency?.toUpperCase() ?? ''}
          value={formatAmount(currency, total)}
          strong
          testID="financial-payouts-total"
        />
      ))}
    </Section>
  );

  sections(people: PayoutPerson[]) {
    if (!people.length) return [{ body: this.renderNobody() }];
    // The business's own share is left out here. Members owed 20 USD, 30 USD and 10 EUR beside a
    // business with 500 USD give totals of 50 USD and 10 EUR. If the business is the only one
    // listed, the result is empty and the section is dropped.
    const owed = owedToTeam(people);
    return [
      { body: <Section>{people.map(this.renderPerson)}</Section> },
      ...(owed.length ? [{ body: this.renderOwed(owed) }] : []),
    ];
  }
}

export default withAppearance(FinancialPayoutView);
