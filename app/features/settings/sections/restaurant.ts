import { tagStations } from '@/foundation/texts/tags/tagStations';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(tagStations);

export const restaurantSection = section(
  'restaurant',
  'settings_restaurant_section',
  'silverware-fork-knife',
  ['professional_mode', 'administrator'],
  option('tags', 'tags_title', 'printer-pos-outline', screen(Screens.TAG_MANAGER), {
    subtitleKey: 'settings_tags_subtitle',
    wordsKey: 'settings_tags_words',
  }),
);
