/*
 * Builds the addresses of the companion edition and sends its calls through an axios client of its
 * own. A call goes from one of the four verbs to `send`, past the interceptor that adds the
 * session token, and comes back as the bare body or as a ServerError. `postOnce` goes another way:
 * it runs through ConnectionManager, so the interceptor here does not touch it. Both ways share
 * the host and the time limit.
 */
import axios, { type AxiosRequestConfig, isAxiosError, type Method } from 'axios';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { ServerError } from '@/foundation/logs/ServerError';
import { ConnectionManager } from './ConnectionManager';
import type { Id } from './core/ApiCore';
import { once } from './core/once';
import { url } from './urls/orvane';

const TIMEOUT_MS = 20_000;

const fixed = (template: string) => () => `/${template}`;
/**
 * Replaces the first placeholder only, so a template may hold just one: with id 7,
 * `groups/:id/tags` becomes `/groups/7/tags`. Encoding keeps a slash or a question mark in the id
 * from changing the path.
 */
const of = (template: string) => (id: Id) => `/${template.replace(/:\w+/, encodeURIComponent(String(id)))}`;

/** Where the companion edition asks: each address takes the id that stands in it. */
export const OrvaneOrganizationUrl = {
  organizations: fixed(url.ORVANE_ORGANIZATIONS),
  organization: of(url.ORVANE_ORGANIZATION),
  nodesByOrganization: of(url.ORVANE_NODES),
  node: of(url.ORVANE_NODE),
  nodeMove: of(url.ORVANE_NODE_MOVE),
  nodeChildren: of(url.ORVANE_NODE_CHILDREN),
  nodeAncestors: of(url.ORVANE_NODE_ANCESTORS),
  nodeDescendants: of(url.ORVANE_NODE_DESCENDANTS),
  nodeSubtree: of(url.ORVANE_NODE_SUBTREE),
  membershipsByOrganization: of(url.ORVANE_MEMBERSHIPS),
  membershipInvite: of(url.ORVANE_MEMBERSHIP_INVITE),
  membership: of(url.ORVANE_MEMBERSHIP),
  membershipAccept: of(url.ORVANE_MEMBERSHIP_ACCEPT),
  membershipDecline: of(url.ORVANE_MEMBERSHIP_DECLINE),
  tagsByOrganization: of(url.ORVANE_TAGS),
  tag: of(url.ORVANE_TAG),
  broadcastsByOrganization: of(url.ORVANE_BROADCASTS),
  broadcast: of(url.ORVANE_BROADCAST),
  broadcastTargets: of(url.ORVANE_BROADCAST_TARGETS),
  broadcastPreview: of(url.ORVANE_BROADCAST_PREVIEW),
  broadcastPublish: of(url.ORVANE_BROADCAST_PUBLISH),
  broadcastDeliveries: of(url.ORVANE_BROADCAST_DELIVERIES),
  broadcastRead: of(url.ORVANE_BROADCAST_READ),
};

/** The one form in which these calls fail. */
export function normalizeError(failure: unknown): ServerError {
  const body = isAxiosError(failure) ? failure.response?.data : null;
  // Optional access also copes with a body that is a string, such as an HTML page: it has neither
  // field, so it falls through to the network error. One of the two fields is enough, and the
  // other then gets the general server error.
  if (body?.reference || body?.code)
    return new ServerError(
      body.code ?? ErrorReferences.GENERAL_SERVER_ERROR,
      body.reference ?? ErrorReferences.GENERAL_SERVER_ERROR,
      body.message ?? 'Something went wrong',
      body.details,
    );
  const reference = ErrorReferences.GENERAL_NETWORK_ERROR;
  // `||` rather than `??`, since an AxiosError made without a message has an empty one. The cast
  // and `?.` let even a thrown null reach the default text.
  return new ServerError(reference, reference, (failure as Partial<Error> | null)?.message || 'Network error');
}

/** The companion edition's own client. It shares nothing with that of the tills but the session. */
export class OrvaneConnection {
  private static instance: OrvaneConnection | null = null;
  static getInstance() {
    return (OrvaneConnection.instance ??= new OrvaneConnection());
  }

  private readonly http = axios.create({
    baseURL: DeveloperConstants.HOST_DOMAIN,
    timeout: TIMEOUT_MS,
    headers: { 'Content-Type': 'application/json' },
  });

  private constructor() {
    this.http.interceptors.request.use(async config => {
      try {
        const token = await ConnectionManager.getInstance().getSessionToken();
        if (token) config.headers.Authorization = `Bearer ${token}`;
      } catch (failure) {
        // A token that cannot be had is logged, not thrown: the request still goes out, without
        // Authorization, and the server decides.
        error('OrvaneConnection/requestInterceptor', failure);
      }
      return config;
    });
  }

  get = (path: string, options?: AxiosRequestConfig) => this.send('get', path, options);
  post = (path: string, data?: unknown, options?: AxiosRequestConfig) => this.send('post', path, { ...options, data });
  put = (path: string, data?: unknown, options?: AxiosRequestConfig) => this.send('put', path, { ...options, data });
  delete = (path: string, options?: AxiosRequestConfig) => this.send('delete', path, options);

  /**
   * For what must happen once, however often it has to be asked for. The key for that is kept by the client of the tills,
   * which sends it, too.
   */
  async postOnce(name: string, path: string, body?: unknown): Promise<any> {
    // The base URL of `http` does not apply on this way, so the host is put in front by hand.
    const address = { url: `${DeveloperConstants.HOST_DOMAIN}${path}`, shown: path };
    const { answer } = await once(ConnectionManager.getInstance(), name, null, client =>
      client.call(address, { method: 'POST', body, timeout: TIMEOUT_MS }, told => told),
    );
    return answer;
  }

  private async send(method: Method, path: string, options?: AxiosRequestConfig): Promise<any> {
    try {
      // `method` and `url` come after the options, so a caller cannot override them by accident.
      return (await this.http.request({ ...options, method, url: path })).data;
    } catch (failure) {
      error(`OrvaneConnection/${method}/${path}`, failure);
      throw normalizeError(failure);
    }
  }
}
