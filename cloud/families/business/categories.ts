import { provideContentNames } from '@/foundation/texts/Localization';
import { tradeNames } from '@/foundation/texts/tradeNames';
import type { Row } from '../../rest/records';
import { signAddress } from '../../signs';

// Pages that the cloud writes say them, too.
provideContentNames(tradeNames);

/** The lines of business, as card networks number them. */
export const industries = [
  { id: 1, nameEn: 'Food and drink', nameEs: 'Comida y bebida', icon: 'silverware-fork-knife', mcc: '5812' },
  { id: 2, nameEn: 'Beauty and care', nameEs: 'Belleza y cuidado', icon: 'content-cut', mcc: '7230' },
  { id: 3, nameEn: 'Cars', nameEs: 'Coches', icon: 'car-outline', mcc: '7542' },
  { id: 4, nameEn: 'Shops', nameEs: 'Tiendas', icon: 'storefront-outline', mcc: '5999' },
  { id: 5, nameEn: 'Home and pets', nameEs: 'Hogar y mascotas', icon: 'home-outline', mcc: '7349' },
];

type Code = keyof typeof tradeNames extends `trade_name_${infer Name}` ? Name : never;
interface Trade {
  /** How the code, its texts and the demo shops call it. */
  code: Code;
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
  { code: 'cafe', color: 'F3B562', sign: '☕', industry: 1, mcc: '5814' },
  { code: 'barber', color: '2F5D9B', sign: '💈', industry: 2, mcc: '7230', byName: true },
  { code: 'wash', color: '3EB8D0', sign: '🚗', industry: 3, mcc: '7542', vehicles: true },
  { code: 'restaurant', color: '6B9E4B', sign: '🍝', industry: 1, mcc: '5812' },
  { code: 'hair', color: 'F08FB4', sign: '✂️', industry: 2, mcc: '7230', byName: true },
  { code: 'bakery', color: '8C5A3C', sign: '🥐', industry: 1, mcc: '5462' },
  { code: 'nails', color: '9B6BD3', sign: '💅', industry: 2, mcc: '7230', byName: true },
  { code: 'flowers', color: 'F7D358', sign: '💐', industry: 4, mcc: '5992' },
  { code: 'bar', color: '3A3F73', sign: '🍸', industry: 1, mcc: '5813' },
  { code: 'pets', color: 'F2743D', sign: '🐶', industry: 5, mcc: '0742', pets: true },
  { code: 'massage', color: '4FA38F', sign: '💆', industry: 2, mcc: '7297', byName: true },
  { code: 'shop', color: 'D9567A', sign: '🛍️', industry: 4, mcc: '5999' },
  { code: 'garage', color: '5E6B78', sign: '🔧', industry: 3, mcc: '7538', vehicles: true },
  { code: 'cleaning', color: '58B7E8', sign: '🧹', industry: 5, mcc: '7349' },
  { code: 'physio', color: '2F9E8F', sign: '🦴', industry: 2, mcc: '8099', byName: true },
];

export const categories: Row[] = trades.map(({ code, sign, color, industry, mcc, byName, vehicles, pets }, at) => ({
  id: at + 1,
  nameEn: tradeNames[`trade_name_${code}`].en,
  nameEs: tradeNames[`trade_name_${code}`].es,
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
