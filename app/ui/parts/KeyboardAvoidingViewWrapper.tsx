import { KeyboardAvoidingView, type KeyboardAvoidingViewProps } from 'react-native';
import { getKeyboardAvoidingViewBehavior, getKeyboardAvoidingViewVerticalOffset } from '@/foundation/layout';
import { BaseComponent, withAppearance } from '../base/BaseComponent';

interface KeyboardAvoidingViewWrapperProps extends KeyboardAvoidingViewProps {
  /** Added to the default offset; of no effect beside an offset of its own. */
  customOffset?: number;
}

/** Keeps a form above the soft keyboard. */
class KeyboardAvoidingViewWrapper extends BaseComponent<KeyboardAvoidingViewWrapperProps> {
  override render() {
    const { customOffset = 0, behavior, keyboardVerticalOffset, ...rest } = this.props;
    return (
      <KeyboardAvoidingView
        {...rest}
        behavior={behavior ?? getKeyboardAvoidingViewBehavior()}
        keyboardVerticalOffset={keyboardVerticalOffset ?? (getKeyboardAvoidingViewVerticalOffset() ?? 0) + customOffset}
      />
    );
  }
}

export default withAppearance(KeyboardAvoidingViewWrapper);
