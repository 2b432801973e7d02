/*
 * Shows a few options side by side as tiles with an icon and a title, and reports the pressed one
 * to its parent. The component keeps no state of its own: the parent passes in the chosen value, a
 * press hands the tile's value to onChange, and the mark moves once the parent renders again with
 * the new value. The radiogroup and radio roles present the row to assistive technology as one
 * choice.
 */
import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

export interface OptionTile<Value> {
  /**
   * Compared with === to the chosen value, so objects match only by reference. Null or undefined
   * ends the testID in "device": testID "look" with null gives "look-device".
   */
  value: Value;
  /**
   * Serves as the React key too, so two tiles of one row must not share a title.
   */
  title: string;
  icon: string;
}

interface OptionTilesProps {
  options: readonly OptionTile<any>[];
  value: unknown;
  onChange: (value: any) => void;
  label: string;
  testID: string;
}

/**
 * An unchosen tile has a border in its own background colour, so choosing it changes colours but
 * not its size.
 */
const styles = (colors: Palette) => ({
  row: { flexDirection: 'row', gap: 12 },
  tile: {
    flex: 1,
    minHeight: 88,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 8,
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
    borderWidth: 2,
    borderColor: colors.primaryContent,
  },
  chosen: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.optionSelectedBorder },
  title: { fontFamily: FontFamily.medium, fontSize: 15, textAlign: 'center', color: colors.primaryText },
});

/** One of two or three looks, told by its picture. */
class OptionTiles extends BaseComponent<OptionTilesProps> {
  override render() {
    const { options, value: chosen, onChange, label, testID } = this.props;
    return (
      <View style={this.styles.row} role="radiogroup" aria-label={label}>
        {options.map(({ value, title, icon }) => (
          <Touchable
            key={title}
            style={[this.styles.tile, value === chosen && this.styles.chosen]}
            role="radio"
            aria-checked={value === chosen}
            accessibilityLabel={title}
            onPress={() => onChange(value)}
            testID={`${testID}-${value ?? 'device'}`}
          >
            <Icon name={icon} color={value === chosen ? this.colors.secondaryAccent : this.colors.iconSecondary} />
            <FitText style={this.styles.title} numberOfLines={2}>
              {title}
            </FitText>
          </Touchable>
        ))}
      </View>
    );
  }
}

export default withAppearance(OptionTiles, styles);
