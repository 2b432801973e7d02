import { once } from 'node:events';
import type { AddressInfo, Server } from 'node:net';

/** Opens a port of this machine; one that is taken is replaced by any free one. Answers which it is. */
export async function listenNear(server: Server, port: number): Promise<number> {
  try {
    server.listen(port, '127.0.0.1');
    await once(server, 'listening');
  } catch (failure) {
    if (!port) throw failure;
    return listenNear(server, 0);
  }
  return (server.address() as AddressInfo).port;
}
