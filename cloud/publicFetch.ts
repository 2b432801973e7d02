import { lookup } from 'node:dns';
import { get as getOpen, type IncomingMessage } from 'node:http';
import { get as getSecure } from 'node:https';
import { BlockList, isIP, type LookupFunction } from 'node:net';

// Fetches an address that somebody has typed. It must not reach this machine or its network.

const MOST_BYTES = 5 * 1024 * 1024;
const PATIENCE_MS = 15_000;
const MOST_TURNS = 3;

const inner = new BlockList();
for (const range of [
  '0.0.0.0/8',
  '10.0.0.0/8',
  '100.64.0.0/10',
  '127.0.0.0/8',
  '169.254.0.0/16',
  '172.16.0.0/12',
  '192.0.0.0/24',
  '192.0.2.0/24',
  '192.168.0.0/16',
  '198.18.0.0/15',
  '198.51.100.0/24',
  '203.0.113.0/24',
  '224.0.0.0/3',
]) {
  const [net, prefix] = range.split('/');
  inner.addSubnet(net, Number(prefix), 'ipv4');
}
/** What the world reaches in the newer protocol, without the parts that lead back into the older one. */
const world = new BlockList();
world.addSubnet('2000::', 3, 'ipv6');
const detours = new BlockList();
for (const [net, prefix] of [
  ['2001::', 23],
  ['2001:db8::', 32],
  ['2002::', 16],
] as const)
  detours.addSubnet(net, prefix, 'ipv6');

export const isPublicAddress = (address: string) =>
  isIP(address) === 4
    ? !inner.check(address, 'ipv4')
    : isIP(address) === 6 && world.check(address, 'ipv6') && !detours.check(address, 'ipv6');

const refuse = () => new Error('This address is not open to everybody');

/** Checks what is connected to, not what the name meant a moment earlier. */
const lookUpPublic: LookupFunction = (host, options, answer) =>
  lookup(host, { ...options, all: true }, (failure, addresses) => {
    if (failure) return answer(failure, '', 0);
    if (!addresses.length || !addresses.every(({ address }) => isPublicAddress(address)))
      return answer(refuse(), '', 0);
    if (options.all) return answer(null, addresses);
    answer(null, addresses[0].address, addresses[0].family);
  });

const request = (url: URL) =>
  new Promise<IncomingMessage>((resolve, reject) => {
    const host = url.hostname.replace(/^\[|\]$/g, '');
    if (isIP(host) && !isPublicAddress(host)) return reject(refuse());
    const get = url.protocol === 'https:' ? getSecure : getOpen;
    const options = { lookup: lookUpPublic, signal: AbortSignal.timeout(PATIENCE_MS), agent: false } as const;
    get(url, options, resolve).on('error', reject);
  });

async function readText(response: IncomingMessage): Promise<string> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of response) {
    size += part.length;
    if (size > MOST_BYTES) throw new Error('This file is too large');
    parts.push(part);
  }
  return Buffer.concat(parts).toString('utf8');
}

/** The text at a public address, also where it has moved to. */
export async function fetchPublicText(address: string, turns = MOST_TURNS): Promise<string> {
  const url = new URL(address);
  if (!['http:', 'https:'].includes(url.protocol)) throw refuse();
  const response = await request(url);
  const { statusCode = 0, headers } = response;
  if (statusCode === 200) return readText(response);
  response.destroy();
  if (statusCode < 300 || statusCode >= 400 || !headers.location || !turns)
    throw new Error(`The address answered ${statusCode}`);
  return fetchPublicText(new URL(headers.location, url).href, turns - 1);
}
