import type { UrlKey } from '@/api/urls';
import { type Answer, type Exchange, Refusal } from '../http';
import type { CloudPart } from '../server';
import { actsFor, type Call, type Caller, forbidden, JsonText, missing, type Rule, type Rules } from './call';
import type { OwnerPath, Records } from './records';
import { answerResource, type Resource } from './resources';
import { findRoute } from './routes';

export interface RestOptions {
  records: Records;
  /** Who a bearer token belongs to; refuses a token that is unknown or has expired. */
  authenticate(token: string | undefined): Caller;
  rules: Rules;
  /** By the word that stands in the path after the owner: `item-categories`. */
  resources: Record<string, Resource>;
  /** What may be called without a session. */
  open: readonly UrlKey[];
}

const nobody: Caller = { user: { id: 0 }, memberships: [] };

function ownerOf(params: Record<string, string>, { user }: Caller, records: Records): OwnerPath {
  if (params.businessId) return `businesses/${Number(params.businessId)}`;
  if (params.userId) return `users/${params.userId === 'me' ? user.id : Number(params.userId)}`;
  const { businessCode, userCode } = params;
  if (!businessCode && !userCode) return 'system';
  const kind = businessCode ? 'businesses' : 'users';
  const [account] = records.list(kind, 'system', { code: businessCode ?? userCode });
  if (!account) throw missing();
  return `${kind}/${account.id}`;
}

function toAnswer(result: unknown): Answer {
  if (result instanceof JsonText)
    return { headers: { 'content-type': 'application/json; charset=utf-8' }, body: Buffer.from(result.text) };
  return { body: result ?? {} };
}

export function restPart({ records, authenticate, rules, resources, open }: RestOptions): CloudPart {
  const ruleFor = (method: string, keys: UrlKey[]): Rule | undefined =>
    keys.map(key => (rules as Record<string, Rule>)[`${method} ${key}`]).find(rule => rule);

  return {
    prefix: '/v1/',
    async answer(exchange: Exchange) {
      const route = findRoute(exchange.path);
      if (!route) throw new Refusal(404, 'request/unknown', 'There is nothing at this address');
      const { keys, twins, collection, action, params, isPublic } = route;
      const [scheme, token] = (exchange.headers.authorization ?? '').split(' ');
      const isOpen = keys.some(key => open.includes(key));
      const caller = isOpen ? nobody : authenticate(scheme === 'Bearer' ? token : undefined);
      const owner = ownerOf(params, caller, records);
      if (!isOpen && !isPublic && owner !== 'system' && !actsFor(caller, owner)) throw forbidden();
      const isForm = exchange.headers['content-type']?.startsWith('multipart/');
      const call: Call = {
        records,
        exchange,
        params,
        query: exchange.query,
        body: isForm ? {} : exchange.json(),
        caller,
        owner,
      };
      const rule = ruleFor(exchange.method, keys) ?? ruleFor(exchange.method, twins);
      if (rule) return toAnswer(await rule(call));
      const resource = Object.hasOwn(resources, collection) ? resources[collection] : null;
      const isKeeping = !action || (action === 'reorder' && exchange.method === 'PUT');
      if (resource && isKeeping && (!isPublic || (resource.open && exchange.method === 'GET')))
        return toAnswer(records.atomically(() => answerResource(call, collection, resource)));
      throw new Refusal(501, 'server/not_available', 'Not available here');
    },
  };
}
