/*
 * Renders one of two option rows for a settings page, or nothing, depending on the application's
 * focus and the permission of the person signed in. Where isPinFocus() holds, the row ends the
 * role; where there is no focus yet, it leads to the device mode settings. Ending a role is left
 * to leaveRole, which receives the navigation and two callbacks, so its questions appear in the
 * dialog and passcode sheet mounted here.
 */
import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import React from 'react';
import { error } from '@/foundation/logs/errors';
import { device } from '@/foundation/texts/device';
import { exit } from '@/foundation/texts/exit';
import { textsOf } from '@/foundation/texts/Localization';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import { isPinFocus } from '@/ui/headers/HeaderAvatar';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { leaveRole } from './leaveRole';
import PasscodeInputSelectorComponent from './PasscodeInputSelectorComponent';

const texts = textsOf(device, exit);

/** For settings pages: gives the device a role, which managers may, or ends the one it has. */
class DeviceRoleRows extends BaseComponent<{ navigation: NavigationProp<ParamListBase> }> {
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private passcode = React.createRef<InstanceType<typeof PasscodeInputSelectorComponent>>();

  /**
   * The callbacks look up the refs when they are called, so the dialog and the sheet need only be
   * mounted by then. The render branch that shows this row mounts both beside it. A rejection of
   * leaveRole ends in the log; nothing is shown from here.
   */
  handleOnPressExitMode = () =>
    leaveRole({
      navigation: this.props.navigation,
      ask: question => this.dialog.current?.present(question),
      askPasscode: (question, then) => this.passcode.current?.present(question, then),
    }).catch(failure => error('DeviceRoleRows/handleOnPressExitMode', failure));

  override render() {
    const application = ApplicationManager.getInstance();
    // Comes before the permission check below, so the row that ends a role does not depend on
    // hasProfessionalPermission().
    if (isPinFocus())
      return (
        <>
          <DialogComponent ref={this.dialog} />
          <PasscodeInputSelectorComponent ref={this.passcode} />
          <OptionRowComponent
            icon="swap-horizontal"
            title={texts.exit_mode}
            onPress={this.handleOnPressExitMode}
            testID="device-role-exit"
          />
        </>
      );
    // A focus other than NONE that also fails isPinFocus() gets neither row, whatever the
    // permission.
    if (application.getApplicationFocus() !== ApplicationFocus.NONE || !application.hasProfessionalPermission())
      return null;
    return (
      <OptionRowComponent
        icon="tablet-cellphone"
        title={texts.device_mode}
        subtitle={texts.device_mode_subtitle}
        onPress={() => navigate(this.props.navigation, Screens.DEVICE_MODE_SETTINGS)}
        testID="device-role"
      />
    );
  }
}

export default withAppearance(DeviceRoleRows);
