/*
 * Gives each network its icon and its title for lists.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { presence } from '@/foundation/texts/presences/presence';
import type { SocialNetwork } from '@/models/presence/publicLinks';

const texts = textsOf(presence);

/** How each network looks in a list. */
export const networkIcons: Record<SocialNetwork, string> = {
  facebook: 'facebook',
  instagram: 'instagram',
  twitter: 'twitter',
  tiktok: 'music-note',
  youtube: 'youtube',
  whatsapp: 'whatsapp',
};

/**
 * Only twitter has a text key that differs from its name: it reads `presence_social_x`, while
 * tiktok reads `presence_social_tiktok`.
 */
export const networkTitle = (network: SocialNetwork) =>
  texts[`presence_social_${network === 'twitter' ? 'x' : network}`];
