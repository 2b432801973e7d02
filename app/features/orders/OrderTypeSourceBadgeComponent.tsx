/*
 * Turns the type and source of an order into a row of coloured badges. render looks up the
 * captions and colours of both, badgesOf decides for the given mode which of them appear and in
 * what form, and renderBadge draws each one. The steps in between work with lists of badges, so a
 * badge that is left out is simply an empty list. If none remains, nothing is drawn at all.
 */
import { type StyleProp, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { getOrderTypeAttributes, getSourceEntityAttributes } from '@/foundation/captions/orderAttributes';
import type { SourceEntity } from '@/models/orders/Order';
import { OrderType } from '@/models/orders/values';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Icon } from '@/ui/parts/Icon';

type BadgeMode = 'extraSmall' | 'small' | 'large' | 'kitchen';

interface BadgeProps {
  type?: OrderType | null;
  source?: SourceEntity | null;
  /** Staff sources under the one name of the point of sale. */
  pos?: boolean;
  mode?: BadgeMode;
  style?: StyleProp<ViewStyle>;
}

interface Look {
  text: string;
  icon: string;
  color: string;
  textColor: string;
}
/** An icon alone, a word alone, or both. */
type Badge = Look & { shows: 'icon' | 'text' | 'both' };

/**
 * A null look or a false isThere gives an empty list. A badge that should show both falls back to
 * its word if the look has no icon.
 */
const badge = (look: Look | null, shows: Badge['shows'], isThere = true): Badge[] =>
  look && isThere ? [{ ...look, shows: shows === 'both' && !look.icon ? 'text' : shows }] : [];

/** What each size has room for. An order taken in the shop by nobody in particular needs no badge in a list. */
const badgesOf: Record<BadgeMode, (type: Look | null, source: Look | null, isPlain: boolean) => Badge[]> = {
  // Each icon has to exist, because an icon alone has no word to fall back on.
  extraSmall: (type, source, isPlain) =>
    isPlain ? [] : [...badge(type, 'icon', !!type?.icon), ...badge(source, 'icon', !!source?.icon)],
  // With a type and a named source, the type shrinks to its icon and the source keeps its word.
  // Otherwise one badge shows both, and the type goes before the source.
  small: (type, source, isPlain) => {
    if (isPlain) return [];
    if (type && source?.text) return [...badge(type, 'icon'), ...badge(source, 'text')];
    return badge(type ?? source, 'both');
  },
  // isPlain is not looked at here or in the kitchen, so a LOCAL order without a source still gets
  // its type badge in these two modes.
  large: (type, source) => [...badge(type, 'both', !!type?.text), ...badge(source, 'both', !!source?.text)],
  kitchen: (type, source) => [...badge(type, 'both', !!type?.text), ...badge(source, 'icon', !!source?.icon)],
};

const styles = () => ({
  container: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  roomy: { gap: 8 },
  // Above a page there is room for a second line.
  heading: { maxWidth: '100%', flexWrap: 'wrap' },
  badge: { height: 24, flexDirection: 'row', alignItems: 'center', gap: 4, paddingHorizontal: 8, borderRadius: 4 },
  icon: { width: 24, justifyContent: 'center', paddingHorizontal: 0 },
  text: { flexShrink: 1, fontFamily: FontFamily.regular, fontSize: 12 },
  large: { height: 28, paddingHorizontal: 10 },
  large_text: { fontSize: 14 },
  kitchen: { height: 32, paddingHorizontal: 10, borderRadius: 6 },
  kitchen_icon: { width: 32, paddingHorizontal: 0 },
  kitchen_text: { fontFamily: FontFamily.special_bold, fontSize: 16 },
});

/** What kind of order it is, and through which channel it came. */
class OrderTypeSourceBadgeComponent extends BasePureComponent<BadgeProps> {
  /**
   * An arrow function, because render hands it to map, where a plain method would lose its this.
   */
  renderBadge = ({ text, icon, color, textColor, shows }: Badge) => {
    const { mode = 'small' } = this.props;
    const isIcon = shows === 'icon';
    // Later entries win. A kitchen icon takes its height of 32 from the mode, and its width goes
    // from 24 to 32, which makes a square. The two small modes have no entries of their own and
    // stay at 24.
    const look = [
      this.styles.badge,
      this.styles[mode],
      isIcon && [this.styles.icon, this.styles[`${mode}_icon`]],
      { backgroundColor: color },
    ];
    const letters: StyleProp<TextStyle> = [this.styles.text, this.styles[`${mode}_text`], { color: textColor }];
    // Without a visible word the text becomes the label for screen readers.
    return (
      <View key={text} style={look} role={isIcon ? 'img' : undefined} aria-label={isIcon ? text : undefined}>
        {shows !== 'text' && <Icon name={icon} size={18} color={textColor} />}
        {!isIcon && (
          <Text style={letters} numberOfLines={1}>
            {text}
          </Text>
        )}
      </View>
    );
  };

  override render() {
    const { type, source, pos, mode = 'small', style } = this.props;
    // The last argument is isPlain: a LOCAL order that names no source.
    const badges = badgesOf[mode](
      type ? getOrderTypeAttributes(type) : null,
      source ? getSourceEntityAttributes(source, { pos }) : null,
      type === OrderType.LOCAL && !source,
    );
    if (!badges.length) return null;
    const look = [
      this.styles.container,
      ['large', 'kitchen'].includes(mode) && this.styles.roomy,
      mode === 'large' && this.styles.heading,
      style,
    ];
    return <View style={look}>{badges.map(this.renderBadge)}</View>;
  }
}

export default withAppearance(OrderTypeSourceBadgeComponent, styles);
