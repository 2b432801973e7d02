import { isOrvaneApp } from '@/shell/session/build';
import { attempt, sessionSteps } from '@/shell/session/steps';

/** Only the companion edition needs what it fetches here. */
const manager = async () =>
  (await import('./managers/OrvaneOrganizationManager')).OrvaneOrganizationManager.getInstance();

/** A person's screens are there all the same when this fails. What the device knows opens at once. */
const open = () =>
  attempt('ApplicationManager/initializeSession/orvane', async () => {
    const organizations = await manager();
    if (await organizations.recall()) return void organizations.renew();
    await organizations.loadOrganizations();
    await organizations.ensureCurrentOrganizationId();
  });

let leave: (() => void)[] = [];

/** Has the organizations at hand for as long as somebody is signed in. */
export const organizations = {
  initialize() {
    if (!isOrvaneApp() || leave.length) return;
    leave = [sessionSteps.start.add(open), sessionSteps.logout.add(async () => (await manager()).clearCache())];
  },
  release() {
    for (const end of leave.splice(0)) end();
  },
};
