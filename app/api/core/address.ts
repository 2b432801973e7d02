import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { ConnectionUrl, type UrlKey } from '../urls';

type UrlValue = string | number | boolean | null | undefined;
export type UrlValues = Record<string, UrlValue>;

/** Placeholders whose values open doors or carry money; no log shows them. */
const SECRET = new Set(['key', 'code', 'orderCode', 'cardNumber', 'platformCardCode']);
const SECRET_QUERY = /([?&](?:key|code|orderCode|cardNumber|platformCardCode)=)[^&]*/g;

/** All placeholders are filled in one pass, so an inserted value is never searched again. */
const fill = (key: UrlKey, values: UrlValues, write: (name: string, value: UrlValue) => string) =>
  `${DeveloperConstants.HOST_DOMAIN}/${ConnectionUrl[key]}`.replace(/:([A-Za-z]\w*)/g, (placeholder, name) =>
    Object.hasOwn(values, name) && values[name] !== undefined ? write(name, values[name]) : placeholder,
  );

export const buildUrl = (key: UrlKey, values: UrlValues = {}) =>
  fill(key, values, (name, value) => (name === 'query' ? String(value) : encodeURIComponent(String(value))));

/** The same address as logs may show it. */
export const describeUrl = (key: UrlKey, values: UrlValues = {}) =>
  fill(key, values, (name, value) => (SECRET.has(name) ? '****' : String(value))).replace(SECRET_QUERY, '$1****');

/** Adds a query to an address that may have one already. */
export const joinQuery = (url: string, query: string) =>
  query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url;
