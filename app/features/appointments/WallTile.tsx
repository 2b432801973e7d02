/*
 * Draws one photo as a tile of fixed height: the picture above, and below it an icon for who may
 * see it, a word for what it shows and the date. The tile holds no state and hands its photo back
 * when pressed. The two heights at the top serve both the styles and the size that is reported.
 */
import { Text, View } from 'react-native';
import SourcedImage from '@/features/media/SourcedImage';
import { formatOrderDate } from '@/foundation/format/dates';
import type { Palette } from '@/foundation/palette';
import { type ServiceResource, ServiceResourceAccess } from '@/models/orders/ServiceResource';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

interface WallTileProps {
  photo: ServiceResource;
  /** What it shows, in a word. */
  kind: string;
  onPress: (photo: ServiceResource) => void;
  testID?: string;
}

/**
 * With the 56 below, a tile is 168 + 56 = 224 high.
 */
const PICTURE = 168;
/**
 * Has to hold two lines of text. They are centred, so without a date the first stands in the
 * middle.
 */
const BELOW = 56;

/**
 * The picture rounds its upper corners itself and hides what overflows, or a square photo would
 * stick out of them.
 */
const styles = (colors: Palette) => ({
  picture: {
    height: PICTURE,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderTopLeftRadius: 7,
    borderTopRightRadius: 7,
    overflow: 'hidden',
  },
  texts: { height: BELOW, justifyContent: 'center', paddingHorizontal: 12 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  kind: { flex: 1, fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  date: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** A photo on the wall, with what it shows and who sees it. */
class WallTile extends RowComponent<WallTileProps> {
  /**
   * The sum of the two fixed parts. A margin or a further line in the tile has to be counted here
   * too.
   */
  getSize() {
    return PICTURE + BELOW;
  }

  override render() {
    const { photo, kind, onPress, testID } = this.props;
    // Whatever is not expressly public gets the lock, a missing access included.
    const isPublic = photo.access === ServiceResourceAccess.PUBLIC;
    return (
      <Touchable onPress={() => onPress(photo)} testID={testID}>
        <View style={this.styles.picture}>
          <SourcedImage address={photo.resourceUrl}>
            <Icon name="image-outline" size={32} color={this.colors.iconMuted} />
          </SourcedImage>
        </View>
        <View style={this.styles.texts}>
          <View style={this.styles.line}>
            <Icon name={isPublic ? 'earth' : 'lock-outline'} size={16} color={this.colors.iconSecondary} />
            <Text style={this.styles.kind} numberOfLines={1}>
              {kind}
            </Text>
          </View>
          {photo.createdAt && (
            <Text style={this.styles.date} numberOfLines={1}>
              {formatOrderDate(photo.createdAt)}
            </Text>
          )}
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(WallTile, styles);
