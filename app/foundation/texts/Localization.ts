import { batch } from './batch';
import { brand } from './brand';
import { cash } from './cash';
import { commission } from './commission';
import { connection } from './connection';
import { coupons } from './coupons';
import { currency } from './currency';
import { customer } from './customer';
import { deletion } from './delete';
import { dgii } from './dgii';
import { discounts } from './discounts';
import { events } from './events';
import { expense } from './expense';
import { home } from './home';
import { inventory } from './inventory';
import { invoice } from './invoice';
import { item } from './item';
import { kiosk } from './kiosk';
import { legal } from './legal';
import { lite } from './lite';
import { login } from './login';
import { logout } from './logout';
import { notifications } from './notifications';
import { onboarding } from './onboarding';
import { order } from './order';
import { payment } from './payment';
import { permission } from './permission';
import { printer } from './printer';
import { processor } from './processor';
import { quotation } from './quotation';
import { raffle } from './raffle';
import { report } from './report';
import { reservations } from './reservations';
import { sale } from './sale';
import { scanner } from './scanner';
import { screen } from './screen';
import { search } from './search';
import { service } from './service';
import { session } from './session';
import { shift } from './shift';
import { signature } from './signature';
import { splash } from './splash';
import { stats } from './stats';
import { store } from './store';
import { suggested } from './suggested';
import { surcharge } from './surcharge';
import type { Text } from './Texts';
import { tandrel } from './tandrel';
import { tax } from './tax';
import { tender } from './tender';
import { terminal } from './terminal';
import { time } from './time';
import { tip } from './tip';
import { transaction } from './transaction';
import { transactions } from './transactions';
import { uber } from './uber';
import { user } from './user';
import { web } from './web';
import { word } from './word';
import { workstation } from './workstation';

const table = {
  ...batch,
  ...brand,
  ...cash,
  ...commission,
  ...connection,
  ...coupons,
  ...currency,
  ...customer,
  ...deletion,
  ...discounts,
  ...events,
  ...expense,
  ...home,
  ...inventory,
  ...invoice,
  ...item,
  ...kiosk,
  ...legal,
  ...lite,
  ...login,
  ...logout,
  ...notifications,
  ...onboarding,
  ...order,
  ...payment,
  ...permission,
  ...printer,
  ...processor,
  ...quotation,
  ...raffle,
  ...report,
  ...reservations,
  ...scanner,
  ...sale,
  ...screen,
  ...search,
  ...service,
  ...session,
  ...shift,
  ...signature,
  ...splash,
  ...stats,
  ...store,
  ...surcharge,
  ...tandrel,
  ...tender,
  ...time,
  ...transaction,
  ...transactions,
  ...uber,
  ...user,
  ...web,
  ...workstation,
  ...suggested,
  ...tip,
  ...terminal,
  ...dgii,
  ...tax,
  ...word,
};

export type TextKey = keyof typeof table;
type LanguageCode = keyof Text;

const rows: Record<string, Text> = table;
let language: LanguageCode = 'en';

const lookups = {
  /** For keys built at run time; nothing for a key that does not exist. */
  getString: (key: string): string | undefined => (Object.hasOwn(rows, key) ? rows[key][language] : undefined),
  /** Fills {0}, {1} … in order, or {name} from the properties of one record. */
  formatString: (template: string, ...values: (string | number | Record<string, string | number>)[]): string => {
    const named = typeof values[0] === 'object' ? values[0] : values;
    return template.replace(/\{(\w+)\}/g, (token, name) =>
      Object.hasOwn(named, name) ? String((named as Record<string, unknown>)[name]) : token,
    );
  },
  setLanguage: (code: string) => {
    language = Object.hasOwn(rows.word_ok, code) ? (code as LanguageCode) : 'en';
  },
  getLanguage: () => language,
};

/** Every interface text by its key, in the current language: `texts.word_ok`. */
export const Localization = new Proxy(lookups, {
  get: (own, key: string) => (Object.hasOwn(own, key) ? Reflect.get(own, key) : own.getString(key)),
}) as typeof lookups & Readonly<Record<TextKey, string>>;

export const texts = Localization;

/**
 * Puts values in the place of `%name%` and the like, each at its first occurrence. What was put in is not searched
 * again, so a customer may well be called "100 %total%".
 */
export const fillText = (text: string, values: Record<string, string | number>): string => {
  const left = new Map(Object.entries(values));
  return text.replace(/%(\w+)%/g, (token, name) => {
    const value = left.get(name);
    left.delete(name);
    return value === undefined ? token : String(value);
  });
};
