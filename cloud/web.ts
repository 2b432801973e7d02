import { existsSync, readFileSync, statSync } from 'node:fs';
import { extname, join, normalize, sep } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Answer } from './http';
import type { CloudPart } from './server';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
};
const COMPRESSED = new Set(['.css', '.html', '.js', '.json', '.mjs', '.svg', '.ttf', '.wasm']);
/** The browser's SQLite engine needs a page that shares no memory with foreign ones. */
const ISOLATION = {
  'cross-origin-opener-policy': 'same-origin',
  'cross-origin-embedder-policy': 'credentialless',
};
/**
 * Only scripts of this cloud run, and no foreign page shows these in a frame of its own. Pictures, maps and the pages of
 * partners may come from elsewhere: each build has its own addresses for them. Cards are typed on a page of the shop site.
 */
const POLICY = [
  "default-src 'self'",
  "script-src 'self' 'wasm-unsafe-eval'",
  "worker-src 'self' blob:",
  "style-src 'self' 'unsafe-inline'",
  "font-src 'self' data:",
  "img-src 'self' https: data: blob:",
  "media-src 'self' https: data: blob:",
  "connect-src 'self' https: data: blob:",
  "frame-src 'self' https: http://shop.localhost:*",
  "frame-ancestors 'self'",
  "object-src 'none'",
  "base-uri 'none'",
  "form-action 'self'",
].join('; ');
const FOREVER = 'public, max-age=31536000, immutable';

/** Links are mangled on their way: what nobody can read names no file. */
function readPath(path: string) {
  try {
    return decodeURIComponent(path);
  } catch {
    return '/';
  }
}

/** The built web application. Paths that name no file open the application, which finds its own way. */
export function webPart(directory: string): CloudPart {
  const zipped = new Map<string, Buffer>();

  /** The build has packed its files for browsers on this machine; those elsewhere ask for another form. */
  function pack(file: string, accepted: string) {
    if (/\bbr\b/.test(accepted) && existsSync(`${file}.br`))
      return { encoding: 'br', body: readFileSync(`${file}.br`) };
    if (!/\bgzip\b/.test(accepted) || !COMPRESSED.has(extname(file))) return { body: readFileSync(file) };
    const key = `${file} ${statSync(file).mtimeMs}`;
    const body = zipped.get(key) ?? gzipSync(readFileSync(file));
    zipped.set(key, body);
    return { encoding: 'gzip', body };
  }

  return {
    prefix: '/',
    answer({ path, headers }): Answer {
      const wanted = normalize(join(directory, readPath(path)));
      const inside = wanted.startsWith(directory + sep) && existsSync(wanted) && statSync(wanted).isFile();
      if (!inside && extname(path)) return { status: 404, body: Buffer.from('Not found') };
      const file = inside ? wanted : join(directory, 'index.html');
      const type = extname(file);
      const { encoding, body } = pack(file, String(headers['accept-encoding'] ?? ''));
      return {
        headers: {
          ...ISOLATION,
          ...(type === '.html' && { 'content-security-policy': POLICY }),
          'content-type': TYPES[type] ?? 'application/octet-stream',
          'cache-control': type === '.html' ? 'no-cache' : FOREVER,
          ...(encoding && { 'content-encoding': encoding, vary: 'accept-encoding' }),
        },
        body,
      };
    },
  };
}
