import type { HostedFailure } from '../contract';
import { decode, encode } from '../values';

export const failure = (code: string, message = code): HostedFailure => Object.assign(new Error(message), { code });

export type Post = (path: string, body: unknown, token?: string | null) => Promise<any>;

/** Asks the cloud at this address; every refusal and every lost connection rejects with its code. */
export const poster =
  (address: string): Post =>
  async (path, body, token) => {
    const family = path.split('/')[0];
    const headers = { 'content-type': 'application/json', ...(token && { authorization: `Bearer ${token}` }) };
    let response: Response;
    let answer: any;
    try {
      response = await fetch(`${address}/backend/${path}`, { method: 'POST', headers, body: encode(body ?? {}) });
      answer = decode((await response.text()) || 'null');
    } catch {
      throw failure(`${family}/network-request-failed`, 'The backend cannot be reached');
    }
    if (!response.ok) throw failure(answer?.reference ?? `${family}/internal`, answer?.message);
    return answer;
  };
