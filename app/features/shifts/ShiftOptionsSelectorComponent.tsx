import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { shiftCard } from '@/foundation/texts/shiftCard';
import type { ShiftEntry } from '@/models/team/Shift';
import type { Navigation } from '@/shell/navigation/navigate';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import OptionCardComponent from '@/ui/controls/OptionCardComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import AttendanceCard from './AttendanceCard';
import { clockShift } from './clockShift';
import { ShiftManager } from './ShiftManager';

const texts = textsOf(shiftCard);

interface PromptProps {
  navigation: Navigation;
  /** She went on without clocking in. */
  onCancel?: () => void;
}

const styles = (colors: Palette) => ({
  content: { gap: 16, paddingHorizontal: 24, paddingBottom: 24 },
  title_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { marginTop: 4, fontFamily: FontFamily.regular, fontSize: 16, lineHeight: 22, color: colors.secondaryText },
  option: { minHeight: 120 },
});

/** Reminds somebody whose hours have begun to clock in. Where she must answer, the sheet cannot be dragged away. */
class ShiftOptionsSelectorComponent extends SheetComponent<PromptProps, boolean> {
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private clocked = false;

  protected override look(required: boolean) {
    return { snapPoints: [480], label: texts.shift_prompt, enablePanDownToClose: !required, testID: 'shift-prompt' };
  }

  protected override opened() {
    this.clocked = false;
  }

  protected override dismissed() {
    if (!this.clocked) this.props.onCancel?.();
  }

  handleOnPressClock = async (entry?: ShiftEntry) => {
    try {
      await clockShift(this.props.navigation, entry);
      this.clocked = true;
      this.dismiss();
    } catch (failure) {
      error('ShiftOptionsSelectorComponent/handleOnPressClock', failure);
      this.dialog.current?.present({ title: connectionErrorTitle(failure) });
    }
  };

  protected override content() {
    const record = ShiftManager.getInstance().getShiftRecord();
    return (
      <ScrollView contentContainerStyle={this.styles.content}>
        <View>
          <Text style={this.styles.title_text} accessibilityRole="header">
            {texts.shift_prompt}
          </Text>
          <Text style={this.styles.text}>{texts.shift_prompt_text}</Text>
        </View>
        {record && <AttendanceCard shiftRecord={record} onPress={this.handleOnPressClock} />}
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

  override render() {
    return (
      <>
        {super.render()}
        <DialogComponent ref={this.dialog} />
      </>
    );
  }
}

export default withAppearance(ShiftOptionsSelectorComponent, styles);
