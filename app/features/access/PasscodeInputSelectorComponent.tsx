import { ConnectionManager } from '@/api/ConnectionManager';
import { EntityOptionsApi } from '@/api/entityOptions';
import { error } from '@/foundation/logs/errors';
import { byReference } from '@/foundation/logs/ServerError';
import { PASSCODE_LENGTH } from '@/foundation/passcode';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { passcode } from '@/foundation/texts/passcode';
import { pin } from '@/foundation/texts/pin';
import { EntityOptionReference } from '@/models/accounts/EntityOption';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { TextSheetContent } from '@/ui/sheets/TextSheetContent';
import { pinProblem } from './AccessScreen';

const texts = textsOf(passcode, pin);

export type PasscodeQuestion =
  /** Chooses a new one. From then on it is asked for. */
  | { mode: 'create' }
  /** Only asks whether it is the right one. */
  | { mode: 'validate' }
  /** Does something that takes the passcode. */
  | { mode: 'send'; send: (passcode: string) => Promise<unknown> };

const refusals: Record<string, keyof typeof passcode | keyof typeof pin> = {
  'passcode/wrong': 'passcode_wrong',
  'passcode/missing': 'pin_ask_manager',
  'pin/manager': 'pin_of_manager',
};

interface State {
  text: string;
  problem: string | null;
  loading: boolean;
}

/** Asks for the passcode of the settings. It answers once that is right, or saved. */
class PasscodeInputSelectorComponent extends AnswerSheet<{ onDismiss?: () => void }, PasscodeQuestion, void, State> {
  override state: State = { text: '', problem: null, loading: false };
  private passed = false;

  protected override opened() {
    this.passed = false;
    this.setState({ text: '', problem: null, loading: false });
  }

  /** `onDismiss` hears of a sheet that was closed without the passcode. */
  protected override dismissed() {
    if (!this.passed) this.props.onDismiss?.();
  }

  /** Why the passcode is not taken; null if it is. Only the server can tell whether it is right. */
  private async judge(question: PasscodeQuestion): Promise<string | null> {
    const { text } = this.state;
    if (question.mode === 'send') {
      await question.send(text);
      return null;
    }
    const owner = session().getOwner();
    if (!owner) return texts.connection_error_title;
    if (question.mode === 'validate') {
      const api = ConnectionManager.getInstance(EntityOptionsApi);
      await api.checkSettingsPasscode(owner.userId, owner.businessId, text);
      return null;
    }
    if (text.length < PASSCODE_LENGTH) return texts.passcode_too_short;
    // The passcode and that it is asked for, in one: nobody must be locked out by one that does not exist.
    await ApplicationManager.getInstance().updateEntityOption(
      owner.userId,
      owner.businessId,
      EntityOptionReference.SETTINGS_PASSCODE_REQUIRED,
      true,
      text,
    );
    return null;
  }

  private handleOnPressContinue = async (question: PasscodeQuestion) => {
    if (this.state.loading) return;
    this.setState({ loading: true, problem: null });
    let problem: string | null;
    try {
      problem = await this.judge(question);
    } catch (failure) {
      const refusal = byReference(failure, refusals);
      if (!refusal) error('PasscodeInputSelectorComponent/handleOnPressContinue', failure);
      problem = refusal ? texts[refusal] : pinProblem(failure);
    }
    this.setState({ problem, loading: false });
    if (problem !== null) return;
    this.passed = true;
    this.answer();
  };

  protected override look() {
    return { snapPoints: [250], label: texts.passcode_title, testID: 'passcode' };
  }

  protected override content(question: PasscodeQuestion) {
    const isNew = question.mode === 'create';
    return (
      <TextSheetContent
        title={isNew ? texts.passcode_create : texts.passcode_title}
        placeholder={texts.passcode_placeholder}
        value={this.state.text}
        onChangeText={text => this.setState({ text, problem: null })}
        // Whoever chooses one sees what she types: a slip would lock everybody out.
        secureTextEntry={!isNew}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="off"
        maxLength={64}
        onSubmitEditing={() => this.handleOnPressContinue(question)}
        problem={this.state.problem}
        loading={this.state.loading}
        confirmTitle={isNew ? texts.word_save : texts.passcode_unlock}
        onConfirm={() => this.handleOnPressContinue(question)}
        testIDPrefix="passcode"
      />
    );
  }
}

export default withAppearance(PasscodeInputSelectorComponent);
