import { formatDateDayHour, getPrettyTimeSpan } from '@/foundation/format/dates';
import { textsOf } from '@/foundation/texts/Localization';
import { shiftPlans } from '@/foundation/texts/shiftPlans';
import type { ShiftRecord, ShiftRecordSerialized } from '@/models/team/ShiftRecord';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { getOutcome } from './ShiftRecordSimpleComponent';

const texts = textsOf(shiftPlans);

interface Params {
  shiftRecordSerialized: ShiftRecordSerialized;
}

/** One attendance, beside the hours that were planned. */
class ShiftRecordSummaryView extends RecordSummary<ShiftRecord, ScreenProps<Params>> {
  about() {
    return {
      name: 'ShiftRecordSummaryView',
      title: texts.shift_title,
      testID: 'shift-record-summary',
      event: 'SHIFT_CLOCK_CHANGED',
    } as const;
  }

  protected override begin() {
    return this.props.route.params?.shiftRecordSerialized?.deserialize() ?? null;
  }

  /** It comes whole with its list. */
  async fetch() {
    return this.begin()!;
  }

  sections(record: ShiftRecord) {
    const { userId, clockInTime, clockOutTime, scheduledStartTime, scheduledEndTime } = record;
    const members = ApplicationManager.getInstance().getBusinessUsers();
    const name = members.find(member => member.userId === userId)?.user?.getFullName();
    return [
      {
        body: (
          <Section title={name}>
            <FactRow label={getOutcome(record).text} value={clockInTime ? record.getPrettyWorkedTime() : ''} strong />
            {clockInTime && <FactRow label={texts.shift_came} value={formatDateDayHour(clockInTime)} />}
            {clockOutTime && <FactRow label={texts.shift_left} value={formatDateDayHour(clockOutTime)} />}
            {scheduledStartTime && (
              <FactRow label={texts.shift_planned} value={getPrettyTimeSpan(scheduledStartTime, scheduledEndTime)} />
            )}
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(ShiftRecordSummaryView);
