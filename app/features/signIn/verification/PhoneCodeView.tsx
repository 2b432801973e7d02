/*
 * Fills the shared code screen for a phone number that arrives in the route parameters. The number
 * is used both in the text and in the request for a new code, should none be waiting.
 */
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { formatPhoneNumer } from '@/foundation/format/phones';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { phone } from '@/foundation/texts/phone';
import { VerificationCodeType } from '@/models/accounts/VerificationCode';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import { withAppearance } from '@/ui/base/BaseComponent';
import { CodeScreen, codeStyles } from './CodeScreen';

const texts = textsOf(phone);

/** The code that went to the phone of the step before. */
class PhoneCodeView extends CodeScreen<{ phoneNumber: object }> {
  /**
   * The parameter is the plain object that toJSON made in the step before, so the model is built
   * from it again on each read.
   */
  private get phoneNumber() {
    return new PhoneNumber().deserialize(this.props.route.params?.phoneNumber);
  }

  protected about() {
    return {
      type: VerificationCodeType.PHONE_VERIFICATION,
      title: texts.phone_verification_title,
      text: fillText(texts.phone_code_text, { value: formatPhoneNumer(null, this.phoneNumber.getFullPhoneNumber()) }),
      testID: 'phone-code',
    };
  }

  protected request() {
    return ConnectionManager.getInstance(AccountsApi).requestPhoneVerificationCode(null, this.phoneNumber);
  }
}

export default withAppearance(PhoneCodeView, codeStyles);
