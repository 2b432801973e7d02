/** What the partner bank hands a business, so that its account there and Tandrel know each other. */
export interface PartnerLink {
  v: '1';
  partner: 'tandrel';
  code: string;
  /** Where the bank answers. */
  api: string;
}

/** Nothing but a whole link of the form and version that the bank issues gets through. */
function check({ v, partner, code, api }: Record<string, unknown>): PartnerLink | null {
  const isKnown = (v === 1 || v === '1') && partner === 'tandrel';
  if (!isKnown || typeof code !== 'string' || typeof api !== 'string') return null;
  return code.trim() && /^https?:\/\/\S+$/.test(api) ? { v: '1', partner, code: code.trim(), api } : null;
}

/** Whether the address is meant to be such a link, whole or not. */
export const isWowDeepLink = (link: string) => /^tandrel:\/\/link-wow(\?|$)/.test(link);

/** The link as an address that opens the application. */
export function parseWowDeepLink(link: string): PartnerLink | null {
  if (!isWowDeepLink(link)) return null;
  const pairs = (link.split('?')[1] ?? '').split('&').filter(Boolean);
  try {
    // Not as web forms write them: a plus stays a plus.
    const read = (pair: string) => /^([^=]*)=?(.*)$/s.exec(pair)!.slice(1).map(decodeURIComponent);
    return check(Object.fromEntries(pairs.map(read)));
  } catch {
    return null;
  }
}

/** The link as a QR code holds it. */
export function parseWowQr(text: string): PartnerLink | null {
  try {
    return check(JSON.parse(text) ?? {});
  } catch {
    return null;
  }
}
