/*
 * Shows the work and the earnings of one team member over a chosen period. The route says who it
 * is and may narrow the figures to one place; fetch then loads the figures, the services and the
 * transfers together, and sections lays them out. The transfers pass through earnedShares before
 * they are listed, and the same list is what the inherited menu prints. Rows lead on to the
 * payments, to an order or to a service.
 */
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi, type ProfessionalWork } from '@/api/dashboards';
import { OrderStatesApi } from '@/api/orderStates';
import { formatDateDayHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { type Owner, session } from '@/foundation/session';
import { earnings } from '@/foundation/texts/earnings';
import { textsOf } from '@/foundation/texts/Localization';
import type { UserSerialized } from '@/models/accounts/User';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { type OpenedWith, openedDays } from '@/shell/session/openedDays';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FigureTiles from '@/ui/lists/FigureTiles';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import PersonRow from '@/ui/lists/PersonRow';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import Section from '@/ui/parts/Section';
import { type Earned, EarnedOverview } from './EarnedOverview';
import { earnedShares } from './earnedShares';
import ShareRows from './ShareRows';

const texts = textsOf(earnings);

/**
 * The user travels in serialized form and is required: the screen reads it without a check, so it
 * can't be opened without these params.
 */
interface Params extends OpenedWith {
  userSerialized: UserSerialized;
  /** The place whose work alone is shown. */
  revenueCenterId?: number | string;
}

/** Each list begins with the latest. */
interface Results extends Earned {
  work: ProfessionalWork;
  /**
   * Completed ones, at most MOST of them.
   */
  services: Service[];
}

/** Of a longer period the figures tell more than a list. */
const MOST = 30;

const styles = (colors: Palette) => ({
  person: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
  name: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
});

/** What one of the team has done in a period, and what she got for it beside her wage. */
class ProfessionalSummaryView extends EarnedOverview<Results, ScreenProps<Params>> {
  /**
   * The name also goes into the label of the print action in the base class, and the testID is
   * passed on to the share rows, which build their own from it.
   */
  about() {
    return {
      name: 'ProfessionalSummaryView',
      title: texts.earnings_title,
      testID: 'professional-summary-extended',
    };
  }

  /**
   * Deserializes again at each read, so two reads needn't give the same object. Take it once where
   * several of its fields are needed, as fetch and renderPerson do.
   */
  private get user() {
    return this.props.route.params!.userSerialized.deserialize();
  }
  /**
   * Puts the member on the printed slip; without this override the base class would print one that
   * names nobody.
   */
  protected override payee() {
    return this.user;
  }

  protected firstDays() {
    return openedDays(this.props.route.params, ScheduleSegment.TODAY);
  }

  /**
   * The three requests run side by side, and if one fails the whole fetch fails, so the screen
   * doesn't show figures without their lists.
   */
  async fetch({ businessId }: Owner) {
    const { from, to } = this.state.range;
    // Services are asked for up to this moment at the latest. With a range that ends at 23:59 and
    // a clock at 15:00, the services stop at 15:00, while the figures and the transfers still get
    // the full range.
    const now = new Date();
    const { id } = this.user;
    // The id may come as a number or as text: "12" becomes 12. A missing id gives NaN, and that,
    // like 0 or an empty text, becomes null, which stands for no particular place.
    const place = Number(this.props.route.params?.revenueCenterId) || null;
    const client = ConnectionManager.getInstance(DashboardsApi, OrderStatesApi);
    const [work, services, transfers] = await Promise.all([
      client.retrieveTransactionsBreakdownExtended(businessId, id, from, to, place),
      client.retrieveUserProfessionalServices(
        session().getUser()?.id ?? null,
        businessId,
        from,
        to < now ? to : now,
        0,
        MOST,
        false,
        id,
        place,
        'desc',
      ),
      client.retrievePaymentPayoutDetailProfessional(businessId, id, from, to, place),
    ]);
    // The filter runs after the server has applied the limit of MOST, so 30 services of which 4
    // aren't completed leave 26, and no more are fetched to fill up. The order of the shares
    // matters beyond looks: ShareRows cuts its list after the first rows, so whatever comes first
    // is what people see.
    return {
      work,
      services: services.filter(({ status }) => status === ServiceStatus.COMPLETED),
      shares: earnedShares(transfers).reverse(),
      range: this.state.range,
    };
  }

  // What people do -------------------------------------------------------------------------------------------------------

  private openPayments = () => {
    // Dates go into the route as milliseconds, taken from the range now chosen, so the payments
    // open on the same days. The place is passed on just as it came, not in the converted form
    // that fetch uses.
    const { from, to } = this.state.range;
    navigate(this.props.navigation, Screens.PAYMENT_BREAKDOWN_LIST, {
      userSerialized: this.user.getSerialized(),
      revenueCenterId: this.props.route.params?.revenueCenterId,
      dateFromMs: from.getTime(),
      dateToMs: to.getTime(),
    });
  };
  private openService = (service: Service) =>
    navigate(this.props.navigation, Screens.SERVICE_DETAIL, { serviceSerialized: service.getSerialized() });

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderPerson() {
    // Read once, because the getter builds the user anew each time.
    const { user } = this;
    return (
      <Section>
        <View style={this.styles.person}>
          <AvatarComponent size={64} source={user.getImage()} initials={user.getInitials()} />
          <Text style={this.styles.name} accessibilityRole="header">
            {user.getDisplayName()}
          </Text>
        </View>
        <OptionRowComponent
          icon="credit-card-outline"
          title={texts.earnings_payments}
          onPress={this.openPayments}
          testID="professional-summary-extended-payments"
        />
      </Section>
    );
  }

  /**
   * Turns the figures into two groups of tiles, what was earned and what was done. Missing numbers
   * are shown as zero, so a member without work gets a full set of tiles rather than gaps. Amounts
   * here are in the currency of the session, unlike the share rows, which use the currency that
   * each transfer carries.
   */
  private renderWork(work: ProfessionalWork) {
    const money = (amount: number | null) => formatAmount(session().getCurrency(), amount ?? 0);
    const count = (quantity: number | null) => String(quantity ?? 0);
    const earned = [
      { label: texts.earnings_total, icon: 'cash-multiple', value: money(work.totalEarnings) },
      { label: texts.word_tips, icon: 'cash-plus', value: money(work.tipsReceived) },
      { label: texts.earnings_commissions, icon: 'hand-coin-outline', value: money(work.commission) },
      { label: texts.earnings_per_order, icon: 'chart-line-variant', value: money(work.averageEarningsPerOrder) },
    ];
    // Counts and money stand side by side in this group: the value of the services goes through
    // money, the other three through count.
    const done = [
      { label: texts.earnings_orders, icon: 'clipboard-check-outline', value: count(work.ordersHandled) },
      { label: texts.earnings_services, icon: 'calendar-check-outline', value: count(work.totalServicesProvided) },
      { label: texts.earnings_services_value, icon: 'cash', value: money(work.grossServicesTotal) },
      { label: texts.earnings_commissioned, icon: 'account-cash', value: count(work.commissionedServicesCount) },
    ];
    return (
      <>
        <Section title={texts.earnings_earned} bare>
          <FigureTiles figures={earned} testID="professional-summary-extended-earned" />
        </Section>
        <Section title={texts.earnings_work} bare>
          <FigureTiles figures={done} testID="professional-summary-extended-done" />
        </Section>
      </>
    );
  }

  /**
   * An arrow function, so that it keeps its "this" when it is handed to map. Without a customer
   * name the name of the service takes the title.
   */
  private renderService = (service: Service) => (
    <PersonRow
      key={service.id}
      name={service.getCustomerName() || service.getDisplayName()}
      text={[service.getDisplayName(), formatDateDayHour(service.getReservationDate())].join(' · ')}
      placeholderIcon="calendar-check-outline"
      onPress={() => this.openService(service)}
      testID="professional-summary-extended-service"
    >
      <Text style={this.styles.amount}>{service.getAmount()}</Text>
    </PersonRow>
  );

  /**
   * The person and the tiles are there for any result, while the two lists give false when empty,
   * so no heading stands above nothing. The comparison with 0 matters: a bare length would put the
   * number 0 in the body instead of false.
   */
  sections({ work, services, shares }: Results) {
    return [
      { side: true, body: this.renderPerson() },
      { body: this.renderWork(work) },
      {
        body: shares.length > 0 && <ShareRows shares={shares} onPress={this.openOrder} testID={this.about().testID} />,
      },
      {
        body: services.length > 0 && (
          <Section title={texts.earnings_services}>{services.map(this.renderService)}</Section>
        ),
      },
    ];
  }
}

export default withAppearance(ProfessionalSummaryView, styles);
