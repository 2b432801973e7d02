/*
 * Lists the active members of the team and says of each whether a PIN is set. The route param
 * operation chooses between two kinds of PIN, and with it the title, the flag that each row reads
 * and what the restore screen is told. RecordList is the base; this class supplies the fetching,
 * the rows and the opening of a member.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { Owner } from '@/foundation/session';
import { device } from '@/foundation/texts/device';
import { textsOf } from '@/foundation/texts/Localization';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(device);

/** Who in the team can open a shared device, and who still lacks a PIN. */
class PinListView extends RecordList<BusinessUser, ScreenProps<{ operation?: boolean }>> {
  /**
   * Missing params count as false, so the list then shows the PINs of the till.
   */
  private get operation() {
    return this.props.route.params?.operation === true;
  }

  about() {
    return {
      name: 'PinListView',
      title: this.operation ? texts.device_mode_operation_pins : texts.device_mode_till_pins,
      testID: 'pin-list',
      empty: texts.device_mode_pin_missing,
      lineFrom: 82,
    };
  }

  override componentDidMount() {
    // Keeps the mounting work of the base class, if it has any. The focus listener added after it
    // reloads only when items are already there, so a first focus does not start a second load
    // beside the initial one. An empty list is truthy and is reloaded as well.
    super.componentDidMount?.();
    // A PIN has been set since.
    this.releases.add(this.props.navigation.addListener('focus', () => this.pages.items && this.pages.load('refresh')));
  }

  async fetch({ businessId }: Owner) {
    const members = await ConnectionManager.getInstance(TeamApi).anew().retrieveBusinessUsers(businessId);
    // Members with any other status are dropped here, so they do not appear even if they have a
    // PIN.
    return members.filter(({ status }) => status === BusinessUserStatus.ACTIVE);
  }

  protected override canAdd() {
    return false;
  }

  row(member: BusinessUser) {
    // The two flags are independent: a member with hasPin true and hasOperationPin false reads as
    // known in the till list and as missing in the operation list.
    const { id, user, hasPin, hasOperationPin } = member;
    return new PersonRow({
      id,
      name: user?.getFullName() ?? '',
      text: (this.operation ? hasOperationPin : hasPin) ? texts.device_mode_pin_known : texts.device_mode_pin_missing,
      picture: user?.getImage(),
      initials: user?.getInitials(),
      onPress: () => this.press(member),
      testID: 'pin-list-member',
    });
  }

  /**
   * Passes operation along so that the restore screen learns which of the two PINs is meant. With
   * null for a member, businessUserSerialized is undefined.
   */
  open(member: BusinessUser | null) {
    const businessUserSerialized = member?.getSerialized();
    navigate(this.props.navigation, Screens.USER_PIN_RESTORE, { businessUserSerialized, operation: this.operation });
  }
}

export default withAppearance(PinListView);
