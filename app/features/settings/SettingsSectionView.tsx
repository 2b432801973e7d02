/*
 * Draws the settings of one section, either as a screen of its own or as the right side of
 * SettingsPanes. The section id comes from a prop or the route, and visibleOptions turns it into
 * rows. The account section gets more: the user and business on top, and a card for the shift,
 * which is loaded after mounting and drawn once ShiftManager has a record. Options that these
 * already stand for are taken out of the rows.
 */
import { ScrollView, View } from 'react-native';
import AttendanceCard from '@/features/shifts/AttendanceCard';
import { askToClock, handleShiftClock } from '@/features/shifts/clock';
import { ShiftManager } from '@/features/shifts/ShiftManager';
import { getPrettyRole } from '@/foundation/captions/teamAttributes';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { settings } from '@/foundation/texts/settings';
import { shiftRecords } from '@/foundation/texts/shifts/shiftRecords';
import { BusinessType } from '@/models/business/Business';
import type { ShiftEntry } from '@/models/team/Shift';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';
import { SettingsScreen } from './SettingsScreen';
import { getSettingsOption, getSettingsSection } from './sections';
import type { SettingsOption } from './setting';
import { isSettingVisible, visibleOptions } from './visible';

const texts = textsOf(settings, shiftRecords);

interface SectionProps extends ScreenProps<{ sectionId: string }> {
  /** Beside the list of sections, which has the header. */
  sectionId?: string;
}

const application = () => ApplicationManager.getInstance();

/** Some sections are called otherwise by people who work without a registered business. */
function titleOf(id?: string) {
  // The id "business" gives the team title only when there is a business of another type than
  // REGISTERED. An unknown or absent id ends in the general settings title.
  const business = application().getBusiness();
  if (id === 'business' && business && business.type !== BusinessType.REGISTERED) return texts.settings_team;
  const section = id && getSettingsSection(id);
  return section ? texts[section.titleKey] : texts.settings_title;
}

/** The page of one section. */
class SettingsSectionView extends SettingsScreen<SectionProps> {
  override componentDidMount() {
    super.componentDidMount();
    // Decided once on mounting, which is why SettingsPanes gives each section its own key.
    if (this.id === 'account') this.loadShift();
  }

  /** The page does without it if nobody answers. */
  private async loadShift() {
    // Taken before the wait and asked after it, so that the answer redraws the page only if this
    // call still counts. A failure is logged and the method goes on, so the page is drawn with
    // whatever ShiftManager holds.
    const current = this.turn('shift');
    const shifts = ShiftManager.getInstance();
    await shifts.loadData().catch(failure => error('SettingsSectionView/loadShift', failure));
    if (current()) this.forceUpdate();
  }

  private get id() {
    // The prop wins over the route. Beside the menu the route is an empty object, hence the
    // optional access to params.
    return this.props.sectionId ?? this.props.route.params?.sectionId;
  }

  /** Who works here, and for whom. */
  renderPeople() {
    const [user, business] = [application().getUser(), application().getBusiness()];
    // This is the id of the option that switches accounts, not the section id that titleOf
    // compares. If the option is missing or hidden from this person, the business row is drawn
    // without a press.
    const change = getSettingsOption('business');
    return (
      <Section>
        {user && (
          <PersonRow
            name={user.getFullName() || (user.email ?? '')}
            text={user.email ?? undefined}
            picture={user.getImage()}
            initials={user.getInitials()}
            onPress={
              canOpen(Screens.USER_DETAIL)
                ? () => this.press({ type: 'screen', screen: Screens.USER_DETAIL })
                : undefined
            }
            testID="settings-person"
          />
        )}
        {business && (
          <PersonRow
            name={business.name ?? ''}
            text={getPrettyRole(user?.getBusinessUser(business.id)?.role)}
            picture={business.getImage()}
            initials={business.getInitials()}
            onPress={change && isSettingVisible(change) ? () => this.press(change.navigation) : undefined}
            testID="settings-business"
          />
        )}
      </Section>
    );
  }

  /** Whoever picks her hours has answered what would be asked. */
  handleOnPressShift = (entry?: ShiftEntry) =>
    entry ? handleShiftClock(this.situation, entry) : askToClock(this.situation);

  /** Whether she has clocked in, since when and until when. */
  renderShift() {
    const shifts = ShiftManager.getInstance();
    const record = shifts.getShiftRecord();
    // Needs both a record and a ShiftManager that clocks. The null is also what tells render to
    // keep the plain shift row.
    if (!record || !shifts.clocks()) return null;
    return (
      <Section title={texts.shift_mine} bare>
        <View style={this.theme.mh16}>
          <AttendanceCard shiftRecord={record} onPress={this.handleOnPressShift} />
        </View>
      </Section>
    );
  }

  override render() {
    const { id } = this;
    const isAccount = id === 'account';
    // False outside the account section, null without a card, otherwise the element itself; React
    // draws nothing for the first two.
    const shift = isAccount && this.renderShift();
    // What stands above them needs no line of its own.
    const isLine = (one: SettingsOption) => one.id !== 'business' && !(shift && one.id === 'shift');
    // The option "business" never gets a row, as renderPeople draws it, while "shift" loses its
    // row only when the card is there. With business, shift and logout visible, the card leaves
    // just logout; without it, shift and logout remain.
    const options = id ? visibleOptions(id).filter(isLine) : [];
    // The header depends on the prop alone, not on id: a section opened through the route needs
    // its title and back button, while one beside the menu has the header of SettingsPanes above
    // it.
    return this.frameSettings(
      this.props.sectionId
        ? null
        : { title: titleOf(id), back: true, testIDPrefix: 'settings-section', backTestID: 'settings-back' },
      <ScrollView style={this.theme.flex_1}>
        <View style={[this.theme.tablet_center, this.theme.pb24]}>
          {isAccount && this.renderPeople()}
          {shift}
          {options.length > 0 && (
            <Section title={isAccount ? texts.settings_session : undefined}>
              {options.map(option => {
                // The current value comes before the describing text, which steps in only for null
                // or undefined; an empty string from value would stay empty.
                const { value, subtitleKey } = option;
                return this.renderSetting(option, {
                  subtitle: value?.() ?? (subtitleKey && option.texts[subtitleKey]),
                });
              })}
            </Section>
          )}
        </View>
      </ScrollView>,
    );
  }
}

export default withAppearance(SettingsSectionView);
