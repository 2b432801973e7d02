/*
 * Puts an option card into a list as a row of known height, with the room below it counted in.
 */
import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionCardComponent, { type OptionCardProps } from '@/ui/controls/OptionCardComponent';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import { cardGround } from './cards.styles';

const HEIGHT = 100;
const GAP = 12;

const styles = (colors: Palette) => ({
  container: { paddingHorizontal: 24, paddingBottom: GAP },
  card: cardGround(colors),
});

/** A large card for one of a few ways on, in a list. */
class CardRow extends RowComponent<OptionCardProps> {
  getSize() {
    // 100 for the card and 12 below it make 112. The gap is padding inside the row, so leaving it
    // out here would squeeze the card.
    return HEIGHT + GAP;
  }

  /**
   * The card's ground stands after the spread props and so replaces a style that came with them.
   */
  override render() {
    return (
      <View style={[this.styles.container, { height: heightOfRow(this) }]}>
        <OptionCardComponent {...this.props} style={this.styles.card} />
      </View>
    );
  }
}

export default withAppearance(CardRow, styles);
