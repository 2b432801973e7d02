import { countryOf } from '../../families/accounts/references';
import type { OwnerPath, Records } from '../../rest/records';
import type { Shop } from '../Shop';

const emailOf = (name: string) =>
  `${name
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z]+/g, '.')}@mail.example`;

/** The regulars, and the general customer of sales that name nobody. */
export function createCustomers(records: Records, owner: OwnerPath, shop: Shop) {
  const country = countryOf(shop.country);
  const ownership = { ownerType: 'professional', ownerBusinessId: Number(owner.split('/')[1]) };
  const createdAt = new Date().toISOString();
  const add = (customer: object) =>
    records.insert('customers', owner, { type: 'person', ...customer, ...ownership, createdAt });
  shop.customers.forEach((customer, at) => {
    const length = shop.detail.phone.length - shop.customerPhones.length;
    const phoneNumber = { country, digits: shop.customerPhones + String(100 + at).padStart(length, '0') };
    add({ email: emailOf(customer.fullName), phoneNumber, notes: null, dateOfBirth: null, ...customer });
  });
  add({ fullName: 'Guest', default: true });
}
