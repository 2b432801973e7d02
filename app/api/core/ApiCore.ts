import { type AxiosInstance, isAxiosError, type Method } from 'axios';
import { noteCloudTime } from '@/foundation/cloudTime';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { EventManager, EventType } from '@/foundation/EventManager';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import type { ServerError } from '@/foundation/logs/ServerError';
import { getUserIdFromToken, sleep } from '@/foundation/requests';
import { session as appSession } from '@/foundation/session';
import { texts } from '@/foundation/texts/Localization';
import { newUuid } from '@/foundation/uuid';
import { Session } from '@/models/accounts/Session';
import { device } from '@/platform/device';
import { url } from '../urls/session';
import { ApiSession } from './ApiSession';
import { type Address, at, joinQuery } from './address';
import { ConnectionError } from './ConnectionError';
import { buildException, failureBody } from './failures';
import { Form } from './forms';
import { findAnswer, forgetKeptAnswers, keepAnswer } from './keptAnswers';
import { takeName } from './nameWrite';
import { noteSilence, patience, rememberSilence, timeoutOf } from './silence';
import { createTransport } from './transport';

type Headers = Record<string, string>;
export type Id = number | string | null | undefined;
/** The public name of a user or business. */
export type Code = string | null | undefined;

/** What one call sends besides its address. */
export interface Call {
  method?: Method;
  /** Query text, or its values. */
  query?: string | Record<string, unknown>;
  /** A record that travels as JSON, or a `form`. */
  body?: unknown;
  timeout?: number;
  /** The device can do without the answer: nobody waits for it on a line that is silent. */
  spare?: boolean;
  /** Sent without the session. */
  anonymous?: boolean;
  /** For an answer of many megabytes: `read` gets it as it came, not parsed, from a browser as a file. */
  asText?: boolean;
  /** The answer that the caller has. While it is the newest one, `read` gets null. */
  version?: string | null;
  /** The name under which the device keeps the answer, for a time without a network. */
  keep?: string;
  /** Judges the kept answer before it is given in place of the server's: false where it is worth nothing. */
  mayRecall?: (body: any) => boolean;
  /** The kept answer that this write makes worthless: it waits for a new one as long as there is a network. */
  changes?: string;
}
type Details = Omit<Call, 'method' | 'body'>;
type Read<T> = (body: any, version?: string) => T | Promise<T>;

interface Told {
  /** Null where the caller has the newest answer. */
  body: any;
  version?: string;
  isKnown: boolean;
}

const NOT_MODIFIED = 304;
/** For a server that could not be reached when the application opened. */
const AGAIN_MS = 30_000;

const isLate = (answer: Promise<unknown>, milliseconds: number) =>
  new Promise<boolean>(resolve => {
    const timer = setTimeout(resolve, milliseconds, true);
    const end = () => {
      clearTimeout(timer);
      resolve(false);
    };
    answer.then(end, end);
  });

/** Counts requests and changes, so that each kept answer knows which came first. */
let turn = 0;
/** By the names of kept answers: when the newest one was asked for, and when it was last changed from here. */
const askedAt = new Map<string, number>();
const changedAt = new Map<string, number>();
const isNewer = (one = 0, other = 0) => one > other;

/** Browsers make one text of 14 MB on the thread that draws, for a second; a file is read when and as far as one likes. */
const LONG_TEXT =
  typeof XMLHttpRequest !== 'undefined' && typeof Blob !== 'undefined' && 'stream' in Blob.prototype ? 'blob' : 'text';

/** The ground that every endpoint family stands on: addresses, headers, the session and the one form of failure. */
export class ApiCore {
  readonly session = new ApiSession((refreshToken, leaves) => this.refreshToken(refreshToken, leaves));
  readonly http: AxiosInstance = createTransport(this.session, signIn => this.markSessionLost(signIn));

  /** Names what is sent. Null: each write gets a key of its own. */
  private readonly key: string | null = null;

  /** The same client with a key for its next write: however often that is sent, the server carries it out once. */
  withKey(key: string): this {
    return Object.create(this, { key: { value: key } });
  }

  private readonly isPatient: boolean = false;

  /**
   * The same client for whoever may have changed what she asks for: as long as an answer can still come, she waits for it
   * and never sees what the device was told before.
   */
  anew(): this {
    return Object.create(this, { isPatient: { value: true } });
  }

  /** While the application opens: for each answer that the device knew, whether the server has another one by now. */
  private news: Promise<boolean>[] | null = null;

  /**
   * Whoever opens the application works with what the device was told last, at once. Answers whether that has changed, as
   * soon as the server has said so.
   */
  async recall(open: () => Promise<unknown>): Promise<() => Promise<boolean>> {
    const news: Promise<boolean>[] = [];
    this.news = news;
    try {
      await open();
    } finally {
      this.news = null;
    }
    return async () => (await Promise.all(news)).includes(true);
  }

  protected get<T>(address: Address, read: Read<T>, details?: Details) {
    return this.call(address, { ...details, method: 'GET' }, read);
  }
  protected post<T>(address: Address, body: unknown, read: Read<T>, details?: Details) {
    return this.call(address, { ...details, method: 'POST', body }, read);
  }
  protected put<T>(address: Address, body: unknown, read: Read<T>, details?: Details) {
    return this.call(address, { ...details, method: 'PUT', body }, read);
  }
  protected delete<T>(address: Address, read: Read<T>, details?: Omit<Call, 'method'>) {
    return this.call(address, { ...details, method: 'DELETE' }, read);
  }

  private readonly offered = new Map<string, Promise<boolean>>();

  /** Whether the server can do this at all: what it cannot, no screen offers. It is asked once; one that does not say, can. */
  protected offers(template: `v1/${string}`, method: Method = 'POST'): Promise<boolean> {
    const ask = () => {
      const address = { url: `${DeveloperConstants.HOST_DOMAIN}/${template}`, shown: template };
      const answer = this.call(address, { method: 'OPTIONS' }, body => body?.methods?.includes(method) !== false);
      return answer.catch(failure => {
        if (hasNoAnswer(failure)) this.offered.delete(template);
        return true;
      });
    };
    const known = this.offered.get(template) ?? ask();
    this.offered.set(template, known);
    return known;
  }

  /** The answer of the server as `read` makes it; any failure comes as `buildException` maps it. */
  async call<T>(address: Address, call: Call, read: Read<T>): Promise<T> {
    const { signIns: signIn } = this.session;
    const key = this.key ?? (call.method === 'GET' || call.body instanceof Form ? null : takeName());
    const findKept = async () => {
      const kept = call.keep && signIn === this.session.signIns && (await findAnswer(await this.nameOf(call.keep)));
      return kept && call.mayRecall?.(kept.body) !== false ? kept : null;
    };
    const ask = () => this.send(address, call, key, signIn);
    const asked = ask();
    try {
      const { body, version } = (await this.findSooner(call, asked, findKept, ask)) ?? (await asked);
      return await read(body, version);
    } catch (thrown) {
      const failure = buildException(thrown);
      const { reference } = failure as ServerError;
      if (key && reference === ErrorReferences.REQUEST_KEY_USED) return this.readEarlier(key, read);
      if (call.method !== 'GET' && reference === ErrorReferences.AUTH_FORBIDDEN)
        EventManager.getInstance().dispatchEvent(EventType.USER_RIGHT_REFUSED);
      const kept = hasNoAnswer(failure) ? await findKept() : null;
      if (!kept) throw failure;
      return read(kept.body, kept.version);
    }
  }

  private async send({ url, shown }: Address, call: Call, key: string | null, signIn: number): Promise<Told> {
    const { method = 'GET', query, body, timeout, spare, anonymous, asText, version, keep, changes } = call;
    const isSamePerson = () => signIn === this.session.signIns;
    await rememberSilence();
    const headers = anonymous ? this.buildSimpleHeader() : await this.buildHeader();
    if (body instanceof Form) headers['Content-Type'] = 'multipart/form-data';
    if (method !== 'GET') headers['X-Tandrel-Idempotency-Key'] = key ?? newUuid();
    const data = body instanceof Form ? await body.write() : body;
    if (version) headers['If-None-Match'] = version;
    // Somebody else has signed in meanwhile: nothing may be sent in her name.
    if (!anonymous && !isSamePerson()) throw new Error(ConnectionError.API_SESSION_TOKEN);
    const sentAt = ++turn;
    const sent = this.http.request({
      method,
      url: typeof query === 'string' ? joinQuery(url, query) : url,
      shownUrl: shown,
      params: typeof query === 'object' ? query : undefined,
      headers,
      data,
      timeout: timeoutOf(timeout, spare && !this.isPatient),
      signIn,
      responseType: asText ? LONG_TEXT : undefined,
      ...(version && { validateStatus: status => status === NOT_MODIFIED || (status >= 200 && status < 300) }),
    });
    const answer = await sent.finally(() => changes && changedAt.set(changes, ++turn));
    const { etag, date } = answer.headers;
    noteCloudTime(date);
    const isKnown = answer.status === NOT_MODIFIED;
    // One that was asked for earlier and comes later takes no newer one's place.
    if (keep && isNewer(sentAt, askedAt.get(keep))) {
      askedAt.set(keep, sentAt);
      if (!isKnown) keepAnswer(this.nameOf(keep), answer.data, etag, isSamePerson);
    }
    return { body: isKnown ? null : answer.data, version: etag, isKnown };
  }

  /**
   * What the device was told before, for whoever can work with that: at once while the application opens, else when the
   * answer is late. That may still come, and is told as an event if it says something else.
   */
  private async findSooner(
    { keep }: Call,
    asked: Promise<Told>,
    findKept: () => ReturnType<typeof findAnswer>,
    ask: () => Promise<Told>,
  ) {
    if (!keep || this.isPatient || isNewer(changedAt.get(keep), askedAt.get(keep))) return null;
    const { news } = this;
    const isOther = async (recalled: ReturnType<typeof findAnswer>, answer = asked) => {
      const { body, isKnown } = await answer;
      return !isKnown && JSON.stringify(body) !== JSON.stringify((await recalled)?.body);
    };
    if (news) {
      const recalled = findKept();
      // What was changed while the network was gone is heard of once it is back.
      const hear = (answer: Promise<Told>): Promise<boolean> =>
        isOther(recalled, answer).catch(async failure => {
          if (!hasNoAnswer(buildException(failure))) return true;
          if (!(await recalled)) return false;
          await sleep(AGAIN_MS);
          return hear(ask());
        });
      const isNews = hear(asked);
      const known = await recalled;
      if (known) {
        news.push(isNews);
        return known;
      }
    }
    if (!(await isLate(asked, patience()))) return null;
    noteSilence(true);
    const recalled = findKept();
    const tell = (isNews: boolean) =>
      isNews && EventManager.getInstance().dispatchEvent(EventType.KEPT_ANSWER_CHANGED, keep);
    if (await recalled) isOther(recalled).then(tell, () => {});
    return recalled;
  }

  /** What is sent again under its own name may say it in other words by then: the first ones have counted. */
  private readEarlier<T>(key: string, read: Read<T>): Promise<T> {
    const address = at(url.REQUEST_WITHDRAW, { key });
    return this.call(address, { method: 'DELETE' }, ({ answer }) => read(answer));
  }

  /** What one person was told is for nobody else. */
  private async nameOf(answer: string) {
    return `${getUserIdFromToken((await this.session.read())?.token)} ${answer}`;
  }

  buildSimpleHeader(): Headers {
    const { uniqueId, version, buildNumber, platform } = device.profile();
    const current = appSession();
    return {
      'Content-Type': 'application/json',
      // Documents are written in it.
      'Accept-Language': texts.getLanguage(),
      'X-Tandrel-Device-Id': uniqueId,
      'X-Tandrel-Terminal-Id': String(current.getTerminal()?.id ?? ''),
      'X-Tandrel-Business-Id': String(current.getBusiness()?.id ?? ''),
      'X-Tandrel-User-Id': String(current.getUser()?.id ?? ''),
      'X-Tandrel-App-Version': `${version} (${buildNumber})`,
      'X-Tandrel-Mode': current.getApplicationMode(),
      'X-Tandrel-Focus': current.getApplicationFocus(),
      'X-Tandrel-Serial-Number': current.getSerialNumber() ?? '',
      'X-Tandrel-Source': platform,
    };
  }

  async buildHeader(): Promise<Headers> {
    const token = await this.getSessionToken();
    return { ...this.buildSimpleHeader(), Authorization: `Bearer ${token}` };
  }

  getSession = () => this.session.read();
  setSession = (session: Session) => this.session.begin(session);
  /** Forgets the stored session; the next call needs a new sign-in. */
  clearSession = async () => {
    await Promise.all([this.session.clear(), forgetKeptAnswers()]);
  };
  getSessionToken = () => this.session.token();
  /** The person leaves a device that others use too. */
  leaveSession = () => this.session.leave();
  /** The till that somebody was sent away from waits for the next one, if it can. */
  returnToDoor = () => this.session.returnToDoor();
  refreshSessionSingleFlight = (force = false) => this.session.refresh(force);

  /** The server refuses to renew the session: the shell hears it once and signs the person out. */
  markSessionLost(signIn = this.session.signIns) {
    if (this.session.lost || signIn !== this.session.signIns) return;
    this.session.lost = true;
    EventManager.getInstance().dispatchEvent(EventType.USER_SESSION_LOST);
  }

  async refreshToken(refreshToken: string | null, leaves = false): Promise<string | null> {
    const signIn = this.session.signIns;
    try {
      const headers = this.buildSimpleHeader();
      const address = at(leaves ? url.SESSION_LEAVE : url.TOKEN_REFRESH, {});
      const { data } = await this.http.post(address.url, { token: refreshToken }, { headers });
      if (!data) {
        opsLog(LogAction.NETWORK, 'no_session_data_returned');
        throw new Error(ConnectionError.API_SESSION_REFRESH);
      }
      const session = new Session().deserialize(data);
      await this.session.renewed(session, signIn);
      return session.token;
    } catch (failure) {
      opsLog(LogAction.NETWORK, 'refreshtoken_error');
      const refused =
        isAxiosError(failure) &&
        (failure.response?.status === 401 || failureBody(failure)?.reference === ErrorReferences.AUTH_UNAUTHORIZED);
      if (refused) {
        this.markSessionLost(signIn);
        throw new Error(ConnectionError.API_SESSION_REFRESH);
      }
      throw isAxiosError(failure) ? buildException(failure) : failure;
    }
  }
}
