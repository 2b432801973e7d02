import React from 'react';
import { newLayerKey, SheetHostContext, type SheetHostPort } from '../sheets/SheetHost';
import ToastCard, { type ToastKind } from './ToastCard';

interface ToastProps {
  /** Milliseconds that it stays. */
  timeout?: number;
  onTimeout?: () => void;
}

/**
 * Says something short that needs no answer. It outlives its screen, which may close right after saving. Good news leave
 * as soon as somebody goes on, since they may lie over the next button.
 */
class ToastComponent extends React.Component<ToastProps> {
  static override contextType = SheetHostContext;
  private key = newLayerKey();
  private timer?: ReturnType<typeof setTimeout>;

  /** The newest text takes the place of the one before. */
  present(text: string, kind: ToastKind = 'normal') {
    (this.context as SheetHostPort | null)?.show({
      key: this.key,
      element: <ToastCard key={newLayerKey()} text={text} kind={kind} onPress={this.end} />,
      onTouchBelow: kind === 'positive' ? this.end : undefined,
    });
    clearTimeout(this.timer);
    this.timer = setTimeout(this.end, this.props.timeout ?? 3000);
  }

  private end = () => {
    clearTimeout(this.timer);
    (this.context as SheetHostPort | null)?.hide(this.key);
    this.props.onTimeout?.();
  };

  override render() {
    return null;
  }
}

export default ToastComponent;
