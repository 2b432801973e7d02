import { existsSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

// The drawings of emojis, whose files are named by their code points.

const FOLDER = dirname(require.resolve('@lobehub/fluent-emoji-3d/assets/2615.webp'));

const codeOf = (sign: string) => Array.from(sign, one => one.codePointAt(0)!.toString(16)).join('-');

export const readSign = (sign: string): Buffer => readFileSync(join(FOLDER, `${codeOf(sign)}.webp`));

/** Where whoever may see it finds the drawing of a sign: among the files, under a name of its own. */
export const signAddress = (sign: string) => `/v1/resource/sign-${codeOf(sign)}`;

/** The drawing by that name; null where it names none. */
export function readNamedSign(name: string): Buffer | null {
  const [, code] = /^sign-([0-9a-f]+(?:-[0-9a-f]+)*)$/.exec(name) ?? [];
  const file = code && join(FOLDER, `${code}.webp`);
  return file && existsSync(file) ? readFileSync(file) : null;
}
