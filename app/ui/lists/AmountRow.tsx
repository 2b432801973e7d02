/*
 * Draws a list row with an optional picture or icon, a name above one line of text, and an
 * optional amount. The content is built once and then wrapped in a touchable or a plain view,
 * depending on whether there is a handler. Height and key are given by getSize and getKey, the key
 * being taken from the record's id.
 */
import type { ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';
import { Touchable } from '../controls/Touchable';
import { FitText } from '../parts/FitText';
import { Icon } from '../parts/Icon';
import { heightOfRow, RowComponent } from './RowComponent';

interface AmountRowProps {
  /** Of the record, so that a list tells its rows apart. */
  id: unknown;
  /**
   * Ignored when there is a picture. Without either, the texts begin at the padding of 24 instead
   * of at 80, which is 24 and the mark of 40 and the gap of 16.
   */
  icon?: string;
  iconColor?: string;
  /** Stands in place of the icon, 40 wide. */
  picture?: ReactNode;
  name: string;
  text: string;
  /**
   * Shown as given. Null and the empty text leave it out, while a text such as '0' still appears.
   */
  amount?: string | null;
  /**
   * Its presence also adds the chevron at the end.
   */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID: string;
}

const HEIGHT = 72;

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  mark: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryContent,
    borderRadius: 20,
  },
  texts: { flex: 1 },
  name_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  amount_text: { fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
});

/** What has happened or is offered, with the amount that it is about. */
class AmountRow extends RowComponent<AmountRowProps> {
  getSize() {
    return HEIGHT;
  }

  override getKey() {
    // The ids 7 and '7' give the same key, so the ids within one list must differ as texts.
    return String(this.props.id);
  }

  override render() {
    const {
      icon,
      iconColor = this.colors.iconSecondary,
      picture,
      name,
      text,
      amount,
      onPress,
      style,
      testID,
    } = this.props;
    // The height is asked of heightOfRow for this row and not fixed in the styles. The caller's
    // style comes last and can override it.
    const look = [this.styles.container, { height: heightOfRow(this) }, style];
    // A fragment adds no view of its own, so the parts stay direct children of the row and its gap
    // falls between them.
    const content = (
      <>
        {picture}
        {!picture && icon && (
          <View style={this.styles.mark}>
            <Icon name={icon} size={22} color={iconColor} />
          </View>
        )}
        <View style={this.styles.texts}>
          <FitText style={this.styles.name_text}>{name}</FitText>
          <Text style={this.styles.text} numberOfLines={1}>
            {text}
          </Text>
        </View>
        {!!amount && <Text style={this.styles.amount_text}>{amount}</Text>}
        {onPress && <Icon name="chevron-right" color={this.colors.iconMuted} />}
      </>
    );
    // Without a handler the row is a plain view, so it does not present itself as something to
    // press.
    if (!onPress)
      return (
        <View style={look} testID={testID}>
          {content}
        </View>
      );
    return (
      <Touchable style={look} onPress={onPress} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(AmountRow, styles);
