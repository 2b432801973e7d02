/*
 * Lays out entries as cards whose number of columns follows from the measured width. The first
 * render has a width of 0 and draws just the empty frame; onLayout then measures it, and the new
 * state brings the cards. The calculation stands apart from the component and uses no state, so it
 * can be checked with plain numbers.
 */
import { type LayoutChangeEvent, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { warningColor } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

export interface ManageEntry {
  key: string;
  title: string;
  subtitle: string;
  icon: string;
  /**
   * Colours the icon as a warning; the press itself is not held back.
   */
  destructive?: boolean;
  onPress: () => void;
}

const WIDEST = 200;
/**
 * Used both in the calculation and as the cards' margins, so the two cannot drift apart.
 */
const GAP = 12;

/** How many cards stand beside each other, and how wide they are. */
export function getManageCardLayout(width: number, count: number, isWide: boolean) {
  // Covers the time before the first measurement, and an empty list, which would give 0 columns
  // and a division by zero below.
  if (width <= 0 || count <= 0) return { columns: 1, cardWidth: WIDEST };
  // The gap is added to both sides because the last card needs none: two cards take 200 + 12 + 200
  // = 412. So 412 gives 424 / 212 = 2 columns, and 411 gives 1. A narrow screen has two columns,
  // or one for a single card.
  const columns = isWide ? Math.max(1, Math.floor((width + GAP) / (WIDEST + GAP))) : Math.min(2, count);
  // Rounded down so that a row never grows wider than its frame: 343 in two columns is (343 - 12)
  // / 2 = 165.5, so 165.
  const share = Math.floor((width - GAP * (columns - 1)) / columns);
  // Two columns on a narrow screen share the width in full; in the other cases a card stops at
  // 200.
  return { columns, cardWidth: isWide || columns === 1 ? Math.min(WIDEST, share) : share };
}

const styles = (colors: Palette) => ({
  container: { marginHorizontal: 24 },
  cards: { flexDirection: 'row', flexWrap: 'wrap' },
  card: {
    minHeight: 104,
    marginBottom: GAP,
    padding: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  title: { marginTop: 8, fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  subtitle: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** What can be changed about an appointment, in cards that share the width. */
class ManageGrid extends BaseComponent<{ entries: readonly ManageEntry[] }, { width: number }> {
  override state = { width: 0 };

  private measure = ({ nativeEvent }: LayoutChangeEvent) => {
    const width = Math.round(nativeEvent.layout.width);
    // The same width again is ignored, which saves a render, and a width of 0 does not take the
    // cards away.
    if (width > 0 && width !== this.state.width) this.setState({ width });
  };

  override render() {
    const { entries } = this.props;
    const { width } = this.state;
    // The last card of a row gets no right margin: with two columns, places 1 and 3 give a
    // remainder of 0. With one, 165 + 12 + 165 + 12 = 354 would not fit into 343, and the second
    // card would wrap.
    const { columns, cardWidth } = getManageCardLayout(width, entries.length, this.wide);
    return (
      <View style={this.styles.container} onLayout={this.measure}>
        <View style={this.styles.cards}>
          {width > 0 &&
            entries.map(({ key, title, subtitle, icon, destructive, onPress }, place) => (
              <Touchable
                key={key}
                style={[this.styles.card, { width: cardWidth, marginRight: (place + 1) % columns ? GAP : 0 }]}
                onPress={onPress}
                testID={`service-detail-${key}`}
              >
                <Icon name={icon} color={destructive ? warningColor(this.colors) : this.colors.secondaryAccent} />
                <FitText style={this.styles.title}>{title}</FitText>
                <Text style={this.styles.subtitle} numberOfLines={2}>
                  {subtitle}
                </Text>
              </Touchable>
            ))}
        </View>
      </View>
    );
  }
}

export default withAppearance(ManageGrid, styles);
