import { DeveloperConstants } from '@/foundation/DeveloperConstants';

/** Where a call goes, and how logs may show it. */
export interface Address {
  url: string;
  shown: string;
}

type Value = string | number | boolean | null | undefined;
type Word<Text extends string> = Text extends
  | `${infer Name}/${string}`
  | `${infer Name}?${string}`
  | `${infer Name}&${string}`
  ? Word<Name>
  : Text;
/** The names that stand behind colons in a template. */
type Placeholder<Template extends string> = Template extends `${string}:${infer Rest}`
  ? Word<Rest> | Placeholder<Rest>
  : never;
type Values<Name extends string> = Record<Name, Value>;

/** What stands in a template for its account: by id, or for everybody by its public code. */
type ById = 'users/:userId' | 'businesses/:businessId';
type ByCode = 'public/users/:userCode' | 'public/businesses/:businessCode';
type Account<Template extends string> = Template extends `v1/${ByCode}/${string}`
  ? 'userCode' | 'businessCode'
  : 'userId' | 'businessId';
export type OwnerTemplate = `v1/${ById | ByCode}/${string}`;
export type OwnerValues<Template extends string> = Values<Placeholder<Template> | Account<Template>>;

/** Placeholders whose values open doors or carry money; no log shows them. */
const SECRET = new Set(['key', 'code', 'orderCode', 'cardNumber', 'platformCardCode']);
const SECRET_QUERY = /([?&](?:key|code|orderCode|cardNumber|platformCardCode)=)[^&]*/g;

/** Of a server that has addresses of its own, by those that stand here. */
const others: Record<string, string> = JSON.parse(process.env.EXPO_PUBLIC_API_ADDRESSES || '{}');

/** The address of a template with its values, which the compiler asks for by name. */
export function at<Template extends string>(template: Template, values: Values<Placeholder<Template>>): Address {
  // All placeholders are filled in one pass, so an inserted value is never searched again.
  const fill = (write: (name: string, value: Value) => string) =>
    `${DeveloperConstants.HOST_DOMAIN}/${others[template] ?? template}`.replace(
      /:([A-Za-z]\w*)/g,
      (placeholder, name) => {
        const value = (values as Record<string, Value>)[name];
        return value === undefined ? placeholder : write(name, value);
      },
    );
  return {
    url: fill((name, value) => (name === 'query' ? String(value) : encodeURIComponent(String(value)))),
    shown: fill((name, value) => (SECRET.has(name) ? '****' : String(value))).replace(SECRET_QUERY, '$1****'),
  };
}

const ACCOUNT = /(users|businesses)\/:(user|business)(Id|Code)/;

/**
 * The address of something that users and businesses have alike: below the account that the template names if its id is
 * given, else below the other kind's.
 */
export function atOwner<Template extends OwnerTemplate>(template: Template, values: OwnerValues<Template>): Address {
  const [, , kind, name] = ACCOUNT.exec(template)!;
  const given = (values as Record<string, Value>)[`${kind}${name}`];
  const other = kind === 'user' ? `businesses/:business${name}` : `users/:user${name}`;
  return at(given ? template : template.replace(ACCOUNT, other), values);
}

/** Adds a query to an address that may have one already. */
export const joinQuery = (url: string, query: string) =>
  query ? `${url}${url.includes('?') ? '&' : '?'}${query}` : url;
