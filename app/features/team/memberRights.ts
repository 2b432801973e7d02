/*
 * Answers who may manage a team member or see somebody's results, from the user, business and role
 * that the session reports at the moment of the call. Nothing is kept between calls, so a screen
 * has to ask again after the role or the business changes.
 */
import { hasManagerRights } from '@/foundation/permissions';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { type BusinessUser, BusinessUserRole } from '@/models/team/BusinessUser';
import { hasProfessionalLauncherPermission, isLauncherFeatureVisible } from '@/shell/launcher/launcherPolicy';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const acting = () => ApplicationManager.getInstance().resolveEntity();

/**
 * With nobody signed in the right side is undefined, which a null userId does not equal under ===.
 */
export const isOwnMembership = ({ userId }: BusinessUser) => userId === ApplicationManager.getInstance().getUser()?.id;

/** Managers keep the team. */
export const managesTeam = () => hasManagerRights(acting()?.role);

/** What an administrator may do, only another one decides. */
export const managesMember = ({ role }: BusinessUser) =>
  managesTeam() && (role !== BusinessUserRole.ADMINISTRATOR || acting()?.role === BusinessUserRole.ADMINISTRATOR);

/** What somebody has earned is for herself and for managers. */
export const seesResultsOf = (userId: number | null) =>
  !!ApplicationManager.getInstance().getBusiness() &&
  (managesTeam() || userId === ApplicationManager.getInstance().getUser()?.id) &&
  isLauncherFeatureVisible('stats') &&
  hasProfessionalLauncherPermission(BusinessRolePermissionsEnum.LAUNCHER_ANALYTICS);
