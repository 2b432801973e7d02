/*
 * Lists the shifts of the business, each with a short account of its week, under a row that leads
 * to the attendance records. RecordList provides the list itself; this class tells it what to
 * fetch, how a shift becomes a row and where a press leads. Saved shifts open in their summary,
 * while a new one goes straight to the form.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { shiftPlans } from '@/foundation/texts/shifts/shiftPlans';
import type { Shift } from '@/models/team/Shift';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { describeWeek } from './weekHours';

const texts = textsOf(shiftPlans);

/** The shifts in which the team works, and the way to who came when. */
class ShiftManagerView extends RecordList<Shift> {
  about() {
    return {
      name: 'ShiftManagerView',
      title: texts.shift_manage_title,
      testID: 'shift-manager',
      empty: texts.shift_manage_empty,
      emptyText: texts.shift_manage_empty_text,
      icon: 'account-switch-outline',
      add: texts.shift_create_title,
      event: 'SHIFT_CHANGED',
      key: 'shift',
    } as const;
  }

  /**
   * Adding is reserved for those with professional permission.
   */
  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  /** Only a business has a team. */
  async fetch({ businessId }: Owner) {
    // Without a business no request is made and the list is simply empty.
    return businessId ? ConnectionManager.getInstance(TeamApi).retrieveBusinessShifts(businessId) : [];
  }

  row(shift: Shift) {
    // Each group of days becomes one piece, and the pieces are joined by dots. A shift without
    // hours gives an empty string, which is why the subtitle falls back with || and not ??.
    const week = describeWeek(shift).map(({ days, hours }) => `${days} ${hours}`);
    return new OptionRowComponent({
      title: shift.name ?? '',
      subtitle: week.join(' · ') || texts.shift_no_hours,
      fixedHeight: true,
      onPress: () => this.open(shift),
      testID: 'shift-manager-shift',
    });
  }

  /**
   * Null stands for a shift yet to be made; the form then gets no shiftSerialized and begins a new
   * one.
   */
  open(shift: Shift | null) {
    const { navigation } = this.props;
    if (shift) navigate(navigation, Screens.SHIFT_SUMMARY, { shiftSerialized: shift.getSerialized() });
    else navigate(navigation, Screens.SHIFT_DETAIL, {});
  }

  /**
   * Kept as an arrow function so that it still finds the props when the row calls it.
   */
  handleOnPressAttendance = () => navigate(this.props.navigation, Screens.SHIFT_RECORD_LIST, {});

  protected override header() {
    return (
      <View style={this.theme.tablet_center}>
        <Section>
          <OptionRowComponent
            icon="clipboard-text-clock-outline"
            title={texts.shift_attendance}
            subtitle={texts.shift_attendance_text}
            onPress={this.handleOnPressAttendance}
            testID="shift-manager-attendance"
          />
        </Section>
      </View>
    );
  }
}

export default withAppearance(ShiftManagerView);
