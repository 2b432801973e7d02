import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { contrastingColor } from '@/foundation/format/colors';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import type { PlatformCardAppearance } from '@/models/loyalty/PlatformCardAppearance';
import type { CardLook } from '@/ui/parts/CardFace';

/** Of a shop that has not chosen colours for its cards. */
export const USUAL_LOOK: CardLook = { background: '#0f4c5c', title: '#ffd27a', content: '#ffffff' };

/** What was left out can be read on the ground that was chosen. */
export function lookOf(appearance: PlatformCardAppearance): CardLook {
  const { backgroundColor, titleColor, contentColor, logoUrl, stripUrl } = appearance;
  if (!backgroundColor) return { ...USUAL_LOOK, logoUrl, stripUrl };
  const ink = contrastingColor(backgroundColor);
  return { background: backgroundColor, title: titleColor || ink, content: contentColor || ink, logoUrl, stripUrl };
}

/** The colours of the shop's cards. No page waits for them: without an answer they are the usual ones. */
export async function readCardLook({ businessId }: Owner): Promise<CardLook> {
  if (!businessId) return USUAL_LOOK;
  try {
    return lookOf(await ConnectionManager.getInstance(BalancesApi).retrievePlatformCardAppearance(businessId));
  } catch (failure) {
    error('cardLook/readCardLook', failure);
    return USUAL_LOOK;
  }
}
