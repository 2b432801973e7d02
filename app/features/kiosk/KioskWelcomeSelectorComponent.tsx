/*
 * Greets a customer in a bottom sheet and runs a callback once the sheet has gone. The button and
 * the timer both only dismiss, and the callback hangs on the dismissal, so either way leads to the
 * same next step.
 */
import { Text, View } from 'react-native';
import type { KioskWelcome } from '@/features/checkout/kiosk/kioskCustomer';
import { discreetName } from '@/foundation/format/names';
import type { Palette } from '@/foundation/palette';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';

const texts = textsOf(kioskVisit);

/**
 * How long the greeting stays when she presses nothing.
 */
const GREETING_MS = 2500;

const styles = (colors: Palette) => ({
  container: { flex: 1, justifyContent: 'center', gap: 24, paddingHorizontal: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 28, color: colors.primaryText, textAlign: 'center' },
  button: { width: '100%', maxWidth: 560, alignSelf: 'center' },
});

/** Says hello to a customer by her first name. Then she orders, whether she presses anything or not. */
class KioskWelcomeSelectorComponent extends SheetComponent<{}, string> implements KioskWelcome {
  private goOn: (() => void) | undefined;

  override present(name: string, onContinue?: () => void) {
    // Stored before the sheet opens, so it is in place whenever the dismissal comes. A greeting
    // without a callback overwrites the former one with undefined and leads nowhere.
    this.goOn = onContinue;
    super.present(name);
    // The timer asks whether its turn still holds before it dismisses, so that the time of an
    // earlier greeting does not cut a later one short.
    const isCurrent = this.turn('greeting');
    this.later(GREETING_MS, () => isCurrent() && this.dismiss());
  }

  protected override dismissed() {
    this.goOn?.();
  }

  protected look() {
    return { snapPoints: [240], label: texts.kiosk_welcome_you, testID: 'kiosk-welcome' };
  }

  protected content(fullName: string) {
    // Takes what stands before the first space. An empty name splits into one empty string, which
    // is falsy and brings the greeting without a name.
    const [name] = discreetName(fullName).split(' ');
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text}>
          {name ? fillText(texts.kiosk_welcome, { name }) : texts.kiosk_welcome_you}
        </Text>
        <ButtonComponent
          title={texts.kiosk_start}
          onPress={this.dismiss}
          style={this.styles.button}
          testID="kiosk-welcome-start"
        />
      </View>
    );
  }
}

export default withAppearance(KioskWelcomeSelectorComponent, styles);
