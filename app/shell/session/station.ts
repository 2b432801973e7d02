import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { setDefaultBusinessId } from './business';
import { logout } from './logout';
import { getWorkstation } from './roles';
import { state } from './state';
import { NO_RECORD, write } from './stored';

// Screens of kitchens, status boards, tunnels and kiosks run on the account of whoever has set them up, and outlast her.

const stations: ApplicationFocus[] = [
  ApplicationFocus.WORKSTATION_KITCHEN,
  ApplicationFocus.WORKSTATION_STATUS,
  ApplicationFocus.WORKSTATION_TUNNEL,
  ApplicationFocus.CUSTOMER_KIOSK,
];

export const isStation = (focus = state.applicationFocus) => stations.includes(focus);

async function keepStation(focus: ApplicationFocus, record: object | null) {
  state.applicationFocus = focus;
  await write(ApplicationPreference.APP_FOCUS, focus);
  await write(ApplicationPreference.WORKSTATION_DEVICE, record ? JSON.stringify(record) : NO_RECORD);
}

/** The account may not be used here any more. The screen keeps its job for the next one who signs in. */
export async function signOutOfStation() {
  const focus = state.applicationFocus;
  const station = await getWorkstation();
  await logout();
  if (station?.id) await keepStation(focus, station);
}

/** Whoever signs in on a screen that has kept its job carries it on, if she works for that business. */
export async function takeOverStation() {
  if (!isStation()) return;
  const businessId = (await getWorkstation())?.businessId;
  const isColleague = state.user?.businessUsers?.some(
    member => member.businessId === businessId && member.status === BusinessUserStatus.ACTIVE,
  );
  if (isColleague) await setDefaultBusinessId(businessId);
  else await keepStation(ApplicationFocus.NONE, null);
}
