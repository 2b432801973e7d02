/*
 * Lists the members of the team and shows for each whether commission is switched on. Pressing one
 * opens the rules by which that member earns, and nobody can be added from here.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { Owner } from '@/foundation/session';
import { commission } from '@/foundation/texts/commission';
import { textsOf } from '@/foundation/texts/Localization';
import type { BusinessUser } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(commission);

/** The team, each with the rules by which she earns commission. */
class ComissionManageMemberView extends RecordList<BusinessUser> {
  about() {
    return {
      name: 'ComissionManageMemberView',
      title: texts.commission_configuration,
      testID: 'commission-member',
      empty: texts.commission_members_empty,
      icon: 'account-group-outline',
      event: 'BUSINESS_USER_CHANGED',
      lineFrom: 82,
    } as const;
  }

  async fetch({ businessId }: Owner) {
    // Without a business there is nobody to ask for, so the list is empty and no request goes out.
    return businessId ? ConnectionManager.getInstance(TeamApi).retrieveBusinessUsersCommissions(businessId) : [];
  }
  /**
   * The content of the event is left aside and the list is loaded again.
   */
  protected override changed() {
    this.pages.load('refresh');
  }
  protected override canAdd() {
    return false;
  }

  row(member: BusinessUser) {
    // Only true counts as on, so a member whose commission is missing or null is shown as off.
    const { id, user, commission: earns } = member;
    return new PersonRow({
      id,
      name: user?.getFullName() ?? '',
      text: earns === true ? texts.commission_member_on : texts.commission_member_off,
      picture: user?.getImage(),
      initials: user?.getInitials(),
      onPress: () => this.press(member),
      testID: 'commission-member-member',
    });
  }

  open(member: BusinessUser | null) {
    // In the list of rules null means a new record. Here there is none to make, so it opens
    // nothing.
    if (!member) return;
    navigate(this.props.navigation, Screens.COMMISSION_MANAGE_CONFIGURATION, {
      businessUserSerialized: member.getSerialized(),
    });
  }
}

export default withAppearance(ComissionManageMemberView);
