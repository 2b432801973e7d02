import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { getPrettyRole } from '@/foundation/captions/teamAttributes';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(itemRecords);

/** The team, to see and choose what each of them performs. */
class ItemProfessionalMemberView extends RecordList<BusinessUser> {
  about() {
    return {
      name: 'ItemProfessionalMemberView',
      title: texts.item_performers,
      testID: 'item-professional-member',
      empty: texts.item_team_empty,
      icon: 'account-group-outline',
      event: 'BUSINESS_USER_CHANGED',
      lineFrom: 84,
    } as const;
  }

  async fetch({ businessId }: Owner) {
    if (!businessId) return [];
    const members = await ConnectionManager.getInstance(TeamApi).retrieveBusinessUsers(businessId);
    return members.filter(({ user, status }) => user && status === BusinessUserStatus.ACTIVE);
  }

  /** The event names nobody. */
  protected override changed() {
    this.pages.load('refresh');
  }

  /** People join the team elsewhere. */
  protected override canAdd() {
    return false;
  }
  protected override words({ user }: BusinessUser) {
    return user?.getFullName() ?? '';
  }

  row(businessUser: BusinessUser) {
    const { user, role } = businessUser;
    const name = user?.getFullName() ?? '';
    return new PersonRow({
      id: businessUser.id,
      name,
      text: getPrettyRole(role),
      picture: user?.getImage(),
      initials: user?.getInitials(),
      onPress: () => this.open(businessUser),
      testID: `item-professional-member-${name}`,
    });
  }

  open(businessUser: BusinessUser | null) {
    if (businessUser)
      navigate(this.props.navigation, Screens.ITEM_PROFESSIONAL_ASSIGNATION, {
        businessUserSerialized: businessUser.getSerialized(),
      });
  }
}

export default withAppearance(ItemProfessionalMemberView);
