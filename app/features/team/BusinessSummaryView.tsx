import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi } from '@/api/dashboards';
import { PrinterManager } from '@/features/printing/PrinterManager';
import { endOfDay, startOfDay } from '@/foundation/format/dates';
import { getDateRangeForScheduleSegment, resolveSummaryDateRangeFromRouteParams } from '@/foundation/format/periods';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { earnings } from '@/foundation/texts/earnings';
import { textsOf } from '@/foundation/texts/Localization';
import { type TransactionTransfer, TransferType } from '@/models/payments/TransactionTransfer';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { isInitialMonday } from '@/shell/session/options';
import { PeriodOverview } from '@/ui/archetypes/PeriodOverview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import type { Range } from '@/ui/controls/DateRange';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { earnedShares } from './earnedShares';
import ShareRows from './ShareRows';

const texts = textsOf(earnings);

interface Params {
  scheduleSegment?: ScheduleSegment;
  dateFromMs?: number;
  dateToMs?: number;
  revenueCenterId?: number;
}

/** With the days that they are of: a slip never puts them under others. */
interface Tips {
  shares: TransactionTransfer[];
  range: Range;
}

/** What guests gave to the house, and to nobody in particular. */
class BusinessSummaryView extends PeriodOverview<Tips, ScreenProps<Params>, { canPrint: boolean }> {
  about() {
    return { name: 'BusinessSummaryView', title: texts.earnings_house, testID: 'business-tips-summary' };
  }

  protected firstDays() {
    const { params } = this.props.route;
    const isNamed = params?.scheduleSegment || params?.dateFromMs;
    const { dateFrom, dateTo } = isNamed
      ? resolveSummaryDateRangeFromRouteParams(params, isInitialMonday())
      : getDateRangeForScheduleSegment(ScheduleSegment.MONTH, isInitialMonday());
    return { from: startOfDay(dateFrom), to: endOfDay(dateTo) };
  }
  protected override extra() {
    return { ...super.extra(), canPrint: false };
  }

  override componentDidMount() {
    super.componentDidMount();
    PrinterManager.getInstance()
      .hasPrinterCapabilities()
      .then(canPrint => this.setState({ canPrint }))
      .catch(failure => error('BusinessSummaryView/hasPrinterCapabilities', failure));
  }

  async fetch({ businessId }: Owner): Promise<Tips> {
    const { range } = this.state;
    if (!businessId) return { shares: [], range };
    const place = Number(this.props.route.params?.revenueCenterId) || null;
    const transfers = await ConnectionManager.getInstance(DashboardsApi).retrievePaymentPayoutDetailProfessional(
      businessId,
      null,
      range.from,
      range.to,
      place,
    );
    return { shares: earnedShares(transfers.filter(({ type }) => type === TransferType.TIP)).reverse(), range };
  }

  protected override menu() {
    const { data, canPrint } = this.state;
    if (!canPrint || !data?.shares.length) return [];
    const { shares, range } = data;
    const print = () => PrinterManager.getInstance().printProfessionalSummary(shares, range.from, range.to);
    return [
      {
        title: texts.earnings_print,
        icon: 'printer-outline',
        onPress: () => this.act('BusinessSummaryView/handleOnPressPrint', print),
      },
    ];
  }

  private openOrder = (orderId: number) => navigate(this.props.navigation, Screens.ORDER_DETAIL, { orderId });

  sections({ shares }: Tips) {
    return [
      {
        body: shares.length ? (
          <ShareRows shares={shares} onPress={this.openOrder} testID={this.about().testID} />
        ) : (
          <InfoCardComponent icon="hand-coin-outline" title={texts.earnings_house_none} />
        ),
      },
    ];
  }
}

export default withAppearance(BusinessSummaryView);
