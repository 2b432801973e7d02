/*
 * Asks for a number of people from 2 to 50 and answers with it. The tiles for 2 to 9 answer at the
 * first tap and leave the state alone. Larger numbers are first set in the state with the two step
 * buttons, and the button between them, which shows the count, answers with it.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderSplit } from '@/foundation/texts/orders/orderSplit';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';

const texts = textsOf(orderSplit);

/** The size of most tables; larger ones count up from here. */
const ROWS = [
  [2, 3, 4, 5],
  [6, 7, 8, 9],
];
/**
 * Both the count that the sheet opens with and the lowest that the steps reach. It follows
 * directly on the last tile, so a change to the tiles has to move it too, or numbers are missing
 * or offered twice.
 */
const LARGE_TABLE = 10;
/**
 * Still allowed itself: only the step to 51 is disabled.
 */
const MOST = 50;

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, gap: 12, paddingHorizontal: 24, paddingBottom: 24 },
  name_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  title_text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  tile: {
    flex: 1,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  count_text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  more: { flex: 1 },
});

/** Asks between how many people something is shared; it is presented with the name of that. */
class SplitPartsSelectorComponent extends AnswerSheet<object, string, number, { count: number }> {
  override state = { count: LARGE_TABLE };

  /**
   * Starts the count afresh, so that a number stepped to for one thing is not offered for the
   * next.
   */
  protected override opened() {
    this.setState({ count: LARGE_TABLE });
  }

  protected override look(name: string) {
    return { snapPoints: [340], label: `${name} ${texts.order_split_parts}`, testID: 'order-split-parts' };
  }

  /**
   * An arrow function, because row.map gets it bare and it still needs this for the styles and the
   * answer.
   */
  private renderTile = (count: number) => (
    <Touchable
      key={count}
      style={this.styles.tile}
      accessibilityLabel={fillText(texts.order_split_parts_count, { count })}
      onPress={() => this.answer(count)}
      testID={`order-split-parts-${count}`}
    >
      <Text style={this.styles.count_text}>{count}</Text>
    </Touchable>
  );

  /**
   * The count is the one that the step leads to, not the one shown, so one range check serves both
   * directions: at 10 the minus button gets 9 and is disabled, at 50 the plus button gets 51.
   */
  private renderStep(icon: string, label: string, count: number) {
    return (
      <IconButton
        icon={icon}
        label={label}
        accent
        disabled={count < LARGE_TABLE || count > MOST}
        onPress={() => this.setState({ count })}
      />
    );
  }

  protected override content(name: string) {
    const { count } = this.state;
    return (
      <View style={this.styles.container}>
        <View>
          <Text style={this.styles.name_text} accessibilityRole="header" numberOfLines={1}>
            {name}
          </Text>
          <Text style={this.styles.title_text}>{texts.order_split_parts}</Text>
        </View>
        {ROWS.map(row => (
          <View key={row[0]} style={this.styles.row}>
            {row.map(this.renderTile)}
          </View>
        ))}
        <View style={this.styles.row}>
          {this.renderStep('minus-circle-outline', texts.word_less, count - 1)}
          <ButtonComponent
            title={fillText(texts.order_split_parts_count, { count })}
            inverse
            onPress={() => this.answer(count)}
            style={this.styles.more}
            testID="order-split-parts-more"
          />
          {this.renderStep('plus-circle-outline', texts.word_more, count + 1)}
        </View>
      </View>
    );
  }
}

export default withAppearance(SplitPartsSelectorComponent, styles);
