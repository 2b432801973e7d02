/*
 * Draws one printer as a radio choice, with an optional settings button at the end. What it shows
 * comes in by props and it keeps no state of its own; a press hands the same `printer` object
 * back, and the owner of the row decides what follows. In lite focus the row is taller and its two
 * texts take the lite fonts and colours.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { isLiteFocus, LitePalette } from '@/ui/base/LitePalette';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';
import type { AnyPrinter } from '../printers';

interface PrinterRowProps {
  /**
   * Only handed back on a press; what is drawn comes from `name`, `text` and `icon`.
   */
  printer: AnyPrinter;
  name: string;
  /** How it is connected, and how wide its paper is. */
  text: string;
  icon: string;
  selected: boolean;
  onPress: (printer: AnyPrinter) => void;
  /**
   * When left out, the button is not drawn and the choice takes up its room.
   */
  onPressSettings?: (printer: AnyPrinter) => void;
}

const styles = (colors: Palette) => ({
  container: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingLeft: 24, paddingRight: 12 },
  choice: { flex: 1, height: '100%', flexDirection: 'row', alignItems: 'center', gap: 16 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  name_lite: { fontFamily: LitePalette.fontBold, color: LitePalette.ink },
  text_lite: { fontFamily: LitePalette.fontRegular, color: LitePalette.muted },
});

/** A printer to choose; its settings stand at the end. */
class PrinterRow extends RowComponent<PrinterRowProps> {
  /**
   * Does not depend on the content: name and text are held to one line each, so a long name is cut
   * short instead of needing more height.
   */
  getSize() {
    return isLiteFocus() ? 90 : 78;
  }

  override render() {
    const { printer, name, text, icon, selected, onPress, onPressSettings } = this.props;
    const { secondaryAccent, iconSecondary } = this.colors;
    const lite = isLiteFocus();
    // The settings button stands beside the Touchable, not inside it, so that pressing it does not
    // choose the printer as well.
    return (
      <View style={this.styles.container}>
        <Touchable
          style={this.styles.choice}
          role="radio"
          aria-checked={selected}
          accessibilityLabel={`${name}, ${text}`}
          onPress={() => onPress(printer)}
          testID={`printer-manager-printer-${name}`}
        >
          <Icon name={icon} size={28} color={selected ? secondaryAccent : iconSecondary} />
          <View style={this.styles.texts}>
            <Text style={[this.styles.name, lite && this.styles.name_lite]} numberOfLines={1}>
              {name}
            </Text>
            <Text style={[this.styles.text, lite && this.styles.text_lite]} numberOfLines={1}>
              {text}
            </Text>
          </View>
          {selected && <Icon name="check-circle" color={secondaryAccent} />}
        </Touchable>
        {onPressSettings && (
          <IconButton
            icon="tune-variant"
            label={`${texts.word_edit}: ${name}`}
            onPress={() => onPressSettings(printer)}
            testID={`printer-manager-settings-${name}`}
          />
        )}
      </View>
    );
  }
}

export default withAppearance(PrinterRow, styles);
