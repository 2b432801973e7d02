/*
 * Offers the roles of the business that fit a member, with a row for having none, and lets a role
 * be added or edited from the same sheet. fetch() loads the roles and keeps those for which
 * suits() holds. Adding and editing share one path: edit() notes the role, and add() then opens
 * it, or a new one of the fitting kind if nothing was noted. The two exported functions hold the
 * rule of which role fits whom, so that other code can apply it too.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { hasManagerRights } from '@/foundation/permissions';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { team } from '@/foundation/texts/team';
import { type BusinessRole, BusinessRoleType } from '@/models/team/BusinessRole';
import type { BusinessUserRole } from '@/models/team/BusinessUser';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import PersonRow from '@/ui/lists/PersonRow';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(team);

/** For whom a role must be made so that a member can have it. One without a type is for the team. */
export const roleTypeOf = (memberRole: BusinessUserRole | null) =>
  hasManagerRights(memberRole) ? BusinessRoleType.MANAGER : BusinessRoleType.PROFESSIONAL;
/**
 * A role with null as its kind is compared as PROFESSIONAL, so it fits a member without manager
 * rights and is left out for a manager.
 */
export const suits = ({ roleType }: BusinessRole, memberRole: BusinessUserRole | null) =>
  (roleType ?? BusinessRoleType.PROFESSIONAL) === roleTypeOf(memberRole);

interface RoleListProps extends PickerProps {
  navigation: ScreenProps['navigation'];
  /**
   * Decides which roles are listed, what kind a new one gets and whether the row for none has an
   * explanation.
   */
  memberRole: BusinessUserRole | null;
}

/** The roles that a member can have. */
class BusinessRoleListSelectorComponent extends PickerSheet<BusinessRole, RoleListProps> {
  /** None for a new one. */
  private edited: BusinessRole | null = null;

  about() {
    return {
      name: 'BusinessRoleListSelectorComponent',
      title: texts.team_roles_select,
      empty: texts.team_roles_empty,
      icon: 'list-status',
      event: 'BUSINESS_ROLE_CHANGED',
      testID: 'role-selector',
    } as const;
  }

  async fetch({ businessId }: Owner) {
    // The request names just the business, so roles for both kinds of member may come back and are
    // sorted out here.
    const roles = await ConnectionManager.getInstance(TeamApi).retrieveBusinessRoles(businessId);
    return roles.filter(role => suits(role, this.props.memberRole));
  }

  words({ name }: BusinessRole) {
    return name ?? '';
  }

  override add() {
    const { edited } = this;
    // Cleared before navigating. Otherwise the next press on the add button would open the role
    // edited last instead of a new one.
    this.edited = null;
    const params = edited
      ? { businessRoleSerialized: edited.getSerialized() }
      : { roleType: roleTypeOf(this.props.memberRole) };
    navigate(this.props.navigation, Screens.BUSINESS_ROLE_DETAIL, params);
  }

  private edit(role: BusinessRole) {
    // Has to be set before the next call, since add() reads it to tell editing from adding.
    this.edited = role;
    this.handleOnPressAdd();
  }

  /**
   * Having no role is answered with an empty list, and this row counts as selected while nothing
   * is chosen.
   */
  protected override head() {
    return (
      <PersonRow
        name={texts.team_roles_none}
        text={hasManagerRights(this.props.memberRole) ? undefined : texts.team_roles_none_text}
        placeholderIcon="account-outline"
        selected={!this.state.chosen.length}
        onPress={() => this.answer([])}
        testID="role-selector-none"
      />
    );
  }

  /**
   * The row and its pencil do different things: pressing the row makes the choice, while the
   * pencil opens the role through edit() and leaves the choice alone.
   */
  row(role: BusinessRole, choice: { selected: boolean; onPress: () => void }) {
    return new PersonRow({
      id: role.id,
      name: role.name ?? '',
      placeholderIcon: 'account-key-outline',
      ...choice,
      children: (
        <>
          {choice.selected && <Icon name="check-circle" color={this.colors.secondaryAccent} />}
          <IconButton
            icon="pencil-outline"
            label={`${texts.word_edit}: ${role.name}`}
            onPress={() => this.edit(role)}
            testID={`role-selector-edit-${role.name}`}
          />
        </>
      ),
      testID: `role-selector-${role.name}`,
    });
  }
}

export default withAppearance(BusinessRoleListSelectorComponent);
