import type { Texts } from './Texts';

export const phone = {
  phone_number: { es: 'Teléfono', en: 'Phone number', zh: '电话号码', ca: 'Telèfon' },
  phone_wrong: {
    es: 'Revisa el número: le faltan o le sobran cifras',
    en: 'Check the number: it is too short or too long',
    zh: '请检查号码：位数不对',
    ca: 'Revisa el número: hi falten o hi sobren xifres',
  },
  phone_country: { es: 'País', en: 'Country', zh: '国家或地区', ca: 'País' },
  phone_no_countries: {
    es: 'No hay países para elegir',
    en: 'There are no countries to choose from',
    zh: '没有可选的国家或地区',
    ca: 'No hi ha països per triar',
  },
} satisfies Texts;
