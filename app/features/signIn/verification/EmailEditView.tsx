/*
 * Takes an e-mail address, has a verification code sent to it and leads on to the screen where
 * that code is typed. The continue button and the keyboard share one handler, which validates,
 * sends the request, runs goOn and only then moves. Where it moves depends on the stack: back to
 * the screen below if there is one, otherwise the code screen takes this one's place.
 */
import React from 'react';
import { ScrollView, Text } from 'react-native';
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { validateEmail } from '@/foundation/format/names';
import { email } from '@/foundation/texts/email';
import { textsOf } from '@/foundation/texts/Localization';
import { replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import { goOn, wayOut } from './steps';
import { stepStyles } from './styles';

const texts = textsOf(email);

/** Asks for the e-mail of somebody who came without one, or whose first one was mistyped. */
class EmailEditView extends ScreenComponent<ScreenProps, { email: string }> {
  /**
   * Starts empty even if an address is already known, so a mistyped one has to be written anew.
   */
  override state = { email: '' };
  private input = React.createRef<InstanceType<typeof TextInputComponent>>();

  handleOnPressContinue = () => {
    // Asks the input itself, which also covers the empty field through required. An unmounted
    // input counts as invalid.
    if (!this.input.current?.isValid()) return;
    this.act(
      'EmailEditView/handleOnPressContinue',
      async () => {
        // Trimmed because the validator accepts spaces around the address. goOn runs only after
        // the server has taken the request, so a rejected address leaves the user on this screen.
        await ConnectionManager.getInstance(AccountsApi).requestEmailVerificationCode(null, this.state.email.trim());
        await goOn();
      },
      () => {
        const { navigation } = this.props;
        // When the code screen opened this one, going back gives it the focus, and its focus
        // listener loads the latest code. Opened on its own, this screen is replaced, so that back
        // does not lead from the code to this form.
        if (navigation.canGoBack()) navigation.goBack();
        else replace(navigation, Screens.EMAIL_VERIFICATION);
      },
    );
  };

  /**
   * Leaving without a new address follows the same test of the stack, but with nothing below it
   * offers the way out in a dialog.
   */
  handleOnPressBack = () => {
    const { navigation } = this.props;
    if (navigation.canGoBack()) navigation.goBack();
    else this.dialogComponent.current?.present(wayOut());
  };

  override render() {
    return this.frame(
      { close: true, onPressClose: this.handleOnPressBack, testIDPrefix: 'email-edit', backTestID: 'email-edit-back' },
      <KeyboardAvoidingViewWrapper style={this.styles.container}>
        <ScrollView contentContainerStyle={this.styles.content} keyboardShouldPersistTaps="handled">
          <Text style={this.styles.title_text} accessibilityRole="header">
            {texts.email_set_title}
          </Text>
          <Text style={this.styles.subtitle_text}>{texts.email_set_subtitle}</Text>
          <TextInputComponent
            ref={this.input}
            value={this.state.email}
            placeholder={texts.email_address}
            required
            autoFocus
            onValidate={text => ({ value: !validateEmail(text.trim()), text: texts.email_verification_invalid_text })}
            keyboardType="email-address"
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete="email"
            textContentType="emailAddress"
            returnKeyType="next"
            submitBehavior="submit"
            onChangeText={text => this.setState({ email: text })}
            onSubmitEditing={this.handleOnPressContinue}
            testID="email-edit-email"
          />
        </ScrollView>
        <ActionBar
          main={{ title: texts.word_continue, onPress: this.handleOnPressContinue, testID: 'email-edit-continue' }}
        />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(EmailEditView, stepStyles);
