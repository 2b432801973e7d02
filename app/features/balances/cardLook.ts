import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import type { CardLook } from '@/ui/parts/CardFace';

/** Of a shop that has not chosen colours for its cards. */
export const USUAL_LOOK: CardLook = { background: '#0f4c5c', title: '#ffd27a', content: '#ffffff' };

/** The colours of the shop's cards. No page waits for them: without an answer they are the usual ones. */
export async function readCardLook({ businessId }: Owner): Promise<CardLook> {
  if (!businessId) return USUAL_LOOK;
  try {
    const appearance = await ConnectionManager.getInstance(BalancesApi).retrievePlatformCardAppearance(businessId);
    return {
      background: appearance.backgroundColor || USUAL_LOOK.background,
      title: appearance.titleColor || USUAL_LOOK.title,
      content: appearance.contentColor || USUAL_LOOK.content,
    };
  } catch (failure) {
    error('cardLook/readCardLook', failure);
    return USUAL_LOOK;
  }
}
