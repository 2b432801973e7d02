/*
 * Takes a new PIN, typed twice, and saves it for the member in the route's params or else for the
 * signed-in user. Continue validates first and then splits: with somebody logged in it calls
 * AccountsApi directly, otherwise it opens the passcode question built by savePinWithPasscode.
 * Both ways end in showResult, and the end of that message's timeout leads back to the previous
 * screen.
 */
import React from 'react';
import { ScrollView, View } from 'react-native';
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { pin as pinTexts } from '@/foundation/texts/pin';
import type { BusinessUserSerialized } from '@/models/team/BusinessUser';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import TextInputComponent, { type TextInputComponentProps } from '@/ui/controls/TextInputComponent';
import ActionResultComponent from '@/ui/dialogs/ActionResultComponent';
import KeyboardAvoidingViewWrapper from '@/ui/parts/KeyboardAvoidingViewWrapper';
import Section from '@/ui/parts/Section';
import { AccessScreen } from './AccessScreen';
import { MEMBER_PIN_LENGTH } from './MemberPinScreen';
import PasscodeInputSelectorComponent from './PasscodeInputSelectorComponent';
import { savePinWithPasscode } from './savePin';

const texts = textsOf(pinTexts);

interface Params {
  /** Without one, whoever is signed in sets her own. */
  businessUserSerialized?: BusinessUserSerialized;
  /** The PIN for the launcher that the team shares, in place of the one for the till. */
  operation?: boolean;
}
interface State {
  /**
   * Kept as text, so leading zeros count: '0042' stays four characters long, where a number would
   * shrink to 42.
   */
  pin: string;
  pinConfirm: string;
}

/** A new PIN for a member, typed twice. Before a till that nobody has opened, it takes the passcode of the settings. */
class TransientPinRestoreView extends AccessScreen<ScreenProps<Params>, State> {
  override state: State = { pin: '', pinConfirm: '' };
  private passcode = React.createRef<InstanceType<typeof PasscodeInputSelectorComponent>>();
  private result = React.createRef<InstanceType<typeof ActionResultComponent>>();
  /**
   * Read once when the screen is built, so later changes of the params don't alter whose PIN is
   * being set. It stays undefined when the route names nobody.
   */
  private readonly member = this.props.route.params?.businessUserSerialized?.deserialize();

  /**
   * The upper limit for both fields. MEMBER_PIN_LENGTH is also the lower limit in isValidated, so
   * a PIN for the till has exactly that length, while one for the launcher may run from there up
   * to 32 digits.
   */
  private get longest() {
    return this.props.route.params?.operation ? 32 : MEMBER_PIN_LENGTH;
  }

  private isValidated() {
    const { pin, pinConfirm } = this.state;
    // The comparison comes first, so two different entries are reported as different even if both
    // are too short. Two empty fields are equal and are left to the length check. When both checks
    // pass, problem is false and no dialog appears.
    const problem = pin !== pinConfirm ? texts.pin_different : pin.length < MEMBER_PIN_LENGTH && texts.pin_incorrect;
    if (problem) this.dialogComponent.current?.present({ title: problem });
    return !problem;
  }

  handleOnPressContinue = () => {
    const application = ApplicationManager.getInstance();
    // The member from the route goes before the session for either id, and null is passed on when
    // neither knows it.
    const businessId = this.member?.businessId ?? application.getBusiness()?.id ?? null;
    const userId = this.member?.userId ?? application.getUser()?.id ?? null;
    const { pin } = this.state;
    // Must stand before both ways of saving, since neither of them compares the two entries again.
    if (!this.isValidated()) return;
    if (!application.isLogged()) {
      // The PIN is handed over as it was when validated. The question sends it together with the
      // passcode, and showResult runs as its follow-up.
      this.passcode.current?.present(savePinWithPasscode(businessId, userId, pin), this.showResult);
      return;
    }
    const api = ConnectionManager.getInstance(AccountsApi);
    this.act(
      'TransientPinRestoreView/handleOnPressContinue',
      () =>
        this.props.route.params?.operation
          ? api.createOperationPIN(businessId, userId, pin)
          : api.createUserPIN(businessId, userId, pin),
      () => {
        // Lists and the member's page say who has one.
        EventManager.getInstance().dispatchEvent(EventType.BUSINESS_USER_CHANGED, this.member);
        // Stands in the follow-up of the request and not beside it, so the message about a saved
        // PIN doesn't run ahead of the answer.
        this.showResult();
      },
    );
  };

  /**
   * An arrow function because it is handed over bare as a callback, where a plain method would
   * lose its this.
   */
  private showResult = () => this.result.current?.present(texts.pin_saved);

  /**
   * Runs when the result's timeout of 1500 ms is over, so the person can read the message before
   * the screen goes.
   */
  handleOnSubmitted = () => this.props.navigation.goBack();

  /**
   * The field's name is the state key for both reading and writing, so each input keeps its own
   * entry. The extra props are spread first, which lets the fixed ones below win over any of the
   * same name. The formatter turns a pasted '12-3a4' into '1234'.
   */
  renderField(field: keyof State, more: TextInputComponentProps) {
    return (
      <TextInputComponent
        {...more}
        value={this.state[field]}
        // A PIN with anything but digits could never be typed on the pad.
        formatter={text => text.replace(/\D/g, '')}
        onChangeText={text => this.setState({ [field]: text } as Pick<State, typeof field>)}
        keyboardType="number-pad"
        inputMode="numeric"
        secureTextEntry
        autoComplete="off"
        maxLength={this.longest}
      />
    );
  }

  override render() {
    // Without a member there is no name, and the section is then drawn without a title.
    const name = this.member?.user?.getFullName();
    return this.frame(
      { back: true, title: texts.pin_new, testIDPrefix: 'pin-restore', backTestID: 'pin-restore-back' },
      <KeyboardAvoidingViewWrapper style={this.theme.flex_1}>
        <ScrollView style={this.theme.flex_1} keyboardShouldPersistTaps="handled">
          <View style={this.theme.tablet_center}>
            <Section fields title={name && texts.formatString(texts.pin_new_for, { name })}>
              {this.renderField('pin', { placeholder: texts.pin_new, autoFocus: true, testID: 'pin-restore-pin' })}
              {this.renderField('pinConfirm', {
                placeholder: texts.pin_repeat,
                onSubmitEditing: this.handleOnPressContinue,
                testID: 'pin-restore-confirm',
              })}
            </Section>
          </View>
        </ScrollView>
        <ActionBar
          main={{ title: texts.pin_save, onPress: this.handleOnPressContinue, testID: 'pin-restore-continue' }}
        />
        <PasscodeInputSelectorComponent ref={this.passcode} />
        <ActionResultComponent ref={this.result} timeout={1500} onTimeout={this.handleOnSubmitted} />
      </KeyboardAvoidingViewWrapper>,
    );
  }
}

export default withAppearance(TransientPinRestoreView);
