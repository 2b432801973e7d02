/*
 * Edits one ad as a draft and stores it on the server. The draft starts from the ad serialized in
 * the route, or from a fresh landscape one when the route brings none, and the fields and the two
 * picker sheets write their changes into it. The pickers sit at the end of the form and are opened
 * through refs by the press handlers. Saving creates or updates depending on whether the ad is
 * new, and leaving leads to the summary, or to the list after a deletion.
 */
import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { MediaApi } from '@/api/media';
import { EventAction } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { media as mediaTexts } from '@/foundation/texts/media';
import { MediaAd, type MediaAdSerialized, MediaAdTargetType } from '@/models/media/MediaAd';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import DateField from '@/ui/controls/DateField';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import MediaCellComponent from '../library/MediaCellComponent';
import AdDevicePicker, { asChoices } from './AdDevicePicker';
import MediaSelectorComponent from './MediaSelectorComponent';

const texts = textsOf(mediaTexts);

const styles = (_: Palette) => ({ media: { margin: 24, marginBottom: 8 } });

/** An ad, new or saved: what it shows, on which screens, and for how long. */
class MediaAdDetailView extends RecordForm<MediaAd, ScreenProps<{ mediaAdSerialized?: MediaAdSerialized }>> {
  /**
   * Both refs are null until fields() has mounted the sheets, so the handlers reach them with ?.
   * and a press before that does nothing.
   */
  private medias = React.createRef<InstanceType<typeof MediaSelectorComponent>>();
  private devices = React.createRef<InstanceType<typeof AdDevicePicker>>();

  about() {
    return {
      name: 'MediaAdDetailView',
      title: this.isNew ? texts.media_ad_add : texts.media_ad_edit,
      testID: 'media-ad-detail',
      event: 'MEDIA_AD_CHANGED',
      key: 'mediaAd',
    } as const;
  }

  /**
   * A route without params counts as one without an ad. The preset orientation means a new ad
   * already passes the target type check below, so the media is the one thing it still lacks
   * there.
   */
  begin() {
    const { mediaAdSerialized } = this.props.route.params ?? {};
    return mediaAdSerialized?.deserialize() ?? new MediaAd().copyWith({ mediaTargetType: MediaAdTargetType.LANDSCAPE });
  }

  /**
   * Returns the first problem found, or null when there is none, so a draft with neither media nor
   * target type is told about the media first. The period is compared only when both ends are set:
   * from 10 May until 9 May is refused, equal values pass, and a missing start or end leaves that
   * side open.
   */
  protected override problem({ mediaId, mediaTargetType, startAt, endAt }: MediaAd) {
    if (!mediaId) return texts.media_ad_media_required;
    if (!mediaTargetType) return texts.media_ad_target_type_text;
    return startAt && endAt && endAt < startAt ? texts.media_ad_ends_early : null;
  }

  save({ userId, businessId }: Owner, draft: MediaAd) {
    const client = ConnectionManager.getInstance(MediaApi);
    // The switch decides what is sent, not the list. With it off, deviceIds goes out as null even
    // if devices were picked earlier; with it on and nothing picked, an empty list goes out. The
    // sheet's choice therefore survives switching off and on again while the form is open.
    const record = draft.copyWith({ deviceIds: draft.filtered ? (draft.deviceIds ?? []) : null });
    return this.isNew
      ? client.createMediaAd(userId, businessId, record)
      : client.updateMediaAd(userId, businessId, record.id, record);
  }

  protected override remove({ userId, businessId }: Owner, { id }: MediaAd) {
    return ConnectionManager.getInstance(MediaApi).deleteMediaAd(userId, businessId, id);
  }

  /**
   * A deleted ad has no summary left to show, so that case goes back to the list. Otherwise the
   * summary receives the stored record together with the action that led there.
   */
  protected override leave(record: MediaAd, action: EventAction) {
    const { navigation } = this.props;
    if (action === EventAction.DELETE) navigate(navigation, Screens.MEDIA_AD_MANAGER, {});
    else leaveFor(navigation, Screens.MEDIA_AD_SUMMARY, { mediaAdSerialized: record.getSerialized(), action });
  }

  // What people do -------------------------------------------------------------------------------------------------------

  handleOnPressMedia = () => {
    // The current media is handed over as a list of one so that the sheet can mark it. Of the
    // answer only the first entry is used, and media and mediaId must change together: the tile is
    // drawn from media, while problem() looks at mediaId.
    const { media } = this.state.draft;
    this.medias.current?.present(media ? [media] : [], ([chosen]) =>
      this.change({ media: chosen, mediaId: chosen.id }),
    );
  };

  /**
   * The sheet works with choices that wrap a device, so the draft's devices are wrapped on the way
   * in and unwrapped on the way out. Despite its name, deviceIds holds whole devices, and
   * renderDevices() reads their names from it.
   */
  handleOnPressDevices = () =>
    this.devices.current?.present(asChoices(this.state.draft.deviceIds), chosen =>
      this.change({ deviceIds: chosen.map(({ device }) => device) }),
    );

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderMedia() {
    // With media the tile itself is the button for choosing another; without it a plain row takes
    // its place. Both share one handler and one testID.
    const { media } = this.state.draft;
    if (media)
      return (
        <View style={this.styles.media}>
          <MediaCellComponent media={media} onPress={this.handleOnPressMedia} testID="media-ad-detail-media" />
        </View>
      );
    return (
      <Section>
        <OptionRowComponent
          title={texts.media_ad_media_choose}
          icon="image-plus"
          onPress={this.handleOnPressMedia}
          testID="media-ad-detail-media"
        />
      </Section>
    );
  }

  /**
   * Hiding the row does not empty deviceIds; save() settles that. Two devices called Bar and Door
   * read "Bar, Door", and no devices gives the text for none.
   */
  private renderDevices() {
    const { filtered, deviceIds } = this.state.draft;
    const names = (deviceIds ?? []).map(({ name }) => name).join(', ');
    return (
      <Section>
        <SwitchRowComponent {...this.bindSwitch('filtered')} title={texts.media_ad_filtered} />
        {filtered && (
          <OptionRowComponent
            title={texts.media_ad_devices_choose}
            subtitle={names || texts.media_ad_devices_none}
            onPress={this.handleOnPressDevices}
            testID="media-ad-detail-devices"
          />
        )}
      </Section>
    );
  }

  fields() {
    const { LANDSCAPE, PORTRAIT } = MediaAdTargetType;
    return (
      <>
        {this.renderMedia()}
        <Section title={texts.media_ad_target_type} fields>
          <SwitchTabComponent
            {...this.bindChoice('mediaTargetType')}
            leftOption={{ label: texts.media_ad_landscape, icon: 'tablet', value: LANDSCAPE }}
            rightOption={{ label: texts.media_ad_portrait, icon: 'cellphone', value: PORTRAIT }}
            flush
          />
        </Section>
        {this.renderDevices()}
        <Section title={texts.media_ad_period} fields>
          <Pair>
            <DateField {...this.bindDay('startAt')} placeholder={texts.media_ad_start_date} />
            <DateField {...this.bindDay('endAt')} placeholder={texts.media_ad_end_date} />
          </Pair>
        </Section>
        <Section title={texts.media_ad_limits} fields>
          <Pair>
            <AmountField {...this.bindValue('maxViews')} kind="count" placeholder={texts.media_ad_max_views} />
            <AmountField {...this.bindValue('maxClicks')} kind="count" placeholder={texts.media_ad_max_clicks} />
          </Pair>
        </Section>
        <MediaSelectorComponent ref={this.medias} navigation={this.props.navigation} />
        <AdDevicePicker ref={this.devices} />
      </>
    );
  }
}

export default withAppearance(MediaAdDetailView, styles);
