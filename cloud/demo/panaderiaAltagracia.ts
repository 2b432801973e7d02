import type { Guest, Shop } from './Shop';

const guests = `
Ramona Féliz, Wilson Tavárez, Yudelka Mejía, Radhamés Polanco, Altagracia Núñez, Junior Encarnación, Mercedes Batista,
Rafael Ureña, Carmen Lantigua, Nelson Paulino, Dulce Almonte, Héctor Brito, Josefina Peralta, Miguelina Cabral,
Freddy Santana, Yokasta Jiménez, Ángel Rosario, Belkis Marte, Domingo Guzmán, Luisa Valdez
`;

/** Who buys for a company takes a receipt in its name. */
const companies: Guest[] = [
  { fullName: 'Hotel Las Atarazanas', taxId: '130000002', taxReceiptType: 'do-31', type: 'business' },
  { fullName: 'Café del Conde', taxId: '131880738', taxReceiptType: 'do-31', type: 'business' },
];

/** A bakery in the colonial city, whose receipts are electronic. */
export const panaderiaAltagracia: Shop = {
  name: 'Panadería Altagracia',
  code: 'panaderia-altagracia',
  country: 'do',
  currency: 'dop',
  trade: 'bakery',
  practice: 'do',
  detail: {
    taxId: '130000001',
    url: 'https://altagracia.example',
    phone: '8095550142',
    address: {
      firstLine: 'Calle Arzobispo Meriño 214',
      city: 'Santo Domingo',
      state: 'Distrito Nacional',
      postalCode: '10210',
      formatted: 'Calle Arzobispo Meriño 214, Santo Domingo',
      latitude: 18.4749,
      longitude: -69.8847,
    },
  },
  options: { taxReceipt: true, taxSaleIncluded: true, cashReconciliation: true },
  team: [
    { firstName: 'Yesenia', lastName: 'Lora', email: 'yesenia@altagracia.example', role: 'administrator', pin: '1111' },
    { firstName: 'Wander', lastName: 'Peña', email: 'wander@altagracia.example', role: 'professional', pin: '2222' },
  ],
  commissions: { Wander: { '': 0.03 } },
  taxes: [{ name: 'ITBIS', type: 'item', category: 'tax', rate: 0.18, default: true }],
  tags: [{ name: 'Fijo', type: 'customers' }],
  choices: [],
  sections: [
    {
      name: 'Panes',
      color: '#B57B3F',
      tax: 'ITBIS',
      items: [
        { name: 'Pan de agua', price: 15 },
        { name: 'Pan sobao', price: 20 },
        { name: 'Quesito', price: 65 },
        { name: 'Empanada de pollo', price: 90 },
      ],
    },
    {
      name: 'Dulces',
      color: '#C2566E',
      tax: 'ITBIS',
      items: [
        { name: 'Bizcocho de guayaba', price: 125 },
        { name: 'Flan de coco', price: 110 },
      ],
    },
    {
      name: 'Bebidas',
      color: '#4C8577',
      tax: 'ITBIS',
      items: [
        { name: 'Café colao', price: 50 },
        { name: 'Jugo de chinola', price: 95 },
      ],
    },
  ],
  pictures: {
    '🥖': ['Pan de agua'],
    '🍞': ['Pan sobao'],
    '🥐': ['Quesito', 'Panadería Altagracia'],
    '🥟': ['Empanada de pollo'],
    '🍰': ['Bizcocho de guayaba'],
    '🍮': ['Flan de coco'],
    '☕': ['Café colao'],
    '🧃': ['Jugo de chinola'],
    '👩🏾': ['Yesenia'],
    '👨🏽': ['Wander'],
  },
  till: {
    merchant: { processor: 'azul', mid: '390000142' },
    terminals: [{ name: 'Caja', type: 'sunmi-p3-mix', serialNumber: 'SIM-SUNMI-5', tid: '01' }],
    tips: [0.1, 0.12, 0.15, 0.2],
    revenueCenters: ['Panadería'],
  },
  discounts: [{ name: 'Pan de ayer', rate: 0.5 }],
  credit: [
    {
      name: 'Hoteles y cafés',
      limit: 25_000,
      days: 15,
      customers: {
        'Hotel Las Atarazanas': [
          { ago: 40, items: { 'Pan de agua': 300, Quesito: 60 }, invoiced: 33, paid: 5000 },
          { ago: 5, items: { 'Pan de agua': 280 } },
        ],
        'Café del Conde': [{ ago: 12, items: { 'Pan sobao': 90, 'Bizcocho de guayaba': 24 }, invoiced: 8 }],
      },
    },
  ],
  customers: [...companies, ...guests.split(',').map(name => ({ fullName: name.trim() }))],
  customerPhones: '809555',
  printers: [],
  page: { instagram: '@altagracia.example', buttons: { 'Encargar una tarta': 'https://altagracia.example/tartas' } },
  year: { opens: 6, closes: 19, closed: [], sales: 1.5, booked: 0 },
  talks: [
    {
      between: ['Yesenia', 'Wander'],
      lines: [
        [1, '18:20', 'Wander', 'Mañana piden treinta quesitos para el hotel.'],
        [1, '18:31', 'Yesenia', 'Los dejo listos a las siete.'],
      ],
    },
  ],
  suppliers: [
    {
      ...{ name: 'Molinos del Ozama', taxId: '101500001', phone: '809-555-0171', email: 'ventas@ozama.example' },
      ...{ kind: 'cost-of-sales', what: 'Harina de trigo, 50 lb', amount: 6800, every: 12, terms: 30, open: 2 },
    },
    {
      ...{ name: 'Lácteos La Vega', taxId: '101500002', phone: '809-555-0172' },
      ...{ kind: 'cost-of-sales', what: 'Mantequilla, queso y leche', amount: 2900, every: 7, paidBy: 'cash' },
    },
    {
      ...{ name: 'Inmobiliaria Colonial', taxId: '101500003', kind: 'rent', what: 'Alquiler del local' },
      ...{ amount: 18000, every: 30, paidBy: 'bank-transfer' },
    },
    {
      ...{ name: 'Gas del Caribe', taxId: '101500004', kind: 'utilities', what: 'Gas para los hornos' },
      ...{ amount: 3600, every: 15, terms: 5, open: 1 },
    },
    {
      ...{ name: 'Julio Mercedes', type: 'person', taxId: '00112345678', kind: 'repairs', what: 'Arreglo del horno' },
      ...{ amount: 4500, every: 90, paidBy: 'cash' },
    },
  ],
  applicant: 'Rosanna Díaz',
};
