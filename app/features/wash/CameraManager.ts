import { md5 } from 'js-md5';
import type { Upload } from '@/api/core/forms';
import { fromUtf8, join, toBase64, toUtf8 } from '@/features/printing/escpos/bytes';
import { within } from '@/foundation/attempts';
import { newUuid } from '@/foundation/uuid';
import type { Camera } from '@/models/workstations/Camera';
import { sockets } from '@/platform/sockets';

const PICTURE_MS = 10_000;
const END_OF_HEAD = [13, 10, 13, 10];

interface Answer {
  status: number;
  headers: Map<string, string>;
  body: Uint8Array;
}

/** Asks in the plainest form of HTTP, in which the answer ends with the connection. Pages may not fetch from cameras. */
async function ask({ ip, port }: Camera, path: string, authorization?: string): Promise<Answer> {
  const socket = await sockets.connect(ip ?? '', port ?? 80);
  try {
    const chunks: Uint8Array[] = [];
    const end = new Promise<void>((resolve, reject) => {
      socket.on('data', bytes => chunks.push(bytes));
      socket.on('close', resolve);
      socket.on('error', reject);
    });
    const lines = [`GET ${path} HTTP/1.0`, `Host: ${ip}:${port}`, authorization && `Authorization: ${authorization}`];
    const request = `${lines.filter(Boolean).join('\r\n')}\r\n\r\n`;
    await Promise.all([socket.write(toUtf8(request)), end]);
    const bytes = join(chunks);
    const headEnd = bytes.findIndex((_, at) => END_OF_HEAD.every((byte, more) => bytes[at + more] === byte));
    const [head, ...more] = fromUtf8(bytes.slice(0, headEnd)).split('\r\n');
    const headers = new Map(more.map(line => [line.split(':')[0].toLowerCase(), line.replace(/^[^:]*:\s*/, '')]));
    const body = bytes.slice(headEnd + END_OF_HEAD.length);
    return { status: Number(head.split(' ')[1]), headers, body };
  } finally {
    socket.destroy();
  }
}

/** Proves that the password is known, without sending it. */
function proveLogin({ username, password }: Camera, challenge: string, path: string) {
  if (!/^digest\s/i.test(challenge))
    throw new Error('The camera asks for the password in a way that others could read');
  const { realm, nonce, opaque, qop } = Object.fromEntries(
    [...challenge.matchAll(/(\w+)=(?:"([^"]*)"|([^\s,]*))/g)].map(([, name, quoted, plain]) => [name, quoted ?? plain]),
  );
  const hash = (...parts: (string | null)[]) => md5(parts.map(part => part ?? '').join(':'));
  const [own, call] = [hash(username, realm, password), hash('GET', path)];
  const cnonce = newUuid();
  const isGuarded = /\bauth\b/.test(qop ?? '');
  const response = isGuarded ? hash(own, nonce, '00000001', cnonce, 'auth', call) : hash(own, nonce, call);
  const fields = { username: username ?? '', realm, nonce, uri: path, response, ...(opaque ? { opaque } : {}) };
  const quoted = Object.entries(fields).map(([name, value]) => `${name}="${value}"`);
  return `Digest ${[...quoted, ...(isGuarded ? [`qop=auth, nc=00000001, cnonce="${cnonce}"`] : [])].join(', ')}`;
}

/** Takes pictures with the IP cameras of the business. */
export class CameraManager {
  private static instance: CameraManager | null = null;
  static getInstance() {
    return (CameraManager.instance ??= new CameraManager());
  }

  /** What stands before the camera now. */
  captureSnapshot = (camera: Camera): Promise<Upload> =>
    within('CameraManager/captureSnapshot', PICTURE_MS, async () => {
      const path = `/ISAPI/Streaming/channels/${camera.channel}/picture`; // assumed
      let answer = await ask(camera, path);
      const challenge = answer.headers.get('www-authenticate');
      if (answer.status === 401 && challenge) answer = await ask(camera, path, proveLogin(camera, challenge, path));
      if (answer.status !== 200) throw new Error(`The camera has answered ${answer.status}`);
      const type = answer.headers.get('content-type') ?? 'image/jpeg';
      return { uri: `data:${type};base64,${toBase64(answer.body)}`, type, name: 'snapshot' };
    });
}
