import { DatabaseManager } from '@/foundation/DatabaseManager';
import { DeviceProfileApi } from './deviceProfile';
import { mixInto } from './mixInto';
import { SessionApi } from './session';

/** The application's one client of the business's cloud account; each endpoint family stands in a file of its own. */
export interface ConnectionManager extends SessionApi, DeviceProfileApi {}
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
mixInto(ConnectionManager, [DeviceProfileApi]);
