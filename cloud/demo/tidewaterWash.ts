/*
 * Describes the car wash as one `Shop` value, with its washes, add-ons, memberships, kiosk and
 * staff linked by name. Each wash has a tag of the same name, whose command lists the steps of the
 * tunnel: Wheel & Wash sends 1,2,3,6 and so skips wax and underbody. In `gives`, a membership
 * names an item, a number of uses and the share taken off, where 0 uses means no limit. Wash Club
 * thus gives The Works free four times, then at a quarter off, 26 × 0.75 = 19.5. The kiosk's
 * answers repeat item names, so renaming an item touches all of these.
 */
import type { Shop } from './Shop';

/**
 * Becomes thirty customers, one for each name between commas, with spaces and line breaks trimmed
 * away; a comma after the last name would add an empty one. The members of both memberships and
 * the holders of saved cards are looked for under these full names, so their spelling has to agree
 * with the list. The two names under `recoveries` are not in it, and adding them here would make
 * customers of them.
 */
const guests = `
Aaron Fields, Bianca Russo, Calvin Boyd, Denise Harmon, Elliot Shaw, Fiona Garrett, Gavin Holt, Hannah Meeks,
Ivan Petrov, Jasmine Cole, Kurt Weller, Lydia Barnes, Mason Pruitt, Nadia Karim, Otis Greer, Paula Jennings,
Quentin Marsh, Renata Vidal, Scott Underhill, Tessa Vaughn, Ulrich Baum, Vera Conti, Wade Spencer, Yolanda Pierce,
Zack Morrow, Beth Calloway, Curtis Dean, Dora Stein, Eddie Voss, Gwen Farley
`;

/** A car wash with a tunnel, three programmes and what people add to them. */
export const tidewaterWash: Shop = {
  name: 'Tidewater Car Wash',
  code: 'tidewater-car-wash',
  country: 'us',
  currency: 'usd',
  trade: 'wash',
  detail: {
    taxId: '54-7654321',
    url: 'https://tidewater.example',
    phone: '7575550142',
    address: {
      firstLine: '480 Granby Street',
      city: 'Norfolk',
      state: 'VA',
      postalCode: '23510',
      formatted: '480 Granby Street, Norfolk, VA 23510',
      latitude: 36.8529,
      longitude: -76.2888,
    },
  },
  options: { saleTip: true },
  team: [
    { firstName: 'Denise', lastName: 'Waters', email: 'denise@tidewater.example', role: 'administrator', pin: '5511' },
    { firstName: 'Andre', lastName: 'Hughes', email: 'andre@tidewater.example', role: 'manager', pin: '5522' },
    { firstName: 'Luis', lastName: 'Paredes', email: 'luis@tidewater.example', role: 'professional', pin: '5533' },
    { firstName: 'Kim', lastName: 'Tran', email: 'kim@tidewater.example', role: 'professional', pin: '5544' },
  ],
  commissions: { Luis: { '': 0.05 }, Kim: { '': 0.05 } },
  taxes: [{ name: 'Sales tax', type: 'item', category: 'tax', rate: 0.06, default: true }],
  tags: [
    // What the tunnel switches on for each programme: foam, rinse, wheels, wax, underbody, dryer.
    ...[
      ['Quick Wash', '1,2,6'],
      ['Wheel & Wash', '1,2,3,6'],
      ['The Works', '1,2,3,4,5,6'],
    ].map(([name, command]) => ({
      ...{ name, command, type: 'items', estimatedCompletionTime: 6, triggerAfterPayment: true },
    })),
    { name: 'Detailing', type: 'items', estimatedCompletionTime: 40 },
  ],
  choices: [{ name: 'Add-ons', required: 0, max: 3, options: { 'Tire Shine': 4, 'Hot Wax': 6, 'Underbody Rinse': 3 } }],
  sections: [
    {
      name: 'Tunnel',
      color: '#2E86AB',
      tax: 'Sales tax',
      groups: ['Add-ons'],
      items: [
        {
          name: 'Quick Wash',
          tag: 'Quick Wash',
          price: 12,
          description: 'Foam, rinse and blow dry',
          more: { isWash: true },
        },
        {
          name: 'Wheel & Wash',
          tag: 'Wheel & Wash',
          price: 18,
          description: 'With wheels by hand',
          more: { isWash: true },
        },
        {
          name: 'The Works',
          tag: 'The Works',
          price: 26,
          description: 'Wheels, wax and underbody',
          more: { isWash: true },
        },
      ],
    },
    {
      name: 'Detailing',
      color: '#6B5B95',
      tag: 'Detailing',
      tax: 'Sales tax',
      items: [
        { name: 'Interior Vacuum', price: 15 },
        { name: 'Seats & Carpets', price: 75 },
        { name: 'Hand Polish', price: 120 },
      ],
    },
    {
      name: 'To Go',
      color: '#C97B63',
      tax: 'Sales tax',
      items: [
        { name: 'Microfiber Towel', price: 6.5, more: { requiresPreparation: false } },
        { name: 'Air Freshener', price: 4, more: { requiresPreparation: false } },
        { name: 'Cold Water', price: 2, more: { requiresPreparation: false } },
      ],
    },
  ],
  pictures: {
    '🌊': ['Tidewater Car Wash'],
    '🚗': ['Quick Wash'],
    '🚙': ['Wheel & Wash'],
    '✨': ['The Works'],
    '🧹': ['Interior Vacuum'],
    '💺': ['Seats & Carpets'],
    '💎': ['Hand Polish'],
    '🧽': ['Microfiber Towel'],
    '🌲': ['Air Freshener'],
    '💧': ['Cold Water'],
    '👩🏿‍🦱': ['Denise'],
    '👨🏾‍🦲': ['Andre'],
    '👨🏼': ['Luis'],
    '👩🏻': ['Kim'],
  },
  till: {
    merchant: { processor: 'tsys', mid: '887000007654' },
    terminals: [{ name: 'Pay Station', type: 'sunmi-p3-mix', serialNumber: 'SIM-SUNMI-3', tid: '01' }],
    tips: [0.1, 0.15, 0.2, 0.25],
    revenueCenters: ['Tunnel', 'Detailing'],
  },
  discounts: [{ name: 'Rainy Day', rate: 0.2 }],
  memberships: [
    {
      name: 'Wash Club',
      description: 'The Works four times a month, and a quarter off every other wash',
      price: 39,
      groupPrice: 25,
      maxDailyUse: 1,
      tax: 'Sales tax',
      gives: [
        ['The Works', 4, 1],
        ['The Works', 0, 0.25],
        ['Wheel & Wash', 0, 0.25],
        ['Quick Wash', 0, 0.25],
      ],
      recoveries: { 'Helen Proctor': 'Gold Member 2214', 'Ruben Salas': 'Unlimited Works, card 0871' },
      members: {
        'Aaron Fields': [96, 14],
        'Bianca Russo': [62, -1],
        'Fiona Garrett': [11, 20],
        'Nadia Karim': [40, 21],
      },
    },
    {
      name: 'Quick Pass',
      description: 'A Quick Wash every day',
      price: 24.5,
      groupPrice: 15,
      maxDailyUse: 1,
      tax: 'Sales tax',
      gives: [
        ['Quick Wash', 0, 1],
        ['The Works', 0, 0.1],
      ],
      members: { 'Calvin Boyd': [33, 28], 'Jasmine Cole': [5, 26] },
    },
  ],
  customers: guests.split(',').map(name => ({ fullName: name.trim() })),
  savedCards: { 'Aaron Fields': ['visa 4242 05/31'], 'Fiona Garrett': ['discover 9424 09/30'] },
  customerPhones: '757555',
  kiosk: {
    name: 'Entrance',
    settings: {
      ...{ showPhoneNumber: false, showName: false, showEmail: false },
      ...{ paymentRequired: true, allowPayAtCounter: true },
    },
    steps: [
      {
        id: 'size',
        title: 'Which wash would you like?',
        answers: {
          'Quick Wash': ['Foam, rinse and blow dry'],
          'Wheel & Wash': ['And your wheels by hand'],
          'The Works': ['And hot wax and the underbody'],
        },
      },
      {
        id: 'extras',
        title: 'Anything else?',
        subtitle: 'Choose as many as you like.',
        several: true,
        answers: { 'Interior Vacuum': [], 'Air Freshener': [], 'Microfiber Towel': [], 'Cold Water': [] },
      },
    ],
  },
  printers: [],
  page: { facebook: 'tidewater.example', buttons: { 'Become a member': 'https://tidewater.example/club' } },
  year: { opens: 8, closes: 19, closed: [], sales: 2.5, booked: 0 },
  talks: [
    {
      between: ['Denise', 'Luis'],
      lines: [
        [1, '13:20', 'Luis', 'The second dryer stops now and then.'],
        [1, '13:34', 'Denise', 'I have called the technician, he comes at four.'],
        [0, '08:10', 'Luis', 'It runs again!'],
      ],
    },
  ],
  applicant: 'Owen Price',
};
