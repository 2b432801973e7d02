/*
 * Draws one document as a pressable list row, in a tall stacked layout or a low one with columns.
 * `render` picks the layout and sets the height, while both layouts read the same props and share
 * the avatar and the amount format. The row holds no state of its own: pressing it calls the
 * `onPress` it was given.
 */
import { Text, View } from 'react-native';
import type { DisplayAttributes } from '@/foundation/captions/displayAttributes';
import { underWhite } from '@/foundation/format/colors';
import { formatAmount } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import type { Currency } from '@/models/places/Currency';
import { isTabletHorizontal } from '@/shell/session/screen';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { warningColor } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import type { ResourceSource } from '@/ui/parts/ResourceResizeType';
import StatusBadge from '@/ui/parts/StatusBadge';

interface DocumentRowProps {
  id: number | null;
  /** Who gets it, or has sent it. */
  name: string;
  picture?: ResourceSource;
  initials?: string;
  /** Its number, and a few words on it. */
  number: string;
  /**
   * May be empty: both layouts filter out empty parts before joining, so no stray dot follows the
   * number.
   */
  text: string;
  /** What cannot wait: until when it was to be paid. */
  alert?: string | null;
  amount: number;
  currency: Currency | null;
  /**
   * The wide layout shows the text in a badge; the tall one shows just the icon and keeps the text
   * as the accessible label.
   */
  state: Pick<DisplayAttributes, 'text' | 'color' | 'icon'>;
  onPress: () => void;
  style?: object;
  testID: string;
}

/**
 * `wide` overrides the height of `container`, and `wide_text` the top margin of `text`, so they
 * must come later in the style arrays.
 */
const styles = (colors: Palette) => ({
  container: { height: 96, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 24 },
  wide: { height: 60 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  alert: { color: warningColor(colors), fontFamily: FontFamily.medium },
  end: { alignItems: 'flex-end', gap: 6 },
  amount: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  mark: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center', borderRadius: 14 },
  wide_name: { flex: 3 },
  wide_text: { flex: 2, marginTop: 0 },
  wide_amount: { width: 152, fontSize: 18, textAlign: 'right' },
});

/** A document in a list: who and how much before all else. On sideways tablets it is one line of columns. */
class DocumentRow extends RowComponent<DocumentRowProps> {
  getSize() {
    // These repeat the heights in `wide` and `container`. Change them together, or the size
    // reported here no longer matches the row that is drawn.
    return isTabletHorizontal() ? 60 : 96;
  }
  override getKey() {
    // A null id becomes the key "null", so two rows without an id in one list would share it.
    return String(this.props.id);
  }

  private renderAvatar(size: number) {
    const { picture, initials } = this.props;
    return <AvatarComponent size={size} source={picture} initials={initials} />;
  }

  /**
   * Name, then number and text, then the alert on a third line when there is one. The amount
   * stands at the end above the round state mark, whose colour goes through `underWhite` because a
   * light icon lies on it.
   */
  private renderNormal() {
    const { name, number, text, alert, amount, currency, state } = this.props;
    return (
      <>
        {this.renderAvatar(52)}
        <View style={this.styles.texts}>
          <Text style={this.styles.name} numberOfLines={1}>
            {name}
          </Text>
          <Text style={this.styles.text} numberOfLines={1}>
            {[number, text].filter(Boolean).join(' · ')}
          </Text>
          {!!alert && (
            <Text style={[this.styles.text, this.styles.alert]} numberOfLines={1}>
              {alert}
            </Text>
          )}
        </View>
        <View style={this.styles.end}>
          <Text style={this.styles.amount}>{formatAmount(currency, amount)}</Text>
          <View
            style={[this.styles.mark, { backgroundColor: underWhite(state.color, 'marks') }]}
            role="img"
            aria-label={state.text}
          >
            <Icon name={state.icon} size={16} color={this.colors.textOnDark} />
          </View>
        </View>
      </>
    );
  }

  /**
   * Text and alert share two columns. With an alert, the text moves beside the number: number 12,
   * text "5 left" and alert "due" give "12 · 5 left" and then "due". Without one, the columns hold
   * "12" and "5 left", so the text is never shown twice.
   */
  private renderWide() {
    const { name, number, text, alert, amount, currency, state } = this.props;
    return (
      <>
        {this.renderAvatar(32)}
        <Text style={[this.styles.name, this.styles.wide_name]} numberOfLines={1}>
          {name}
        </Text>
        <Text style={[this.styles.text, this.styles.wide_text]} numberOfLines={1}>
          {[number, alert && text].filter(Boolean).join(' · ')}
        </Text>
        <Text style={[this.styles.text, this.styles.wide_text, !!alert && this.styles.alert]} numberOfLines={1}>
          {alert || text}
        </Text>
        <StatusBadge text={state.text} color={state.color} style={this.styles.wide_text} />
        <Text style={[this.styles.amount, this.styles.wide_amount]} numberOfLines={1}>
          {formatAmount(currency, amount)}
        </Text>
      </>
    );
  }

  override render() {
    const { onPress, style, testID } = this.props;
    // The caller's `style` comes last and so wins over the row's own, height included.
    return (
      <Touchable
        style={[this.styles.container, this.wide && this.styles.wide, style]}
        onPress={onPress}
        testID={testID}
      >
        {this.wide ? this.renderWide() : this.renderNormal()}
      </Touchable>
    );
  }
}

export default withAppearance(DocumentRow, styles);
