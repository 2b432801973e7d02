import { ConnectionManager } from '@/api/ConnectionManager';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { NO_RECORD } from '@/shell/session/stored';
import { PaymentManager } from '../PaymentManager';

/** From now on this display shows the customers of this device what they pay; null for none. */
export async function bindDisplay(record: object | null) {
  await DatabaseManager.getInstance().setPreference(
    ApplicationPreference.CUSTOMER_DISPLAY_BINDED,
    record ? JSON.stringify(record) : NO_RECORD,
  );
  await ApplicationManager.getInstance().savePersistedOverSession();
  PaymentManager.getInstance().refreshBindedCustomerDisplayConfiguration();
  await ConnectionManager.getInstance().syncDevicePreferences();
}
