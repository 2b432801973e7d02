import { attempt, sessionSteps } from '@/shell/session/steps';

/** Fetched once somebody is signed in. */
const manager = async () =>
  (
    await import(/* webpackChunkName: 'companion' */ './managers/OrvaneOrganizationManager')
  ).OrvaneOrganizationManager.getInstance();

/** A person's screens are there all the same when this fails. What the device knows opens at once. */
const open = () =>
  attempt('ApplicationManager/initializeSession/orvane', async () => {
    const organizations = await manager();
    if (await organizations.recall()) return void organizations.renew({ isNews: false });
    await organizations.loadOrganizations();
    await organizations.ensureCurrentOrganizationId();
  });

/** Has the organizations at hand for as long as somebody is signed in. */
export const organizations = {
  initialize() {
    sessionSteps.start.add(open);
    sessionSteps.logout.add(async () => (await manager()).clearCache());
  },
};
