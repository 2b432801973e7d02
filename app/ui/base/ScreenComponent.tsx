import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import React, { type ReactNode } from 'react';
import { View } from 'react-native';
import type { EventPayload, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { connectionErrorReason, connectionErrorTitle, hasNoAnswer } from '@/foundation/logs/errorTitles';
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { untilOpened } from '@/shell/navigation/navigate';
import ContainerLoadingComponent, { LoadingStatus } from '../dialogs/ContainerLoadingComponent';
import DialogComponent from '../dialogs/DialogComponent';
import ErrorDialogComponent from '../dialogs/ErrorDialogComponent';
import ToastComponent from '../dialogs/ToastComponent';
import HeaderComponent, { type HeaderProps } from '../headers/HeaderComponent';
import BottomSheetSafeAreaMarginComponent from '../sheets/BottomSheetSafeAreaMarginComponent';
import { isLiteFocus, LitePalette } from './LitePalette';
import { ManagedComponent } from './ManagedComponent';

const texts = textsOf(page);

export interface ScreenProps<Params = Record<string, any>> {
  navigation: NavigationProp<ParamListBase>;
  route: { params?: Params };
}

/** A network that swallows requests must not keep a till covered. */
const LONGEST_WAY_MS = 5_000;

/** Base of the screens. It keeps no state, so a screen declares its own. */
export abstract class ScreenComponent<P = ScreenProps, S = {}> extends ManagedComponent<P, S> {
  dialogComponent = React.createRef<InstanceType<typeof DialogComponent>>();
  errorDialogComponent = React.createRef<InstanceType<typeof ErrorDialogComponent>>();
  /** For a short word that needs no answer, also after the screen has been left. */
  toastComponent = React.createRef<ToastComponent>();
  containerLoadingComponent = React.createRef<InstanceType<typeof ContainerLoadingComponent>>();
  /** Whatever the overlay is shown for now. */
  private waits = new Map<string, () => boolean>();
  private failedLoads = new Map<string, () => unknown>();
  private running = new Set<string>();

  /** Hears the event only while no other screen lies above this one, from the very moment in which that one goes. */
  protected listenInFront<Type extends EventType>(type: Type, handler: (payload: EventPayload<Type>) => void) {
    const navigation = (this.props as Partial<ScreenProps>).navigation!;
    this.listen(type, handler, () => navigation.isFocused());
  }

  /**
   * Loads under the overlay. A failure keeps what is shown and offers to try again; only the newest answer counts.
   * A quiet load has no overlay: a pull, a search and a next page show a mark of their own, and people go on meanwhile.
   * Answers false when there is no newer load and this one has failed.
   */
  protected async load<T>(
    tag: string,
    ask: () => Promise<T>,
    apply: (answer: T) => void,
    { quiet = false } = {},
  ): Promise<boolean> {
    const current = quiet ? this.turn(tag) : this.wait(tag);
    this.failedLoads.delete(tag);
    let failed = false;
    try {
      const answer = await ask();
      if (current()) apply(answer);
    } catch (failure) {
      error(tag, failure);
      failed = current();
      if (failed) this.offerRetry(tag, failure, () => this.load(tag, ask, apply));
    }
    this.endWait(tag, current);
    return !failed;
  }

  protected isRunning = (tag: string) => this.running.has(tag);

  /** The overlay is shown. */
  protected get isCovered() {
    return this.waits.size > 0;
  }

  /** Runs a command under the overlay, once at a time. Its failure is shown, and the input stays. */
  protected async act<T>(tag: string, run: () => Promise<T>, done?: (answer: T) => void): Promise<void> {
    if (this.running.has(tag)) return;
    this.running.add(tag);
    const current = this.wait(tag);
    try {
      const answer = await run();
      if (current()) await this.leadOn(() => done?.(answer));
    } catch (failure) {
      error(tag, failure);
      if (current()) this.presentFailure(failure);
    }
    this.running.delete(tag);
    this.endWait(tag, current);
  }

  /** While the file of the screen to which it leads is on its way, a second press would do it all again. */
  private async leadOn(run: () => void) {
    const before = untilOpened();
    run();
    const opened = untilOpened();
    if (!opened || opened === before) return;
    await Promise.race([opened, new Promise<void>(resolve => this.later(LONGEST_WAY_MS, resolve))]);
  }

  protected presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: connectionErrorTitle(failure) });
  }

  private wait(tag: string) {
    const current = this.turn(tag);
    this.waits.set(tag, current);
    this.containerLoadingComponent.current?.setStatus(LoadingStatus.LOADING);
    return current;
  }

  private endWait(tag: string, current: () => boolean) {
    if (this.waits.get(tag) !== current) return;
    this.waits.delete(tag);
    if (!this.waits.size) this.containerLoadingComponent.current?.setStatus(LoadingStatus.NONE);
  }

  /** It shows what was known before, and nobody has asked for more: without a network people work with that. */
  protected canGoOn() {
    return false;
  }

  /** One sheet for all loads that failed together. */
  protected offerRetry(tag: string, failure: unknown, again: () => unknown) {
    if (this.canGoOn() && hasNoAnswer(failure)) return this.toastComponent.current?.present(texts.page_maybe_old);
    this.failedLoads.set(tag, again);
    this.errorDialogComponent.current?.present({
      reason: connectionErrorReason(failure),
      buttonPositiveTitle: texts.word_retry,
      buttonNegativeTitle: texts.word_close,
      buttonPositiveOnPress: () =>
        this.later(500, () => {
          const loads = [...this.failedLoads.values()];
          this.failedLoads.clear();
          for (const load of loads) load();
        }),
    });
  }

  /** The screen around its content: dialog, failure sheet, header, loading overlay. One inside another has no header. */
  protected frame(header: HeaderProps | null, content: ReactNode, initialStatus?: LoadingStatus) {
    const { navigation } = this.props as Partial<ScreenProps>;
    const lite = isLiteFocus();
    const backgroundColor = lite ? LitePalette.background : this.colors.primaryBackground;
    return (
      <View style={[this.theme.flex_1, { backgroundColor }]}>
        <DialogComponent ref={this.dialogComponent} />
        <ErrorDialogComponent ref={this.errorDialogComponent} />
        <ToastComponent ref={this.toastComponent} />
        {header && (
          <>
            <View style={!lite && { backgroundColor: this.colors.secondaryContent }}>
              <BottomSheetSafeAreaMarginComponent type="top" />
            </View>
            <HeaderComponent navigation={navigation} lite={lite} {...header} />
          </>
        )}
        <ContainerLoadingComponent ref={this.containerLoadingComponent} initialStatus={initialStatus}>
          {content}
        </ContainerLoadingComponent>
      </View>
    );
  }
}
