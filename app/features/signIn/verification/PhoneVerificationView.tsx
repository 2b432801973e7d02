/*
 * Takes a phone number and the consent to send a code there, requests that code and opens the
 * screen where it is typed. The number and the consent live in the state, and both must be in
 * order before anything is sent. Since the code is requested here, the next screen normally finds
 * it waiting and sends no second one. The back button does not step back but offers the way out.
 */
import React from 'react';
import { ScrollView, Text } from 'react-native';
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { supportButton } from '@/features/chats/supportButton';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { legal } from '@/foundation/texts/legal';
import { phone } from '@/foundation/texts/phone';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ConsentCheckComponent from '@/ui/controls/ConsentCheckComponent';
import PhoneNumberComponent from '@/ui/controls/PhoneNumberComponent';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import { wayOut } from './steps';
import { stepStyles } from './styles';

const texts = textsOf(legal, phone);

interface State {
  phoneNumber: PhoneNumber | null;
  agreed: boolean;
}

/** Asks for a phone number, and whether a code may be sent there. */
class PhoneVerificationView extends ScreenComponent<ScreenProps, State> {
  /**
   * Starts with the number already saved for the user, if there is one. Consent starts as false
   * each time and is not taken from the user.
   */
  override state: State = {
    phoneNumber: ApplicationManager.getInstance().getUser()?.userDetail?.phoneNumber ?? null,
    agreed: false,
  };
  private input = React.createRef<InstanceType<typeof PhoneNumberComponent>>();

  /** The list of countries may come later than a number that the device has filled in. */
  private async request(phoneNumber: PhoneNumber) {
    const { country } = phoneNumber;
    // A country with an id is used as it is. One that has only an ISO code, such as 'ES', is
    // looked up first, and the request waits for the answer.
    const found = country?.id
      ? country
      : await ApplicationManager.getInstance().getCountryByCode(country?.isoCode2 ?? '');
    const complete = phoneNumber.copyWith({ country: found });
    await ConnectionManager.getInstance(AccountsApi).requestPhoneVerificationCode(null, complete);
    // Handed back so that the next screen gets the number with the country that was found, not the
    // one from the state.
    return complete;
  }

  handleOnPressContinue = () => {
    const { phoneNumber, agreed } = this.state;
    // The input judges the number. The second test covers a state that is still null and lets the
    // compiler treat phoneNumber as present below.
    if (!this.input.current?.isValid() || !phoneNumber) return;
    // Checked after the number, so the reminder about consent appears only once the number is
    // valid.
    if (!agreed) {
      this.dialogComponent.current?.present({ title: texts.phone_verification_consent_missing });
      return;
    }
    // The next screen opens only if the request succeeded. The number travels as plain data from
    // toJSON, and that screen builds the model from it again.
    this.act(
      'PhoneVerificationView/handleOnPressContinue',
      () => this.request(phoneNumber),
      complete => navigate(this.props.navigation, Screens.PHONE_CODE, { phoneNumber: complete.toJSON() }),
    );
  };

  /**
   * Does not look at the stack as the e-mail step does: the dialog appears even if there is a
   * screen below.
   */
  handleOnPressBack = () => this.dialogComponent.current?.present(wayOut());

  renderConsent() {
    // With a site the sentence names the privacy page and links to it. Without one the address
    // could not be filled in, so a sentence without that name is used and the list of links is
    // empty.
    const { TANDREL_SITE: site } = DeveloperConstants;
    const privacy = texts.legal_privacy_title;
    return (
      <ConsentCheckComponent
        value={this.state.agreed}
        onChange={agreed => this.setState({ agreed })}
        title={
          site ? fillText(texts.phone_verification_consent_privacy, { privacy }) : texts.phone_verification_consent
        }
        links={site ? [{ title: privacy, url: fillText(texts.legal_privacy_url, { site }) }] : []}
        onPressLink={({ title, url }) => navigate(this.props.navigation, Screens.WEBVIEW, { title, url })}
        style={this.styles.consent}
        testID="phone-verification-consent"
      />
    );
  }

  /**
   * The keyboard's next key and the button run the same handler, so neither can pass over the
   * consent.
   */
  override render() {
    return this.frame(
      {
        back: true,
        title: texts.phone_verification_title,
        onPressClose: this.handleOnPressBack,
        rightButton: supportButton(this.props.navigation),
        testIDPrefix: 'phone-verification',
        backTestID: 'phone-verification-back',
      },
      <KeyboardAvoidingViewWrapper style={this.styles.container}>
        <ScrollView contentContainerStyle={this.styles.content} keyboardShouldPersistTaps="handled">
          <Text style={this.styles.subtitle_text}>{texts.phone_verification_text}</Text>
          <PhoneNumberComponent
            ref={this.input}
            phoneNumber={this.state.phoneNumber}
            onChange={phoneNumber => this.setState({ phoneNumber })}
            required
            autoFocus
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={this.handleOnPressContinue}
            testID="phone-verification-phone"
          />
          {this.renderConsent()}
        </ScrollView>
        <ActionBar
          main={{
            title: texts.word_continue,
            onPress: this.handleOnPressContinue,
            testID: 'phone-verification-continue',
          }}
        />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(PhoneVerificationView, stepStyles);
