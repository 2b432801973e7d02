/*
 * Draws one range of receipt numbers as a row of fixed height, with an icon, the name of the type
 * and a line about its numbers. The icon and that line both rest on `whyOver`, so a range that has
 * run out or expired gets the warning icon together with the reason in words. The row can be
 * pressed only when its parent passes `onPress`.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { getTaxReceiptAttributes } from '@/foundation/captions/fiscalAttributes';
import type { Palette } from '@/foundation/palette';
import type { TaxReceipt } from '@/models/fiscal/TaxReceipt';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { warningColor } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { FitText } from '@/ui/parts/FitText';
import { Icon } from '@/ui/parts/Icon';
import { describeNumbers, whyOver } from './receiptNumbers';

interface TaxReceiptProps {
  taxReceipt: TaxReceipt;
  onPress?: (taxReceipt: TaxReceipt) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * Shared by the container style and `getSize`, so the height that is reported and the one that is
 * drawn stay equal.
 */
const HEIGHT = 60;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  texts: { flex: 1 },
  type_text: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  sequence_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** The numbers of one type of receipt, with the next one to be given. */
class TaxReceiptComponent extends RowComponent<TaxReceiptProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { taxReceipt, onPress, style, testID } = this.props;
    const content = (
      <>
        {whyOver(taxReceipt) ? (
          <Icon name="alert-circle-outline" size={30} color={warningColor(this.colors)} />
        ) : (
          <Icon name="relative-scale" size={30} color={this.colors.secondaryAccent} />
        )}
        <View style={this.styles.texts}>
          <FitText style={this.styles.type_text}>{getTaxReceiptAttributes(taxReceipt.type).text}</FitText>
          <FitText style={this.styles.sequence_text}>{describeNumbers(taxReceipt)}</FitText>
        </View>
        <Icon name="chevron-right" size={24} color={this.colors.secondaryText} />
      </>
    );
    // The style from outside comes last and wins over the container, so one that sets another
    // height would no longer match `getSize`.
    const look = [this.styles.container, style];
    // Without a handler the same content goes into a plain view, which gives no feedback to a
    // touch.
    if (!onPress) return <View style={look}>{content}</View>;
    return (
      <Touchable style={look} activeOpacity={0.7} onPress={() => onPress(taxReceipt)} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(TaxReceiptComponent, styles);
