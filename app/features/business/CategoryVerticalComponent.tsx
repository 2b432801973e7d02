/*
 * Draws a category as a tile: a coloured stage with a picture on top, the name below, and a tick
 * and a border when it is chosen. renderContent makes the inside, and render wraps it in a
 * touchable or, without a handler, in a plain view. The caller gives the width and keeps track of
 * the choice, while the height is fixed here and exported for layouts that reckon with it.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { BusinessCategory } from '@/models/business/BusinessCategory';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import { ResourceResizeType, resourceAddress } from '@/ui/parts/ResourceResizeType';

interface TileProps {
  category: BusinessCategory;
  selected?: boolean;
  onPress?: (category: BusinessCategory) => void;
  /**
   * Has no default, because the tile cannot know how many stand beside it; whoever lays out the
   * grid works it out.
   */
  width: number;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * The stage takes 160 of this, which leaves 80 for the name. A change here moves the tile's style
 * and the size that the wall reports together.
 */
export const getContainerHeight = () => 240;
const PICTURE = 100;

/**
 * The measures of the stage depend on each other. The picture begins at 12 and is 100 high, so its
 * foot is at 112; the table begins at 160 - 64 = 96, so the picture stands 16 below its far edge.
 * The shadow sits at 107, just above that foot, and has no height of its own: what shows is its
 * blur and spread. Moving one of them means moving the others.
 */
const styles = (colors: Palette) => ({
  tile: {
    ...theme(colors).elevation2,
    height: getContainerHeight(),
    borderRadius: 8,
    backgroundColor: colors.primaryContent,
    overflow: 'hidden',
  },
  // Over the tile, so that nothing in it moves.
  chosen: { ...theme(colors).absolute_fill, borderWidth: 1, borderColor: colors.borderPrimary, borderRadius: 8 },
  stage: { height: 160, alignItems: 'center' },
  // What the drawing stands on, so that it does not hang in the air.
  table: { position: 'absolute', right: 0, bottom: 0, left: 0, height: 64, backgroundColor: '#00000018' },
  shadow: { position: 'absolute', top: 107, width: 60, height: 0, boxShadow: '0 0 8px 6px rgba(0, 0, 0, 0.36)' },
  picture: {
    width: PICTURE,
    height: PICTURE,
    marginTop: 12,
    marginHorizontal: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
  check: {
    position: 'absolute',
    top: 8,
    right: 8,
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderWidth: 2,
    borderColor: colors.textOnDark,
    borderRadius: 14,
  },
  name: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 8 },
  name_text: { fontFamily: FontFamily.bold, fontSize: 19, textAlign: 'center', color: colors.primaryText },
});

/** A trade with its drawing, on a ground in its own colour. */
class CategoryVerticalComponent extends BasePureComponent<TileProps> {
  renderContent() {
    const { category, selected } = this.props;
    // Later parts are drawn over earlier ones, so table, shadow and picture must keep this order.
    // A category without an image gets an icon in its place. The border of a chosen tile comes
    // last, above everything, and ignores touches so that presses still reach the tile.
    return (
      <>
        <View style={[this.styles.stage, { backgroundColor: category.getColor() }]}>
          <View style={this.styles.table} />
          <View style={this.styles.shadow} />
          <View style={this.styles.picture}>
            <RemoteImage address={resourceAddress(category.getImage(), ResourceResizeType.MEDIUM)}>
              {!category.getImage() && <Icon name="shape-outline" size={48} color={this.colors.textOnDark} />}
            </RemoteImage>
          </View>
          {selected && (
            <View style={this.styles.check}>
              <Icon name="check" size={18} color={this.colors.textOnDark} />
            </View>
          )}
        </View>
        <View style={this.styles.name}>
          <Text style={this.styles.name_text} numberOfLines={2}>
            {category.getName()}
          </Text>
        </View>
        {selected && <View style={this.styles.chosen} pointerEvents="none" />}
      </>
    );
  }

  override render() {
    // selected falls back to false, so that aria-pressed states plainly that a tile is not chosen
    // instead of being left out.
    const { category, selected = false, onPress, width, style, testID } = this.props;
    // The caller's style comes last and so wins over the tile's own, even over width.
    const look = [this.styles.tile, { width }, style];
    // A tile that does nothing must not present itself as a button, so it gets neither a pressed
    // state nor a touch effect.
    if (!onPress)
      return (
        <View style={look} testID={testID}>
          {this.renderContent()}
        </View>
      );
    return (
      <Touchable
        style={look}
        activeOpacity={0.7}
        aria-pressed={selected}
        accessibilityLabel={category.getName() ?? ''}
        onPress={() => onPress(category)}
        testID={testID}
      >
        {this.renderContent()}
      </Touchable>
    );
  }
}

export default withAppearance(CategoryVerticalComponent, styles);
