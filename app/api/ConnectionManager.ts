import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import type { ApiCore } from './core/ApiCore';
import { mixInto } from './core/mixInto';
import { DeviceProfileApi } from './deviceProfile';

type Families<All extends ApiCore[]> = { [At in keyof All]: new () => All[At] };
type Together<All> = All extends [infer First, ...infer Others] ? First & Together<Others> : unknown;

/**
 * The application's one client of the business's cloud account. By itself it knows the session and this device; whoever
 * needs more names the endpoint families: `ConnectionManager.getInstance(OrdersApi, TablesApi).retrieveOrder(…)`.
 */
export class ConnectionManager extends DeviceProfileApi {
  private static instance: ConnectionManager | null = null;

  private constructor() {
    super();
    DatabaseManager.onPreferenceChanged = preference => this.schedulePreferenceSync(preference);
  }

  static getInstance<All extends ApiCore[]>(...families: Families<All>) {
    for (const family of families) mixInto(ConnectionManager, family);
    ConnectionManager.instance ??= new ConnectionManager();
    return ConnectionManager.instance as ConnectionManager & Together<All>;
  }
}
