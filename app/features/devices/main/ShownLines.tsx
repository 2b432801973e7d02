/*
 * Shows the order lines as a scrolling list and keeps the line that changed last in view. When new
 * props arrive, shouldComponentUpdate compares the old lines with the new and notes the key of the
 * changed one; render can then highlight it, and componentDidUpdate scrolls to it. The position of
 * a fresh line is known only once it is laid out, so its onLayout reports to place, which scrolls
 * again. The newest key and the places live on the instance and not in state, since writing them
 * must not cause another render.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import type { DescribedLine } from '@/features/orders/describeLines';
import { formatAmount, formatNumber } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import type { Currency } from '@/models/places/Currency';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Icon } from '@/ui/parts/Icon';
import { RemoteImage } from '@/ui/parts/RemoteImage';
import { resourceAddress } from '@/ui/parts/ResourceResizeType';

interface LinesProps {
  /**
   * Keys must be unique and stay with their line from one update to the next: both the comparison
   * and the stored places go by key.
   */
  lines: readonly DescribedLine[];
  currency: Currency | null;
  /** The cashier still types: what is new stands out. */
  isInProgress?: boolean;
}

const styles = (colors: Palette) => ({
  container: { paddingVertical: 12 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 12 },
  line_new: { backgroundColor: colors.optionSelectedBackground },
  picture: {
    width: 80,
    height: 80,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: colors.primaryContent,
    borderRadius: 8,
  },
  picture_small: { width: 56, height: 56 },
  quantity: {
    position: 'absolute',
    top: -8,
    right: -12,
    minWidth: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    backgroundColor: colors.primaryText,
    borderRadius: 14,
  },
  quantity_text: { fontFamily: FontFamily.black, fontSize: 16, color: colors.secondaryContent },
  text: { fontFamily: FontFamily.bold, fontSize: 24, color: colors.primaryText },
  text_small: { fontSize: 18 },
  choices_text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 18, color: colors.secondaryText },
  choices_small: { fontSize: 15 },
});

/**
 * Name and picture are left out, so a change in them does not make a line the newest. As text, two
 * choices arrays with equal entries compare as equal, though they are different objects.
 */
const sayingOf = ({ quantity, choices, amount }: DescribedLine) => JSON.stringify([quantity, choices, amount]);

/** What was ordered, read from a metre away. What the cashier has just typed stands out, and is always in sight. */
class ShownLines extends BaseComponent<LinesProps> {
  private scroll = React.createRef<ScrollView>();
  private readonly places = new Map<string, number>();
  /**
   * Starts at the last line, or undefined for an empty order, because shouldComponentUpdate does
   * not run before the first render.
   */
  private newest = this.props.lines.at(-1)?.key;

  override shouldComponentUpdate({ lines }: LinesProps) {
    const known = new Map(this.props.lines.map(line => [line.key, sayingOf(line)]));
    // An unknown key gives undefined and so counts as changed. With lines A and B, raising A from
    // 1 to 2 makes A the newest; if both change at once, findLast takes B, the lower one.
    const changed = lines.findLast(line => known.get(line.key) !== sayingOf(line));
    const isThere = lines.some(({ key }) => key === this.newest);
    // When nothing changed, as after a removal, the mark stays on its line if that is still there,
    // and otherwise moves to the last line.
    this.newest = changed?.key ?? (isThere ? this.newest : lines.at(-1)?.key);
    // The method is used for its moment, with the old props still in this.props and render yet to
    // come, and not to save renders.
    return true;
  }

  override componentDidUpdate() {
    this.showNewest();
  }

  /**
   * For a line just added, componentDidUpdate may find no place yet, so the scroll is made up for
   * here.
   */
  private place(key: string, y: number) {
    this.places.set(key, y);
    if (key === this.newest) this.showNewest();
  }

  private showNewest() {
    const y = this.places.get(this.newest ?? '');
    // The 120 leaves some of the preceding lines visible: a line at 300 scrolls to 180, one at 50
    // to 0. The test is against undefined because a y of 0 is a valid place.
    if (y !== undefined) this.scroll.current?.scrollTo({ y: Math.max(0, y - 120), animated: false });
  }

  /**
   * An arrow function, as map calls it without this. The line must stay a direct child of the
   * scroll content: its layout y is relative to the parent, and showNewest uses it as scroll
   * offset.
   */
  private renderLine = (line: DescribedLine) => {
    const { key, quantity, picture, name, choices, amount } = line;
    const { currency, isInProgress } = this.props;
    const small = !this.wide;
    return (
      <View
        key={key}
        style={[this.styles.line, isInProgress && key === this.newest && this.styles.line_new]}
        onLayout={({ nativeEvent }) => this.place(key, nativeEvent.layout.y)}
        testID="customer-display-line"
      >
        <View>
          <View style={[this.styles.picture, small && this.styles.picture_small]}>
            <RemoteImage address={resourceAddress(picture)}>
              <Icon name="shopping-outline" size={28} color={this.colors.iconSecondary} />
            </RemoteImage>
          </View>
          {quantity !== 1 && (
            <View style={this.styles.quantity}>
              <Text style={this.styles.quantity_text}>{formatNumber(quantity, currency)}</Text>
            </View>
          )}
        </View>
        <View style={this.theme.flex}>
          <Text style={[this.styles.text, small && this.styles.text_small]}>{name}</Text>
          {choices.map(text => (
            <Text key={text} style={[this.styles.choices_text, small && this.styles.choices_small]}>
              {text}
            </Text>
          ))}
        </View>
        <Text style={[this.styles.text, small && this.styles.text_small]}>{formatAmount(currency, amount)}</Text>
      </View>
    );
  };

  override render() {
    return (
      <ScrollView ref={this.scroll} style={this.theme.flex} contentContainerStyle={this.styles.container}>
        {this.props.lines.map(this.renderLine)}
      </ScrollView>
    );
  }
}

export default withAppearance(ShownLines, styles);
