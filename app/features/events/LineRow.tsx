/*
 * Draws one line of a list: an icon, a title with an optional text below it, and then an optional
 * amount, badge and chevron. The content is built once and put into a Touchable when there is an
 * onPress, else into a plain View. That one prop therefore decides the icon's colour, the chevron
 * and whether the row answers to touch.
 */
import { Text, View } from 'react-native';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

interface LineRowProps {
  icon: string;
  title: string;
  text?: string;
  /** The colour of the mark before the text, which says the same. */
  mark?: string;
  /**
   * Printed as it comes, so the caller has to format it with its currency.
   */
  amount?: string;
  /** A state as a round mark, and what it says. */
  badge?: { color: string; icon: string; text: string };
  onPress?: () => void;
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 24,
    paddingVertical: 8,
  },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  mark: { width: 10, height: 10, borderRadius: 5 },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.primaryText },
  badge: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
});

/** What belongs to an event, on a line: a session, a kind of ticket, somebody who comes. */
class LineRow extends BaseComponent<LineRowProps> {
  override render() {
    // The mark is drawn inside the line of the text, so a mark without a text does not appear.
    const { icon, title, text, mark, amount, badge, onPress, testID } = this.props;
    // The double negation on text and amount turns an empty string into false. Left as it is, the
    // string would become a child of a View, and React Native wants strings inside a Text.
    const content = (
      <>
        <Icon name={icon} color={onPress ? this.colors.secondaryAccent : this.colors.iconSecondary} />
        <View style={this.styles.texts}>
          <Text style={this.styles.title} numberOfLines={1}>
            {title}
          </Text>
          {!!text && (
            <View style={this.styles.line}>
              {mark && <View style={[this.styles.mark, { backgroundColor: mark }]} />}
              <Text style={this.styles.text} numberOfLines={1}>
                {text}
              </Text>
            </View>
          )}
        </View>
        {!!amount && <Text style={this.styles.amount}>{amount}</Text>}
        {badge && (
          <View
            style={[this.styles.badge, { backgroundColor: underWhite(badge.color) }]}
            role="img"
            aria-label={badge.text}
          >
            <Icon name={badge.icon} size={18} color={this.colors.textOnDark} />
          </View>
        )}
        {onPress && <Icon name="chevron-right" color={this.colors.iconMuted} />}
      </>
    );
    // Both branches share container and testID, so a row looks the same and is found the same way
    // whether or not it can be pressed.
    if (!onPress)
      return (
        <View style={this.styles.container} testID={testID}>
          {content}
        </View>
      );
    return (
      <Touchable style={this.styles.container} onPress={onPress} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(LineRow, styles);
