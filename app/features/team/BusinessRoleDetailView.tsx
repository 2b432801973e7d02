/*
 * Edits the name, the kind and the permissions of a role, for a new one as well as a saved one.
 * The chosen permissions live in state.selected, apart from the draft: extra() derives them from
 * the record, toggle() and chooseType() change them, and save() turns them back into permission
 * models on a copy of the draft. The kind of role steers which permissions are shown, kept and
 * saved, so begin() sees to it that there is one before anything else reads it.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { inWords } from '@/foundation/logs/inWords';
import type { Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { team } from '@/foundation/texts/team';
import {
  BusinessRole,
  BusinessRolePermission,
  type BusinessRoleSerialized,
  BusinessRoleType,
  BusinessRolePermissionsEnum as Permission,
} from '@/models/team/BusinessRole';
import { withManagerAlwaysEnabledPermissions } from '@/shell/launcher/launcherPolicy';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import {
  getLauncherPermissionPresentation,
  launcherPermissions,
  launcherPermissionText,
  permissionTitle,
} from './launcherPermissions';
import PermissionRow, { type PermissionRowProps } from './PermissionRow';
import {
  generalPermissions,
  permissionsToSave,
  shownPermissions,
  togglePermission,
  withoutHiddenLauncherExtras,
} from './rolePermissions';

const texts = textsOf(team);
const api = () => ConnectionManager.getInstance(TeamApi);

interface Params {
  /**
   * Left out for a new role. If it is given, roleType is ignored, because the saved role brings
   * its own kind.
   */
  businessRoleSerialized?: BusinessRoleSerialized;
  /** For whom a new one is. */
  roleType?: BusinessRoleType;
}

/** A role, new or saved, and what it allows. */
class BusinessRoleDetailView extends RecordForm<BusinessRole, ScreenProps<Params>, { selected: Permission[] }> {
  about() {
    return {
      name: 'BusinessRoleDetailView',
      title: this.isNew ? texts.team_roles_add : texts.team_roles_edit,
      testID: 'business-role-detail',
      event: 'BUSINESS_ROLE_CHANGED',
      key: 'businessRole',
    } as const;
  }

  begin() {
    const { businessRoleSerialized, roleType } = this.props.route.params ?? {};
    const role = businessRoleSerialized?.deserialize() ?? new BusinessRole().copyWith({ roleType });
    // A role without a kind counts as one for professionals. A new role opened with MANAGER keeps
    // that, while a saved one with null becomes PROFESSIONAL. The non-null assertions on roleType
    // further down rest on this line.
    return role.copyWith({ roleType: role.roleType ?? BusinessRoleType.PROFESSIONAL });
  }

  protected override extra() {
    // The stored ids pass through the same function that save() uses, so the form starts from what
    // would be saved for them, less what withoutHiddenLauncherExtras takes out.
    const saved = permissionsToSave(this.record.getPermissionIds(), this.record.roleType!);
    return { selected: withoutHiddenLauncherExtras(saved) };
  }

  /**
   * Does not look at the record, so the answer does not depend on which role is open.
   */
  protected override canSave() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  save({ businessId }: Owner, draft: BusinessRole) {
    // Filtered once more, because the selection and the kind may both have changed since the form
    // was opened. The permission models are made anew from the ids alone.
    const rolePermissions = permissionsToSave(this.state.selected, draft.roleType!).map(id =>
      new BusinessRolePermission().copyWith({ id }),
    );
    const role = draft.copyWith({ rolePermissions });
    return this.isNew
      ? api().createBusinessRole(businessId, role)
      : api().updateBusinessRole(businessId, role.id, role);
  }

  protected override remove({ businessId }: Owner, { id }: BusinessRole) {
    // This code gets a text of its own, which tells that the role is still needed.
    return inWords(api().deleteBusinessRole(businessId, id), {
      'request/still_needed': () => texts.team_roles_needed,
    });
  }

  /** Whatever managers cannot lose is theirs from here on, also if the role becomes one for the team again. */
  private chooseType = (roleType: BusinessRoleType) => {
    // The draft gets the new kind first. The selection is then worked out from the argument and
    // not from the draft, so it does not depend on whether the first change has been applied yet.
    this.change({ roleType });
    this.setState(({ selected }) => ({ selected: withManagerAlwaysEnabledPermissions(roleType, selected) }));
  };

  /**
   * Selection and kind are both read inside the updater, so two quick taps build on each other
   * instead of the second undoing the first.
   */
  private toggle = (permission: Permission) =>
    this.setState(({ selected, draft }) => ({ selected: togglePermission(selected, permission, draft.roleType!) }));

  /** Whoever hires a bookkeeper reads here that she needs the other kind of role. */
  private describe(permission: Permission) {
    // There may be no text about apps. For analytics in a role that is not for managers, the
    // sentence about own figures then names the permission by its title; in other cases the row
    // goes without a subtitle.
    const apps = launcherPermissionText(permission);
    const isOwn =
      permission === Permission.LAUNCHER_ANALYTICS && this.state.draft.roleType !== BusinessRoleType.MANAGER;
    return isOwn ? fillText(texts.team_roles_own_figures, { apps: apps ?? permissionTitle(permission) }) : apps;
  }

  /**
   * The order of the props matters: what comes in more can replace the title, but not the
   * selection, the press handler or the test id, which follow it.
   */
  renderPermission(permission: Permission, more: Partial<PermissionRowProps> = {}) {
    return (
      <PermissionRow
        key={permission}
        title={permissionTitle(permission)}
        {...more}
        selected={this.state.selected.includes(permission)}
        onPress={() => this.toggle(permission)}
        testID={`business-role-detail-permission-${permission}`}
      />
    );
  }

  fields() {
    const { selected, draft } = this.state;
    const type = draft.roleType!;
    // Depends on the kind in the draft, so the list changes as soon as the other tab is chosen. If
    // it is empty, the whole section is left out.
    const general = generalPermissions(type);
    // The handler given after bindChoice replaces the bound one, so that a change of kind also
    // passes through the selection. Launcher extras are indented and show a bare title, while the
    // others get their presentation and a description.
    return (
      <>
        <Section fields>
          <TextInputComponent {...this.bind('name')} placeholder={texts.team_roles_name} required />
          <SwitchTabComponent
            {...this.bindChoice('roleType')}
            onChange={this.chooseType}
            leftOption={{
              label: texts.team_roles_professional,
              icon: 'account-outline',
              value: BusinessRoleType.PROFESSIONAL,
            }}
            rightOption={{
              label: texts.team_roles_manager,
              icon: 'shield-account-outline',
              value: BusinessRoleType.MANAGER,
            }}
            flush
          />
        </Section>
        <Section title={texts.team_roles_launcher}>
          {shownPermissions(launcherPermissions(), selected, type).map(({ permission, isExtra }) =>
            this.renderPermission(
              permission,
              isExtra
                ? { indented: true }
                : { ...getLauncherPermissionPresentation(permission), subtitle: this.describe(permission) },
            ),
          )}
        </Section>
        {general.length > 0 && (
          <Section title={texts.team_roles_general}>{general.map(one => this.renderPermission(one))}</Section>
        )}
      </>
    );
  }
}

export default withAppearance(BusinessRoleDetailView);
