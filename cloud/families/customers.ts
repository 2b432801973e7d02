import type { Call } from '../rest/call';
import type { Family } from '../rest/family';
import { byManager, byStaff } from '../rest/who';
import { withCountries } from './accounts/references';

/** Sales that name nobody go to one customer of each account. */
function keepOneDefault({ records, owner }: Call, customer: Record<string, any>) {
  if (customer.default !== true) return;
  for (const other of records.list('customers', owner, { default: 1 }))
    if (other.id !== customer.id) records.update(other, { default: false });
}

/** Everybody who is known by name, with their cars, addresses and terms. */
export const customers: Family = {
  resources: {
    customers: byStaff({
      list: 'customers',
      copied: 'customer',
      search: ['fullName', 'email', 'phoneNumber.digits', 'taxId', 'contact'],
      filters: ['type', 'ownerType', 'createdAt', 'creditProfileId', 'catalogMenuId', 'sellerUserId'],
      order: ['fullName', '-createdAt'],
      page: 25,
      refs: { creditProfileId: 'credit-profiles', catalogMenuId: 'menus' },
      ones: { default: { default: true } },
      prepare: (call, { forceCreation, ...customer }) => {
        keepOneDefault(call, customer);
        return withCountries(customer);
      },
    }),
    'customer-vehicles': byStaff({
      list: 'userVehicles',
      unnamed: true,
      parent: 'customerId',
      refs: { customerId: 'customers' },
      links: ['customerId'],
    }),
    'customer-addresses': byStaff({
      list: 'addresses',
      unnamed: true,
      parent: 'customerId',
      refs: { customerId: 'customers' },
      links: ['customerId'],
      prepare: (_, address) => withCountries(address),
    }),
    vehicles: byStaff({ list: 'userVehicles', unnamed: true }),
    addresses: byManager({ list: 'addresses', unnamed: true, prepare: (_, address) => withCountries(address) }),
    'credit-profiles': byManager({ list: 'creditProfiles', neededBy: { customers: 'creditProfileId' } }),
    'search-recents': byStaff({ list: 'searchRecents', unnamed: true, order: ['-createdAt'] }),
  },
};
