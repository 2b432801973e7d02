/*
 * Draws one picture or film as a tile of fixed height, with its name in a bar along the lower edge
 * and a border and check mark when selected. The library, the picker sheet, the ad form and the ad
 * summary all use it, and differ only in the props they pass. It also provides the name of a
 * media, which those screens reuse for titles and test ids.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { media as mediaTexts } from '@/foundation/texts/media';
import type { Media } from '@/models/media/Media';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import SourcedImage from '../SourcedImage';

const texts = textsOf(mediaTexts);

interface MediaCellProps {
  media: Media;
  /**
   * Also passed on as aria-pressed, so leaving it out gives a tile without a pressed state, which
   * is different from false.
   */
  selected?: boolean;
  /** Keeps its distance from the next one by itself, as in a sheet. */
  spaced?: boolean;
  /**
   * Gets the media itself, so a list can share one handler among its tiles. Left out, as in the ad
   * summary, the tile has no press handler at all.
   */
  onPress?: (media: Media) => void;
  testID?: string;
}

/**
 * The height is used both in the style and in getSize(), so a change here keeps the two in step.
 */
const HEIGHT = 160;
const GAP = 12;
export const getContainerHeight = () => HEIGHT;

/** As its file was called, without the ending. */
export const nameOfMedia = (media: Media | null) =>
  media?.resource?.originalName?.replace(/\.\w+$/, '') ||
  (media?.isVideo() ? texts.media_library_film : texts.media_library_picture);

/**
 * The caption, the border and the check mark are positioned absolutely and so never change the
 * size of the tile. The bottom padding in nothing lifts the icon clear of the caption, and the
 * hidden overflow cuts the picture to the rounded corners.
 */
const styles = (colors: Palette) => ({
  container: { height: HEIGHT, backgroundColor: colors.primaryContent, borderRadius: 8, overflow: 'hidden' },
  spaced: { marginHorizontal: 24, marginBottom: GAP },
  nothing: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 32 },
  caption: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  caption_text: { flex: 1, fontFamily: FontFamily.medium, fontSize: 14, color: colors.textOnDark },
  chosen: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, borderRadius: 8, borderWidth: 2 },
  check: {
    position: 'absolute',
    top: 8,
    right: 8,
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 12,
  },
});

/** A tile with one picture or film of the library. */
class MediaCellComponent extends RowComponent<MediaCellProps> {
  /**
   * Must equal the space the tile really takes, margin included: 160 by itself, 172 when spaced. A
   * new vertical margin in the styles has to be added here too.
   */
  getSize() {
    return HEIGHT + (this.props.spaced ? GAP : 0);
  }

  override render() {
    const { media, selected, spaced, onPress, testID } = this.props;
    const isVideo = media.isVideo();
    // Only the last ending is cut: "summer.v2.mp4" becomes "summer.v2". If nothing is left, as
    // with ".mp4", or there is no file name, the general word for a film or a picture stands in.
    const name = nameOfMedia(media);
    return (
      <Touchable
        style={[this.styles.container, spaced && this.styles.spaced]}
        onPress={onPress && (() => onPress(media))}
        accessibilityLabel={isVideo ? `${texts.media_library_film}: ${name}` : name}
        aria-pressed={selected}
        testID={testID}
      >
        <SourcedImage address={media.getImageUrl()}>
          <View style={this.styles.nothing}>
            <Icon name={isVideo ? 'movie-open-outline' : 'image-outline'} size={40} color={this.colors.iconSecondary} />
          </View>
        </SourcedImage>
        <View style={this.styles.caption}>
          {isVideo && <Icon name="play-circle-outline" size={20} color={this.colors.textOnDark} />}
          <Text style={this.styles.caption_text} numberOfLines={1}>
            {name}
          </Text>
        </View>
        {selected && (
          <>
            <View style={[this.styles.chosen, { borderColor: this.colors.primaryAccent }]} />
            <View style={this.styles.check}>
              <Icon name="check" size={16} color={this.colors.textOnDark} />
            </View>
          </>
        )}
      </Touchable>
    );
  }
}

export default withAppearance(MediaCellComponent, styles);
