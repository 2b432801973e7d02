/*
 * Joins the address tables of the imported families into one flat object and derives the type of
 * its keys. Each family exports its table as `url`, so every import gives it a name of its own.
 * The tables are spread in the order written, and when two of them hold the same key the later one
 * silently wins, so a key has to be unique across families. A new family needs both its import and
 * its spread here. The copy is made once, when the module loads, and importing it loads every
 * family listed.
 */
import { url as accounts } from './accounts';
import { url as assistance } from './assistance';
import { url as balances } from './balances';
import { url as banking } from './banking';
import { url as business } from './business';
import { url as catalog } from './catalog';
import { url as catalogMenus } from './catalogMenus';
import { url as catalogTemplates } from './catalogTemplates';
import { url as chats } from './chats';
import { url as collections } from './collections';
import { url as customerLists } from './customerLists';
import { url as customers } from './customers';
import { url as dashboards } from './dashboards';
import { url as deliveryProviders } from './deliveryProviders';
import { url as deviceProfile } from './deviceProfile';
import { url as discounts } from './discounts';
import { url as displays } from './displays';
import { url as entityOptions } from './entityOptions';
import { url as events } from './events';
import { url as expenses } from './expenses';
import { url as finance } from './finance';
import { url as fiscal } from './fiscal';
import { url as fiscalRecords } from './fiscalRecords';
import { url as inventory } from './inventory';
import { url as invoices } from './invoices';
import { url as loyalty } from './loyalty';
import { url as media } from './media';
import { url as modifiers } from './modifiers';
import { url as orderLists } from './orderLists';
import { url as orderStates } from './orderStates';
import { url as orders } from './orders';
import { url as orvane } from './orvane';
import { url as paymentMethods } from './paymentMethods';
import { url as payments } from './payments';
import { url as presence } from './presence';
import { url as quotations } from './quotations';
import { url as reports } from './reports';
import { url as reservations } from './reservations';
import { url as savedCards } from './savedCards';
import { url as schedules } from './schedules';
import { url as session } from './session';
import { url as subscriptionCodes } from './subscriptionCodes';
import { url as subscriptions } from './subscriptions';
import { url as tables } from './tables';
import { url as taxes } from './taxes';
import { url as team } from './team';
import { url as tenders } from './tenders';
import { url as terminals } from './terminals';
import { url as transactions } from './transactions';
import { url as workstations } from './workstations';

/** Every address of the server, for those who answer there: the local cloud and the tests. Clients need a family's only. */
export const ConnectionUrl = {
  ...accounts,
  ...assistance,
  ...balances,
  ...banking,
  ...business,
  ...catalog,
  ...catalogMenus,
  ...catalogTemplates,
  ...chats,
  ...collections,
  ...customerLists,
  ...customers,
  ...dashboards,
  ...deliveryProviders,
  ...deviceProfile,
  ...discounts,
  ...displays,
  ...entityOptions,
  ...events,
  ...expenses,
  ...finance,
  ...fiscal,
  ...fiscalRecords,
  ...inventory,
  ...invoices,
  ...loyalty,
  ...media,
  ...modifiers,
  ...orderLists,
  ...orderStates,
  ...orders,
  ...orvane,
  ...paymentMethods,
  ...payments,
  ...presence,
  ...quotations,
  ...reports,
  ...reservations,
  ...savedCards,
  ...schedules,
  ...session,
  ...subscriptionCodes,
  ...subscriptions,
  ...tables,
  ...taxes,
  ...team,
  ...tenders,
  ...terminals,
  ...transactions,
  ...workstations,
};

/**
 * The names of the joined addresses as a union, for example `TERMINALS_USERS_GET` from the
 * terminals family. It follows the object by itself: a key added to a family is accepted at once,
 * and a renamed one fails to compile wherever the old name is still used as a `UrlKey`. That holds
 * only while the tables keep their literal keys; one typed as a plain string record would widen
 * the union.
 */
export type UrlKey = keyof typeof ConnectionUrl;
