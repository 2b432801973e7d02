import type { StatusCounts } from '@/api/dashboards';
import { ServiceSimpleGridAccumulator } from '@/features/appointments/ServiceSimpleGrid';
import { getServiceStatusAttributes } from '@/foundation/captions/orderAttributes';
import { dayDifference, getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { calendar } from '@/foundation/texts/calendar';
import { textsOf } from '@/foundation/texts/Localization';
import type { Service } from '@/models/orders/Service';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FLOATING_SPACE } from '@/ui/controls/FloatingButton';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import type { Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';

const texts = textsOf(calendar);

interface SummaryListProps {
  services: readonly Service[];
  counts: StatusCounts;
  status: string | null;
  /** The appointments of several people stand together. */
  isTeam: boolean;
  onChangeStatus: (status: string | null) => void;
  refreshing: boolean;
  onRefresh: () => void;
  onPress: (service: Service) => void;
}

/** The latest day first, and each from morning to evening. */
const byDay = ({ reservationDate: one }: Service, { reservationDate: other }: Service) =>
  one && other && dayDifference(inShop(one), inShop(other)) ? Number(other) - Number(one) : Number(one) - Number(other);

/** The appointments of a period, day by day, with how many there are in each state. */
class SummaryList extends BaseComponent<SummaryListProps> {
  private buildAppointmentsSummaryData(): Row[] {
    const { services, isTeam, onPress } = this.props;
    if (!services.length) return [new EmptySectionComponent({ title: texts.calendar_nothing, icon: 'calendar' })];
    const rows: Row[] = [];
    const grid = new ServiceSimpleGridAccumulator();
    let last = '';
    for (const service of [...services].sort(byDay)) {
      const title = getPrettyDateForTitle(inShop(service.reservationDate));
      if (title !== last) {
        grid.flushTo(rows);
        rows.push(new SimpleHeaderComponent({ title, style: this.theme.ph24 }));
        last = title;
      }
      grid.appendTo(rows, { service, onPress, showProfessional: isTeam, style: this.wide && this.theme.ph24 });
    }
    grid.flushTo(rows);
    return rows;
  }

  override render() {
    const { counts, status, onChangeStatus, refreshing, onRefresh } = this.props;
    const choices = counts.types.map(({ status: value, quantity }) => {
      const { text, color } = getServiceStatusAttributes(value);
      return { value: value as string | null, text: `${text || value} (${quantity})`, color };
    });
    return (
      <>
        <ChoiceChips
          choices={[{ value: null, text: `${texts.word_all} (${counts.total})` }, ...choices]}
          value={status}
          onChange={onChangeStatus}
          style={{ backgroundColor: this.colors.secondaryContent }}
          testID="calendar-view-status"
        />
        <RowList
          rows={this.buildAppointmentsSummaryData()}
          refreshing={refreshing}
          onRefresh={onRefresh}
          style={this.theme.flex_1}
          contentStyle={{ paddingBottom: FLOATING_SPACE }}
          testID="calendar-view-summary"
        />
      </>
    );
  }
}

export default withAppearance(SummaryList);
