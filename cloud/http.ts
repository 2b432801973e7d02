import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http';
import { pipeline, Readable } from 'node:stream';

/** One request, read whole and within bounds before any handler sees it. */
export interface Exchange {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** Sent by a program on this very machine, and not handed on by one that serves the world. */
  isFromHere: boolean;
  /** Where it comes from, as far as anybody can tell. */
  address: string;
  /** The way to this cloud for whoever reads the messages of its machine. */
  home: string;
  body: Buffer;
  /** The body as a JSON object; refuses anything else. */
  json(): Record<string, any>;
}

export interface Answer {
  status?: number;
  headers?: Record<string, string>;
  /** A buffer or a stream is sent as it is, anything else as JSON. */
  body?: unknown;
}

/** What the caller did wrong or may not do, in the form that every client understands. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly reference: string,
    message: string,
    readonly details?: unknown,
  ) {
    super(message);
  }
}

const MIB = 1024 * 1024;
const MAX_BODY_BYTES = 25 * MIB;
/** Room for a film of 50 MiB and for what stands around it. */
const MAX_FORM_BYTES = 51 * MIB;

async function readBody(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  const most = request.headers['content-type']?.startsWith('multipart/') ? MAX_FORM_BYTES : MAX_BODY_BYTES;
  for await (const chunk of request) {
    size += chunk.length;
    if (size > most) throw new Refusal(413, 'request/too_large', 'The request is too large');
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
}

function parseObject(body: Buffer): Record<string, any> {
  if (!body.length) return {};
  try {
    const value = JSON.parse(body.toString('utf8'));
    if (value && typeof value === 'object' && !Array.isArray(value)) return value;
  } catch {}
  throw new Refusal(400, 'request/invalid_json', 'The body is not a JSON object');
}

const LOCAL = /^(::ffff:)?127\.|^::1$/;
/** What programs add that hand on the requests of others. */
const HANDED_ON = ['x-forwarded-for', 'forwarded', 'x-real-ip', 'via'];

/** Only a neighbour on this machine can say for whom it asks. */
export function originOf({ socket, headers }: IncomingMessage) {
  const address = socket.remoteAddress ?? '';
  const isNeighbour = LOCAL.test(address) || address === socket.localAddress;
  const said = isNeighbour ? HANDED_ON.flatMap(name => headers[name] ?? []) : [];
  const asker = said[0]?.split(',').at(-1)?.trim();
  return { isFromHere: isNeighbour && !said.length, address: asker || address };
}

export async function readExchange(request: IncomingMessage): Promise<Exchange> {
  const url = new URL(`http://cloud${request.url}`);
  const body = await readBody(request);
  return {
    method: request.method ?? 'GET',
    path: url.pathname,
    query: url.searchParams,
    headers: request.headers,
    ...originOf(request),
    // Whoever asks chooses the name, but no port: other programs have those.
    home: `http://${request.headers.host?.replace(/:\d+$/, '')}:${request.socket.localPort}`,
    body,
    json: () => parseObject(body),
  };
}

export function send(response: ServerResponse, { status = 200, headers = {}, body }: Answer) {
  const raw = Buffer.isBuffer(body) || body instanceof Readable;
  const payload = raw ? body : body === undefined ? '' : JSON.stringify(body);
  response.writeHead(status, {
    ...(raw ? {} : { 'content-type': 'application/json; charset=utf-8' }),
    'cache-control': 'no-store',
    date: new Date().toUTCString(),
    'x-content-type-options': 'nosniff',
    ...headers,
  });
  // Whoever closes a film before its end has seen enough.
  if (payload instanceof Readable) pipeline(payload, response, () => {});
  else response.end(payload);
}

export const isDiskFull = (failure: unknown) =>
  ['SQLITE_FULL', 'ENOSPC'].includes(String((failure as NodeJS.ErrnoException | null)?.code));

export function sendFailure(response: ServerResponse, failure: unknown) {
  if (failure instanceof Refusal) {
    const { status, reference, message, details } = failure;
    return send(response, { status, body: { reference, message, details } });
  }
  // Tills take it for no answer, and go on as without a network.
  if (isDiskFull(failure))
    return send(response, {
      status: 507,
      body: { reference: 'server/full', message: 'The disk of the cloud is full' },
    });
  console.error('cloud:', failure);
  // Whoever stumbles over a value was sent something that no client sends.
  if (failure instanceof Error && ['TypeError', 'RangeError', 'URIError'].includes(failure.name))
    return send(response, { status: 400, body: { reference: 'request/invalid', message: 'This makes no sense here' } });
  send(response, { status: 500, body: { reference: 'server/failure', message: 'The local cloud failed' } });
}
