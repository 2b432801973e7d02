/*
 * Answers requests under `/v1/`. The path gives a route and perhaps a place in a collection, and
 * from both the rule is chosen: one written for that address, or the one that the collection's
 * resource yields. Only then is the caller signed in, the account found, the body read and
 * admission checked, and the rule runs last. All that a rule needs travels in one `Call`, so each
 * step can rely only on what the steps before it have put there.
 */
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { addressed } from '../files';
import { type Answer, type Exchange, Refusal } from '../http';
import type { CloudPart } from '../server';
import { Access } from './Access';
import { actsFor, type Call, type Caller, forbidden, JsonText, missing, type Tools } from './call';
import { type Family, joinFamilies, type Rules } from './family';
import { announceOrders } from './feed';
import { checkAmounts } from './fields';
import { readForm } from './forms';
import type { OwnerPath, Records } from './records';
import { ruleOfResource } from './resources';
import { findRoute, type Place, placeOf, type Route } from './routes';
import type { Rule } from './who';

/**
 * Stands in where a rule is open to anybody, so that no session is needed; having no memberships,
 * it belongs to no team.
 */
const nobody: Caller = { user: { id: 0 }, memberships: [] };

/**
 * The business goes before the user: `businesses/5/users/me/batches` belongs to `businesses/5`,
 * not to the caller. Codes are looked up among the system's accounts, and an address that names no
 * account at all belongs to the system.
 */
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

/** Nobody calls in another's name. At a public address everybody is a customer, unless it is for the team. */
function enterAccount({ owner, caller, access }: Call, { isPublic }: Route, { to }: Rule) {
  const isForTeam = to === 'staff' || to === 'managers';
  // The system has no team to belong to. A public address whose rule is for the team still goes on
  // to the check below.
  if (owner === 'system' || (isPublic && !isForTeam)) return;
  if (!owner.startsWith('users/') || isForTeam) access.enter(owner, forbidden);
  else if (!actsFor(caller, owner)) throw forbidden();
}

/**
 * A result that is there at once is passed on without a promise, so `work` can finish in one go;
 * only rules that wait for something return one.
 */
function follow(rule: Rule, call: Call): unknown {
  const result = rule.answer(call);
  return result instanceof Promise ? result.then(one => call.access.show(one)) : call.access.show(result);
}

function toAnswer(result: unknown, { headers }: Exchange): Answer {
  // `JsonText` is JSON already and would become a quoted string if it were serialised again. A
  // rule that returns nothing answers `{}`.
  const text = result instanceof JsonText ? result.text : JSON.stringify(result ?? {});
  const body = Buffer.from(addressed(text, String(headers.host)));
  return { headers: { 'content-type': 'application/json; charset=utf-8' }, body };
}

/** Answers with its version, or with that alone when the caller has it. */
async function answerOnce(etag: string, { headers }: Exchange, answer: () => Promise<Answer>): Promise<Answer> {
  // Compared before `answer` is called, so the rule does not run at all when the caller's copy is
  // current.
  if (headers['if-none-match'] === etag) return { status: 304, headers: { etag } };
  const whole = await answer();
  return { ...whole, headers: { ...whole.headers, etag } };
}

const METHODS = ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'];

export function restPart(tools: Tools, families: Record<string, Family>): CloudPart {
  const { records, requests, sessions } = tools;
  const { rules, resources, models, links, heard } = joinFamilies(families);
  for (const [collection, model] of Object.entries(models))
    records.describe(collection, { model, links: links[collection] });
  for (const [collection, { resource }] of Object.entries(resources)) records.describe(collection, resource);
  for (const [kind, hear] of Object.entries(heard)) records.hear(kind, hear);

  // The first key that has a rule wins, so the order of `route.keys` decides. A rule found this
  // way takes over the entries of its collection unless it brings its own; one for managers does
  // not.
  function ruleFor(method: string, route: Route, place: Place | null): Rule | null {
    const own = route.keys.map(key => rules[`${method} ${key}` as keyof Rules]).find(rule => rule);
    if (!place) return own ?? null;
    if (!own) return ruleOfResource(method, place, route.isPublic, resources);
    // A right of its own is enough.
    return own.to === 'managers' ? own : { entries: resources[place.collection].entries, ...own };
  }

  return {
    prefix: '/v1/',
    async answer(exchange: Exchange) {
      const route = findRoute(exchange.path);
      if (!route) throw new Refusal(404, 'request/unknown', 'There is nothing at this address');
      // `hasOwn` keeps a word like `constructor` in a path from being taken for a collection.
      const place = placeOf(route, collection => Object.hasOwn(resources, collection));
      // Needs no sign-in, as it only tells which methods have a rule. For a `single` record that
      // may be changed and has no rules of its own, that is all of them but DELETE.
      if (exchange.method === 'OPTIONS')
        return { body: { methods: METHODS.filter(method => ruleFor(method, route, place)) } };
      const rule = ruleFor(exchange.method, route, place);
      if (!rule) throw new Refusal(501, 'server/not_available', 'Not available here');
      // Without the header the split gives one empty string, so `token` is undefined; another
      // scheme than Bearer counts as no token too.
      const [scheme, token] = (exchange.headers.authorization ?? '').split(' ');
      const caller = rule.to === 'anybody' ? nobody : sessions.authenticate(scheme === 'Bearer' ? token : undefined);
      if (caller.atDoor && !rule.atDoor)
        throw new Refusal(403, ErrorReferences.AUTH_PIN_REQUIRED, 'Sign in with a PIN first');
      const { params } = route;
      const owner = ownerOf(params, caller, records);
      const access = new Access(records, caller, rule);
      const isForm = exchange.headers['content-type']?.startsWith('multipart/');
      // The body is read after signing in, so a form from somebody unknown is refused before its
      // file is taken in.
      const sent = isForm ? await readForm(exchange) : { body: exchange.json(), file: null };
      const asked = { exchange, params, within: place?.within ?? route.member, query: exchange.query, ...sent };
      const call: Call = { ...tools, ...asked, caller, owner, access };
      // Needs the owner and the access in the call, and must come before `work`, because a rule's
      // answer may already change records.
      enterAccount(call, route, rule);
      checkAmounts(sent.body);
      // Orders are announced inside the same piece of work that changed them. If the rule returned
      // a promise, this comes before it has settled, hence the second time below.
      const work = () => {
        const result = follow(rule, call);
        announceOrders(call);
        return result;
      };
      const answer = async () => {
        const result = await requests.carryOut(call, work);
        announceOrders(call); // that were changed after it had waited for something
        return toAnswer(result, exchange);
      };
      // The caller was admitted above, so even the short answer without a body goes only to those
      // who may have the whole one.
      return rule.madeOf ? answerOnce(`"${records.versionOf(rule.madeOf, owner)}"`, exchange, answer) : answer();
    },
  };
}
