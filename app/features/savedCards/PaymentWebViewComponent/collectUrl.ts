import { withoutNumbers } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { shopSite } from '@/foundation/shopSite';

export type CollectMode = 'card' | 'bank';

export interface CollectRequest {
  godaddyMid?: string;
  isDefault?: boolean;
  sourceBusinessId?: number | null;
  customerId?: number | null;
  merchantName?: string;
  merchantWebsite?: string;
  merchantPhone?: string;
  collectZip?: boolean;
  /** Only the code of a card that is stored already. */
  codeOnly?: boolean;
}

/** How the page looks, so that it seems to be a part of the screen. */
interface CollectLook {
  language: string;
  theme: string;
  colors: Palette;
}

const written = (value: unknown) => encodeURIComponent(String(value));

export function buildCollectUrl(token: string, mode: CollectMode, request: CollectRequest, look: CollectLook): string {
  const { primaryBackground, primaryContent, primaryText, placeholderText } = look.colors;
  const merchantName = withoutNumbers(request.merchantName);
  const pairs: [name: string, value: unknown, isSent?: unknown][] = [
    ['token', token],
    ['mid', request.godaddyMid ?? ''],
    ['lang', look.language],
    ['mode', mode],
    ['theme', look.theme],
    ['default', request.isDefault === true],
    ['businessId', request.sourceBusinessId, request.sourceBusinessId],
    ['customerId', request.customerId, request.customerId],
    ['merchantName', merchantName, merchantName],
    ['merchantWebsite', request.merchantWebsite, request.merchantWebsite],
    ['merchantPhone', request.merchantPhone, request.merchantPhone],
    ['zip', true, request.collectZip],
    ['only', 'code', request.codeOnly],
    ['ground', look.colors.secondaryContent.replace('#', '')],
    ...Object.entries({
      bg: primaryBackground,
      input: primaryContent,
      text: primaryText,
      placeholder: placeholderText,
    }).map(([name, color]): [string, string] => [name, color.replace('#', '')]),
  ];
  const sent = pairs.filter(pair => pair.length < 3 || pair[2]);
  return `${shopSite()}/embed/collect?${sent.map(([name, value]) => `${name}=${written(value)}`).join('&')}`;
}

/** The token opens the page in the person's name: no log shows it. */
export const withoutToken = (text: string) => text.replace(/([?&]token=)[^&\s]*/g, '$1****');
