import { failure } from '../failure';
import { decode, encode } from '../values';

/** A cloud that takes a question and never answers it is as good as none. */
export const PATIENCE_MS = 20_000;

export type Post = (path: string, body: unknown, token?: string | null) => Promise<any>;

/** Asks the cloud at this address; every refusal and every lost connection rejects with its code. */
export const poster =
  (address: string): Post =>
  async (path, body, token) => {
    const family = path.split('/')[0];
    const headers = { 'content-type': 'application/json', ...(token && { authorization: `Bearer ${token}` }) };
    const request = { method: 'POST', headers, body: encode(body ?? {}) };
    const waiting = new AbortController();
    const timer = setTimeout(() => waiting.abort(), PATIENCE_MS);
    let response: Response;
    let answer: any;
    try {
      response = await fetch(`${address}/backend/${path}`, { ...request, signal: waiting.signal });
      answer = decode((await response.text()) || 'null');
    } catch {
      throw failure(`${family}/network-request-failed`, 'The backend cannot be reached');
    } finally {
      clearTimeout(timer);
    }
    if (!response.ok) throw failure(answer?.reference ?? `${family}/internal`, answer?.message);
    return answer;
  };
