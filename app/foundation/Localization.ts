/*
 * Merges the text tables of the features into one and serves each text in the current language.
 * Reading a property of the exported proxy gives either one of the lookup functions or the text of
 * that key. The language is module state shared by all readers, and it is consulted at each read,
 * so a string that was stored earlier keeps its old language after a change. Templates are filled
 * in a separate step, by position or property name in braces, or by name between percent signs.
 */
import { batch } from './texts/batch';
import { brand } from './texts/brand';
import { cash } from './texts/cash';
import { commission } from './texts/commission';
import { connection } from './texts/connection';
import { coupons } from './texts/coupons';
import { currency } from './texts/currency';
import { customer } from './texts/customer';
import { deletion } from './texts/delete';
import { dgii } from './texts/dgii';
import { discounts } from './texts/discounts';
import { events } from './texts/events';
import { expense } from './texts/expense';
import { home } from './texts/home';
import { inventory } from './texts/inventory';
import { invoice } from './texts/invoice';
import { item } from './texts/item';
import { kiosk } from './texts/kiosk';
import { legal } from './texts/legal';
import { lite } from './texts/lite';
import { login } from './texts/login';
import { logout } from './texts/logout';
import { notifications } from './texts/notifications';
import { onboarding } from './texts/onboarding';
import { order } from './texts/order';
import { payment } from './texts/payment';
import { permission } from './texts/permission';
import { printer } from './texts/printer';
import { processor } from './texts/processor';
import { quotation } from './texts/quotation';
import { raffle } from './texts/raffle';
import { report } from './texts/report';
import { reservations } from './texts/reservations';
import { sale } from './texts/sale';
import { scanner } from './texts/scanner';
import { screen } from './texts/screen';
import { search } from './texts/search';
import { service } from './texts/service';
import { session } from './texts/session';
import { shift } from './texts/shift';
import { signature } from './texts/signature';
import { splash } from './texts/splash';
import { stats } from './texts/stats';
import { store } from './texts/store';
import { suggested } from './texts/suggested';
import { surcharge } from './texts/surcharge';
import type { Text } from './texts/Texts';
import { tandrel } from './texts/tandrel';
import { tax } from './texts/tax';
import { tender } from './texts/tender';
import { terminal } from './texts/terminal';
import { time } from './texts/time';
import { tip } from './texts/tip';
import { transaction } from './texts/transaction';
import { transactions } from './texts/transactions';
import { uber } from './texts/uber';
import { user } from './texts/user';
import { web } from './texts/web';
import { word } from './texts/word';
import { workstation } from './texts/workstation';

/**
 * Order matters where two tables share a key: the later spread wins, so word overrides all the
 * others.
 */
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

/**
 * Derived from the merged table, so a misspelt key fails to compile when it is read from the
 * proxy.
 */
export type TextKey = keyof typeof table;
type LanguageCode = keyof Text;

/**
 * The same object under a wider type, so that keys known only at run time can be looked up.
 */
const rows: Record<string, Text> = table;
let language: LanguageCode = 'en';

const lookups = {
  /** For keys built at run time; nothing for a key that does not exist. */
  getString: (key: string): string | undefined => (Object.hasOwn(rows, key) ? rows[key][language] : undefined),
  /** Fills {0}, {1} … in order, or {name} from the properties of one record. */
  formatString: (template: string, ...values: (string | number | Record<string, string | number>)[]): string => {
    // A record in first place is the only value used. Otherwise the array itself is searched, its
    // indexes being the names: '{0} of {1}' with 2 and 5 gives '2 of 5'.
    const named = typeof values[0] === 'object' ? values[0] : values;
    // A token without a value stays in the text as it is, braces included.
    return template.replace(/\{(\w+)\}/g, (token, name) =>
      Object.hasOwn(named, name) ? String((named as Record<string, unknown>)[name]) : token,
    );
  },
  setLanguage: (code: string) => {
    // The languages of this one row decide which codes are accepted, so it has to have every
    // language. The match is exact, and an unknown code selects English.
    language = Object.hasOwn(rows.word_ok, code) ? (code as LanguageCode) : 'en';
  },
  getLanguage: () => language,
};

/** Every interface text by its key, in the current language: `texts.word_ok`. */
export const Localization = new Proxy(lookups, {
  // The functions come first, so a text whose key is getString or setLanguage could not be read
  // this way. An unknown key gives undefined and does not throw.
  get: (own, key: string) => (Object.hasOwn(own, key) ? Reflect.get(own, key) : own.getString(key)),
}) as typeof lookups & Readonly<Record<TextKey, string>>;

export const texts = Localization;

/**
 * Puts values in the place of `%name%` and the like, each at its first occurrence. What was put in is not searched
 * again, so a customer may well be called "100 %total%".
 */
export const fillText = (text: string, values: Record<string, string | number>): string => {
  // A copy that is used up during the replacement; the caller's record stays unchanged. Being a
  // Map, it also finds no inherited names such as constructor.
  const left = new Map(Object.entries(values));
  return text.replace(/%(\w+)%/g, (token, name) => {
    const value = left.get(name);
    // Removing the value limits it to one use: '%n% and %n%' with n = 3 becomes '3 and %n%'.
    left.delete(name);
    // Only undefined leaves the token in place, so 0 and an empty string are filled in.
    return value === undefined ? token : String(value);
  });
};
