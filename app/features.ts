/*
 * Collects the features into one object and derives from it, by types alone, which parameters each
 * screen takes. The object is checked with satisfies instead of being annotated as a Record, so
 * the exact keys and screens of each feature survive; the types at the end depend on that. They go
 * from the features to their groups of screens, merge these into one table, find the component
 * behind a row and read the params from its props. A screen that declares other params thus
 * changes what callers must pass, with no second list to maintain.
 */
import { access } from './features/access/feature';
import { appointments } from './features/appointments/feature';
import { assistant } from './features/assistant/feature';
import { balances } from './features/balances/feature';
import { business } from './features/business/feature';
import { calendar } from './features/calendar/feature';
import { cardPrices } from './features/cardPrices/feature';
import { cash } from './features/cash/feature';
import { catalog } from './features/catalog/feature';
import { catalogTemplates } from './features/catalogTemplates/feature';
import { chats } from './features/chats/feature';
import { checkout } from './features/checkout/feature';
import { collections } from './features/collections/feature';
import { collectors } from './features/collectors/feature';
import { consumers } from './features/consumers/feature';
import { customers } from './features/customers/feature';
import { deliveryProviders } from './features/deliveryProviders/feature';
import { devices } from './features/devices/feature';
import { discounts } from './features/discounts/feature';
import { events } from './features/events/feature';
import { expenses } from './features/expenses/feature';
import { finance } from './features/finance/feature';
import { fiscal } from './features/fiscal/feature';
import { fulfillment } from './features/fulfillment/feature';
import { home } from './features/home/feature';
import { inventory } from './features/inventory/feature';
import { invoices } from './features/invoices/feature';
import { kiosk } from './features/kiosk/feature';
import { lite } from './features/lite/feature';
import { loyalty } from './features/loyalty/feature';
import { media } from './features/media/feature';
import { menus } from './features/menus/feature';
import { modifiers } from './features/modifiers/feature';
import { notifications } from './features/notifications/feature';
import { onboarding } from './features/onboarding/feature';
import { ordering } from './features/ordering/feature';
import { orders } from './features/orders/feature';
import type { orvane } from './features/orvane/feature';
import { overviews } from './features/overviews/feature';
import { payments } from './features/payments/feature';
import { presence } from './features/presence/feature';
import { printing } from './features/printing/feature';
import { profile } from './features/profile/feature';
import { refunds } from './features/refunds/feature';
import { reports } from './features/reports/feature';
import { reservations } from './features/reservations/feature';
import { sale } from './features/sale/feature';
import { savedCards } from './features/savedCards/feature';
import { scanning } from './features/scanning/feature';
import { schedules } from './features/schedules/feature';
import { settings } from './features/settings/feature';
import { shifts } from './features/shifts/feature';
import { signIn } from './features/signIn/feature';
import { stats } from './features/stats/feature';
import { subscriptions } from './features/subscriptions/feature';
import { tables } from './features/tables/feature';
import { tags } from './features/tags/feature';
import { taxes } from './features/taxes/feature';
import { team } from './features/team/feature';
import { terminals } from './features/terminals/feature';
import { tips } from './features/tips/feature';
import { transactions } from './features/transactions/feature';
import { wash } from './features/wash/feature';
import { workstations } from './features/workstations/feature';
import type { Feature } from './shell/features';
import type { Screens } from './shell/navigation/Screens';

/** Everything that people can do with Tandrel, a line for each feature. */
export const features = {
  signIn,
  access,
  business,
  home,
  customers,
  sale,
  appointments,
  assistant,
  balances,
  calendar,
  cardPrices,
  cash,
  catalog,
  chats,
  catalogTemplates,
  checkout,
  collections,
  collectors,
  consumers,
  deliveryProviders,
  devices,
  discounts,
  events,
  fulfillment,
  expenses,
  finance,
  fiscal,
  inventory,
  invoices,
  kiosk,
  lite,
  loyalty,
  media,
  menus,
  modifiers,
  notifications,
  onboarding,
  ordering,
  orders,
  overviews,
  payments,
  presence,
  printing,
  profile,
  refunds,
  reports,
  reservations,
  savedCards,
  scanning,
  schedules,
  settings,
  shifts,
  stats,
  subscriptions,
  tables,
  tags,
  taxes,
  terminals,
  tips,
  team,
  transactions,
  wash,
  workstations,
} satisfies Record<string, Feature>;

/**
 * The union of the types of all properties: for { a: string; b: number } it is string | number.
 */
type ValueOf<T> = T[keyof T];
/**
 * Turns a union into an intersection, so { a: 1 } | { b: 2 } becomes { a: 1 } & { b: 2 }. Each
 * member is first made the parameter of a function; inferring one parameter that suits all those
 * functions forces TypeScript to intersect them. Without this step, keyof would give only the keys
 * that all groups share.
 */
type All<Union> = (Union extends unknown ? (one: Union) => void : never) extends (all: infer Both) => void
  ? Both
  : never;
/**
 * Works on each member of a union separately. A feature without screens gives never, which
 * disappears from the union.
 */
type GroupsOf<F> = F extends { screens: infer Groups } ? ValueOf<Groups> : never;
/**
 * One table with the screens of all groups as keys. The orvane feature is missing from the object
 * above, so it is added here by its type; its import is a type import too and brings no code
 * along.
 */
type Rows = All<GroupsOf<ValueOf<typeof features> | typeof orvane>>;
/**
 * A row is either an object that holds its loader under file, or the loader itself. Both forms end
 * as the loader.
 */
type FileOf<Row> = Row extends { file: infer File } ? File : Row;
/**
 * Follows a loader such as () => import('./Some') to the default export and takes the props of its
 * constructor. A default export that cannot be called with new, such as a function component,
 * gives never, and ParamsOf could then no longer read its params.
 */
type PropsOf<File> = File extends () => Promise<{ default: new (props: infer Props) => any }> ? Props : never;

/** What a screen is opened with, read from the screen itself. */
export type ParamsOf<S extends Screens> = S extends keyof Rows
  ? PropsOf<FileOf<Rows[S]>> extends { route: { params?: infer Params } }
    ? Params
    : never
  : Record<string, unknown>;
