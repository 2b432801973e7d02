import type { saleSettings } from '@/foundation/texts/sales/saleSettings';
import type { EntityOptionReference } from '@/models/accounts/EntityOption';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';

/** Each switch of the till, and what it is for where that is a feature of its own: without it the switch would do nothing. */
const switches = {
  ORDER_TYPE_REQUIRED: null,
  ASSIGNATION_REQUIRED: null,
  COMMISSION_ASSIGNATION: null,
  ORDER_ITEM_EDIT_AUTO_POPUP: null,
  ALLOW_CREATE_CUSTOM_ITEM: null,
  ORDER_ITEM_PREFERRED_WAREHOUSE: Screens.INVENTORY_MOVEMENT_SUMMARY,
  TRANSACTION_SIGNATURE: null,
  LIMIT_CUSTOMER_INTERACTION: Screens.CUSTOMER_DISPLAY_DETAIL,
  ASK_HOW_TO_RECEIVE_RECEIPT: null,
  CASHIER_MODE_AUTO_SALES: null,
  ALLOW_TRANSACTION_OPERATIONS_WITHOUT_TERMINAL: Screens.TRANSACTION_DETAIL,
  ORDER_ONLINE_AUTO_APPROVE: null,
  ORDER_SEQUENCE: null,
  ORDER_SEQUENCE_SYNC_BATCH: Screens.BATCH_TRAY_LIST,
} satisfies { [Option in keyof typeof EntityOptionReference]?: Screens | null };
export type SaleSwitch = keyof typeof switches;

export const isUseful = (option: SaleSwitch) => {
  const screen = switches[option];
  return screen === null || canOpen(screen);
};

export const titleKeyOf = (option: SaleSwitch) =>
  `sale_settings_${option.toLowerCase()}` as `sale_settings_${Lowercase<SaleSwitch>}` & keyof typeof saleSettings;

/** The titles of those that the page shows. */
export const saleSwitchTitles = () => (Object.keys(switches) as SaleSwitch[]).filter(isUseful).map(titleKeyOf);
