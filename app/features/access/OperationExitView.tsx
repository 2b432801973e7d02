/*
 * Takes a PIN and asks the session to end the operation mode of the business this device belongs
 * to. The PIN pad hands over the digits, act runs the request, and presentFailure tells a refusal
 * for lack of rank from other failures. The view does not navigate after a success; its only
 * navigation is the way back.
 */
import React from 'react';
import { textsOf } from '@/foundation/texts/Localization';
import { operation } from '@/foundation/texts/operation';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PinEntry from '@/ui/controls/PinEntry';
import { AccessScreen, businessOfDevice } from './AccessScreen';
import { OPERATION_PIN } from './OperationAccessView';

const texts = textsOf(operation);

/** A manager's PIN makes the shared device an ordinary one again, with her signed in. */
class OperationExitView extends AccessScreen<ScreenProps> {
  private entry = React.createRef<InstanceType<typeof PinEntry>>();

  handleOnPressContinue = (pin: string) =>
    this.act('OperationExitView/handleOnPressContinue', async () => {
      // Looked up for each try, since this screen gets no business from its route or state.
      // Without an id no request is made.
      const businessId = await businessOfDevice();
      if (businessId) await ApplicationManager.getInstance().exitOperationModeWithOperationPin(businessId, pin);
    });

  protected override presentFailure(failure: unknown) {
    this.entry.current?.clear();
    // Recognized by the exact message, so this string has to match the one that is thrown. Other
    // failures, also values that are no Error, go to the base class. The pad has been emptied in
    // either case.
    const isStaff = failure instanceof Error && failure.message === 'operation_exit_not_manager';
    if (isStaff) this.dialogComponent.current?.present({ title: texts.operation_exit_not_manager });
    else super.presentFailure(failure);
  }

  override render() {
    // The length limits are those of the access view, because OPERATION_PIN is shared: a change
    // there applies to both pads.
    return this.frame(
      { back: true, title: texts.operation_exit, testIDPrefix: 'operation-exit', backTestID: 'operation-exit-back' },
      <PinEntry
        ref={this.entry}
        {...OPERATION_PIN}
        text={texts.operation_exit_text}
        onDone={this.handleOnPressContinue}
        onTooShort={() => this.dialogComponent.current?.present({ title: texts.operation_pin_too_short })}
        onBack={() => this.props.navigation.goBack()}
        testIDPrefix="operation-exit"
      />,
    );
  }
}

export default withAppearance(OperationExitView);
