/*
 * Shows a sheet with a spinner and, while it is open, calls onLook every four seconds for about
 * two minutes. It never learns the outcome itself: whoever presented it dismisses it once the
 * store is connected. If nobody does, it closes itself and reports the timeout.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { uber } from '@/foundation/texts/uber';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { SheetComponent } from '@/ui/sheets/SheetComponent';

const texts = textsOf(uber);

const PATIENCE_MS = 2 * 60 * 1000;
const LOOK_MS = 4000;

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, alignItems: 'center', gap: 12, padding: 24 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, textAlign: 'center', color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, textAlign: 'center', color: colors.secondaryText },
});

interface Props {
  /** Asks whether the store is connected by now. */
  onLook: () => void;
  onTimeout: () => void;
}

/** Stands there while the platform tells the server that it may send its orders. */
class UberEatsWaitingComponent extends SheetComponent<Props> {
  protected override opened() {
    // Taking the turn again, as dismissed does, makes this check fail, so a look still scheduled
    // from an earlier opening stops instead of running beside the new one.
    const waits = this.turn('wait');
    const until = Date.now() + PATIENCE_MS;
    const look = () => {
      if (!waits()) return;
      // The deadline is tested only when a look is due, so the timeout can come up to about four
      // seconds after the two minutes are over.
      if (Date.now() > until) {
        // Closes before reporting, so that what onTimeout presents does not compete with the
        // sheet.
        this.dismiss();
        return this.props.onTimeout();
      }
      this.props.onLook();
      this.later(LOOK_MS, look);
    };
    // The first look waits its four seconds too; nothing is asked at the moment of opening.
    this.later(LOOK_MS, look);
  }

  protected override dismissed() {
    this.turn('wait');
  }

  protected override look() {
    return { snapPoints: [220], label: texts.uber_eats_waiting, testID: 'uber-eats-waiting' };
  }

  protected override content() {
    return (
      <View style={this.styles.container}>
        <ActivityIndicator color={this.colors.primaryAccent} />
        <Text style={this.styles.title}>{texts.uber_eats_waiting}</Text>
        <Text style={this.styles.text}>{texts.uber_eats_waiting_text}</Text>
      </View>
    );
  }
}

export default withAppearance(UberEatsWaitingComponent, styles);
