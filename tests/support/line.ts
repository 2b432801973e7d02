/*
 * Proxies TCP from a free local port to `to`, keeping both sockets of each connection in one set
 * so that a cut destroys them together.
 */
import { type AddressInfo, connect, createServer, type Socket } from 'node:net';

/** The network between devices and a server on this machine: it can break, and be away for a while. */
export async function openLine(to: number) {
  const sockets = new Set<Socket>();
  let isDown = false;
  const server = createServer(near => {
    if (isDown) return near.destroy();
    const far = connect(to, '127.0.0.1');
    near.pipe(far).pipe(near);
    for (const [socket, other] of [
      [near, far],
      [far, near],
    ]) {
      sockets.add(socket);
      // An `error` event with no listener would be thrown and could end the process.
      socket.on('error', () => {});
      socket.on('close', () => {
        sockets.delete(socket);
        // `pipe` doesn't pass on a destroy, so each side takes the other down.
        other.destroy();
      });
    }
  });
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  const cut = () => {
    for (const socket of sockets) socket.destroy();
  };
  return {
    port: (server.address() as AddressInfo).port,
    cut,
    goDown() {
      isDown = true;
      cut();
    },
    comeBack() {
      isDown = false;
    },
    close() {
      server.close();
      // `server.close()` only stops new connections, and finishes once the open ones are gone.
      cut();
    },
  };
}
export type Line = Awaited<ReturnType<typeof openLine>>;
