/*
 * Draws one suggested place as a pressable row and gives the whole descriptor back to whoever
 * built the row. The row also tells its own height and key, and both have to stay in step with
 * what render() draws.
 */
import { type StyleProp, Text, type ViewStyle } from 'react-native';
import type { PlaceDescriptor } from '@/api/places';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

interface AutocompleteProps {
  descriptor: PlaceDescriptor;
  onPress: (descriptor: PlaceDescriptor) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * Used by the container style and by getSize(), so the height that is told and the height that is
 * drawn cannot drift apart.
 */
const HEIGHT = 60;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
});

/** A place that a typed text may mean. */
class AddressAutocompleteComponent extends RowComponent<AutocompleteProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * A missing placeId gives way to the description. An empty one would be kept, since ?? passes
   * over only null and undefined.
   */
  override getKey() {
    const { placeId, description } = this.props.descriptor;
    return placeId ?? description;
  }

  override render() {
    const { descriptor, onPress, style, testID } = this.props;
    return (
      <Touchable style={[this.styles.container, style]} onPress={() => onPress(descriptor)} testID={testID}>
        <Icon name="map-marker-outline" size={30} color={this.colors.secondaryAccent} />
        <Text style={this.styles.text} numberOfLines={2}>
          {descriptor.description}
        </Text>
      </Touchable>
    );
  }
}

export default withAppearance(AddressAutocompleteComponent, styles);
