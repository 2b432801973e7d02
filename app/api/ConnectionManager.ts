import { DatabaseManager } from '@/foundation/DatabaseManager';
import { DeviceProfileApi } from './deviceProfile';
import { DisplaysApi } from './displays';
import { mixInto } from './mixInto';
import { OrderStatesApi } from './orderStates';
import { OrdersApi } from './orders';
import { PaymentsApi } from './payments';
import { SessionApi } from './session';
import { TendersApi } from './tenders';
import { TerminalsApi } from './terminals';
import { TransactionsApi } from './transactions';

/** The application's one client of the business's cloud account; each endpoint family stands in a file of its own. */
export interface ConnectionManager
  extends SessionApi,
    DeviceProfileApi,
    OrdersApi,
    OrderStatesApi,
    PaymentsApi,
    TransactionsApi,
    TendersApi,
    DisplaysApi,
    TerminalsApi {}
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
  OrdersApi,
  OrderStatesApi,
  PaymentsApi,
  TransactionsApi,
  TendersApi,
  DisplaysApi,
  TerminalsApi,
]);
