/*
 * Draws the common frame of a kiosk question and leaves the question itself to subclasses. A
 * subclass calls frameStep from its render with a description of the step and its content, and
 * gets the header buttons, heading, scrolling column and bottom button around it. What the
 * description leaves out is either not drawn or filled by a default. The welcome sheet is mounted
 * with the frame, so its ref is filled once the step has been drawn and can be handed to code that
 * greets a customer.
 */
import React, { type ReactNode } from 'react';
import { Dimensions, ScrollView, Text, View } from 'react-native';
import type { KioskPersonScreen } from '@/features/checkout/kiosk/kioskCustomer';
import { underWhite } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';
import { kioskOrder } from '@/foundation/texts/kioskOrder';
import { kioskVisit } from '@/foundation/texts/kioskVisit';
import { textsOf } from '@/foundation/texts/Localization';
import type { Workstation } from '@/models/workstations/Workstation';
import { noteTouch } from '@/shell/root/touches';
import { registerStylesFactory } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import { Touchable } from '@/ui/controls/Touchable';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import BottomSheetSafeAreaMarginComponent from '@/ui/sheets/BottomSheetSafeAreaMarginComponent';
import KioskWelcomeSelectorComponent from './KioskWelcomeSelectorComponent';

const texts = textsOf(kioskOrder, kioskVisit);

/** Read and hit by people who stand an arm's length away. */
const FIELD_HEIGHT = 72;

/**
 * The handlers decide what is drawn: a button without its handler is left out. Test IDs derive
 * from testID unless skipID or continueID is given, so 'customer-kiosk-phone' yields
 * 'customer-kiosk-phone-skip' and 'customer-kiosk-phone-continue'.
 */
interface Step {
  title: string;
  text?: string;
  testID: string;
  onSkip?: () => void;
  skipID?: string;
  /** Calls off a whole order. */
  onCancel?: () => void;
  /** What leads on, at the bottom edge; a step without it goes on with the answer itself. */
  onContinue?: () => void;
  /**
   * Falls back to the common word for continuing.
   */
  continueTitle?: string;
  continueID?: string;
  /**
   * Left out, it counts as ready. Only an explicit false disables the bottom button.
   */
  isReady?: boolean;
  /** As wide as the screen. */
  wide?: boolean;
}

/**
 * Text fields and the bottom button share FIELD_HEIGHT so that they look alike and are equally
 * easy to hit. The type in a field is 20 on a window narrower than 480 and 28 from 480 on.
 */
const styles = (colors: Palette) => ({
  page: { flexGrow: 1, alignItems: 'center', paddingHorizontal: 24, paddingBottom: 24 },
  title_text: {
    marginTop: 32,
    fontFamily: FontFamily.special_bold,
    fontSize: 28,
    color: colors.primaryText,
    textAlign: 'center',
  },
  page_wide: { justifyContent: 'center' },
  subtitle_text: {
    marginTop: 8,
    fontFamily: FontFamily.regular,
    fontSize: 18,
    color: colors.secondaryText,
    textAlign: 'center',
  },
  column: { width: '100%', maxWidth: 560, marginTop: 32 },
  column_wide: { maxWidth: 1100 },
  field: { minHeight: FIELD_HEIGHT, fontSize: Dimensions.get('window').width < 480 ? 20 : 28 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  skip: {
    height: 44,
    justifyContent: 'center',
    paddingHorizontal: 20,
    backgroundColor: underWhite(colors.aux02),
    borderRadius: 22,
  },
  skip_text: { fontFamily: FontFamily.special_bold, fontSize: 16, color: colors.textOnDark },
  foot: { alignItems: 'center', paddingHorizontal: 24, paddingVertical: 16 },
  continue: { width: '100%', maxWidth: 560, height: FIELD_HEIGHT },
  continue_button: { height: FIELD_HEIGHT },
  continue_text: { fontSize: 22 },
});

/** One question to the customer of a kiosk. She may leave each of them out. */
export abstract class KioskStep<Params = {}, S = {}>
  extends ScreenComponent<ScreenProps<Params & { workstation: Workstation }>, S>
  implements KioskPersonScreen
{
  /**
   * Public because the screen is passed on as a KioskPersonScreen, and code outside the class
   * reaches the greeting through this ref.
   */
  welcomeSelectorComponent = React.createRef<InstanceType<typeof KioskWelcomeSelectorComponent>>();

  /**
   * A route without params breaks at the first read. Subclasses already read this while their
   * state is initialised, so the params must be there from the start.
   */
  protected get params() {
    return this.props.route.params!;
  }

  /** Of a field that is the whole question. */
  protected typeInto(change: (typed: string) => void, onSubmitEditing: () => void) {
    // Returned as constants so that words such as 'done' and 'off' keep their literal types when
    // the object is spread into a text field.
    return {
      onChangeText: (typed: string) => {
        // Typing goes through the keyboard, so it is noted as a touch before the change is passed
        // on.
        noteTouch();
        change(typed);
      },
      onSubmitEditing,
      textStyle: this.styles.field,
      autoFocus: true,
      autoCorrect: false,
      // The customer before her is nobody's suggestion.
      autoComplete: 'off',
      maxLength: 100,
      returnKeyType: 'done',
      submitBehavior: 'submit',
    } as const;
  }

  protected frameStep(step: Step, content: ReactNode) {
    // The default of skipID reads testID, which therefore has to come before it in this pattern.
    const { title, text, testID, onSkip, skipID = `${testID}-skip`, onCancel, wide } = step;
    const rightButton = () => (
      <View style={this.styles.head}>
        {onCancel && (
          <IconButton icon="cart-remove" label={texts.kiosk_leave} onPress={onCancel} testID={`${testID}-cancel`} />
        )}
        {onSkip && (
          <Touchable style={this.styles.skip} onPress={onSkip} testID={skipID}>
            <Text style={this.styles.skip_text}>{texts.kiosk_skip}</Text>
          </Touchable>
        )}
      </View>
    );
    // Content scrolls, while the foot stands after the scroll view and stays in sight however long
    // the content is. Both lie inside the keyboard wrapper, so the button can make room for the
    // keyboard together with the field.
    return this.frame(
      { back: true, backTestID: `${testID}-back`, testIDPrefix: `${testID}-control-1`, rightButton },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        <ScrollView
          contentContainerStyle={[this.styles.page, wide && this.styles.page_wide]}
          keyboardShouldPersistTaps="handled"
        >
          <Text style={this.styles.title_text} role="heading">
            {title}
          </Text>
          {text && <Text style={this.styles.subtitle_text}>{text}</Text>}
          <View style={[this.styles.column, wide && this.styles.column_wide]}>{content}</View>
        </ScrollView>
        {this.renderFoot(step)}
        <KioskWelcomeSelectorComponent ref={this.welcomeSelectorComponent} />
      </KeyboardAvoidingViewWrapper>,
    );
  }

  private renderFoot({ testID, onContinue, continueTitle, continueID, isReady = true }: Step) {
    // Without a handler the safe area margin goes too, and the scroll view takes the whole height.
    if (!onContinue) return null;
    return (
      <View style={this.styles.foot}>
        <ButtonComponent
          title={continueTitle ?? texts.word_continue}
          onPress={onContinue}
          disabled={!isReady}
          style={this.styles.continue}
          buttonStyle={this.styles.continue_button}
          textStyle={this.styles.continue_text}
          testID={continueID ?? `${testID}-continue`}
        />
        <BottomSheetSafeAreaMarginComponent type="bottom" />
      </View>
    );
  }
}
// Registered for the base class, so that subclasses find these styles beside their own.
// KioskPhoneStep uses the field style although CustomerKioskPhoneView hands no styles to
// withAppearance.
registerStylesFactory(KioskStep, styles);
