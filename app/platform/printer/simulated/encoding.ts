/**
 * Converts bytes to Base64 and hex pairs to bytes; an odd last digit is dropped.
 */
export const toBase64 = (data: Uint8Array) => btoa(Array.from(data, byte => String.fromCharCode(byte)).join(''));
export const fromHex = (hex: string) => Uint8Array.from(hex.match(/../g) ?? [], byte => Number.parseInt(byte, 16));
