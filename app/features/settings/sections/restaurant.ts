/*
 * Offers the floor plan and the tags to an administrator in `professional_mode`; both conditions
 * stand on the section and bind the two rows alike.
 */
import { table } from '@/foundation/texts/table';
import { tagStations } from '@/foundation/texts/tags/tagStations';
import { Screens } from '@/shell/navigation/Screens';
import { optionsWith, screen, section } from '../setting';

const option = optionsWith(table, tagStations);

export const restaurantSection = section(
  'restaurant',
  'settings_restaurant_section',
  'silverware-fork-knife',
  ['professional_mode', 'administrator'],
  option('floor_plan', 'table_settings', 'table-furniture', screen(Screens.TABLE_SETTINGS), {
    subtitleKey: 'table_settings_subtitle',
    // Tables and rooms are set on one page, so both titles lead to the floor plan row.
    inside: () => ['table_settings_on', 'table_settings_rooms'],
  }),
  option('tags', 'tags_title', 'printer-pos-outline', screen(Screens.TAG_MANAGER), {
    subtitleKey: 'settings_tags_subtitle',
    wordsKey: 'settings_tags_words',
  }),
);
