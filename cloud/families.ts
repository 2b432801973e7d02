import { accounts } from './families/accounts';
import { assistance } from './families/assistance';
import { balances } from './families/balances';
import { banking } from './families/banking';
import { business } from './families/business';
import { calendar } from './families/calendar';
import { catalog } from './families/catalog';
import { catalogMenus } from './families/catalogMenus';
import { catalogTemplates } from './families/catalogTemplates';
import { chats } from './families/chats';
import { collections } from './families/collections';
import { connectedCalendars } from './families/connectedCalendars';
import { consumers } from './families/consumers';
import { customers } from './families/customers';
import { dashboards } from './families/dashboards';
import { deliveryProviders } from './families/deliveryProviders';
import { deviceProfile } from './families/deviceProfile';
import { discounts } from './families/discounts';
import { displays } from './families/displays';
import { entityOptions } from './families/entityOptions';
import { events } from './families/events';
import { expenses } from './families/expenses';
import { finance } from './families/finance';
import { fiscal } from './families/fiscal';
import { inventory } from './families/inventory';
import { invoices } from './families/invoices';
import { loyalty } from './families/loyalty';
import { media } from './families/media';
import { modifiers } from './families/modifiers';
import { notifications } from './families/notifications';
import { orderLists } from './families/orderLists';
import { orderStates } from './families/orderStates';
import { orders } from './families/orders';
import { orvane } from './families/orvane';
import { paymentMethods } from './families/paymentMethods';
import { payments } from './families/payments';
import { presence } from './families/presence';
import { quotations } from './families/quotations';
import { reports } from './families/reports';
import { reservations } from './families/reservations';
import { savedCards } from './families/savedCards';
import { schedules } from './families/schedules';
import { session } from './families/session';
import { subscriptions } from './families/subscriptions';
import { tables } from './families/tables';
import { taxes } from './families/taxes';
import { team } from './families/team';
import { tenders } from './families/tenders';
import { terminals } from './families/terminals';
import { transactions } from './families/transactions';
import { workstations } from './families/workstations';
import type { Family } from './rest/family';

/** Everything that the REST API answers for, a line for each family. */
export const families: Record<string, Family> = {
  session,
  deviceProfile,
  accounts,
  team,
  entityOptions,
  catalog,
  catalogMenus,
  catalogTemplates,
  modifiers,
  taxes,
  discounts,
  inventory,
  orders,
  orderStates,
  payments,
  savedCards,
  transactions,
  tenders,
  terminals,
  displays,
  workstations,
  media,
  subscriptions,
  finance,
  fiscal,
  schedules,
  presence,
  connectedCalendars,
  calendar,
  reports,
  banking,
  business,
  balances,
  collections,
  assistance,
  notifications,
  chats,
  customers,
  consumers,
  events,
  reservations,
  expenses,
  invoices,
  loyalty,
  quotations,
  orderLists,
  orvane,
  paymentMethods,
  tables,
  dashboards,
  deliveryProviders,
};
