import React from 'react';
import { getDesfragmentedDate, getPrettyTimeSpan } from '@/foundation/format/dates';
import { capitalize } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import { textsOf } from '@/foundation/texts/Localization';
import { schedule as scheduleTexts } from '@/foundation/texts/schedule';
import type { Service } from '@/models/orders/Service';
import type { Schedule } from '@/models/schedules/Schedule';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FLOATING_SPACE } from '@/ui/controls/FloatingButton';
import { heightOfRow, type Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import { buildTimeline, type DayRow } from '../dayRows';
import CalendarContentTitleComponent from '../timeline/CalendarContentTitleComponent';
import GapSpaceComponent from '../timeline/GapSpaceComponent';
import ServiceListComponent from '../timeline/ServiceListComponent';

const texts = textsOf(scheduleTexts);

interface DayListProps {
  services: readonly Service[];
  date: Date;
  schedule: Schedule | null;
  highlightedId: number | null;
  now: Date;
  refreshing: boolean;
  onRefresh: () => void;
  onPress: (service: Service) => void;
  onPressDecision: (service: Service, accepted: boolean) => void;
  /** Books from that time on. */
  onPressFree?: (from: Date) => void;
}

const titleOf = (date: Date) => {
  const { dayOfWeek, day, month, year } = getDesfragmentedDate(date);
  return `${capitalize(dayOfWeek)} ${day}, ${month} ${year}`;
};

/** A professional's day as a list. */
class DayList extends BaseComponent<DayListProps> {
  private list = React.createRef<RowList>();
  private rows: Row[] = [];
  /** Where each appointment stands among the rows. */
  private timelineServiceIndices = new Map<number | null, number>();

  scrollToService(id: number | null, animated: boolean) {
    const place = this.timelineServiceIndices.get(id);
    if (place === undefined) return;
    const offset = this.rows.slice(0, place).reduce((sum, row) => sum + heightOfRow(row), 0);
    // The title stays in sight above the first one.
    this.list.current?.scrollToOffset(Math.max(0, offset - 130), animated);
  }

  private toRow = (row: DayRow): Row => {
    const { date, highlightedId, now, onPress, onPressDecision, onPressFree } = this.props;
    switch (row.kind) {
      case 'title':
        return new CalendarContentTitleComponent({
          title: titleOf(date),
          schedule: getPrettyTimeSpan(inShop(row.from), inShop(row.to)),
          events: row.count,
        });
      case 'gap':
        return new GapSpaceComponent({
          fromDate: row.from,
          toDate: row.to,
          now,
          onPress: onPressFree,
          testID: 'calendar-view-free',
        });
      case 'service':
        return new ServiceListComponent({
          service: row.service,
          gap: row.gap,
          nextServiceColor: row.next?.getStatusAttributes().color ?? null,
          end: !row.next,
          highlighted: row.service.id === highlightedId,
          isClosed: row.isClosed,
          now,
          onPress,
          onPressDecision,
          testIDPrefix: 'calendar-view-service',
        });
      default:
        return new EmptySectionComponent(
          row.kind === 'closed'
            ? { title: texts.schedule_day_off, icon: 'calendar-remove' }
            : { title: texts.schedule_empty, icon: 'calendar' },
        );
    }
  };

  override render() {
    const { services, date, schedule, now, refreshing, onRefresh } = this.props;
    const rows = buildTimeline(services, date, schedule, now);
    this.timelineServiceIndices = new Map(
      rows.flatMap((row, place) => (row.kind === 'service' ? [[row.service.id, place] as const] : [])),
    );
    this.rows = rows.map(this.toRow);
    return (
      <RowList
        ref={this.list}
        rows={this.rows}
        refreshing={refreshing}
        onRefresh={onRefresh}
        style={[this.theme.flex_1, this.theme.tablet_center, { backgroundColor: this.colors.secondaryContent }]}
        contentStyle={{ paddingBottom: FLOATING_SPACE }}
        testID="calendar-view-day"
      />
    );
  }
}

export default withAppearance(DayList);
