/*
 * Offers earlier ways of ordering an item as a row of chips beside a short label. Each set of
 * details becomes a chip whose text comes from describeChoices, and a press hands the same object
 * to onChoose. Nothing is kept here.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import type { Details } from './modifiers';
import { describeChoices } from './recentChoices';

const texts = textsOf(order);

interface AsBeforeProps {
  choices: readonly Details[];
  onChoose: (details: Details) => void;
}

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', paddingLeft: 24 },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  chips: { flex: 1 },
});

/** Finishes a line with one press, in the way in which the item was ordered a moment ago. */
class AsBefore extends BasePureComponent<AsBeforeProps> {
  /**
   * Without choices nothing is drawn, so the label never stands alone. The value stays null
   * because a chip here is an action and not a lasting selection; that also puts null into the
   * type of the chips, and the check in onChange keeps it from onChoose.
   */
  override render() {
    const { choices, onChoose } = this.props;
    if (!choices.length) return null;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.text}>{texts.order_item_edit_as_before}</Text>
        <ChoiceChips<Details | null>
          choices={choices.map(details => ({ value: details, text: describeChoices(details) }))}
          value={null}
          onChange={details => details && onChoose(details)}
          style={this.styles.chips}
        />
      </View>
    );
  }
}

export default withAppearance(AsBefore, styles);
