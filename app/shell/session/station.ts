import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { setDefaultBusinessId } from './business';
import { logout } from './logout';
import { state } from './state';
import { NO_RECORD, readJson, write } from './stored';

// Devices with one job, as in a kitchen or before a customer, run on the account of whoever has set them up, and outlast
// her.

const { WORKSTATION_DEVICE, PAYMENT_DEVICE, CUSTOMER_DISPLAY_DEVICE } = ApplicationPreference;
/** Where each keeps what it is. */
const records: { [Focus in ApplicationFocus]?: ApplicationPreference } = {
  [ApplicationFocus.WORKSTATION_KITCHEN]: WORKSTATION_DEVICE,
  [ApplicationFocus.WORKSTATION_STATUS]: WORKSTATION_DEVICE,
  [ApplicationFocus.WORKSTATION_TUNNEL]: WORKSTATION_DEVICE,
  [ApplicationFocus.CUSTOMER_KIOSK]: WORKSTATION_DEVICE,
  [ApplicationFocus.PAYMENT]: PAYMENT_DEVICE,
  [ApplicationFocus.CUSTOMER_DISPLAY]: CUSTOMER_DISPLAY_DEVICE,
};

export const isStation = (focus = state.applicationFocus) => focus in records;

/** Where customers order by themselves. */
export const isKiosk = () => state.applicationFocus === ApplicationFocus.CUSTOMER_KIOSK;

/** Where customers pay by themselves: nobody of the team looks over what they press. */
export const facesCustomer = () => isKiosk() || state.applicationFocus === ApplicationFocus.CUSTOMER_DISPLAY;

const readStation = () => readJson(records[state.applicationFocus]!, 'ApplicationManager/readStation');

/** What a customer was shown last goes with the person. */
const withoutCustomer = ({
  order,
  orderPaymentBill,
  orderTotals,
  orderTips,
  tenders,
  ...own
}: Record<string, unknown>) => own;

async function keepStation(focus: ApplicationFocus, record: string) {
  const place = records[focus] ?? records[state.applicationFocus];
  state.applicationFocus = focus;
  await write(ApplicationPreference.APP_FOCUS, focus);
  if (place) await write(place, record);
}

/** The account may not be used here any more. The screen keeps its job for the next one who signs in. */
export async function signOutOfStation() {
  const focus = state.applicationFocus;
  const station = await readStation();
  await logout();
  if (station?.id) await keepStation(focus, JSON.stringify(withoutCustomer(station)));
}

/** Whoever signs in on a screen that has kept its job carries it on, if she works for that business. */
export async function takeOverStation() {
  if (!isStation()) return;
  const businessId = (await readStation())?.businessId;
  const isColleague = state.user?.businessUsers?.some(
    member => member.businessId === businessId && member.status === BusinessUserStatus.ACTIVE,
  );
  if (isColleague) await setDefaultBusinessId(businessId);
  else await keepStation(ApplicationFocus.NONE, NO_RECORD);
}
