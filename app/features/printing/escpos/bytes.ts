/**
 * Makes, joins and converts the byte buffers that documents consist of, using strings with one
 * character per byte as the step between bytes and base64 or UTF-8.
 */
export type Bytes = Uint8Array<ArrayBuffer>;

export const bytes = (...values: number[]): Bytes => new Uint8Array(values);

export const join = (buffers: readonly Uint8Array[]): Bytes => {
  const joined = new Uint8Array(buffers.reduce((length, buffer) => length + buffer.length, 0));
  let at = 0;
  for (const buffer of buffers) {
    joined.set(buffer, at);
    at += buffer.length;
  }
  return joined;
};

/**
 * The slices are spread into call arguments, whose number engines limit.
 */
const SLICE = 8192;
/** One character for each byte. */
const toBinary = (buffer: Uint8Array) => {
  let text = '';
  for (let at = 0; at < buffer.length; at += SLICE) text += String.fromCharCode(...buffer.subarray(at, at + SLICE));
  return text;
};
const fromBinary = (text: string): Bytes => Uint8Array.from(text, sign => sign.charCodeAt(0));

export const toBase64 = (buffer: Uint8Array) => btoa(toBinary(buffer));
export const fromBase64 = (text: string) => fromBinary(atob(text));

export const toHex = (buffer: Uint8Array) => Array.from(buffer, byte => byte.toString(16).padStart(2, '0')).join('');

export const toUtf8 = (text: string): Bytes => {
  // `encodeURIComponent` throws on half a surrogate pair, so such halves are replaced first; whole
  // pairs are untouched.
  const escaped = encodeURIComponent(text.replace(/\p{Surrogate}/gu, '\ufffd'));
  return fromBinary(escaped.replace(/%(..)/g, (_, hex) => String.fromCharCode(Number.parseInt(hex, 16))));
};
export const fromUtf8 = (buffer: Uint8Array) => new TextDecoder().decode(buffer);
