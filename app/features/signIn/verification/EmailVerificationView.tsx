/*
 * Fills the shared code screen for e-mail: the kind of code, the words with the address in them,
 * and the request for a first code. It adds a link to the screen where the address can be changed.
 */
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { email } from '@/foundation/texts/email';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { VerificationCodeType } from '@/models/accounts/VerificationCode';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import LinkButtonComponent from '@/ui/controls/LinkButtonComponent';
import { CodeScreen, codeStyles } from './CodeScreen';

const texts = textsOf(email);
/**
 * A function and not a constant, so each render and request reads the address the user has at that
 * moment. Without a user or an e-mail it gives an empty string.
 */
const address = () => ApplicationManager.getInstance().getUser()?.email ?? '';

/** The code that went to her e-mail. Whoever has mistyped the address can put it right. */
class EmailVerificationView extends CodeScreen {
  protected about() {
    return {
      type: VerificationCodeType.EMAIL_VERIFICATION,
      title: texts.email_verification_title,
      text: fillText(texts.email_verification_text, { value: address() }),
      testID: 'email-verification',
    };
  }

  protected request() {
    return ConnectionManager.getInstance(AccountsApi).requestEmailVerificationCode(null, address());
  }

  /**
   * The other screen opens on top of this one, which stays mounted. Coming back gives it the
   * focus, and the code is loaded again.
   */
  protected override more() {
    return (
      <LinkButtonComponent
        title={texts.email_verification_change}
        onPress={() => navigate(this.props.navigation, Screens.EMAIL_SET)}
        style={this.theme.align_self_center}
        testID="email-verification-change"
      />
    );
  }
}

export default withAppearance(EmailVerificationView, codeStyles);
