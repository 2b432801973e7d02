import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi } from '@/api/dashboards';
import { endOfDay, startOfDay } from '@/foundation/format/dates';
import { getDateRangeForScheduleSegment, resolveSummaryDateRangeFromRouteParams } from '@/foundation/format/periods';
import type { Owner } from '@/foundation/session';
import { earnings } from '@/foundation/texts/earnings';
import { textsOf } from '@/foundation/texts/Localization';
import { TransferType } from '@/models/payments/TransactionTransfer';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { isInitialMonday } from '@/shell/session/options';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { type Earned, EarnedOverview } from './EarnedOverview';
import { earnedShares } from './earnedShares';
import ShareRows from './ShareRows';

const texts = textsOf(earnings);

interface Params {
  scheduleSegment?: ScheduleSegment;
  dateFromMs?: number;
  dateToMs?: number;
  revenueCenterId?: number;
}

/** What guests gave to the house, and to nobody in particular. */
class BusinessSummaryView extends EarnedOverview<Earned, ScreenProps<Params>> {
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

  async fetch({ businessId }: Owner): Promise<Earned> {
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

  sections({ shares }: Earned) {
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
