import type { StyleProp, ViewStyle } from 'react-native';
import { error } from '@/foundation/logs/errors';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import DialogCard from './DialogCard';

export interface DialogOptions {
  title: string;
  /** `word_ok` unless given. */
  buttonPositiveTitle?: string;
  /** Without it the positive button stands alone. */
  buttonNegativeTitle?: string;
  buttonPositiveStyle?: StyleProp<ViewStyle>;
  buttonNegativeStyle?: StyleProp<ViewStyle>;
  buttonPositiveOnPress?: () => unknown;
  buttonNegativeOnPress?: () => unknown;
  /** False: only its buttons close it. */
  enablePanDownToClose?: boolean;
}

interface Dialog {
  key: number;
  options: DialogOptions;
  afterDismiss: (() => void)[];
}

interface DialogProps {
  onDismiss?: () => void;
}

/**
 * A message with one or two buttons. Each `present` is a dialog of its own: one that comes while another is shown lies
 * on top of it, so no question is lost, and a button may open the next one at once.
 */
class DialogComponent extends BaseComponent<DialogProps, { dialogs: Dialog[] }> {
  override state = { dialogs: [] as Dialog[] };
  private lastKey = 0;
  private scheduled: (() => void)[] = [];
  /** The dialog whose button's callback runs now. */
  private answered: Dialog | null = null;

  present(options: DialogOptions) {
    const dialog = { key: ++this.lastKey, options, afterDismiss: this.scheduled.splice(0) };
    this.setState(({ dialogs }) => ({ dialogs: [...dialogs, dialog] }));
  }

  /** Runs it once the dialog has gone: the one whose button was just pressed, else the next one. */
  scheduleAfterDismiss(callback: () => void) {
    (this.answered?.afterDismiss ?? this.scheduled).push(callback);
  }

  private answer = async (dialog: Dialog, onPress?: () => unknown) => {
    try {
      this.answered = dialog;
      const work = onPress?.();
      this.answered = null;
      await work;
    } catch (failure) {
      this.answered = null;
      error('DialogComponent/answer', failure);
    }
  };

  private forget(dialog: Dialog) {
    this.setState(({ dialogs }) => ({ dialogs: dialogs.filter(other => other !== dialog) }));
    for (const callback of dialog.afterDismiss) callback();
    this.props.onDismiss?.();
  }

  override render() {
    return this.state.dialogs.map(dialog => (
      <DialogCard
        key={dialog.key}
        options={dialog.options}
        onAnswer={onPress => this.answer(dialog, onPress)}
        onGone={() => this.forget(dialog)}
      />
    ));
  }
}

export default withAppearance(DialogComponent);
