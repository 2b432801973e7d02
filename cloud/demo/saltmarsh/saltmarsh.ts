/*
 * Puts the restaurant together as one `Shop` value: menu, rooms, parties, bookings and deliveries
 * come from the neighbouring modules, and the rest is written here. Nothing runs but the splitting
 * of the guest list and the spreading of the pictures. The parts refer to each other by name, not
 * by id: the sections use the tags and the tax defined here, commissions and deliveries use the
 * first names of the team, and bookings, tickets and deliveries use the full names of customers. A
 * name changed in one place has to be changed in the others.
 */
import type { Shop } from '../Shop';
import { events, spaces } from './bookings';
import { deliveries } from './deliveries';
import { choices, pictures, sections } from './menu';
import { parties } from './parties';
import { rooms } from './rooms';

/**
 * Split at the commas and trimmed into one customer for each name, twenty in all, so the line
 * breaks do no harm. The last name must stay without a comma, since a trailing one would add a
 * customer with an empty name. Whoever has a reservation, a ticket or a delivery tonight is in
 * this list.
 */
const guests = `
Grace Whitcomb, Daniel Okonkwo, Maria Sandoval, Peter Lindgren, Joan Abernathy, Victor Chaves, Ruth Feldman,
Samir Haddad, Lena Hoffman, Carl Beaumont, Opal Jenkins, Theresa Quinn, Raymond Cho, Alma Rivers, Hugh Pembroke,
Nina Castell, Gordon Yates, Sylvia Marsh, Dev Malhotra, Edith Crane
`;

/** A restaurant with a dining room and a terrace, whose guests are served at their tables, fetch their food or get it brought. */
export const saltmarsh: Shop = {
  name: 'Saltmarsh Kitchen',
  code: 'saltmarsh-kitchen',
  country: 'us',
  currency: 'usd',
  trade: 'restaurant',
  detail: {
    taxId: '57-3456789',
    url: 'https://saltmarsh.example',
    phone: '8435550142',
    address: {
      firstLine: '27 Creek Road',
      city: 'Charleston',
      state: 'SC',
      postalCode: '29401',
      formatted: '27 Creek Road, Charleston, SC 29401',
      latitude: 32.7765,
      longitude: -79.9311,
    },
  },
  options: {
    saleTip: true,
    tableManagement: true,
    orderTypeRequired: true,
    fulfillment: true,
    deliveryTracking: true,
  },
  team: [
    { firstName: 'Vivian', lastName: 'Boone', email: 'vivian@saltmarsh.example', role: 'administrator', pin: '6611' },
    { firstName: 'Omar', lastName: 'Nassar', email: 'omar@saltmarsh.example', role: 'manager', pin: '6622' },
    { firstName: 'Priya', lastName: 'Anand', email: 'priya@saltmarsh.example', role: 'professional', pin: '6633' },
    { firstName: 'Joel', lastName: 'Tate', email: 'joel@saltmarsh.example', role: 'professional', pin: '6644' },
  ],
  commissions: { Priya: { '': 0.03 }, Joel: { '': 0.03 } },
  taxes: [{ name: 'Meals tax', type: 'item', category: 'tax', rate: 0.08, default: true }],
  tags: [
    { name: 'Bar', type: 'items', estimatedCompletionTime: 4 },
    { name: 'Kitchen', type: 'items', estimatedCompletionTime: 15 },
  ],
  choices,
  sections,
  pictures: {
    '🌾': ['Saltmarsh Kitchen'],
    ...pictures,
    '👩🏽‍🦰': ['Vivian'],
    '🧔🏽': ['Omar'],
    '👩🏾': ['Priya'],
    '👨🏻‍🦱': ['Joel'],
  },
  till: {
    merchant: { processor: 'tsys', mid: '887000009876' },
    terminals: [{ name: 'Bar', type: 'sunmi-p3-mix', serialNumber: 'SIM-SUNMI-4', tid: '01' }],
    tips: [0.15, 0.18, 0.2, 0.25],
    revenueCenters: ['Dining Room', 'Terrace'],
  },
  discounts: [{ name: 'Our Mistake', value: 5 }],
  customers: guests.split(',').map(name => ({ fullName: name.trim() })),
  customerPhones: '843555',
  printers: ['Kitchen', 'Bar'],
  rooms,
  parties,
  toClear: ['5', '26'],
  spaces,
  events,
  deliveries,
  page: {
    instagram: '@saltmarsh.example',
    youtube: '@saltmarsh.example',
    allowProductDelivery: true,
    buttons: { 'Reserve a table': 'https://saltmarsh.example/reserve', 'Call us': 'tel:+18435550142' },
  },
  year: { opens: 11, closes: 22, closed: [1], sales: 2, booked: 0 },
  talks: [
    {
      between: ['Vivian', 'Priya'],
      lines: [
        [1, '22:10', 'Priya', 'One chair on the terrace wobbles, I put it by the door.'],
        [0, '09:45', 'Vivian', 'Thank you, it is mended.'],
      ],
    },
  ],
  applicant: 'Clara Voss',
};
