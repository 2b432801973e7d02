import axios, {
  type AxiosAdapter,
  AxiosError,
  type AxiosInstance,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { EventManager } from '@/foundation/EventManager';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { url } from '../urls/session';
import type { ApiSession } from './ApiSession';
import { ConnectionError } from './ConnectionError';
import { coalesceByKey } from './coalesce';
import { failureBody } from './failures';
import { noteSilence, noteTimeout } from './silence';

declare module 'axios' {
  interface AxiosRequestConfig {
    /** The address as logs may show it. */
    shownUrl?: string;
    /** The sign-in that this request belongs to. */
    signIn?: number;
    retryWithRefreshedToken?: boolean;
  }
}

const TIMEOUT_MS = 30_000;
const DEDUPLICATION_WINDOW_MS = 1_000;

/** These open a new session, so they go out even when the old one is lost. */
const BOOTSTRAP = [
  url.TOKEN_REFRESH,
  url.AUTHORIZE,
  url.IMPERSONATE,
  url.IMPERSONATE_EXTERNAL,
  url.EXTERNAL_TOKEN_CREATE,
  url.EXTERNAL_LOGIN,
  url.ACCESS_PIN,
  url.OPERATION_PIN_LOGIN,
];
const isAuthBootstrapUrl = (address = '') => BOOTSTRAP.some(template => address.includes(template));
const isRefresh = (address = '') => address.includes(url.TOKEN_REFRESH);

/** What makes two requests the same, for the log: method and address without secrets. */
const buildRequestKey = ({ method = 'get', url = '', shownUrl, params }: InternalAxiosRequestConfig) =>
  `${method.toUpperCase()} ${shownUrl ?? url}${params ? ` ${Object.keys(params).join()}` : ''}`;

/**
 * Identical reads in flight cost one exchange; each caller gets a copy of its own to read and replay. Whoever asks after
 * a write has been answered, or after news from elsewhere, wants to see what it did: an earlier answer may not show it.
 */
function shareReads(send: AxiosAdapter): AxiosAdapter {
  let writes = 0;
  return async config => {
    if ((config.method ?? 'get').toLowerCase() !== 'get') return send(config).finally(() => writes++);
    const { signIn, responseType, headers } = config;
    const age = `${writes} ${EventManager.getInstance().told}`;
    const key = `GET ${signIn} ${age} ${responseType} ${headers['If-None-Match']} ${axios.getUri(config)}`;
    try {
      const response = await coalesceByKey(key, () => send(config));
      return { ...response, config };
    } catch (failure) {
      if (!axios.isAxiosError(failure)) throw failure;
      const { message, code, request, response } = failure;
      throw new AxiosError(message, code, config, request, response && { ...response, config });
    }
  };
}

/** The HTTP client: guards requests, notes repeated ones, and renews a session that the server calls expired. */
export function createTransport(session: ApiSession, markLost: (signIn?: number) => void): AxiosInstance {
  const http = axios.create({ timeout: TIMEOUT_MS });
  http.defaults.adapter = shareReads(axios.getAdapter(http.defaults.adapter));
  const recent = new Map<string, number>();

  function noteRepeated(config: InternalAxiosRequestConfig) {
    const key = buildRequestKey(config);
    const now = Date.now();
    for (const [old, at] of recent) if (now - at >= DEDUPLICATION_WINDOW_MS) recent.delete(old);
    if (recent.has(key)) opsLog(LogAction.NETWORK, 'duplicate_request', `DUPLICATE REQUEST: ${key}`);
    else recent.set(key, now);
  }

  http.interceptors.request.use(config => {
    if (session.lost && !isAuthBootstrapUrl(config.url)) throw new Error(ConnectionError.API_SESSION_TOKEN);
    config.signIn ??= session.signIns;
    noteRepeated(config);
    return config;
  });

  const noteAnswer = (response: AxiosResponse) => {
    noteSilence(false);
    return response;
  };
  http.interceptors.response.use(noteAnswer, async (failure: AxiosError) => {
    const { config } = failure;
    if (failure.response) noteSilence(false);
    else if (failure.code === AxiosError.ECONNABORTED) noteTimeout(config?.timeout);
    if (!failure.request || !config) throw failure;
    const { response } = failure;
    if (response && typeof Blob !== 'undefined' && response.data instanceof Blob)
      response.data = await response.data.text();
    const expired = failure.response?.status === 401 || failureBody(failure)?.reference === ErrorReferences.AUTH_EXPIRE;
    if (expired) opsLog(LogAction.NETWORK, 'not_authenticated_url', config.shownUrl ?? config.url);
    if (session.lost) throw new Error(ConnectionError.API_SESSION_TOKEN);
    if (expired && isRefresh(config.url)) markLost(config.signIn);
    const own = config.url?.startsWith(DeveloperConstants.HOST_DOMAIN);
    // Calls without a session, such as a sign-in, are not mended by renewing somebody's.
    const isRenewable = own && config.headers.Authorization && !config.retryWithRefreshedToken;
    if (!expired || !isRenewable) throw failure;
    if (config.signIn !== session.signIns) throw new Error(ConnectionError.API_SESSION_TOKEN);

    config.retryWithRefreshedToken = true;
    opsLog(LogAction.NETWORK, 'token_expired_refresh_retry');
    opsLog(LogAction.NETWORK, 'refreshing_token_request');
    const token = await session.refresh(true);
    if (config.signIn !== session.signIns) throw new Error(ConnectionError.API_SESSION_TOKEN);
    config.headers.Authorization = `Bearer ${token}`;
    return http.request(config);
  });
  return http;
}
