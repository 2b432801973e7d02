import type { UrlKey } from '@/api/urls/ConnectionUrl';
import { addressed, type Files } from '../files';
import { type Answer, type Exchange, Refusal } from '../http';
import type { CloudPart } from '../server';
import { actsFor, type Call, type Caller, forbidden, JsonText, missing, type Rule, type Rules } from './call';
import { checkFields } from './fields';
import type { OwnerPath, Records } from './records';
import { answerResource, type Resource } from './resources';
import { findRoute } from './routes';

interface RestOptions {
  records: Records;
  files: Files;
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

function carryOut(rule: Rule, call: Call): unknown {
  let result: unknown;
  call.records.atomically(() => {
    result = rule(call);
  });
  return result;
}

function toAnswer(result: unknown, { headers }: Exchange): Answer {
  const text = result instanceof JsonText ? result.text : JSON.stringify(result ?? {});
  const body = Buffer.from(addressed(text, String(headers.host)));
  return { headers: { 'content-type': 'application/json; charset=utf-8' }, body };
}

/** Forms hold texts: numbers, switches and records among them are read by whoever knows the field. */
async function readForm({ body, headers }: Exchange) {
  const type = headers['content-type'] ?? '';
  try {
    const form = await new Response(new Uint8Array(body), { headers: { 'content-type': type } }).formData();
    // The compiler knows the form of devices, which cannot be read.
    const parts = [...(form as unknown as Iterable<[string, string | File]>)];
    const texts = parts.filter(([, value]) => typeof value === 'string');
    const file = parts.find(([name, value]) => name === 'file' && value instanceof File)?.[1] as File | undefined;
    return { body: Object.fromEntries(texts), file: file ?? null };
  } catch {
    throw new Refusal(400, 'request/invalid_form', 'The form cannot be read');
  }
}

export function restPart({ records, files, authenticate, rules, resources, open }: RestOptions): CloudPart {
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
      const sent = isForm ? await readForm(exchange) : { body: exchange.json(), file: null };
      checkFields(sent.body);
      const call: Call = { records, exchange, params, query: exchange.query, ...sent, files, caller, owner };
      const resource = Object.hasOwn(resources, collection) ? resources[collection] : null;
      const isKeeping = !action || (action === 'reorder' && exchange.method === 'PUT');
      const isKept = isKeeping && (!isPublic || (resource?.open && exchange.method === 'GET'));
      const keep: Rule | null = resource && isKept ? () => answerResource(call, collection, resource) : null;
      const rule = ruleFor(exchange.method, keys) ?? ruleFor(exchange.method, twins) ?? keep;
      if (!rule) throw new Refusal(501, 'server/not_available', 'Not available here');
      return toAnswer(await carryOut(rule, call), exchange);
    },
  };
}
