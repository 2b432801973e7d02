import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { AccountsApi } from './accounts';
import { AssistanceApi } from './assistance';
import { BusinessApi } from './business';
import { CatalogApi } from './catalog';
import { CatalogMenusApi } from './catalogMenus';
import { mixInto } from './core/mixInto';
import { DeviceProfileApi } from './deviceProfile';
import { DiscountsApi } from './discounts';
import { DisplaysApi } from './displays';
import { EntityOptionsApi } from './entityOptions';
import { FiscalApi } from './fiscal';
import { InventoryApi } from './inventory';
import { ModifiersApi } from './modifiers';
import { OrderStatesApi } from './orderStates';
import { OrdersApi } from './orders';
import { PaymentsApi } from './payments';
import { SessionApi } from './session';
import { TablesApi } from './tables';
import { TaxesApi } from './taxes';
import { TeamApi } from './team';
import { TendersApi } from './tenders';
import { TerminalsApi } from './terminals';
import { TransactionsApi } from './transactions';

/** The application's one client of the business's cloud account; each endpoint family stands in a file of its own. */
export interface ConnectionManager
  extends SessionApi,
    DeviceProfileApi,
    AccountsApi,
    TeamApi,
    AssistanceApi,
    BusinessApi,
    FiscalApi,
    EntityOptionsApi,
    CatalogApi,
    CatalogMenusApi,
    InventoryApi,
    DiscountsApi,
    TaxesApi,
    ModifiersApi,
    OrdersApi,
    OrderStatesApi,
    PaymentsApi,
    TransactionsApi,
    TendersApi,
    DisplaysApi,
    TerminalsApi,
    TablesApi {}
export class ConnectionManager extends SessionApi {
  private static instance: ConnectionManager | null = null;

  private constructor() {
    super();
    DatabaseManager.onPreferenceChanged = preference => this.schedulePreferenceSync(preference);
  }

  static getInstance() {
    ConnectionManager.instance ??= new ConnectionManager();
    return ConnectionManager.instance;
  }
}
mixInto(ConnectionManager, [
  DeviceProfileApi,
  AccountsApi,
  TeamApi,
  AssistanceApi,
  BusinessApi,
  FiscalApi,
  EntityOptionsApi,
  CatalogApi,
  CatalogMenusApi,
  InventoryApi,
  DiscountsApi,
  TaxesApi,
  ModifiersApi,
  OrdersApi,
  OrderStatesApi,
  PaymentsApi,
  TransactionsApi,
  TendersApi,
  DisplaysApi,
  TerminalsApi,
  TablesApi,
]);
