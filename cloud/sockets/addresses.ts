import { lookup } from 'node:dns/promises';
import { BlockList } from 'node:net';

const reachable = new BlockList();
reachable.addSubnet('127.0.0.0', 8);
reachable.addSubnet('10.0.0.0', 8);
reachable.addSubnet('172.16.0.0', 12);
reachable.addSubnet('192.168.0.0', 16);
reachable.addAddress('::1', 'ipv6');
reachable.addSubnet('fc00::', 7, 'ipv6');

/** The address behind a name, if it is on this machine or its own network: pages must not reach the internet. */
export async function privateAddress(host: string): Promise<string> {
  const { address, family } = await lookup(host);
  if (!reachable.check(address, family === 6 ? 'ipv6' : 'ipv4'))
    throw new Error('Only addresses of the local network can be reached');
  return address;
}
