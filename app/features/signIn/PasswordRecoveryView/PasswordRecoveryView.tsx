/*
 * Takes an e-mail address, asks the server to recover the password for it, and then puts a
 * confirmation card in place of the form. The address starts from the route parameter and lives in
 * the state, where the form edits it and the card repeats it. The button and the send key of the
 * keyboard run the same handler, which checks the input through its ref and sets sent once the
 * request has succeeded. A failed request leaves the form standing, with the typed address still
 * in it.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { AssistanceApi } from '@/api/assistance';
import { ConnectionManager } from '@/api/ConnectionManager';
import { validateEmail } from '@/foundation/format/names';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { login } from '@/foundation/texts/login';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import styles from './PasswordRecoveryView.styles';

const texts = textsOf(login);

interface State {
  email: string;
  sent: boolean;
}

/** Sends the way to a new password. It never tells whether an e-mail has an account. */
class PasswordRecoveryView extends ScreenComponent<ScreenProps<{ email?: string }>, State> {
  /**
   * The route parameter is read once, when the screen is created. Without it the field starts
   * empty, and a later change of the parameter does not touch what was typed.
   */
  override state: State = { email: this.props.route.params?.email ?? '', sent: false };
  private emailInput = React.createRef<InstanceType<typeof TextInputComponent>>();

  handleOnPressSend = () => {
    // Without a mounted input the ref is null, which counts as invalid here, so nothing is sent.
    if (!this.emailInput.current?.isValid()) return;
    // The validator trims before it checks, so an address with a space behind it passes. It has to
    // be trimmed again here, or that space would go to the server.
    this.act(
      'PasswordRecoveryView/handleOnPressSend',
      () => ConnectionManager.getInstance(AssistanceApi).recoverUserPassword(this.state.email.trim()),
      () => this.setState({ sent: true }),
    );
  };

  /**
   * Takes no failure as an argument: whatever went wrong, the title is the same.
   */
  protected override presentFailure() {
    this.dialogComponent.current?.present({ title: texts.login_recovery_failed });
  }

  renderForm() {
    return (
      <KeyboardAvoidingViewWrapper style={this.theme.flex}>
        <ScrollView contentContainerStyle={this.styles.scroll_content} keyboardShouldPersistTaps="handled">
          <View style={this.styles.container} role="form">
            <View style={this.styles.space} />
            <Text style={this.styles.title_text} accessibilityRole="header">
              {texts.login_recovery_title}
            </Text>
            <Text style={this.styles.subtitle_text}>{texts.login_recovery_text}</Text>
            <TextInputComponent
              ref={this.emailInput}
              value={this.state.email}
              placeholder={texts.login_email}
              required
              onValidate={text => ({ value: !validateEmail(text.trim()), text: texts.login_error_email })}
              keyboardType="email-address"
              autoCapitalize="none"
              autoCorrect={false}
              autoComplete="username"
              textContentType="username"
              returnKeyType="send"
              onChangeText={email => this.setState({ email })}
              onSubmitEditing={this.handleOnPressSend}
              testID="password-recovery-email"
            />
            <ButtonComponent
              title={texts.login_recovery_action}
              onPress={this.handleOnPressSend}
              style={this.styles.action}
              testID="password-recovery-action"
            />
          </View>
        </ScrollView>
      </KeyboardAvoidingViewWrapper>
    );
  }

  override render() {
    // Nothing here sets sent back to false, so the form does not return while this screen stays
    // mounted.
    const { email, sent } = this.state;
    return this.frame(
      { back: true, testIDPrefix: 'password-recovery', backTestID: 'password-recovery-back' },
      sent ? (
        <InfoCardComponent
          icon="email-fast-outline"
          title={texts.login_recovery_title}
          subtitle={fillText(texts.login_recovery_sent, { email: email.trim() })}
          buttonTitle={texts.word_ok}
          onPress={this.props.navigation.goBack}
          testID="password-recovery-sent"
        />
      ) : (
        this.renderForm()
      ),
    );
  }
}

export default withAppearance(PasswordRecoveryView, styles);
