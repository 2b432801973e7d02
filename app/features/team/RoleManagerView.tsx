/*
 * Lists the roles of a business and leads to the screen where one is made or changed. Most of the
 * behaviour comes from RecordList; this class supplies the texts, the request, the look of a row
 * and the way to the detail screen. Creating and editing share that screen and differ in whether a
 * role is passed along.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { team } from '@/foundation/texts/team';
import { type BusinessRole, BusinessRoleType } from '@/models/team/BusinessRole';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(team);

/** The roles that the business has made for its team. */
class RoleManagerView extends RecordList<BusinessRole> {
  /**
   * The constant assertion keeps the literal types of the names, such as that of the event,
   * instead of widening them to string.
   */
  about() {
    return {
      name: 'RoleManagerView',
      title: texts.team_roles,
      testID: 'role-manager',
      empty: texts.team_roles_empty,
      emptyText: texts.team_roles_empty_text,
      icon: 'list-status',
      add: texts.team_roles_add,
      event: 'BUSINESS_ROLE_CHANGED',
      key: 'businessRole',
      lineFrom: 82,
    } as const;
  }

  fetch({ businessId }: Owner) {
    return ConnectionManager.getInstance(TeamApi).retrieveBusinessRoles(businessId);
  }

  row(role: BusinessRole) {
    // Any type other than MANAGER gets the caption and the icon of a professional role, so a
    // further type would need a case of its own here.
    const isForManagers = role.roleType === BusinessRoleType.MANAGER;
    return new PersonRow({
      id: role.id,
      name: role.name ?? '',
      text: isForManagers ? texts.team_roles_manager : texts.team_roles_professional,
      placeholderIcon: isForManagers ? 'shield-account-outline' : 'account-key-outline',
      // Goes through the inherited press, not straight to open.
      onPress: () => this.press(role),
      testID: 'role-manager-role',
    });
  }

  /**
   * Null means a new role: the detail screen then gets empty params, with no role in them to start
   * from.
   */
  open(role: BusinessRole | null) {
    const params = role ? { businessRoleSerialized: role.getSerialized() } : {};
    navigate(this.props.navigation, Screens.BUSINESS_ROLE_DETAIL, params);
  }

  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }
}

export default withAppearance(RoleManagerView);
