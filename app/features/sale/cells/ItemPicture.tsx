import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { getInitialsFromName } from '@/foundation/names';
import type { Palette } from '@/foundation/palette';
import type { Item } from '@/models/Item';
import { BasePureComponent, withAppearance } from '@/ui/BaseComponent';
import { FontFamily } from '@/ui/FontFamily';
import { RemoteImage } from '@/ui/RemoteImage';
import { ResourceResizeType, resourceAddress } from '@/ui/ResourceResizeType';
import { theme } from '@/ui/theme';

interface ItemPictureProps {
  item: Item;
  style?: StyleProp<ViewStyle>;
}

const styles = (colors: Palette) => ({
  container: { alignItems: 'center', justifyContent: 'center', borderRadius: 6, overflow: 'hidden' },
  tint: { ...theme(colors).absolute_fill, opacity: 0.16 },
  initials_text: { fontFamily: FontFamily.bold, fontSize: 18 },
});

/** The item's picture; without one, its initials in the colour of its category. */
class ItemPicture extends BasePureComponent<ItemPictureProps> {
  override render() {
    const { item, style } = this.props;
    const color = item.itemCategory?.getColor() ?? this.colors.iconMuted;
    return (
      <View style={[this.styles.container, style]}>
        <RemoteImage address={resourceAddress(item.getImage(), ResourceResizeType.SMALL)}>
          <View style={[this.styles.tint, { backgroundColor: color }]} />
          <Text style={[this.styles.initials_text, { color }]} aria-hidden>
            {getInitialsFromName(item.getName())}
          </Text>
        </RemoteImage>
      </View>
    );
  }
}

export default withAppearance(ItemPicture, styles);
