/*
 * Draws the suggested rates as tiles, with the label and the amount that the rate makes of `base`,
 * and hands the rate that was pressed to `onPress`. The amount comes from `giftOf`, with which
 * TipView also turns a pressed rate into a gift, so both agree as long as they start from the same
 * base. TipView shows the tiles on the screen itself, TipRateSelectorComponent in a sheet.
 */
import { Text, View } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import type { Currency } from '@/models/places/Currency';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { giftOf } from '../tipShares';
import type { Suggestion } from './tipScreen';

interface RateTilesProps {
  /**
   * The order counts: the first two fill the upper row, and whatever follows shares the lower one.
   */
  suggestions: readonly Suggestion[];
  base: number;
  currency: Currency | null;
  /** The one that was given already. */
  selected?: number | null;
  /** Read from a metre away. */
  large?: boolean;
  /**
   * Gets the rate and not the amount, so the receiver works out the gift again from her own base.
   */
  onPress: (rate: number) => void;
  /**
   * The start of the test ids, which count from one: with `tip-rate` the second tile is
   * `tip-rate-2`.
   */
  testID: string;
}

const styles = (colors: Palette) => ({
  container: { gap: 12 },
  row: { flexDirection: 'row', gap: 12 },
  tile: {
    flex: 1,
    minHeight: 88,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 8,
    backgroundColor: colors.secondaryContent,
    borderWidth: 2,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  tile_large: { minHeight: 176 },
  tile_selected: { borderColor: colors.primaryAccent, backgroundColor: colors.primaryContent },
  label_text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  amount_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  label_large: { fontSize: 56 },
  amount_large: { fontSize: 24 },
});

/** The suggested tips, two in a row. */
class RateTiles extends BaseComponent<RateTilesProps> {
  /**
   * The place is the key, so two suggestions with the same value do not clash.
   */
  private renderTile = ({ label, value }: Suggestion, place: number) => {
    const { base, currency, selected, large, onPress, testID } = this.props;
    const amount = formatAmount(currency, giftOf(value, base).amount);
    // Compared exactly, so a rate that equals no suggestion marks no tile. Left out and null
    // differ below: without `selected` a tile has no pressed state at all, with null it is
    // reported as not pressed.
    const isSelected = value === selected;
    return (
      <Touchable
        key={place}
        style={[this.styles.tile, large && this.styles.tile_large, isSelected && this.styles.tile_selected]}
        onPress={() => onPress(value)}
        aria-pressed={selected === undefined ? undefined : isSelected}
        accessibilityLabel={`${label} ${amount}`}
        testID={`${testID}-${place + 1}`}
      >
        <Text style={[this.styles.label_text, large && this.styles.label_large]}>{label}</Text>
        <FitText style={[this.styles.amount_text, large && this.styles.amount_large]}>{amount}</FitText>
      </Touchable>
    );
  };

  override render() {
    const tiles = this.props.suggestions.map(this.renderTile);
    return (
      <View style={this.styles.container}>
        <View style={this.styles.row}>{tiles.slice(0, 2)}</View>
        <View style={this.styles.row}>{tiles.slice(2)}</View>
      </View>
    );
  }
}

export default withAppearance(RateTiles, styles);
