/*
 * Offers a choice on a bottom sheet: clock in now, or put it off. The record is read from
 * ShiftManager while drawing, and the card's press goes to handleShiftClock together with the
 * caller's Clocker, so a failure is shown by the screen beneath. The press does not close the
 * sheet; SHIFT_CLOCK_CHANGED does, while the second card dismisses it with nothing clocked.
 */
import { ScrollView, Text, View } from 'react-native';
import { EventType } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { shiftCard } from '@/foundation/texts/shifts/shiftCard';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import OptionCardComponent from '@/ui/controls/OptionCardComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import AttendanceCard from './AttendanceCard';
import { type Clocker, handleShiftClock } from './clock';
import { ShiftManager } from './ShiftManager';

const texts = textsOf(shiftCard);

interface PromptProps {
  /**
   * handleShiftClock takes both parts of it: navigation to reach the cash count, act to run the
   * clocking.
   */
  from: Clocker;
}

const styles = (colors: Palette) => ({
  content: { gap: 16, paddingHorizontal: 24, paddingBottom: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.secondaryText },
  option: { minHeight: 120 },
});

/** Reminds somebody whose hours have begun to clock in. */
class ShiftOptionsSelectorComponent extends SheetComponent<PromptProps> {
  override componentDidMount() {
    // No press on the attendance card calls dismiss, so without this listener the sheet would stay
    // open after a successful clock-in.
    this.listen(EventType.SHIFT_CLOCK_CHANGED, this.dismiss);
  }

  protected override look() {
    return { snapPoints: [460], label: texts.shift_prompt, testID: 'shift-prompt' };
  }

  protected override content() {
    // Read anew on each render instead of being kept in state. Without a record the attendance
    // card is left out and only the choice to wait remains.
    const record = ShiftManager.getInstance().getShiftRecord();
    return (
      <ScrollView contentContainerStyle={this.styles.content}>
        <View>
          <Text style={this.styles.title_text} accessibilityRole="header">
            {texts.shift_prompt}
          </Text>
          <Text style={this.styles.text}>{texts.shift_prompt_text}</Text>
        </View>
        {record && <AttendanceCard shiftRecord={record} onPress={entry => handleShiftClock(this.props.from, entry)} />}
        <OptionCardComponent
          icon="clock-outline"
          title={texts.shift_later}
          subtitle={texts.shift_later_text}
          onPress={this.dismiss}
          style={this.styles.option}
          testID="shift-prompt-later"
        />
      </ScrollView>
    );
  }
}

export default withAppearance(ShiftOptionsSelectorComponent, styles);
