/*
 * Shows the maker and model of this device in a bottom sheet, followed by its serial number and
 * unique id, which can be selected for copying. Everything comes from one synchronous read of the
 * device profile while drawing, so there is no loading state. A number the device does not give is
 * left out together with its label.
 */
import { ScrollView, Text } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { terminalSettings } from '@/foundation/texts/terminals/terminalSettings';
import { device } from '@/platform/device';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { SheetComponent } from '@/ui/sheets/SheetComponent';

const texts = textsOf(terminalSettings);

const styles = (colors: Palette) => ({
  content: { gap: 8, paddingHorizontal: 24, paddingBottom: 24 },
  title: { paddingTop: 16, fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.secondaryText },
  label: { marginTop: 16, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  reference: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
});

/** By which numbers a terminal is bound to this device. */
class DeviceInformationDialogComponent extends SheetComponent {
  protected override look() {
    return { snapPoints: [360], label: texts.terminals_information, testID: 'device-information' };
  }

  /**
   * Null and an empty string both draw nothing, so a label never stands there without its number.
   */
  renderReference(label: string, reference: string | null) {
    if (!reference) return null;
    return (
      <>
        <Text style={this.styles.label}>{label}</Text>
        <Text style={this.styles.reference} selectable>
          {reference}
        </Text>
      </>
    );
  }

  protected override content() {
    // Manufacturer and model pass through a filter before they are joined, so a missing one leaves
    // no stray space: with only a model of "X1" the line reads "X1". With neither, the line is an
    // empty text.
    const { serialNumber, uniqueId, manufacturer, model } = device.profile();
    return (
      <ScrollView contentContainerStyle={this.styles.content}>
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.terminals_information}
        </Text>
        <Text style={this.styles.text}>{texts.terminals_information_text}</Text>
        <Text style={this.styles.text}>{[manufacturer, model].filter(Boolean).join(' ')}</Text>
        {this.renderReference(texts.terminals_serial, serialNumber)}
        {this.renderReference(texts.terminals_device_id, uniqueId)}
      </ScrollView>
    );
  }
}

export default withAppearance(DeviceInformationDialogComponent, styles);
