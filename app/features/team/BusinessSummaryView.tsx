/*
 * Lists the tips of a period that belong to the house, with each share leading to its order.
 * fetch() asks for the transfers of the range held in the state, keeps the tips and returns them
 * along with that range; sections() then shows them, or a card if there are none.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DashboardsApi } from '@/api/dashboards';
import type { Owner } from '@/foundation/session';
import { earnings } from '@/foundation/texts/earnings';
import { textsOf } from '@/foundation/texts/Localization';
import { TransferType } from '@/models/payments/TransactionTransfer';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { type OpenedWith, openedDays } from '@/shell/session/openedDays';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import { type Earned, EarnedOverview } from './EarnedOverview';
import { earnedShares } from './earnedShares';
import ShareRows from './ShareRows';

const texts = textsOf(earnings);

interface Params extends OpenedWith {
  revenueCenterId?: number;
}

/** What guests gave to the house, and to nobody in particular. */
class BusinessSummaryView extends EarnedOverview<Earned, ScreenProps<Params>> {
  about() {
    return { name: 'BusinessSummaryView', title: texts.earnings_house, testID: 'business-tips-summary' };
  }

  protected firstDays() {
    return openedDays(this.props.route.params, ScheduleSegment.MONTH);
  }

  async fetch({ businessId }: Owner): Promise<Earned> {
    const { range } = this.state;
    // Without a business no request is made, and the page shows its empty card.
    if (!businessId) return { shares: [], range };
    // A missing id becomes NaN and then null, as does 0, so neither narrows the request to one
    // place; 12 stays 12.
    const place = Number(this.props.route.params?.revenueCenterId) || null;
    const transfers = await ConnectionManager.getInstance(DashboardsApi).retrievePaymentPayoutDetailProfessional(
      businessId,
      null,
      range.from,
      range.to,
      place,
    );
    // Other kinds of transfer are dropped before the shares are made, and their order is then
    // turned round. The range read at the start goes back with them, so the result names its own
    // days even if the state has moved on.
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
