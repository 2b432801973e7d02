import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { getBusinessUserStatusAttributes, getPrettyRole } from '@/foundation/captions/teamAttributes';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { crew } from '@/foundation/texts/crew';
import { textsOf } from '@/foundation/texts/Localization';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import StatusBadge from '@/ui/parts/StatusBadge';

const texts = textsOf(businessOpening, crew);
const { ACTIVE, INVITED, REQUESTED } = BusinessUserStatus;
const shownStatuses: (string | null)[] = [ACTIVE, INVITED, REQUESTED];

/** For whom somebody works, who has invited her and whom she has asked. */
class ManageMembershipView extends RecordList<BusinessUser> {
  about() {
    return {
      name: 'ManageMembershipView',
      title: texts.crew_title,
      testID: 'membership-manager',
      empty: texts.crew_none,
      emptyText: texts.crew_none_text,
      icon: 'storefront-outline',
      add: texts.business_join,
      event: 'BUSINESS_USER_CHANGED',
      lineFrom: 82,
    } as const;
  }

  async fetch() {
    const { businessUsers } = await ConnectionManager.getInstance(AccountsApi).retrieveUserExtended();
    return (businessUsers ?? []).filter(({ status }) => shownStatuses.includes(status));
  }

  /** The event tells of the member as she was. */
  protected override changed() {
    this.pages.load('refresh');
  }

  open(member: BusinessUser | null) {
    const { navigation } = this.props;
    if (!member) return navigate(navigation, Screens.BUSINESS_JOIN_EXPRESS);
    const screen =
      member.status === ACTIVE ? Screens.BUSINESS_USER_MEMBER_DETAIL : Screens.BUSINESS_JOIN_WAITING_EXPRESS;
    return navigate(navigation, screen, { businessUserSerialized: member.getSerialized() });
  }

  row(member: BusinessUser) {
    const { id, business, role, customRole, status } = member;
    const { text, color } = getBusinessUserStatusAttributes(status);
    return new PersonRow({
      id,
      name: business?.name ?? '',
      text: customRole?.name ?? getPrettyRole(role),
      picture: business?.getImage(),
      initials: business?.getInitials(),
      onPress: () => this.press(member),
      children: status === ACTIVE ? undefined : <StatusBadge text={text} color={color} />,
      testID: `membership-manager-${business?.name}`,
    });
  }
}

export default withAppearance(ManageMembershipView);
