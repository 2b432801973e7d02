import { state } from './state';

/** Whether somebody belongs to an organization: the companion edition opens its workspace for her, else the way there. */
export const hasOrganization = () => state.hasOrganization;
export const setHasOrganization = (has: boolean) => {
  state.hasOrganization = has;
};
