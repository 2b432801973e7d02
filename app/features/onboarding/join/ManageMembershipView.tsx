/*
 * Lists the memberships that are active, invited or requested, and offers ways to add another. The
 * rows come from the server and are loaded again when a membership changes. Pressing one opens its
 * detail if it is active and the waiting screen if not, with the membership serialized into the
 * route. Adding opens a sheet with three choices: ask to join a business, register one, or begin a
 * team.
 */
import React from 'react';
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { getBusinessUserStatusAttributes, getPrettyRole } from '@/foundation/captions/teamAttributes';
import { businessOpening } from '@/foundation/texts/businesses/businessOpening';
import { crew } from '@/foundation/texts/crew';
import { textsOf } from '@/foundation/texts/Localization';
import { BusinessType } from '@/models/business/Business';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import StatusBadge from '@/ui/parts/StatusBadge';
import { beginOpening, moveOn } from '../openingSteps';

const texts = textsOf(businessOpening, crew);
const { ACTIVE, INVITED, REQUESTED } = BusinessUserStatus;
/**
 * Typed wider than its members, so that includes accepts a status that is null; such a membership
 * is left out, as is a declined one.
 */
const shownStatuses: (string | null)[] = [ACTIVE, INVITED, REQUESTED];

/** For whom somebody works, who has invited her and whom she has asked. */
class ManageMembershipView extends RecordList<BusinessUser> {
  /**
   * Stays null until renderBoard has put the sheet on the screen.
   */
  private ways = React.createRef<InstanceType<typeof ActionSheet>>();

  about() {
    return {
      name: 'ManageMembershipView',
      title: texts.crew_title,
      testID: 'membership-manager',
      empty: texts.crew_none,
      emptyText: texts.crew_none_text,
      icon: 'storefront-outline',
      add: texts.crew_add,
      event: 'BUSINESS_USER_CHANGED',
      lineFrom: 82,
    } as const;
  }

  /**
   * A person without any list of memberships gives an empty array, and the texts for an empty list
   * can be shown.
   */
  async fetch() {
    const { businessUsers } = await ConnectionManager.getInstance(AccountsApi).retrieveUserExtended();
    return (businessUsers ?? []).filter(({ status }) => shownStatuses.includes(status));
  }

  /** The event tells of the member as she was. */
  protected override changed() {
    // The member in the event is not merged into the rows; the server is asked again, so one that
    // was left or declined drops out through the filter in fetch.
    this.pages.load('refresh');
  }

  /**
   * Binds the type and returns the handler. moveOn is passed as the step to follow beginOpening,
   * so it is not called here directly.
   */
  private register = (type: BusinessType) => () =>
    this.act('ManageMembershipView/register', () => beginOpening(type), moveOn);

  private handleOnPressAddBusiness() {
    const { REGISTERED, TEAM } = BusinessType;
    const join = () => navigate(this.props.navigation, Screens.BUSINESS_JOIN_EXPRESS);
    this.ways.current?.present({
      title: texts.crew_add,
      actions: [
        { title: texts.business_join, icon: 'account-plus-outline', onPress: join },
        { title: texts.business_register, icon: 'storefront-outline', onPress: this.register(REGISTERED) },
        { title: texts.business_express_team, icon: 'account-group-outline', onPress: this.register(TEAM) },
      ],
    });
  }

  /**
   * Null stands for adding and not for a missing record, so it opens the sheet of choices.
   */
  open(member: BusinessUser | null) {
    const { navigation } = this.props;
    if (!member) return this.handleOnPressAddBusiness();
    // Invited and requested memberships share the waiting screen, which tells them apart by the
    // status it looks up itself.
    const screen =
      member.status === ACTIVE ? Screens.BUSINESS_USER_MEMBER_DETAIL : Screens.BUSINESS_JOIN_WAITING_EXPRESS;
    // The route carries the serialized form, and both screens deserialize it under this same name,
    // businessUserSerialized.
    return navigate(navigation, screen, { businessUserSerialized: member.getSerialized() });
  }

  /**
   * The name falls back to an empty string without a business. The badge is only for what is not
   * active yet, so an ordinary membership stays plain.
   */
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

  /**
   * Keeps the list's own board and sets the sheet beside it. Without the sheet here the ref would
   * stay null, and adding would silently do nothing.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ActionSheet ref={this.ways} testID="membership-manager-ways" />
      </>
    );
  }
}

export default withAppearance(ManageMembershipView);
