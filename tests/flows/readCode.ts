import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Locator } from 'playwright-core';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';

const engine = readFileSync(createRequire(__filename).resolve('zxing-wasm/reader/zxing_reader.wasm'));
prepareZXingModule({ overrides: { wasmBinary: engine.buffer as ArrayBuffer } });

/** What a camera reads in this part of the screen; the application's own camera uses the same engine. */
export async function readCode(picture: Locator): Promise<string> {
  const [found] = await readBarcodes(new Uint8Array(await picture.screenshot()), { formats: ['QRCode'] });
  if (!found) throw new Error('No camera can read this code.');
  return found.text;
}
