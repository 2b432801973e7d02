import { presence } from '@/foundation/texts/presences/presence';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(presence);

export const ecommerceOnlineOrderingSection = section(
  'ecommerce_online_ordering',
  'settings_ecommerce_online_ordering',
  'cart-outline',
  ['professional_mode'],
  option('presence', 'presence_title', 'web', screen(Screens.PRESENCE_MANAGE), {
    subtitleKey: 'presence_subtitle',
    wordsKey: 'presence_words',
    conditions: ['administrator'],
    notShared: true,
    inside: () => ['presence_catalog_enabled', 'presence_buttons', 'presence_social'],
  }),
);
