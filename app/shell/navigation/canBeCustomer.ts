import { getRoutes } from '../features';
import { ApplicationManager } from '../session/ApplicationManager';
import { NavigationState } from './NavigationState';

/** Whoever works somewhere also orders and books for herself, unless this device is for work alone. */
export const canBeCustomer = () =>
  !ApplicationManager.getInstance().isForceProfessionalUsage() && getRoutes().has(NavigationState.CUSTOMER);
