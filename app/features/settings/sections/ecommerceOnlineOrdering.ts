/*
 * Holds the rows for the online presence and for delivery providers. Both ask for `administrator`
 * on top of the section's `professional_mode`, and both are `notShared`, so a shared device hides
 * them even from an administrator.
 */
import { deliveryProviders } from '@/foundation/texts/deliveryProviders';
import { presence } from '@/foundation/texts/presences/presence';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(deliveryProviders, presence);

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
    // Lets a search for the online catalogue, the buttons or the social links end at the presence
    // row.
    inside: () => ['presence_catalog_enabled', 'presence_buttons', 'presence_social'],
  }),
  option('delivery_providers', 'external_provider_title', 'moped-outline', screen(Screens.EXTERNAL_PROVIDER_MANAGER), {
    subtitleKey: 'external_provider_subtitle',
    wordsKey: 'external_provider_words',
    notShared: true,
    conditions: ['administrator'],
  }),
);
