/*
 * Fetches a still picture from an IP camera over a raw socket and hands it on as a data URI ready
 * for upload. `captureSnapshot` asks once without credentials; if the camera answers with a
 * challenge, `prove` supplies the authorization and the same path is asked again on a new
 * connection.
 */
import type { Upload } from '@/api/core/forms';
import { fromUtf8, join, toBase64, toUtf8 } from '@/features/printing/escpos/bytes';
import { within } from '@/foundation/attempts';
import { type Camera, picturePath } from '@/models/workstations/Camera';
import { sockets } from '@/platform/sockets';

/**
 * One limit for the whole capture: both requests and the proof between them.
 */
const PICTURE_MS = 10_000;
/**
 * CR LF CR LF, the blank line that parts the headers from the body.
 */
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
    // The listeners are attached before the request is written, so no early part of the answer is
    // missed.
    const end = new Promise<void>((resolve, reject) => {
      socket.on('data', bytes => chunks.push(bytes));
      socket.on('close', resolve);
      socket.on('error', reject);
    });
    // Without an authorization the third entry is undefined, and `filter(Boolean)` drops it; an
    // empty line there would end the headers.
    const lines = [`GET ${path} HTTP/1.0`, `Host: ${ip}:${port}`, authorization && `Authorization: ${authorization}`];
    const request = `${lines.filter(Boolean).join('\r\n')}\r\n\r\n`;
    await Promise.all([socket.write(toUtf8(request)), end]);
    const bytes = join(chunks);
    // The search runs on bytes and only the head is decoded, because the body is a picture and
    // would not survive as UTF-8 text.
    const headEnd = bytes.findIndex((_, at) => END_OF_HEAD.every((byte, more) => bytes[at + more] === byte));
    const [head, ...more] = fromUtf8(bytes.slice(0, headEnd)).split('\r\n');
    // Names are lowered for the lookups below, and only the text up to the first colon is cut off,
    // so a value may contain colons itself: `Content-Type: image/jpeg` becomes `content-type` with
    // `image/jpeg`.
    const headers = new Map(more.map(line => [line.split(':')[0].toLowerCase(), line.replace(/^[^:]*:\s*/, '')]));
    const body = bytes.slice(headEnd + END_OF_HEAD.length);
    return { status: Number(head.split(' ')[1]), headers, body };
  } finally {
    socket.destroy();
  }
}

/** What answers the camera's question for the password. No device knows the password itself. */
type Prove = (camera: Camera, challenge: string) => Promise<string>;

/** Takes pictures with the IP cameras of the business. */
export class CameraManager {
  private static instance: CameraManager | null = null;
  static getInstance() {
    return (CameraManager.instance ??= new CameraManager());
  }

  /** What stands before the camera now. */
  captureSnapshot = (camera: Camera, prove: Prove): Promise<Upload> =>
    within('CameraManager/captureSnapshot', PICTURE_MS, async () => {
      const path = picturePath(camera);
      let answer = await ask(camera, path);
      const challenge = answer.headers.get('www-authenticate');
      // There is one second try and no more: a proof that is refused ends as an error at the next
      // line.
      if (answer.status === 401 && challenge) answer = await ask(camera, path, await prove(camera, challenge));
      if (answer.status !== 200) throw new Error(`The camera has answered ${answer.status}`);
      const type = answer.headers.get('content-type') ?? 'image/jpeg';
      return { uri: `data:${type};base64,${toBase64(answer.body)}`, type, name: 'snapshot' };
    });
}
