/*
 * Shows the settings sections without the search, and holds them back until the passcode is
 * entered where one is required. What is drawn depends on isOpen, set at construction and turned
 * true by the passcode callback, and on batchCapable, learned after mounting. Both are plain
 * fields rather than state, so a forceUpdate has to follow when they change.
 */
import React from 'react';
import PasscodeInputSelectorComponent from '@/features/access/PasscodeInputSelectorComponent';
import { textsOf } from '@/foundation/texts/Localization';
import { settings } from '@/foundation/texts/settings';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { SettingsPanes } from './SettingsPanes';

const texts = textsOf(settings);
const application = () => ApplicationManager.getInstance();

/**
 * The settings of a device with one job, such as a kitchen display: few, and behind the passcode where there is one, since
 * anybody may stand before it.
 */
class SettingsFocusView extends SettingsPanes {
  /**
   * Separate from the passcode dialog that SettingsScreen mounts for single settings, because
   * dismissing this one leaves the screen.
   */
  private gate = React.createRef<InstanceType<typeof PasscodeInputSelectorComponent>>();
  private isOpen = !application().isSettingsPasscodeRequired();
  /** The terminal of this device can close its batches. */
  private batchCapable = false;

  override componentDidMount() {
    // Registers the listeners of SettingsScreen; without this call the view would miss changes of
    // user or business.
    super.componentDidMount();
    this.load(
      'SettingsFocusView/isBindedTerminalBatchCapable',
      () => application().isBindedTerminalBatchCapable(),
      batchCapable => {
        this.batchCapable = batchCapable;
        this.forceUpdate();
      },
      { quiet: true },
    );
    // React has filled the gate's ref by now, which it has not during construction or the first
    // render.
    if (!this.isOpen) this.presentPasscode();
  }

  private presentPasscode() {
    this.gate.current?.present({ mode: 'validate' }, () => {
      this.isOpen = true;
      this.forceUpdate();
    });
  }

  protected override sections() {
    // Payments stays out until the terminal has answered that it can close batches, so the section
    // may appear a moment after the others.
    return super.sections().filter(({ id }) => id !== 'payments' || this.batchCapable);
  }

  handleOnPressBack = () => this.props.navigation.goBack();

  override render() {
    return this.frameSettings(
      { title: texts.settings_title, back: true, testIDPrefix: 'settings-focus', backTestID: 'settings-focus-back' },
      <>
        {this.isOpen && this.renderSections()}
        <PasscodeInputSelectorComponent ref={this.gate} onDismiss={this.handleOnPressBack} />
      </>,
    );
  }
}

export default withAppearance(SettingsFocusView);
