/*
 * Fills the customer list of a shop from its description: people with derived email and phone, a
 * car each where the trade requires vehicles, then saved cards, and last the default customer.
 * Cards are attached by full name, so the people have to be inserted first. Derived values depend
 * on the name or the position in the list, so the same description gives the same ones again.
 */
import { countryOf } from '../../families/accounts/references';
import { categoryOf } from '../../families/business/categories';
import { keepCard } from '../../families/savedCards/cards';
import type { OwnerPath, Records, Row } from '../../rest/records';
import type { Shop } from '../Shop';

/**
 * NFD splits accents from their letters so that they can be dropped: "José Núñez" becomes
 * jose.nunez. A run of other characters becomes a single dot.
 */
const emailOf = (name: string) =>
  `${name
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z]+/g, '.')}@mail.example`;

const CARS = ['Honda Civic', 'Ford Escape', 'Subaru Outback', 'Toyota Corolla', 'Kia Soul', 'Jeep Cherokee'];
const COLORS = ['Silver', 'Blue', 'Black', 'Red', 'White'];

/** What somebody drives, where that matters to the shop. */
function addCar(records: Records, owner: OwnerPath, customer: Row, at: number) {
  // Position 2 gives "VA CK 1074". The number keeps growing by 37, so plates still differ when the
  // letter starts over after 26 cars.
  const licensePlate = `VA ${String.fromCharCode(65 + (at % 26))}K ${1000 + at * 37}`;
  const [brand, model] = CARS[at % CARS.length].split(' ');
  // Position 7 gives a black Ford Escape of 2019. With 6 cars and 5 colors, a pairing returns
  // after 30 customers.
  const car = { brand, model, color: COLORS[at % COLORS.length], year: 2012 + (at % 13), licensePlate };
  records.insert('customer-vehicles', owner, { ...car, customerId: customer.id });
  records.update(customer, { licensePlates: [licensePlate] });
}

/** The regulars, and the general customer of sales that name nobody. */
export function createCustomers(records: Records, owner: OwnerPath, shop: Shop) {
  const country = countryOf(shop.country);
  // The second segment of the owner path is the numeric business id.
  const ownership = { ownerType: 'professional', ownerBusinessId: Number(owner.split('/')[1]) };
  const createdAt = new Date().toISOString();
  const add = (customer: object) =>
    records.insert('customers', owner, { type: 'person', ...customer, ...ownership, createdAt });
  shop.customers.forEach((customer, at) => {
    // The digits left after the shop's prefix: with 10 in all and a prefix of 6, the first
    // customer gets 0100 and the fourth 0103.
    const length = shop.detail.phone.length - shop.customerPhones.length;
    const phoneNumber = { country, digits: shop.customerPhones + String(100 + at).padStart(length, '0') };
    const known = { email: emailOf(customer.fullName), phoneNumber, notes: null, dateOfBirth: null };
    // The customer's own fields come last and replace the derived ones.
    const added = add({ ...known, ...customer });
    if (categoryOf(shop.trade).vehicleRequired) addCar(records, owner, added, at);
  });
  for (const [fullName, cards] of Object.entries(shop.savedCards ?? {})) {
    const [{ id: customerId }] = records.list('customers', owner, { fullName });
    for (const card of cards) {
      // "visa 4242 08/27" splits into brand, last four digits, month 8 and year 2027, so a brand
      // must be one word.
      const [brand, last4, month, year] = card.split(/[ /]/);
      const [expirationMonth, expirationYear] = [Number(month), 2000 + Number(year)];
      keepCard(records, { owner, customerId }, { brand, last4, expirationMonth, expirationYear });
    }
  }
  add({ fullName: ['es', 'do'].includes(shop.country) ? 'Cliente de paso' : 'Walk-in customer', default: true });
}
