import { readFileSync } from 'node:fs';

/** The drawing of an emoji, whose file is named by its code points. */
export function readSign(sign: string): Buffer {
  const code = Array.from(sign, one => one.codePointAt(0)!.toString(16)).join('-');
  return readFileSync(require.resolve(`@lobehub/fluent-emoji-3d/assets/${code}.webp`));
}
