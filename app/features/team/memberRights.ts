import { hasManagerRights } from '@/foundation/permissions';
import { type BusinessUser, BusinessUserRole } from '@/models/team/BusinessUser';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const acting = () => ApplicationManager.getInstance().resolveEntity();

export const isOwnMembership = ({ userId }: BusinessUser) => userId === ApplicationManager.getInstance().getUser()?.id;

/** Managers keep the team. */
export const managesTeam = () => hasManagerRights(acting()?.role);

/** What an administrator may do, only another one decides. */
export const managesMember = ({ role }: BusinessUser) =>
  managesTeam() && (role !== BusinessUserRole.ADMINISTRATOR || acting()?.role === BusinessUserRole.ADMINISTRATOR);
