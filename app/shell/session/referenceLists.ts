import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { Badge } from '@/models/accounts/Badge';
import { Bank } from '@/models/business/Bank';
import { CacheType } from '@/models/Cache';
import type { Kind, Model } from '@/models/Model';
import { Denomination } from '@/models/payments/Denomination';
import { Country } from '@/models/places/Country';
import { Timezone } from '@/models/places/Timezone';
import { read, readJson } from './stored';

/** A list of the server that rarely changes: the device's copy while that one is stamped, else a fresh one. */
const listOf =
  <M extends Model>(
    kind: Kind<M>,
    stamp: ApplicationPreference,
    copy: ApplicationPreference,
    retrieve: (accounts: AccountsApi) => Promise<M[]>,
  ) =>
  async (): Promise<M[]> => {
    const held = (await read(stamp)) && (await readJson(copy, `ApplicationManager/${ApplicationPreference[copy]}`));
    // The request itself keeps the copy and its stamp.
    return Array.isArray(held)
      ? held.map(one => new kind().deserialize(one))
      : retrieve(ConnectionManager.getInstance(AccountsApi));
  };

const stored = ApplicationPreference;

export const getCountries = listOf(Country, stored.COUNTRY_TIMESTAMP, stored.COUNTRY_CACHED, api =>
  api.retrieveCountries(),
);
export const getBanks = listOf(Bank, stored.BANK_TIMESTAMP, stored.BANK_CACHED, api => api.retrieveBanks());
export const getTimezones = listOf(Timezone, stored.TIMEZONE_TIMESTAMP, stored.TIMEZONE_CACHED, api =>
  api.retrieveTimezones(),
);
export const getBadges = listOf(Badge, stored.BADGE_TIMESTAMP, stored.BADGE_CACHED, api => api.retrieveBadges());
export const getDenominations = listOf(Denomination, stored.DENOMINATIONS_TIMESTAMP, stored.DENOMINATIONS_CACHED, api =>
  api.retrieveDenominations(),
);

/** Lists write codes in lower case, devices in capitals. */
export async function getCountryByCode(code: string): Promise<Country | null> {
  const countries = await getCountries();
  return countries.find(country => country.isoCode2?.toLowerCase() === code.toLowerCase()) ?? null;
}

/** The lists whose changes the server announces. */
const stamps: Record<string, ApplicationPreference> = {
  [CacheType.COUNTRIES]: stored.COUNTRY_TIMESTAMP,
  [CacheType.BUSINESS_CATEGORIES]: stored.CATEGORY_TIMESTAMP,
  [CacheType.BANKS]: stored.BANK_TIMESTAMP,
  [CacheType.TIMEZONES]: stored.TIMEZONE_TIMESTAMP,
  [CacheType.BADGES]: stored.BADGE_TIMESTAMP,
};

/** A copy loses its stamp when the server has a newer list, so whoever needs it next fetches that one. */
export async function dropRenewedLists() {
  const types = Object.keys(stamps);
  const dates = await Promise.all(types.map(type => read(stamps[type])));
  if (!dates.some(Boolean)) return;
  for (const { type, date } of await ConnectionManager.getInstance(AccountsApi).retrieveCaches()) {
    const held = dates[types.indexOf(type ?? '')];
    if (held && date && Number(held) < date.getTime())
      await DatabaseManager.getInstance().removePreference(stamps[type!]);
  }
}
