/*
 * Lists the ads of the business and leads on to their summaries, to the form for a new one and to
 * the media library. The list base gets its rows from the server through fetch(), and each row
 * reports its press back to the base. It names the same change event and key as the form and the
 * summary, which ties the three screens to the same records.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { MediaApi } from '@/api/media';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { media } from '@/foundation/texts/media';
import type { MediaAd } from '@/models/media/MediaAd';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import IconButton from '@/ui/controls/IconButton';
import { nameOfMedia } from '../library/MediaCellComponent';
import MediaAdCellComponent from './MediaAdCellComponent';

const texts = textsOf(media);

/** What plays on the screens that customers see. */
class MediaAdManagerView extends RecordList<MediaAd> {
  about() {
    return {
      name: 'MediaAdManagerView',
      title: texts.media_ad_manager,
      testID: 'media-ad-manager',
      empty: texts.media_ad_empty_title,
      emptyText: texts.media_ad_empty_text,
      icon: 'image-multiple-outline',
      add: texts.media_ad_add,
      event: 'MEDIA_AD_CHANGED',
      key: 'mediaAd',
      lineFrom: 100,
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(MediaApi).retrieveMediaAds(userId, businessId);
  }

  row(mediaAd: MediaAd) {
    // The name comes from the media file, so an ad showing summer.mp4 gets
    // media-ad-manager-summer. Ads with the same media share a testID, and an ad without media
    // gets the general word for a picture.
    const testID = `media-ad-manager-${nameOfMedia(mediaAd.media)}`;
    return new MediaAdCellComponent({ mediaAd, onPress: this.press, testID });
  }

  /**
   * Null stands for a new ad: the form is opened with empty params and then starts its own draft.
   * An existing ad travels through the route in serialized form and is deserialized by the
   * summary.
   */
  open(mediaAd: MediaAd | null) {
    const { navigation } = this.props;
    if (mediaAd) navigate(navigation, Screens.MEDIA_AD_SUMMARY, { mediaAdSerialized: mediaAd.getSerialized() });
    else navigate(navigation, Screens.MEDIA_AD_DETAIL, {});
  }

  /**
   * Adding needs the same permission that the summary asks for before it lets an ad be changed.
   */
  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }
  protected override hasSearch() {
    return false;
  }

  protected override buttons() {
    return (
      <IconButton
        icon="folder-multiple-image"
        label={texts.media_library_title}
        onPress={() => navigate(this.props.navigation, Screens.MEDIA_MANAGER, {})}
        testID="media-ad-manager-library"
      />
    );
  }
}

export default withAppearance(MediaAdManagerView);
