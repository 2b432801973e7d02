import { Text, View } from 'react-native';
import { monthSoFar } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { DateRange, type Range } from '@/ui/controls/DateRange';

const texts = textsOf(orderRecords);

const styles = (colors: Palette) => ({
  container: { gap: 16, paddingHorizontal: 24, paddingTop: 8 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
});

/** Asks of which days the orders go into the table. What was chosen last stays. */
class ExportDaysSheet extends AnswerSheet<object, void, Range, { days: Range }> {
  override state = { days: monthSoFar() };

  protected override look() {
    return { snapPoints: [230], label: texts.order_export, testID: 'order-list-export' };
  }

  protected override content() {
    const { days } = this.state;
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.order_export}
        </Text>
        <DateRange value={days} onChange={chosen => this.setState({ days: chosen })} testID="order-list-export" />
        <ButtonComponent
          title={texts.order_export_make}
          onPress={() => this.answer(days)}
          testID="order-list-export-make"
        />
      </View>
    );
  }
}

export default withAppearance(ExportDaysSheet, styles);
