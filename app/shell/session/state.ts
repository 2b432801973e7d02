import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import type { User } from '@/models/accounts/User';
import type { UserLanguage } from '@/models/accounts/UserDetail';
import type { Business, BusinessType } from '@/models/business/Business';
import type { OrderType } from '@/models/orders/values';
import type { ProcessorMerchant } from '@/models/payments/ProcessorMerchant';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';
import type { TipSetting } from '@/models/prices/TipSetting';
import type { BusinessUser } from '@/models/team/BusinessUser';
import { LayoutCategoryDirection, LayoutColumns, type LayoutItemDirection } from '@/ui/base/AppearanceManager';
import type { CanAdd } from './canAdd';
import { BatchHistoryTerminalScope, CalendarViewType, ProfessionalAssignationViewType, StockMode } from './viewChoices';

/** What a full sign-out takes back to these values. */
const ofSession = () => ({
  user: null as User | null,
  logged: false,
  /** Opened by a PIN, on a device that several people use. */
  transientLogged: false,
  /** The device holds a key to the server, though its last user may have left the till. */
  connected: false,
  /** 0 when none is selected. */
  businessId: 0,
  /** Screens that can show the person's own account or the business show the business. */
  businessSelected: false,
  expressBusinessType: null as BusinessType | null,

  merchants: [] as ProcessorMerchant[],
  terminal: null as ProcessorTerminal | null,
  businessUsers: [] as BusinessUser[],
  professionalUsers: [] as User[],
  professionalUsersLoadedBusinessId: null as Business['id'],
  tipSetting: null as TipSetting | null,
  /** What receipts print about a business's taxes, by business. */
  taxDetails: new Map<number, string | null>(),

  canAdd: null as CanAdd | null,
  hasOrganization: false,

  debug: false,
  liteVerifactuReady: false,
  liteVerifactuSetupDeferred: false,
  printerCapabilities: false,
  printerDrawerLocal: false,
  keepScreenOnEnabled: false,
  tableSelectorDiagramMode: false,
  orderSalePastReservation: false,
  defaultRevenueCenterId: null as number | null,

  calendarViewType: CalendarViewType.TIMELINE as CalendarViewType,
  professionalAssignationViewType: ProfessionalAssignationViewType.LIST as ProfessionalAssignationViewType,
  stockMode: StockMode.DETAILED as StockMode,
  batchHistoryTerminalScope: BatchHistoryTerminalScope.ALL_TERMINALS as BatchHistoryTerminalScope,
  itemColumnLayout: null as LayoutColumns | null,
  modifierColumnLayout: LayoutColumns.ONE as LayoutColumns,
  categoryDirection: LayoutCategoryDirection.HORIZONTAL as LayoutCategoryDirection,
  itemLayoutDirection: null as LayoutItemDirection | null,
});

/** By the id of each person who has chosen one on this device. */
export type Languages = Record<number, UserLanguage | undefined>;
/** Where the language stands that the device speaks to whoever has chosen none. */
export const FOR_ALL = 0;

/** What belongs to the device, whoever uses it. */
const ofDevice = () => ({
  mode: ApplicationMode.PROFESSIONAL as ApplicationMode,
  applicationFocus: ApplicationFocus.NONE as ApplicationFocus,
  forceProfessionalUsage: false,
  sunmiDevice: false,
  zentrovaDevice: false,
  /** That of the hardware, once it has been read. */
  serialNumber: null as string | null,
  terminalCardCustomerDisplayEnabled: false,
  notificationDoNotDisturb: false,
  scannerBroadcastEnabled: false,
  scannerSkuBestMatchEnabled: false,
  codeVerifierScannerEnabled: false,
  preferDefaultCatalogMenu: false,
  lastOrderType: null as OrderType | null,
  languages: {} as Languages,
});

/** Everything the device knows of its session. The modules beside this one read and change it; nobody else does. */
export const state = { ...ofDevice(), ...ofSession() };
export const resetSession = () => Object.assign(state, ofSession());

let session = 0;

/** Somebody came or left: what was begun before belongs to an earlier session. */
export const beginSession = () => {
  session++;
};

/** Answers, whenever asked, whether the session is still the one in which this was called. */
export const sameSession = () => {
  const begun = session;
  return () => session === begun;
};

let changes = 0;

/** A setting has been changed on the server and here. */
export const noteChange = () => {
  changes++;
};

/** Answers, whenever asked, whether no setting has been changed since this was called. */
export const sameSettings = () => {
  const before = changes;
  return () => changes === before;
};

/** Runs the steps in order and leaves out the rest once the session has changed. Tells whether all of them ran. */
export async function inThisSession(...steps: (() => unknown)[]): Promise<boolean> {
  const isCurrent = sameSession();
  for (const step of steps) {
    if (!isCurrent()) return false;
    await step();
  }
  return isCurrent();
}
