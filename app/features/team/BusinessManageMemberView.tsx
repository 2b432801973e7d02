/*
 * Lists the members of a business, with those who are not active yet on top, and lets a manager
 * decide about them. A press goes through open, which leads to the member's details or to the
 * decision sheet. The decision is sent by handleAction, which then dispatches the change event.
 * That event, like news from followColleagues, makes the list load again, so the rows come from a
 * fresh read and not from the event.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { followColleagues } from '@/features/orders/followColleagues';
import { getBusinessUserStatusAttributes, getPrettyRole } from '@/foundation/captions/teamAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { team } from '@/foundation/texts/team';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import StatusBadge from '@/ui/parts/StatusBadge';
import MemberDecisionSheet from './MemberDecisionSheet';
import { isOwnMembership, managesMember, managesTeam } from './memberRights';

const texts = textsOf(team);
/**
 * The one test for membership in force. Headings, order, badge and what a press does all rest on
 * it, so any other status counts as waiting.
 */
const isActive = ({ status }: BusinessUser) => status === BusinessUserStatus.ACTIVE;

/** Who works here, and who would like to. */
class BusinessManageMemberView extends RecordList<BusinessUser> {
  /**
   * Empty until renderBoard has mounted the sheet, hence the optional call in open.
   */
  private decision = React.createRef<InstanceType<typeof MemberDecisionSheet>>();

  about() {
    return {
      name: 'BusinessManageMemberView',
      title: texts.team_title,
      testID: 'team',
      empty: texts.team_empty,
      icon: 'account-group-outline',
      add: texts.team_add,
      event: 'BUSINESS_USER_CHANGED',
      lineFrom: 82,
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // Whoever was invited may join at any moment.
    this.releases.add(followColleagues(() => this.pages.load('refresh')));
  }

  /** Only a business has a team. */
  async fetch({ businessId }: Owner) {
    // Without a business the list is empty and no request is made.
    return businessId ? ConnectionManager.getInstance(TeamApi).retrieveBusinessUsersExtended(businessId) : [];
  }

  /** The event tells of the member as she was. */
  protected override changed() {
    this.pages.load('refresh');
  }

  protected override canAdd() {
    return managesTeam();
  }
  protected override words({ user }: BusinessUser) {
    // The text a search can match. A member without a user yields only a blank, since join turns
    // undefined into an empty string.
    return [user?.getFullName(), user?.email].join(' ');
  }
  protected override day(member: BusinessUser) {
    return isActive(member) ? texts.team_working : texts.team_waiting;
  }
  /** Whoever waits for an answer comes first. */
  protected override shown(members: BusinessUser[]) {
    // The inherited selection runs first, then its result is split in two, each part keeping its
    // order: active A, waiting B, active C become B, A, C. The split uses the same test as day, so
    // each heading appears over one run of rows.
    const found = super.shown(members);
    return [...found.filter(member => !isActive(member)), ...found.filter(isActive)];
  }

  // What people do -------------------------------------------------------------------------------------------------------

  open(member: BusinessUser | null) {
    const { navigation } = this.props;
    // Null stands for adding someone. Active members open their details, and so does one's own
    // membership whatever its status. For others who wait, the sheet appears only to those who may
    // manage them; for anyone else the press does nothing.
    if (!member) navigate(navigation, Screens.BUSINESS_USER_CREATE);
    else if (isActive(member) || isOwnMembership(member)) this.openMember(member);
    else if (managesMember(member)) this.decision.current?.present(member, status => this.handleAction(member, status));
  }

  private openMember(member: BusinessUser) {
    navigate(this.props.navigation, Screens.BUSINESS_MEMBER_DETAIL, { businessUserSerialized: member.getSerialized() });
  }

  private handleAction(member: BusinessUser, status: BusinessUserStatus) {
    const owner = session().getOwner();
    // The decision call takes the terms of the membership along with the new status, so they are
    // passed on as they stand. A missing provider flag becomes false and a missing percentage 0.
    const { userId, role, provider, depositDuty, businessPercent } = member;
    this.act(
      'BusinessManageMemberView/handleAction',
      () =>
        ConnectionManager.getInstance(TeamApi).businessUserDecision(
          owner?.businessId,
          userId,
          role,
          provider === true,
          depositDuty,
          businessPercent ?? 0,
          status,
        ),
      decided => {
        // Dispatched only once the call has answered, so the reload that follows can already find
        // the decision.
        EventManager.getInstance().dispatchEvent(EventType.BUSINESS_USER_CHANGED, decided);
        // Judged by the status that came back, not the one requested. An accepted member opens at
        // once; after any other outcome the list stays in front.
        if (isActive(decided)) this.openMember(decided);
      },
    );
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  row(member: BusinessUser) {
    const { id, user, role, customRole, status } = member;
    const { text, color } = getBusinessUserStatusAttributes(status);
    return new PersonRow({
      id,
      name: user?.getFullName() ?? '',
      text: customRole?.name ?? getPrettyRole(role),
      picture: user?.getImage(),
      initials: user?.getInitials(),
      onPress: () => this.press(member),
      children: isActive(member) ? undefined : <StatusBadge text={text} color={color} />,
      testID: `team-${user?.firstName}`,
    });
  }

  /**
   * The sheet is rendered beside the list, because open can present it only through its ref.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <MemberDecisionSheet ref={this.decision} />
      </>
    );
  }
}

export default withAppearance(BusinessManageMemberView);
