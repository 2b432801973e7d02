/*
 * Takes a tip typed by hand, shares it among the people chosen before and announces the result.
 * The route brings those people, the currency and the total; the typed amount is the only state.
 * Both the keyboard's submit and the button end in handleOnPressContinue, which checks the field,
 * dispatches TIP_CHANGED and then leaves the screen. With returnToTipView the tips are sent as a
 * draft and only this screen is closed.
 */
import { StackActions } from '@react-navigation/native';
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatAmount, rightInput, wrongInput } from '@/foundation/format/money';
import type { Palette } from '@/foundation/palette';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { tip } from '@/foundation/texts/tips/tip';
import { tipping } from '@/foundation/texts/tips/tipping';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import AmountField from '@/ui/controls/AmountField';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import Section from '@/ui/parts/Section';
import type { TipCustomParams } from './TipView/tipScreen';
import { shareAmount } from './tipShares';

const texts = textsOf(tip, tipping);

/**
 * A function of the palette, so the text colour comes from the colours in use.
 */
const styles = (colors: Palette) => ({
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
});

/** Takes a tip of any amount, for those who were chosen before. */
class TipCustomView extends ScreenComponent<ScreenProps<TipCustomParams>, { amount: number | null }> {
  /**
   * Null means that nothing has been typed, which leaves the field empty and the button disabled.
   */
  override state = { amount: null as number | null };
  /**
   * Unpacked once, when the screen is created. The route must bring its parameters, as there is no
   * fallback here.
   */
  private users = this.props.route.params!.usersSerialized.map(user => user.deserialize());
  private field = React.createRef<AmountField>();

  /**
   * Null and 0 both become 0 and are refused, as is anything below; 0.01 is enough.
   */
  private validate = () => (Number(this.state.amount) > 0 ? rightInput() : wrongInput(texts.word_wrong_value));

  /**
   * The button is disabled without an amount, but submitting from the keyboard doesn't pass
   * through it, so the field is checked here as well.
   */
  handleOnPressContinue = () => {
    const { navigation, route } = this.props;
    const { currency, returnToTipView = false } = route.params!;
    // A wrong amount keeps the screen open and puts the cursor back into the field. Nothing has
    // been sent by then.
    if (!this.field.current?.isValid()) return this.field.current?.focus();
    // Divides the one amount among the people; the result, not the typed amount, is what listeners
    // get.
    const tips = shareAmount(this.users, currency, this.state.amount ?? 0);
    // Sent before the screen closes. The draft mark is present only when the tip view is returned
    // to.
    EventManager.getInstance().dispatchEvent(EventType.TIP_CHANGED, returnToTipView ? { draft: true, tips } : { tips });
    // Otherwise the question from which this was opened is answered too.
    navigation.dispatch(StackActions.pop(returnToTipView ? 1 : 2));
  };

  override render() {
    const { amount } = this.state;
    const { currency, total, businessName } = this.props.route.params!;
    // These have to be || and not ??, because joining no names gives an empty text, not null. Two
    // people give "Ana, Luis"; with nobody chosen the business is named, and without its name the
    // general wording is used.
    const names = this.users.map(user => user.getDisplayName()).join(', ') || businessName || texts.tip_general;
    // Once there is an amount, the button repeats it in the currency, so the person confirms a
    // figure she can read.
    const title = amount ? fillText(texts.tip_confirm, { amount: formatAmount(currency, amount) }) : texts.tip_add_tip;
    return this.frame(
      { title: texts.word_tip, back: true, backTestID: 'tip-custom-back' },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={this.theme.tablet_center}
          keyboardShouldPersistTaps="handled"
        >
          <Section title={fillText(texts.tip_for, { names })} fields>
            <AmountField
              ref={this.field}
              value={amount}
              currency={currency}
              onChange={typed => this.setState({ amount: typed })}
              onValidate={this.validate}
              onSubmitEditing={this.handleOnPressContinue}
              placeholder={texts.tip_amount}
              autoFocus
              testID="tip-custom-amount"
            />
            <View>
              <Text style={this.styles.text}>
                {fillText(texts.tip_on_total, { total: formatAmount(currency, total) })}
              </Text>
            </View>
          </Section>
        </ScrollView>
        <ActionBar
          main={{ title, disabled: !amount, onPress: this.handleOnPressContinue, testID: 'tip-custom-continue' }}
        />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(TipCustomView, styles);
