/*
 * Shows when somebody came and left beside the planned hours, and offers to end an attendance that
 * is still open. The record arrives in the route's params and fetch gives that same one back, so
 * news reaches the screen through changed or through the result of end. Ending takes two paths:
 * one's own record goes by confirmClock, as elsewhere in the app, while another person's goes from
 * askToEnd to end, which checks with the server before it clocks.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { formatDateDayHour, getPrettyTimeSpan } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { hasManagerRights } from '@/foundation/permissions';
import type { Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { shift } from '@/foundation/texts/shifts/shift';
import { shiftPlans } from '@/foundation/texts/shifts/shiftPlans';
import type { ShiftRecord, ShiftRecordSerialized } from '@/models/team/ShiftRecord';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { confirmClock } from './clock';
import { ShiftManager } from './ShiftManager';
import { getOutcome } from './ShiftRecordSimpleComponent';

const texts = textsOf(shift, shiftPlans);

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
    // Gives null when the screen was opened without a record; each call deserializes the params
    // again.
    return this.props.route.params?.shiftRecordSerialized?.deserialize() ?? null;
  }

  /** It comes whole with its list. */
  async fetch() {
    // Makes no request. The assertion rests on the screen having been opened with a record in its
    // params.
    return this.begin()!;
  }

  /** Whoever clocks herself tells no record. */
  protected override changed(record?: ShiftRecord) {
    // An event that carries no record stands for the user's own clocking, so the current record of
    // ShiftManager takes its place.
    super.changed(record ?? ShiftManager.getInstance().getShiftRecord());
  }

  private isMine = (record: ShiftRecord) => record.userId === ApplicationManager.getInstance().getUser()?.id;

  /** Somebody has gone home ill, or has forgotten it. Everybody ends her own. */
  private canEnd(record: ShiftRecord) {
    // confirmClock is told no record id and acts on whatever ShiftManager holds. Her own record
    // may therefore be ended here only if it is that one; for an older one the button would clock
    // something else.
    const isCurrent = ShiftManager.getInstance().getShiftRecord()?.id === record.id;
    // One's own record needs no manager rights, somebody else's does.
    const mayEnd = this.isMine(record)
      ? isCurrent
      : hasManagerRights(ApplicationManager.getInstance().resolveEntity()?.role);
    return record.isOpen() && mayEnd;
  }

  /** As from the settings, perhaps with a count of the cash. */
  private askToLeave = () =>
    confirmClock({
      navigation: this.props.navigation,
      ask: question => this.dialogComponent.current?.present(question),
      // Wrapped in an arrow because handleShiftClock destructures act and calls it on its own,
      // where a bare method would lose its this.
      act: (tag, run) => this.act(tag, run),
    });

  private askToEnd = (name: string) =>
    this.dialogComponent.current?.present({
      title: fillText(texts.shift_end_for, { name }),
      buttonPositiveTitle: texts.shift_close,
      buttonNegativeTitle: texts.word_cancel,
      // end can be passed without a wrapper, being an arrow field; carryOut hands it the owner.
      buttonPositiveOnPress: () => this.carryOut({ run: this.end }),
    });

  /** Clocking turns out into in: whoever has ended it herself meanwhile must not begin anew. */
  private end = async ({ businessId }: Owner) => {
    // Taken from state before the first await, so all the steps below speak of the same record
    // even if the screen's data changes meanwhile.
    const { id, userId, createdAt } = this.state.data!;
    const api = ConnectionManager.getInstance(TeamApi);
    // Asked of the server now, since the record on the screen may be as old as the list it came
    // from.
    const current = await api.retrieveBusinessShiftRecord(businessId, userId);
    // Both conditions are needed. Say the screen shows record 7, but she has left and begun record
    // 8: current.id is 8, nothing is sent, and 8 runs on. If 7 is still current but closed,
    // clocking would open a new record, so nothing is sent either.
    if (current.id === id && current.isOpen()) await api.processShiftRecord(businessId, userId);
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    // The search starts at the record's own createdAt and is narrowed to its person, which keeps
    // the answer short.
    const query = { startCreatedAt: createdAt, focusProfessionalId: userId };
    const records = await api.retrieveShiftRecords(businessId, me, query);
    // Reached whether or not anything was clocked, so the screen also learns of an end that
    // happened elsewhere. Undefined if the id is not among the records.
    return records.find(record => record.id === id);
  };

  sections(record: ShiftRecord) {
    // Each time that is missing leaves out its row; the planned row depends on scheduledStartTime
    // alone.
    const { userId, clockInTime, clockOutTime, scheduledStartTime, scheduledEndTime } = record;
    const members = ApplicationManager.getInstance().getBusinessUsers();
    // May be undefined when the user is not among the members: the section then has no title, and
    // askToEnd gets an empty name.
    const name = members.find(member => member.userId === userId)?.user?.getFullName();
    return [
      {
        body: (
          <Section title={name}>
            <FactRow label={getOutcome(record).text} value={clockInTime ? record.getPrettyWorkedTime() : ''} strong />
            {clockInTime && <FactRow label={texts.shift_came} value={formatDateDayHour(inShop(clockInTime))} />}
            {clockOutTime && <FactRow label={texts.shift_left} value={formatDateDayHour(inShop(clockOutTime))} />}
            {scheduledStartTime && (
              <FactRow
                label={texts.shift_planned}
                value={getPrettyTimeSpan(inShop(scheduledStartTime), inShop(scheduledEndTime))}
              />
            )}
          </Section>
        ),
      },
      ...(this.canEnd(record)
        ? [
            {
              body: (
                <ButtonComponent
                  title={texts.shift_close}
                  inverse
                  style={[this.theme.mt16, this.theme.ph24]}
                  onPress={() => (this.isMine(record) ? this.askToLeave() : this.askToEnd(name ?? ''))}
                  testID="shift-record-summary-end"
                />
              ),
            },
          ]
        : []),
    ];
  }
}

export default withAppearance(ShiftRecordSummaryView);
