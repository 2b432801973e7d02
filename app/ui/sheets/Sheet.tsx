import React, { type ReactNode } from 'react';
import { holdKeys } from './keys';
import { newLayerKey, SheetHostContext, type SheetHostPort } from './SheetHost';
import SheetLayer, { RISE_MS } from './SheetLayer';
import type { SnapPoint } from './safeArea';
import { lowestHeight } from './snapHeights';

export interface SheetLook {
  /** Where it rests; it opens at the lowest. "100%" ends below the status bar. */
  snapPoints: SnapPoint[];
  /** What readers say when it opens. */
  label?: string;
  /** False keeps the person from dragging it away. */
  enablePanDownToClose?: boolean;
  /** It can be dragged by its content too; only for content that does not scroll. */
  enableContentPanning?: boolean;
  /** Shows the content alone, without ground and handle. */
  bare?: boolean;
  testID?: string;
}

export interface SheetProps extends SheetLook {
  /** What the hardware back button and Escape do; by default they close it. */
  onBackPress?: () => void;
  /** Enter was pressed while no control had the focus. */
  onEnter?: () => void;
  /** Asked only while the sheet is shown. */
  children: () => ReactNode;
}

/**
 * The one bottom sheet. It stands in a screen's tree and draws nothing there; `present` raises it above all screens.
 * Most sheets are a `SheetComponent`, which also keeps their parameters.
 */
export class Sheet extends React.Component<SheetProps> {
  static override contextType = SheetHostContext;
  private key = newLayerKey();
  private stage: 'closed' | 'open' | 'closing' = 'closed';
  private opening = 0;
  private presentedAt = 0;
  private onGone?: () => void;
  private releaseKeys?: () => void;

  /** `onGone` is called once, when this opening has ended. Presented again, the content starts afresh. */
  present(onGone?: () => void) {
    const ended = this.onGone;
    this.onGone = onGone;
    this.opening++;
    this.presentedAt = Date.now();
    if (this.stage !== 'open') {
      this.stage = 'open';
      // Before the content is mounted, which may want the keys for itself.
      this.releaseKeys = holdKeys({ onBack: this.handleOnBackPress, onEnter: this.handleOnEnter });
    }
    this.draw();
    ended?.();
  }

  /** False from the moment it begins to close. */
  get isOpen() {
    return this.stage === 'open';
  }

  dismiss = () => {
    if (this.stage !== 'open') return;
    this.stage = 'closing';
    this.releaseKeys?.();
    this.draw();
  };

  override componentDidUpdate() {
    if (this.stage !== 'closed') this.draw();
  }

  override componentWillUnmount() {
    this.dismiss();
  }

  private handleOnBackPress = () => (this.props.onBackPress ?? this.dismiss)();

  /** A second Enter of a hasty hand was meant for what lay there before. */
  private handleOnEnter = () => {
    if (Date.now() - this.presentedAt > RISE_MS) this.props.onEnter?.();
  };

  private handleOnGone = () => {
    this.stage = 'closed';
    this.host.hide(this.key);
    const ended = this.onGone;
    this.onGone = undefined;
    ended?.();
  };

  private get host() {
    const host = this.context as SheetHostPort | null;
    if (!host) throw new Error('A sheet needs the SheetHost of its root');
    return host;
  }

  private draw() {
    const { children, onBackPress, onEnter, ...look } = this.props;
    const open = this.stage === 'open';
    this.host.show({
      key: this.key,
      modal: open,
      height: lowestHeight(look.snapPoints),
      dismiss: this.dismiss,
      element: (
        <SheetLayer {...look} open={open} opening={this.opening} onDismiss={this.dismiss} onGone={this.handleOnGone}>
          {children()}
        </SheetLayer>
      ),
    });
  }

  override render() {
    return null;
  }
}
