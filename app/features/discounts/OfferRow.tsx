/*
 * Draws an offer as a list row of fixed height, with name and text on the left and what it takes
 * off on the right. All wording comes ready-made through the props, so the row knows nothing of
 * discounts or currencies.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

interface OfferRowProps {
  name: string;
  text: string;
  /** What it takes off. */
  value: string;
  onPress: () => void;
  testID: string;
}

/**
 * Used for both the container's height and getSize, so the size that is reported and the one that
 * is drawn can't drift apart.
 */
const HEIGHT = 72;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  texts: { flex: 1 },
  name_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  value_text: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
});

/** A discount or coupon in its list, with what it takes off. */
class OfferRow extends RowComponent<OfferRowProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * The testID doubles as the row's key, so it has to be unique within a list.
   */
  override getKey() {
    return this.props.testID;
  }

  /**
   * Name and text are held to one line each, since the container's height is fixed and doesn't
   * grow with them.
   */
  override render() {
    const { name, text, value, onPress, testID } = this.props;
    return (
      <Touchable style={this.styles.container} onPress={onPress} testID={testID}>
        <View style={this.styles.texts}>
          <Text style={this.styles.name_text} numberOfLines={1}>
            {name}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {text}
          </Text>
        </View>
        <Text style={this.styles.value_text}>{value}</Text>
        <Icon name="chevron-right" color={this.colors.iconMuted} />
      </Touchable>
    );
  }
}

export default withAppearance(OfferRow, styles);
