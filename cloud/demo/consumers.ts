/** Somebody who orders, books and pays for herself. Shops, items and plans are named as the shops call them. */
export interface Consumer {
  firstName: string;
  lastName: string;
  email: string;
  country: string;
  phone: string;
  address: object;
  car: { brand: string; model: string; color: string; year: number; licensePlate: string };
  /** Days from today at a full hour. */
  visit: { shop: string; item: string; by: string; inDays: number; hour: number };
  membership: { shop: string; plan: string };
  giftCard: { shop: string; amount: number };
}

/** Who signs in as a customer. */
export const consumers: Consumer[] = [
  {
    firstName: 'Clara',
    lastName: 'Whitfield',
    email: 'clara@mail.example',
    country: 'us',
    phone: '2075550177',
    address: {
      firstLine: '31 Spruce Street',
      secondLine: 'Apt 2',
      city: 'Portland',
      state: 'ME',
      postalCode: '04102',
      formatted: '31 Spruce Street, Portland, ME 04102',
      latitude: 43.6505,
      longitude: -70.2661,
    },
    car: { brand: 'Mazda', model: 'CX-30', color: 'Red', year: 2022, licensePlate: '4821 XK' },
    visit: { shop: 'Harbor Café', item: 'Latte Art Class', by: 'Tom', inDays: 2, hour: 11 },
    membership: { shop: 'Tidewater Car Wash', plan: 'Wash Club' },
    giftCard: { shop: 'Harbor Café', amount: 50 },
  },
];
