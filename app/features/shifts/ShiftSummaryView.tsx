/*
 * Shows a shift with its week, its rules for clocking and its people, and lets those people be
 * chosen. The shift is first taken from the route's params and then fetched by its id; related
 * loads the members apart from it into their own piece of state. A choice in the sheet runs
 * through act to assign, which saves the differences one member at a time with give and then loads
 * everything again. give also keeps the session, ShiftManager and listening screens in step.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { shiftPlans } from '@/foundation/texts/shifts/shiftPlans';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import type { Shift, ShiftSerialized } from '@/models/team/Shift';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import PersonRow from '@/ui/lists/PersonRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import { ShiftManager } from './ShiftManager';
import ShiftMemberSheet from './ShiftMemberSheet';
import { describeWeek } from './weekHours';

const texts = textsOf(shiftPlans);

interface Params {
  shiftSerialized: ShiftSerialized;
}

/**
 * Looked up at each call, so nothing is fetched from ConnectionManager while the module loads.
 */
const server = () => ConnectionManager.getInstance(TeamApi);

/** One shift, and who works in it. */
class ShiftSummaryView extends RecordSummary<Shift, ScreenProps<Params>, { members: BusinessUser[] | null }> {
  /**
   * The sheet is rendered in sections even while the members are still loading, and is opened only
   * through this ref.
   */
  private people = React.createRef<InstanceType<typeof ShiftMemberSheet>>();

  about() {
    return {
      name: 'ShiftSummaryView',
      title: texts.shift_title,
      testID: 'shift-summary',
      event: 'SHIFT_CHANGED',
      key: 'shift',
    } as const;
  }

  protected override begin() {
    return this.props.route.params?.shiftSerialized?.deserialize() ?? null;
  }

  protected override extra() {
    // Null means not loaded yet, an empty array means nobody works here; renderPeople treats the
    // two differently.
    return { members: null };
  }

  fetch({ businessId }: Owner) {
    // Only the id of the passed record is used here, the rest is asked for again.
    return server().retrieveBusinessShift(businessId, this.begin()?.id ?? null);
  }

  protected override async related({ businessId }: Owner, { id }: Shift) {
    const all = await server().anew().retrieveBusinessUsers(businessId);
    // A member who is no longer active may still carry the shift's id, so the status is checked
    // too.
    const works = (member: BusinessUser) => member.shiftId === id && member.status === BusinessUserStatus.ACTIVE;
    this.setState({ members: all.filter(works) });
  }

  // What people do -------------------------------------------------------------------------------------------------------

  protected override openForm(shift: Shift) {
    navigate(this.props.navigation, Screens.SHIFT_DETAIL, { shiftSerialized: shift.getSerialized() });
  }

  handleOnPressPeople = () => {
    // Kept as it was when the sheet opened. The choice is compared with this list and not with
    // later state, so only what was changed in the sheet counts as a change.
    const before = this.state.members ?? [];
    this.people.current?.present(before, chosen =>
      this.act('ShiftSummaryView/assign', () => this.assign(before, chosen)),
    );
  };

  /** A member works in one shift: coming here, she leaves her earlier one. */
  private async assign(before: BusinessUser[], chosen: BusinessUser[]) {
    const { id } = this.state.data!;
    // Compares by userId, because the sheet may give back other objects for the same people.
    const isIn = (members: BusinessUser[], { userId }: BusinessUser) => members.some(one => one.userId === userId);
    // With Ana and Eva before, and Eva and Mia chosen, Mia comes and Ana goes; Eva is in both
    // lists and causes no request.
    const come = chosen.filter(member => !isIn(before, member));
    const gone = before.filter(member => !isIn(chosen, member));
    try {
      // One after another: the first failure stops the rest, and the changes already saved stay.
      for (const member of come) await this.give(member, id);
      for (const member of gone) await this.give(member, null);
    } finally {
      // Runs after a failure as well, so the screen shows what was really saved of a half-finished
      // change. The error still travels on to act.
      await this.loadData(true);
    }
  }

  private async give(member: BusinessUser, shiftId: number | null) {
    // The update takes all terms of the member and not just the shift, so the present ones are
    // sent back unchanged.
    const { businessId, userId, role, provider, depositDuty, businessPercent, status, customRoleId } = member;
    const { seller, tip, commission } = member;
    const terms = [
      role,
      provider,
      depositDuty,
      businessPercent,
      status,
      customRoleId,
      seller,
      tip,
      commission,
    ] as const;
    // The terms go in by position: their order above must match the parameters of
    // businessUserUpdate, with shiftId last. as const makes them a tuple, so the compiler can
    // check the spread. A null shiftId takes the member out of the shift.
    const changed = await server().businessUserUpdate(businessId, userId, ...terms, shiftId);
    const own = ApplicationManager.getInstance().resolveEntity()?.businessUser;
    // When the user assigns herself, the member held by the session is another object than the one
    // in the list and has to be changed too. It is set before ShiftManager reloads, so whatever
    // reads the session then finds the new shift.
    if (own?.userId === userId) {
      own.shiftId = shiftId;
      // Not awaited, and a failure is only logged: the assignment is already saved, and the
      // members still to come should not wait or fail for it.
      ShiftManager.getInstance()
        .loadData()
        .catch(failure => error('ShiftSummaryView/give', failure));
    }
    // Sent once for each saved member and not after a failed save. The attendance list, for one,
    // redraws its rows on it.
    EventManager.getInstance().dispatchEvent(EventType.BUSINESS_USER_CHANGED, changed);
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override canAct() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  renderPeople() {
    const { members } = this.state;
    // Leaves the section out until the members are there, so that nobody is reported missing from
    // a shift that is still loading.
    if (!members) return null;
    return (
      <Section
        title={texts.shift_people}
        link={texts.shift_people_choose}
        onPress={this.canAct() ? this.handleOnPressPeople : undefined}
        testID="shift-summary-people"
      >
        {members.length ? (
          members.map(({ id, user }) => (
            <PersonRow
              key={id}
              id={id}
              name={user?.getFullName() ?? ''}
              picture={user?.getImage()}
              initials={user?.getInitials()}
            />
          ))
        ) : (
          <EmptySectionComponent title={texts.shift_people_none} icon="account-outline" />
        )}
      </Section>
    );
  }

  renderClocking(shift: Shift) {
    // Null and 0 both drop their row through the !!minutes below: 15 is shown as "15", 0 not at
    // all.
    const facts: [string, number | null][] = [
      [texts.shift_early, shift.earlyClockInMinutes],
      [texts.shift_late, shift.lateClockOutGraceMinutes],
      [texts.shift_break, shift.freeTimeMinutes],
      [texts.shift_forgotten, shift.killThresholdMinutes],
    ];
    // The other rules only matter where people clock, so without clocking the whole section is
    // left out.
    if (!shift.clockInClockOut) return null;
    return (
      <Section title={texts.shift_clocking}>
        <FactRow label={texts.shift_clocks} value="✓" />
        {shift.requiresCashReconciliation && <FactRow label={texts.shift_counts_cash} value="✓" />}
        {facts.map(([label, minutes]) => !!minutes && <FactRow key={label} label={label} value={String(minutes)} />)}
      </Section>
    );
  }

  sections(shift: Shift) {
    // Its day labels serve as keys below; they differ because each day falls into one group at
    // most.
    const week = describeWeek(shift);
    return [
      {
        side: true,
        body: (
          <Section title={shift.name ?? ''}>
            {week.map(({ days, hours }) => (
              <FactRow key={days} label={days} value={hours} />
            ))}
            {!week.length && <FactRow label={texts.shift_hours} value={texts.shift_no_hours} />}
          </Section>
        ),
      },
      { side: true, body: this.renderClocking(shift) },
      {
        body: (
          <>
            {this.renderPeople()}
            <ShiftMemberSheet ref={this.people} />
          </>
        ),
      },
    ];
  }
}

export default withAppearance(ShiftSummaryView);
