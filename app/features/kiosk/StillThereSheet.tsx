/*
 * Shows a countdown to a customer who seems to have left, and offers to stay or to start over. The
 * moment at which time runs out is given when the sheet is presented, and a tick each second only
 * redraws it. Nothing happens here when the count reaches zero: the sheet shows the time, and the
 * end of the visit is up to its owner.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';

const texts = textsOf(kioskVisit);

/**
 * Both the pause between two ticks and the divisor that turns milliseconds into seconds.
 */
const SECOND_MS = 1000;

interface StillThereProps {
  /** She wants to begin anew, or has come after somebody who has gone. */
  onStartOver: () => void;
}

const styles = (colors: Palette) => ({
  container: { flex: 1, justifyContent: 'center', gap: 16, paddingHorizontal: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 28, color: colors.primaryText, textAlign: 'center' },
  text: { fontFamily: FontFamily.regular, fontSize: 18, color: colors.secondaryText, textAlign: 'center' },
  buttons: { width: '100%', maxWidth: 560, alignSelf: 'center', marginTop: 8, gap: 12 },
  button: { height: 64 },
});

/** Asks somebody who has not touched the screen for long. Any touch says that she is there. */
class StillThereSheet extends SheetComponent<StillThereProps, { until: number }> {
  protected override opened() {
    const isCurrent = this.turn('count');
    const count = () => {
      // Each tick orders the next one, so returning here ends the chain. It stops when the sheet
      // has closed or a newer count has begun, and two counts do not run side by side.
      if (!isCurrent() || !this.sheet.current?.isOpen) return;
      this.forceUpdate();
      this.later(SECOND_MS, count);
    };
    // The first tick waits a second, as opening has already drawn the current number.
    this.later(SECOND_MS, count);
  }

  protected look() {
    return { snapPoints: [340], label: texts.kiosk_still_there, testID: 'kiosk-still-there' };
  }

  protected content({ until }: { until: number }) {
    // Worked out from the clock each time, so a late tick does not make the count drift. With 9600
    // ms left it shows 10, with 400 ms it shows 0, and a moment already past stays at 0 instead of
    // going negative.
    const seconds = Math.max(0, Math.round((until - Date.now()) / SECOND_MS));
    return (
      <View style={this.styles.container}>
        <Text style={this.styles.title_text}>{texts.kiosk_still_there}</Text>
        <Text style={this.styles.text}>{fillText(texts.kiosk_still_there_text, { seconds })}</Text>
        <View style={this.styles.buttons}>
          <ButtonComponent
            title={texts.kiosk_still_here}
            onPress={this.dismiss}
            style={this.styles.button}
            buttonStyle={this.styles.button}
            testID="kiosk-still-there-stay"
          />
          <ButtonComponent
            title={texts.kiosk_start_over}
            inverse
            onPress={this.props.onStartOver}
            style={this.styles.button}
            buttonStyle={this.styles.button}
            testID="kiosk-still-there-start-over"
          />
        </View>
      </View>
    );
  }
}

export default withAppearance(StillThereSheet, styles);
