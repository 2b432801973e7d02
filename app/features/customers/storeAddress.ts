/*
 * Turns the answer of the address sheet into one server call, a removal, an update or a creation,
 * and then dispatches ADDRESS_CHANGED with the address concerned. The event follows the awaited
 * call, so a request that fails rejects to the caller and announces nothing.
 */
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CustomersApi } from '@/api/customers';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import type { Address } from '@/models/places/Address';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import type { AddressAnswer } from './AddressSheet';

/** Whose addresses: a business's, a customer's, or without either those of whoever is signed in. */
export interface AddressOwner {
  /**
   * Decides only where a new address is created, and there goes before customerId; updates and
   * removals do not read it.
   */
  businessId?: number;
  customerId?: number;
}

/** Keeps what was written in the sheet, and tells everybody who shows the address. */
export async function storeAddress({ businessId, customerId }: AddressOwner, answer: AddressAnswer): Promise<Address> {
  const api = ConnectionManager.getInstance(BusinessApi, CustomersApi);
  const userId = ApplicationManager.getInstance().getUser()?.id;
  const tell = (action: EventAction, address: Address) => {
    EventManager.getInstance().dispatchEvent(EventType.ADDRESS_CHANGED, { action, address });
    return address;
  };
  if ('removed' in answer) {
    await api.deleteCustomerAddress(userId, customerId, answer.removed.id);
    return tell(EventAction.DELETE, answer.removed);
  }
  const { saved } = answer;
  // An address with an id is already stored, so it is updated and never reaches the creation
  // below.
  if (saved.id) return tell(EventAction.UPDATE, await api.updateCustomerAddress(userId, customerId, saved.id, saved));
  const created = businessId
    ? await api.createBusinessAddress(businessId, saved)
    : await api.createCustomerAddress(userId, customerId, saved);
  return tell(EventAction.CREATE, created);
}
