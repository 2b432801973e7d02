import React, { type ReactNode } from 'react';
import { ManagedComponent } from '../base/ManagedComponent';
import { Sheet, type SheetProps } from './Sheet';

/** Tells when it is seen again. */
export interface ScreenBelow {
  addListener(event: 'focus', run: () => void): () => void;
}

/**
 * Base of the sheets that a screen keeps by reference. `present` keeps the parameters and opens; once the sheet has
 * gone they are forgotten. A subclass says how it looks and what it holds, and keeps a state of its own.
 */
export abstract class SheetComponent<P = {}, Params = void, S = {}> extends ManagedComponent<P, S> {
  protected sheet = React.createRef<Sheet>();
  private opening: { params: Params } | null = null;
  private isAside = false;

  protected abstract look(params: Params): Omit<SheetProps, 'children'>;
  protected abstract content(params: Params): ReactNode;
  /** Sets the state that this opening starts with. */
  protected opened(_params: Params) {}
  /** Runs once for each opening, whatever ended it. */
  protected dismissed(_params: Params) {}

  present(params: Params) {
    const opening = { params };
    this.opening = opening;
    this.opened(params);
    this.forceUpdate(() => this.sheet.current?.present(() => this.forget(opening)));
  }

  /** Shows something else in the sheet that is open, if one is. */
  renew(params: Params) {
    if (!this.opening) return;
    this.opening.params = params;
    this.forceUpdate();
  }

  dismiss = () => this.sheet.current?.dismiss();

  get isOpen() {
    return this.sheet.current?.isOpen ?? false;
  }

  /** Makes room for another page, and opens again as it was when the screen below it is back. */
  protected stepAside(screen: ScreenBelow, goOn: () => void, onBack?: () => void) {
    const { opening } = this;
    if (!opening) return;
    this.isAside = true;
    const stop = screen.addListener('focus', () => {
      stop();
      this.sheet.current?.present(() => this.forget(opening));
      this.isAside = false;
      onBack?.();
    });
    this.dismiss();
    goOn();
  }

  private forget(opening: { params: Params }) {
    if (this.isAside) return;
    // It may have been presented again while it closed.
    if (this.opening === opening) {
      this.opening = null;
      this.forceUpdate();
    }
    this.dismissed(opening.params);
  }

  override render(): ReactNode {
    const { opening } = this;
    return (
      <Sheet ref={this.sheet} snapPoints={[]} {...(opening && this.look(opening.params))}>
        {() => opening && this.content(opening.params)}
      </Sheet>
    );
  }
}
