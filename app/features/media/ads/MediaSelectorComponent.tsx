/*
 * Offers the media of the business in a sheet, from which the ad form takes the one to show. The
 * picker base loads the entries through fetch() and draws them with row(), using the same tile as
 * the library. Whoever mounts it must pass navigation, because adding leads to another screen.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { MediaApi } from '@/api/media';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { media as mediaTexts } from '@/foundation/texts/media';
import type { Media } from '@/models/media/Media';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import MediaCellComponent, { nameOfMedia } from '../library/MediaCellComponent';

const texts = textsOf(mediaTexts);

/** Chooses what an ad shows. */
class MediaSelectorComponent extends PickerSheet<Media, { navigation: ScreenProps['navigation'] }> {
  about() {
    return {
      name: 'MediaSelectorComponent',
      title: texts.media_ad_media,
      empty: texts.media_library_empty_title,
      icon: 'folder-multiple-image',
      testID: 'media-selector',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(MediaApi).retrieveMedias(userId, businessId);
  }

  words = nameOfMedia;

  /**
   * The spread brings the selected mark and the press handler of the sheet into the tile. Here the
   * tile has to bring its own margins, hence spaced.
   */
  row(media: Media, choice: { selected: boolean; onPress: () => void }) {
    return new MediaCellComponent({ media, spaced: true, ...choice, testID: `media-selector-${nameOfMedia(media)}` });
  }

  /**
   * Nothing is uploaded from the sheet; new media are added in the library screen.
   */
  override add() {
    navigate(this.props.navigation, Screens.MEDIA_MANAGER, {});
  }
}

export default withAppearance(MediaSelectorComponent);
