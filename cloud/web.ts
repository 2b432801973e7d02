import { existsSync, readFileSync, statSync } from 'node:fs';
import { extname, join, normalize, sep } from 'node:path';
import { brotliCompressSync, constants, gzipSync } from 'node:zlib';
import type { Answer } from './http';
import type { CloudPart } from './server';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
};
const COMPRESSED = new Set(['.css', '.html', '.js', '.json', '.svg', '.ttf', '.wasm']);
/** The browser's SQLite engine needs a page that shares no memory with foreign ones. */
const ISOLATION = {
  'cross-origin-opener-policy': 'same-origin',
  'cross-origin-embedder-policy': 'credentialless',
};
const FOREVER = 'public, max-age=31536000, immutable';

/** The built web application. Paths that name no file open the application, which finds its own way. */
export function webPart(directory: string): CloudPart {
  const packed = new Map<string, Buffer>();

  function compress(file: string, encoding: 'br' | 'gzip') {
    const key = `${encoding} ${file} ${statSync(file).mtimeMs}`;
    const known = packed.get(key);
    if (known) return known;
    const raw = readFileSync(file);
    const level = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } };
    const small = encoding === 'br' ? brotliCompressSync(raw, level) : gzipSync(raw);
    packed.set(key, small);
    return small;
  }

  return {
    prefix: '/',
    answer({ path, headers }): Answer {
      const wanted = normalize(join(directory, decodeURIComponent(path)));
      const inside = wanted.startsWith(directory + sep) && existsSync(wanted) && statSync(wanted).isFile();
      if (!inside && extname(path)) return { status: 404, body: Buffer.from('Not found') };
      const file = inside ? wanted : join(directory, 'index.html');
      const type = extname(file);
      const accepted = String(headers['accept-encoding'] ?? '');
      const encoding = /\bbr\b/.test(accepted) ? 'br' : /\bgzip\b/.test(accepted) ? 'gzip' : null;
      const pack = encoding && COMPRESSED.has(type);
      return {
        headers: {
          ...ISOLATION,
          'content-type': TYPES[type] ?? 'application/octet-stream',
          'cache-control': type === '.html' ? 'no-cache' : FOREVER,
          ...(pack ? { 'content-encoding': encoding, vary: 'accept-encoding' } : {}),
        },
        body: pack ? compress(file, encoding) : readFileSync(file),
      };
    },
  };
}
