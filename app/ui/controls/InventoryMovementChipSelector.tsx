import { Text, View } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from './Touchable';

interface ChipOption<Value> {
  title: string;
  value: Value;
  /** Of the chip while it is chosen. */
  color?: string;
}

interface ChipSelectorProps<Value = any> {
  options: readonly ChipOption<Value>[];
  /** The form keeps the choice. */
  selectedValue: Value | null;
  onSelect: (value: Value) => void;
  /** Of every chip. */
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    minHeight: 44,
    maxWidth: '100%',
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 6,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderPrimary,
    borderRadius: 8,
  },
  chip_selected: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.optionSelectedBorder },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
  text_on_color: { fontFamily: FontFamily.medium, color: colors.textOnDark },
});

/** One of a handful of values in a form, all in view. */
class InventoryMovementChipSelector extends BasePureComponent<ChipSelectorProps> {
  override render() {
    const { options, selectedValue, onSelect, testID } = this.props;
    return (
      <View style={this.styles.container} role="radiogroup">
        {options.map(({ title, value, color }) => {
          const selected = (value ?? null) === (selectedValue ?? null);
          return (
            <Touchable
              key={`chip-${value ?? 'none'}`}
              style={[
                this.styles.chip,
                selected && this.styles.chip_selected,
                selected && !!color && { backgroundColor: underWhite(color), borderColor: color },
              ]}
              role="radio"
              aria-checked={selected}
              accessibilityLabel={title}
              onPress={() => onSelect(value)}
              testID={testID}
            >
              <Text style={[this.styles.text, selected && !!color && this.styles.text_on_color]} numberOfLines={2}>
                {title}
              </Text>
            </Touchable>
          );
        })}
      </View>
    );
  }
}

export default withAppearance(InventoryMovementChipSelector, styles);
