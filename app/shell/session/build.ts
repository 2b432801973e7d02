import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { device } from '@/platform/device';
import { setApplicationMode } from './preferences';
import { state } from './state';

/** The main edition as the stores carry it: released, in development and under test. */
const STORE_BUILDS = ['app.tandrel', 'app.tandrel.dev', 'app.tandrel.qa'];

const isBuildOf = (fragment: string) => device.profile().applicationId.includes(fragment);

export const isOrvaneApp = () => isBuildOf('.orvane');
export const isPemberloX800Device = () => isBuildOf(DeveloperConstants.PEMBERLO_X800_BUNDLE_ID);
export const isPemberloS1F2Device = () => isBuildOf(DeveloperConstants.PEMBERLO_S1F2_BUNDLE_ID);
export const isBrisoltS1F2Device = () => isBuildOf(DeveloperConstants.BRISOLT_BUNDLE_ID);
export const isSunmiDevice = () => state.sunmiDevice;
export const isZentrovaDevice = () => state.zentrovaDevice;
export const isGodaddyDevice = () => {
  const { platform, manufacturer, brand, model } = device.profile();
  return platform === 'android' && /poynt|godaddy/i.test(`${manufacturer} ${brand} ${model}`);
};

/** The card terminal is part of the device, so its service needs the terminal's record before anything is sold. */
export const hasIntegratedTerminal = () => state.sunmiDevice || state.zentrovaDevice;

/** Terminals of partners and the companion edition are made for one use; the small till comes with the main edition. */
const isStoreBuild = () => STORE_BUILDS.includes(device.profile().applicationId);
export const supportsLiteApp = isStoreBuild;
export const isForceProfessionalUsage = () => state.forceProfessionalUsage;

export async function loadDeviceTerminalType() {
  const { platform, brand } = device.profile();
  if (platform !== 'android') return;
  if (brand === 'SUNMI') state.sunmiDevice = true;
  else if (isBuildOf('.zentrova')) state.zentrovaDevice = true;
}

export async function loadDeviceTerminalConfigurations() {
  const forceProfessionalUsage = !isStoreBuild();
  state.forceProfessionalUsage = forceProfessionalUsage;
  opsLog(LogAction.GENERAL, 'force_professional_usage', { forceProfessionalUsage });
  if (!forceProfessionalUsage || supportsLiteApp()) return;
  await setApplicationMode(isOrvaneApp() ? ApplicationMode.CUSTOMER : ApplicationMode.PROFESSIONAL);
}
