/*
 * Compares the repeated PIN with the one in the route params, then chains three steps: the
 * passcode sheet, saving, and signing in. A mismatch or a sheet closed without success empties the
 * pad, and the member stays on this screen.
 */
import React from 'react';
import { textsOf } from '@/foundation/texts/Localization';
import { pin as pinTexts } from '@/foundation/texts/pin';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { type MemberParams, MemberPinScreen } from './MemberPinScreen';
import PasscodeInputSelectorComponent from './PasscodeInputSelectorComponent';
import { savePinWithPasscode } from './savePin';

const texts = textsOf(pinTexts);

/** Takes the new PIN a second time, has it saved, and opens the till with it. */
class PinConfirmView extends MemberPinScreen<MemberParams & { pin: string }> {
  private passcode = React.createRef<InstanceType<typeof PasscodeInputSelectorComponent>>();

  about() {
    return { text: texts.pin_repeat, testID: 'pin-confirm' };
  }

  handleOnPressContinue = (pin: string) => {
    const { businessId, userId } = this.member;
    // Compared on the device, before the sheet opens: 1234 followed by 1243 clears the pad, shows
    // the dialog and sends nothing.
    if (pin !== this.props.route.params?.pin) {
      this.entry.current?.clear();
      this.dialogComponent.current?.present({ title: texts.pin_different });
      return;
    }
    // The second argument runs only once the sheet has answered, which it does after its question
    // went through without a problem. Signing in any earlier would use a PIN that is not saved
    // yet.
    this.passcode.current?.present(savePinWithPasscode(businessId, userId, pin), () =>
      this.act('PinConfirmView/handleOnPressContinue', () =>
        ApplicationManager.getInstance().loginWithPin(businessId, userId, pin),
      ),
    );
  };

  override renderMore() {
    return <PasscodeInputSelectorComponent ref={this.passcode} onDismiss={() => this.entry.current?.clear()} />;
  }
}

export default withAppearance(PinConfirmView);
