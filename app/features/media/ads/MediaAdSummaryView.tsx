/*
 * Shows one ad with its media, status, counts, orientation, period and devices, and offers to edit
 * or delete it. The ad in the route gives the first record and the id under which fetch() asks the
 * server for the current one. sections() turns a record into blocks and leaves the wording of
 * status, counts, period and device types to the describe functions. Editing hands the record on
 * to the form in serialized form.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { MediaApi } from '@/api/media';
import type { EventAction } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { deletion } from '@/foundation/texts/delete';
import { textsOf } from '@/foundation/texts/Localization';
import { media as mediaTexts } from '@/foundation/texts/media';
import { type MediaAd, type MediaAdSerialized, MediaAdTargetType } from '@/models/media/MediaAd';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import StatusBadge from '@/ui/parts/StatusBadge';
import MediaCellComponent from '../library/MediaCellComponent';
import { describeCount, describeDevice, describePeriod, describeStatus } from './describeAd';

const texts = textsOf(mediaTexts, deletion);

/**
 * The ad crosses the route serialized, so a reader has to call deserialize() before using it, as
 * begin() does.
 */
interface Params {
  mediaAdSerialized: MediaAdSerialized;
  /** What has just been done with it, if anything. */
  action?: EventAction;
}

const styles = (colors: Palette) => ({
  head: { gap: 16, padding: 24, backgroundColor: colors.secondaryContent },
});

/** One ad: how it stands, and how often it was seen. */
class MediaAdSummaryView extends RecordSummary<MediaAd, ScreenProps<Params>> {
  about() {
    return {
      name: 'MediaAdSummaryView',
      title: texts.media_ad,
      testID: 'media-ad-summary',
      event: 'MEDIA_AD_CHANGED',
      key: 'mediaAd',
    } as const;
  }

  /**
   * Gives null when the route carries no ad, which is why the id is read from it with ?. in
   * fetch().
   */
  protected override begin() {
    return this.props.route.params?.mediaAdSerialized?.deserialize() ?? null;
  }

  fetch({ userId, businessId }: Owner) {
    // Only the id is taken from the route's copy. The counts in that copy are as old as the screen
    // it came from, while views and clicks go on changing on the server.
    return ConnectionManager.getInstance(MediaApi).retrieveMediaAd(userId, businessId, this.begin()?.id ?? null);
  }

  protected override canAct() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  protected override openForm(record: MediaAd) {
    navigate(this.props.navigation, Screens.MEDIA_AD_DETAIL, { mediaAdSerialized: record.getSerialized() });
  }

  /**
   * The id is taken from the record when the action is built, and the owner arrives only when
   * remove is called. The question in ask belongs to the action, so this code does not open a
   * dialog itself.
   */
  protected override actions({ id }: MediaAd) {
    return [
      {
        title: texts.word_delete,
        icon: 'trash-can-outline',
        destructive: true,
        ask: texts.delete_question,
        remove: ({ userId, businessId }: Owner) =>
          ConnectionManager.getInstance(MediaApi).deleteMediaAd(userId, businessId, id),
      },
    ];
  }

  /**
   * Some parts depend on the record. The row for clicks appears when there were clicks or a
   * maximum is set: 0 clicks without a maximum hides it, 0 clicks with a maximum of 100 shows it.
   * Any orientation other than portrait reads as landscape. The devices get a block only when the
   * filter is on and the list is not empty, and their keys join type and id, so equal ids of
   * different types do not clash. A device without a name is shown by its id.
   */
  sections(mediaAd: MediaAd) {
    const { media, mediaTargetType, views, maxViews, clicks, maxClicks, filtered, deviceIds } = mediaAd;
    return [
      {
        side: true,
        body: (
          <View style={this.styles.head}>
            {media && <MediaCellComponent media={media} />}
            <StatusBadge {...describeStatus(mediaAd, this.colors)} />
          </View>
        ),
      },
      {
        body: (
          <Section>
            <FactRow
              label={texts.media_ad_views}
              value={describeCount(views, maxViews)}
              strong
              testID="media-ad-summary-views"
            />
            {(!!clicks || maxClicks !== null) && (
              <FactRow label={texts.media_ad_max_clicks} value={describeCount(clicks, maxClicks)} />
            )}
            <FactRow
              label={texts.media_ad_target_type}
              value={
                mediaTargetType === MediaAdTargetType.PORTRAIT ? texts.media_ad_portrait : texts.media_ad_landscape
              }
            />
            <FactRow label={texts.media_ad_period} value={describePeriod(mediaAd)} />
          </Section>
        ),
      },
      ...(filtered && deviceIds?.length
        ? [
            {
              body: (
                <Section title={texts.media_ad_devices_section_title}>
                  {deviceIds.map(({ id, type, name }) => (
                    <FactRow key={`${type} ${id}`} label={describeDevice(type)} value={name || id} />
                  ))}
                </Section>
              ),
            },
          ]
        : []),
    ];
  }
}

export default withAppearance(MediaAdSummaryView, styles);
