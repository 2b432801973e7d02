/*
 * Lists the memberships of the current organization, with active members first and unanswered or
 * declined invitations after them. Managers can press a row, which opens a sheet with actions that
 * depend on the status and role of that membership. Inviting again and changing a role both go
 * through the manager's `invite`, while withdrawing and removing both go through `revoke`, after a
 * question. The view does not alter its rows itself: `changed` loads the list anew.
 */
import React from 'react';
import { getInitialsFromName } from '@/foundation/format/names';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orvanePeople } from '@/foundation/texts/orvanes/orvanePeople';
import { orvaneTabs } from '@/foundation/texts/orvanes/orvaneTabs';
import {
  OrvaneMembership,
  OrvaneMembershipRole as Role,
  OrvaneMembershipStatus as Status,
} from '@/models/orvane/OrvaneMembership';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import ActionSheet, { type Action } from '@/ui/archetypes/ActionSheet';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import { explained } from './explained';
import { OrvaneMembershipManager } from './managers/OrvaneMembershipManager';
import { OrvaneOrganizationManager } from './managers/OrvaneOrganizationManager';

const texts = textsOf(orvanePeople, orvaneTabs);

const manager = () => OrvaneMembershipManager.getInstance();
const organization = () => OrvaneOrganizationManager.getInstance().getCurrentOrganization();
/**
 * Divides the list in two. Declined invitations fall on the same side as open ones, in the order,
 * the heading and the actions.
 */
const isActive = ({ status }: OrvaneMembership) => status === Status.ACTIVE;
/**
 * Uses `||`, so an empty name gives way to the e-mail just as a missing one does. The last
 * fallback keeps the result a string, which `localeCompare` in `fetch` relies on.
 */
const nameOf = ({ name, email }: OrvaneMembership) => name || email || '';

/** Who belongs to the organization. Its managers also see who has still to answer. */
class OrvaneMembersListView extends RecordList<OrvaneMembership> {
  private actionSheet = React.createRef<InstanceType<typeof ActionSheet>>();

  about() {
    return {
      name: 'OrvaneMembersListView',
      title: texts.orvane_tab_people,
      testID: 'orvane-members',
      empty: texts.orvane_members_empty,
      icon: 'account-group-outline',
      add: texts.orvane_invite,
      event: 'ORVANE_MEMBERSHIP_CHANGED',
    } as const;
  }

  protected override hasWayBack() {
    return false;
  }

  async fetch() {
    const members = (await manager().list(organization()?.id)).map(one => new OrvaneMembership().deserialize(one));
    // Active counts as 1, the rest as 0. If `one` is invited and `other` active, 1 - 0 = 1 puts
    // `other` first; if both are alike, the 0 passes the decision on to the names. Sorting in
    // place does no harm, as `map` has just made this array.
    return members.sort(
      (one, other) => Number(isActive(other)) - Number(isActive(one)) || nameOf(one).localeCompare(nameOf(other)),
    );
  }

  /**
   * Loads again instead of patching a row, since a new status can move a member to the other half
   * of the list.
   */
  protected override changed() {
    this.pages.load('refresh');
  }

  /**
   * Missing parts are dropped before joining, so a member without a name gives the e-mail alone,
   * with no space before it.
   */
  protected override words(member: OrvaneMembership) {
    return [member.name, member.email].filter(Boolean).join(' ');
  }

  /**
   * Without an organization `isManaged` is not called and the answer is false. `row` uses the same
   * answer to decide whether a row can be pressed.
   */
  protected override canAdd() {
    return organization()?.isManaged() ?? false;
  }

  /**
   * Gives active members an empty text and all others the same one. Equal texts lie next to each
   * other because `fetch` has put the active ones first.
   */
  protected override day(member: OrvaneMembership) {
    return isActive(member) ? '' : texts.orvane_members_invited;
  }

  /**
   * The status comes before the role, so somebody invited as a manager is shown as invited. An
   * ordinary active member gets no description.
   */
  private describe({ status, role }: OrvaneMembership) {
    if (status === Status.INVITED) return texts.orvane_member_invited;
    if (status === Status.DECLINED) return texts.orvane_member_declined;
    return role === Role.MANAGER ? texts.orvane_member_manager : undefined;
  }

  /**
   * Initials are made only from a real name. Somebody known just by e-mail gets none, and the
   * envelope is there as placeholder.
   */
  row(member: OrvaneMembership) {
    const name = nameOf(member);
    return new PersonRow({
      ...{ id: member.id, name, text: this.describe(member), picture: member.resourceUrl },
      initials: member.name ? getInitialsFromName(name) : undefined,
      placeholderIcon: 'email-outline',
      onPress: this.canAdd() ? () => this.open(member) : undefined,
      testID: 'orvane-members-member',
    });
  }

  /**
   * Null stands for adding somebody and leads to the invitation screen; a member opens the sheet.
   */
  open(member: OrvaneMembership | null) {
    if (member) this.actionSheet.current?.present({ title: nameOf(member), actions: this.actionsFor(member) });
    else navigate(this.props.navigation, Screens.ORVANE_INVITE_MEMBER, {});
  }

  private actionsFor(member: OrvaneMembership): Action[] {
    // Called while the list of actions is built, it returns the function for the press, so nothing
    // is sent until then. An open invitation is sent again with its e-mail, role and groups,
    // whereas a change of role names the membership by id.
    const invite = (change: object) => () =>
      this.act('OrvaneMembersListView/invite', () => explained(manager().invite(organization()?.id, change)));
    // The title is a parameter because the same call is a withdrawal for an invitation and a
    // removal for a member. It also becomes the label of the confirming button.
    const revoke = (title: string): Action => ({
      ...{ title, icon: 'account-remove-outline', destructive: true },
      onPress: () => this.askToRevoke(member, title),
    });
    const { id: membershipId, email, nodeIds } = member;
    if (!isActive(member)) {
      const { role } = member;
      return [
        { title: texts.orvane_invite_again, icon: 'email-outline', onPress: invite({ email, role, nodeIds }) },
        revoke(texts.orvane_invite_withdraw),
      ];
    }
    // The action always offers the opposite role: a manager is sent as MEMBER, a member as
    // MANAGER, and title and icon follow.
    const isManager = member.role === Role.MANAGER;
    return [
      {
        title: isManager ? texts.orvane_member_unmake : texts.orvane_member_make,
        icon: isManager ? 'account-outline' : 'account-star-outline',
        onPress: invite({ membershipId, role: isManager ? Role.MEMBER : Role.MANAGER }),
      },
      // She leaves by herself, on the page of the organization.
      ...(membershipId === organization()?.membership?.id ? [] : [revoke(texts.orvane_member_remove)]),
    ];
  }

  /**
   * The status picks the question, but either way `revoke` gets the id of the membership, and only
   * once the positive button is pressed.
   */
  private askToRevoke(member: OrvaneMembership, action: string) {
    this.dialogComponent.current?.present({
      title: fillText(isActive(member) ? texts.orvane_member_remove_question : texts.orvane_invite_withdraw_question, {
        name: nameOf(member),
      }),
      buttonPositiveTitle: action,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () =>
        this.act('OrvaneMembersListView/revoke', () => explained(manager().revoke(member.id))),
    });
  }

  /**
   * One sheet serves all rows. It is mounted beside the board and filled by `open` each time.
   */
  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ActionSheet ref={this.actionSheet} testID="orvane-members-action" />
      </>
    );
  }
}

export default withAppearance(OrvaneMembersListView);
