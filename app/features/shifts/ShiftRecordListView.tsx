/*
 * Lists attendance records under day titles, newest first, for a period and perhaps for one
 * person. The filter in state steers it: page turns it into a query, filters draws the controls
 * that change it, and row looks at it to see whether names are needed. Names are looked up among
 * the members held by ApplicationManager, which is why page loads those before it asks for
 * records, and why a changed member redraws the rows. Opening a row hands the serialized record to
 * the summary screen.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import UserHorizontalScrollComponent from '@/features/accounts/UserHorizontalScrollComponent';
import { EventType } from '@/foundation/EventManager';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop, shopDays, startOfWorkInShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { shiftPlans } from '@/foundation/texts/shifts/shiftPlans';
import type { User } from '@/models/accounts/User';
import type { ShiftRecord } from '@/models/team/ShiftRecord';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PeriodList } from '@/ui/archetypes/PeriodList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { Range } from '@/ui/controls/DateRange';
import PeriodTools from '@/ui/lists/PeriodTools';
import ShiftRecordSimpleComponent from './ShiftRecordSimpleComponent';

const texts = textsOf(shiftPlans);

interface Filter extends Range {
  /** Null for everybody. */
  professional: User | null;
}

/**
 * A function, so that getInstance runs at each use and not while the module loads.
 */
const app = () => ApplicationManager.getInstance();

/** Who came when, day by day. */
class ShiftRecordListView extends PeriodList<ShiftRecord, Filter> {
  about() {
    return {
      name: 'ShiftRecordListView',
      title: texts.shift_attendance,
      testID: 'shift-record-list',
      empty: texts.shift_attendance_empty,
      icon: 'clock-outline',
      event: 'SHIFT_CLOCK_CHANGED',
      table: true,
    } as const;
  }

  protected override noFilter(): Filter {
    // The order counts: from stands after the spread and so replaces a from given by shopDays,
    // while the rest of that range is kept.
    return { ...shopDays(), from: startOfWorkInShop(), professional: null };
  }

  override componentDidMount() {
    super.componentDidMount();
    // Names are not part of the records, so a changed member needs new rows but no new request.
    this.listen(EventType.BUSINESS_USER_CHANGED, () => this.redrawRows());
  }

  async page({ businessId }: Owner, offset: number, limit: number) {
    // Without a business there is nothing to ask for, and the list gets an empty page.
    if (!businessId) return [];
    const { from, to, professional } = this.state.filter;
    // Awaited before the records, because row looks names up synchronously. Once the team is
    // filled, later pages skip it; if it fails, the page fails with it.
    if (!app().getTeamUsers().length) await app().loadBusinessMemberDetails();
    // Here from is the offset of the page, not the start of the period, which travels as
    // startCreatedAt. With offset 40 and limit 20 the query asks for 20 records after the first
    // 40. focusProfessionalId is left out altogether when nobody is chosen.
    return ConnectionManager.getInstance(TeamApi).retrieveShiftRecords(businessId, app().getUser()?.id ?? null, {
      startCreatedAt: from,
      endCreatedAt: to,
      ...(professional?.id ? { focusProfessionalId: professional.id } : {}),
      from: offset,
      limit,
      orderField: 'created_at',
      orderDirection: 'desc',
    });
  }

  protected override day({ createdAt }: ShiftRecord) {
    // Uses createdAt, the field the query sorts by, so records of one day stand together under one
    // title.
    return getPrettyDateForTitle(inShop(createdAt));
  }

  private personOf({ userId }: ShiftRecord) {
    // Business members are searched first by userId, then the professional users by id. Null when
    // neither list knows her; the row then does without a name.
    const found = app()
      .getBusinessUsers()
      .find(member => member.userId === userId)?.user;
    return (
      found ??
      app()
        .getProfessionalUsers()
        .find(({ id }) => id === userId) ??
      null
    );
  }

  row(shiftRecord: ShiftRecord) {
    // With one person chosen, her name would be the same on every row, so null is passed and the
    // row shows the hours in its place.
    const professional = this.state.filter.professional ? null : this.personOf(shiftRecord);
    return new ShiftRecordSimpleComponent({
      shiftRecord,
      professional,
      onPress: this.press,
      testID: 'shift-record-list-record',
    });
  }

  open(record: ShiftRecord | null) {
    if (!record) return;
    navigate(this.props.navigation, Screens.SHIFT_RECORD_SUMMARY, { shiftRecordSerialized: record.getSerialized() });
  }

  protected override filters() {
    const users = app().getTeamUsers();
    return (
      <PeriodTools value={this.state.filter} onChange={range => this.choose(range)} testID="shift-record-list-dates">
        {users.length > 1 && (
          <UserHorizontalScrollComponent
            users={users}
            selectedUser={this.state.filter.professional}
            business={app().getBusiness()}
            onPress={professional => this.choose({ professional })}
            testID="shift-record-list-professional"
          />
        )}
      </PeriodTools>
    );
  }
}

export default withAppearance(ShiftRecordListView);
