/*
 * Shows what the members of a business's team earned within the chosen days, one row for each
 * entry, with the sum below. The period lives in state.range: fetch reads it to ask the server,
 * and open reads it again so that the next screen tells of the same days. The answer of fetch is
 * what sections lays out, either as rows with a total or as a card when there is nothing to list.
 */
import { Text } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi, type ProfessionalEarnings } from '@/api/dashboards';
import { seesResultsOf } from '@/features/team/memberRights';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { earnings } from '@/foundation/texts/earnings';
import { figures } from '@/foundation/texts/figures';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { paymentLists } from '@/foundation/texts/payments/paymentLists';
import type { User } from '@/models/accounts/User';
import { sumOf } from '@/models/amounts';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { type OpenedWith, openedDays } from '@/shell/session/openedDays';
import { PeriodOverview } from '@/ui/archetypes/PeriodOverview';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import PersonRow from '@/ui/lists/PersonRow';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(earnings, figures, paymentLists);

/** What each member of the team got in tips and commissions during a period. */
class ProfessionalSummaryListView extends PeriodOverview<ProfessionalEarnings[], ScreenProps<OpenedWith>> {
  about() {
    return {
      name: 'ProfessionalSummaryListView',
      title: texts.earnings_shares,
      testID: 'professional-summary-list',
    };
  }

  protected firstDays() {
    return openedDays(this.props.route.params);
  }

  async fetch({ businessId }: Owner) {
    const { from, to } = this.state.range;
    // Without a business there is no team to ask about; the empty list makes sections show the
    // card for nobody having earned.
    if (!businessId) return [];
    return ConnectionManager.getInstance(DashboardsApi).retrieveBusinessProfessionalSummary(businessId, from, to);
  }

  private open(user: User | null) {
    const { from, to } = this.state.range;
    // Dates travel as milliseconds, because route params should hold plain serializable values and
    // not Date objects.
    const period = { dateFromMs: from.getTime(), dateToMs: to.getTime() };
    // A row without a user stands for the house and leads to the tips of the business. Leaving
    // here also guarantees a user for the lines below.
    if (!user) return void navigate(this.props.navigation, Screens.BUSINESS_TIPS_SUMMARY, period);
    const screen = seesResultsOf(user.id) ? Screens.PROFESSIONAL_SUMMARY_EXTENDED : Screens.PAYMENT_BREAKDOWN_LIST;
    navigate(this.props.navigation, screen, { userSerialized: user.getSerialized(), ...period });
  }

  /**
   * An arrow field keeps its this, so sections can pass it to map as it is. The user may be null,
   * and the row then takes the name of the house.
   */
  private renderMember = ({ user, amount, currency, tipQuantity, commissionQuantity }: ProfessionalEarnings) => (
    <PersonRow
      key={user?.id}
      id={user?.id}
      name={user?.getDisplayName() ?? texts.figures_house}
      text={fillText(texts.payments_earned, { tips: tipQuantity, commissions: commissionQuantity })}
      picture={user?.getDisplayImage()}
      initials={user?.getInitials()}
      onPress={() => this.open(user)}
      testID="professional-summary-list-member"
    >
      <Text style={this.styles.amount}>{formatAmount(currency, amount)}</Text>
    </PersonRow>
  );

  sections(members: ProfessionalEarnings[]) {
    if (!members.length)
      return [{ body: <InfoCardComponent icon="account-group-outline" title={texts.payments_nobody_earned} /> }];
    // Summed from the same rows that are on show, so 12.50 and 30 give 42.50, written in the
    // currency of the session.
    const total = formatAmount(
      session().getCurrency(),
      sumOf(members, ({ amount }) => amount),
    );
    return [
      { body: <Section>{members.map(this.renderMember)}</Section> },
      {
        body: (
          <Section>
            <FactRow label={texts.word_total} value={total} strong />
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(ProfessionalSummaryListView, colors => ({
  amount: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
}));
