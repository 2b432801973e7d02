/*
 * Draws one ad as a row of fixed height: its picture, the name of the media, where and when it
 * runs, its status and how often it was seen. The wording and the status colours come from the
 * describe functions, so the row itself just arranges them. A press hands the ad back to the
 * parent.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { media } from '@/foundation/texts/media';
import type { MediaAd } from '@/models/media/MediaAd';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import StatusBadge from '@/ui/parts/StatusBadge';
import { nameOfMedia } from '../library/MediaCellComponent';
import SourcedImage from '../SourcedImage';
import { describePeriod, describeStatus, describeTarget } from './describeAd';

const texts = textsOf(media);

interface MediaAdCellProps {
  mediaAd: MediaAd;
  /**
   * Gets the ad of the pressed row, so rows can share one function.
   */
  onPress: (mediaAd: MediaAd) => void;
  testID?: string;
}

/**
 * Used for the style and for getSize, which have to agree. The height is fixed and does not grow,
 * so the texts are held to one line each.
 */
const HEIGHT = 80;

/**
 * The picture fills its parent, so the box of 60 by 60 sets its size, and the hidden overflow cuts
 * it to the rounded corners. The badge is placed absolutely and lies over the lower left of the
 * picture without moving it.
 */
const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  picture: {
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
    overflow: 'hidden',
  },
  badge: {
    position: 'absolute',
    bottom: 4,
    left: 4,
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.55)',
    borderRadius: 10,
  },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  last: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});

/** An ad in the list: what it shows, where and until when, and how it stands. */
class MediaAdCellComponent extends RowComponent<MediaAdCellProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { mediaAd, onPress, testID } = this.props;
    // Renamed because media is already the imported group of texts. An ad may have no media, hence
    // the optional calls below.
    const { media: shown, views } = mediaAd;
    // Undefined without media, which gives the image icon and no play badge.
    const isVideo = shown?.isVideo();
    // The icon inside SourcedImage is its fallback, seen until the picture arrives, when it fails
    // and when the address is null. The views are tested with a double negation, since a plain 0
    // would be drawn as bare text inside the View; with 0 or no views the count is left out.
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(mediaAd)} testID={testID}>
        <View style={this.styles.picture}>
          <SourcedImage address={shown?.getImageUrl() ?? null}>
            <Icon name={isVideo ? 'movie-open-outline' : 'image-outline'} color={this.colors.iconSecondary} />
          </SourcedImage>
          {isVideo && (
            <View style={this.styles.badge}>
              <Icon name="play" size={14} color={this.colors.textOnDark} />
            </View>
          )}
        </View>
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>
            {nameOfMedia(shown)}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {`${describeTarget(mediaAd)} · ${describePeriod(mediaAd)}`}
          </Text>
          <View style={this.styles.last}>
            <StatusBadge {...describeStatus(mediaAd, this.colors)} />
            {!!views && (
              <Text style={this.styles.text} numberOfLines={1}>
                {fillText(texts.media_ad_views_count, { count: String(views) })}
              </Text>
            )}
          </View>
        </View>
        <Icon name="chevron-right" color={this.colors.iconMuted} />
      </Touchable>
    );
  }
}

export default withAppearance(MediaAdCellComponent, styles);
