/*
 * Thanks a customer who has paid, with a check mark, a caption and one large figure. It decides
 * nothing itself: ShownOrder picks the label and the figure, which must fit together, and any
 * children follow below them.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { displayPayment } from '@/foundation/texts/customers/displayPayment';
import { textsOf } from '@/foundation/texts/Localization';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(displayPayment);

/**
 * The container grows to fill the side column of ShownFrame, whose scroll content grows as well;
 * this is what centres a short message vertically, while a longer one can still scroll.
 */
const styles = (colors: Palette) => ({
  container: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 12, paddingVertical: 24 },
  title: { marginBottom: 8, fontFamily: FontFamily.special_bold, fontSize: 28, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 18, textAlign: 'center', color: colors.secondaryText },
  figure: { fontFamily: FontFamily.bold, fontSize: 36, color: colors.primaryText },
});

interface ShownThanksProps {
  /** What the figure is: paid, or her change. */
  label: string;
  /**
   * Already formatted with its currency; it is printed as it comes.
   */
  figure: string;
  children?: ReactNode;
}

/** For a customer who has paid. */
class ShownThanks extends BasePureComponent<ShownThanksProps> {
  override render() {
    const { label, figure, children } = this.props;
    // With aria-live set to polite, a screen reader announces the message when it can, without
    // cutting off what it is saying.
    return (
      <View style={this.styles.container} aria-live="polite" testID="customer-display-thanks">
        <Icon name="check-circle" size={72} color={this.colors.positive} />
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.customer_display_thanks}
        </Text>
        <Text style={this.styles.text}>{label}</Text>
        <Text style={this.styles.figure}>{figure}</Text>
        {children}
      </View>
    );
  }
}

export default withAppearance(ShownThanks, styles);
