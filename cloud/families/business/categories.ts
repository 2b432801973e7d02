import type { Row } from '../../rest/records';
import { signAddress } from '../../signs';

/** The lines of business, as card networks number them. */
export const industries = [
  { id: 1, nameEn: 'Food and drink', nameEs: 'Comida y bebida', icon: 'silverware-fork-knife', mcc: '5812' },
  { id: 2, nameEn: 'Beauty and care', nameEs: 'Belleza y cuidado', icon: 'content-cut', mcc: '7230' },
  { id: 3, nameEn: 'Cars', nameEs: 'Coches', icon: 'car-outline', mcc: '7542' },
  { id: 4, nameEn: 'Shops', nameEs: 'Tiendas', icon: 'storefront-outline', mcc: '5999' },
  { id: 5, nameEn: 'Home and pets', nameEs: 'Hogar y mascotas', icon: 'home-outline', mcc: '7349' },
];

interface Trade {
  /** How the code and the demo shops call it. */
  code: string;
  names: [en: string, es: string];
  color: string;
  /** Its drawing, as a sign. */
  sign: string;
  industry: number;
  mcc: string;
  /** Whoever books wants a certain person. */
  byName?: true;
  vehicles?: true;
  pets?: true;
}

/**
 * What businesses do, in the order of the wall on which a new owner finds hers: those that most come for first, and no two
 * neighbours in the same colour. The place in this list is the id, so new ones join at the end.
 */
const trades: Trade[] = [
  { code: 'cafe', names: ['Café', 'Cafetería'], color: 'F3B562', sign: '☕', industry: 1, mcc: '5814' },
  {
    code: 'barber',
    names: ['Barber’s shop', 'Barbería'],
    color: '2F5D9B',
    sign: '💈',
    industry: 2,
    mcc: '7230',
    byName: true,
  },
  {
    code: 'wash',
    names: ['Car wash', 'Lavado de coches'],
    color: '3EB8D0',
    sign: '🚗',
    industry: 3,
    mcc: '7542',
    vehicles: true,
  },
  { code: 'restaurant', names: ['Restaurant', 'Restaurante'], color: '6B9E4B', sign: '🍝', industry: 1, mcc: '5812' },
  {
    code: 'hair',
    names: ['Hair salon', 'Peluquería'],
    color: 'F08FB4',
    sign: '✂️',
    industry: 2,
    mcc: '7230',
    byName: true,
  },
  { code: 'bakery', names: ['Bakery', 'Panadería'], color: '8C5A3C', sign: '🥐', industry: 1, mcc: '5462' },
  {
    code: 'nails',
    names: ['Nail studio', 'Salón de uñas'],
    color: '9B6BD3',
    sign: '💅',
    industry: 2,
    mcc: '7230',
    byName: true,
  },
  { code: 'flowers', names: ['Flower shop', 'Floristería'], color: 'F7D358', sign: '💐', industry: 4, mcc: '5992' },
  { code: 'bar', names: ['Bar', 'Bar'], color: '3A3F73', sign: '🍸', industry: 1, mcc: '5813' },
  {
    code: 'pets',
    names: ['Pet care', 'Cuidado de mascotas'],
    color: 'F2743D',
    sign: '🐶',
    industry: 5,
    mcc: '0742',
    pets: true,
  },
  {
    code: 'massage',
    names: ['Massage and spa', 'Masajes y spa'],
    color: '4FA38F',
    sign: '💆',
    industry: 2,
    mcc: '7297',
    byName: true,
  },
  { code: 'shop', names: ['Shop', 'Tienda'], color: 'D9567A', sign: '🛍️', industry: 4, mcc: '5999' },
  {
    code: 'garage',
    names: ['Garage', 'Taller mecánico'],
    color: '5E6B78',
    sign: '🔧',
    industry: 3,
    mcc: '7538',
    vehicles: true,
  },
  { code: 'cleaning', names: ['Cleaning', 'Limpieza'], color: '58B7E8', sign: '🧹', industry: 5, mcc: '7349' },
];

export const categories: Row[] = trades.map(({ sign, names, color, industry, mcc, byName, vehicles, pets }, at) => ({
  id: at + 1,
  nameEn: names[0],
  nameEs: names[1],
  color,
  resourceUrl: signAddress(sign),
  businessIndustryId: industry,
  professionalRequired: !!byName,
  vehicleRequired: !!vehicles,
  petRequired: !!pets,
  mcc,
}));

/** Food and goods are sold over a counter: whoever sells them is booked by nobody. */
export const sellsOverCounter = ({ businessIndustryId }: Row) => [1, 4].includes(businessIndustryId);

export const categoryOf = (code: string): Row => categories[trades.findIndex(one => one.code === code)];
