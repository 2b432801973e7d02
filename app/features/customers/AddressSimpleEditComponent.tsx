/*
 * Draws one postal address as a list row of fixed height. The wide part holds a marker and up to
 * three lines of text and reacts to a press; beside it stands either a pencil button or an empty
 * space. Both presses are passed in as props, and the row keeps no state of its own.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf();

interface AddressRowProps {
  /** The address in one line. */
  text: string;
  onPress?: () => void;
  /** With it the row has a pencil. */
  onPressEdit?: () => void;
  style?: StyleProp<ViewStyle>;
  testIDPrefix?: string;
}

/**
 * Used for the drawn container and for getSize alike, so the height a list reckons with and the
 * height on screen change together.
 */
const HEIGHT = 70;
const BUTTON = 44;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  // Texts end at one line, with and without a pencil.
  space: { width: BUTTON },
});

/** A postal address, as something to choose or to correct. */
class AddressSimpleEditComponent extends RowComponent<AddressRowProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * The text itself is the key, so two rows with the same address in one list would share it.
   */
  override getKey() {
    return this.props.text;
  }

  override render() {
    // Without onPress the wide part is disabled, while the pencil depends on onPressEdit alone. A
    // prefix of "home" gives "home-control-2" for the address and "home-control-1" for the pencil;
    // without a prefix neither has a test ID.
    const { text, onPress, onPressEdit, style, testIDPrefix } = this.props;
    return (
      <View style={[this.styles.container, style]}>
        <Touchable
          style={{ flex: 1, flexDirection: 'row', alignItems: 'center', gap: 16 }}
          onPress={onPress}
          disabled={!onPress}
          testID={testIDPrefix && `${testIDPrefix}-control-2`}
        >
          <Icon name="map-marker-outline" color={this.colors.secondaryAccent} />
          <Text style={this.styles.text} numberOfLines={3}>
            {text}
          </Text>
        </Touchable>
        {onPressEdit ? (
          <IconButton
            icon="pencil-outline"
            label={texts.word_edit}
            onPress={onPressEdit}
            testID={testIDPrefix && `${testIDPrefix}-control-1`}
          />
        ) : (
          <View style={this.styles.space} />
        )}
      </View>
    );
  }
}

export default withAppearance(AddressSimpleEditComponent, styles);
