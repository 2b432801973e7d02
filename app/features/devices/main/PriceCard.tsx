/*
 * Draws a card with a title, an amount and an icon, as a plain box or, when given onPress, as a
 * button. The content is the same in both forms; only the wrapper and its styles differ.
 */
import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';

/**
 * The button style is laid over the container's, so its border of 2 in the accent colour replaces
 * the one of 1, while padding, background and corners stay.
 */
const styles = (colors: Palette) => ({
  container: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 20,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  button: { flexGrow: 1, maxHeight: 264, minHeight: 120, borderWidth: 2, borderColor: colors.primaryAccent },
  title_text: { fontFamily: FontFamily.medium, fontSize: 18, color: colors.secondaryText },
  amount_text: { marginTop: 4, fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
});

interface PriceCardProps {
  title: string;
  icon: string;
  /**
   * Shown as it is given, so the caller formats the currency.
   */
  amount: string;
  /** It is also how the customer chooses to pay so. */
  onPress?: () => void;
  testID?: string;
}

/** What the order costs by card or in cash. */
class PriceCard extends BasePureComponent<PriceCardProps> {
  override render() {
    const { title, icon, amount, onPress, testID } = this.props;
    const content = (
      <>
        <View style={this.theme.flex}>
          <FitText style={this.styles.title_text}>{title}</FitText>
          <FitText style={this.styles.amount_text}>{amount}</FitText>
        </View>
        <Icon name={icon} size={36} color={this.colors.secondaryAccent} />
      </>
    );
    // Without a handler nothing should look or act as if it could be pressed, so neither the
    // accent border nor a Touchable is used.
    if (!onPress) return <View style={this.styles.container}>{content}</View>;
    return (
      <Touchable style={[this.styles.container, this.styles.button]} onPress={onPress} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(PriceCard, styles);
