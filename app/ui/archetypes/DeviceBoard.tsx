import type { ReactNode } from 'react';
import { EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { textsOf } from '@/foundation/texts/Localization';
import { logout } from '@/foundation/texts/logout';
import { syncKeepScreenOn } from '@/shell/session/keepScreenOn';
import { ScreenComponent, type ScreenProps } from '../base/ScreenComponent';
import type { HeaderProps } from '../headers/HeaderComponent';
import { KioskSystemLockHook } from '../sheets/KioskSystemLockHook';

const texts = textsOf(logout);

const REDRAW_MS = 30_000;
const AGAIN_MS = 500;

interface BoardAbout {
  /** The class, for reports. */
  name: string;
  /** Before the role in each test identifier. */
  testID: string;
  /** Brings the items, or the one record that the board is about, now and at each change, under this key. */
  event: EventType;
  key: string;
}

interface BoardState<Item> {
  /** Null until something is known. */
  items: readonly Item[] | null;
  /** As of when times are counted. */
  now: number;
}

/** The only screen of a device with one job: it never sleeps, cannot be left by accident, and follows a manager. */
export abstract class DeviceBoard<
  Item,
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends ScreenComponent<P, BoardState<Item> & Extra> {
  override state = { items: null, now: Date.now(), ...this.extra() } as BoardState<Item> & Extra;

  abstract about(): BoardAbout;
  /** Begins to follow. Its failure offers to try again, or to sign out. */
  protected abstract start(): Promise<unknown>;
  abstract board(items: readonly Item[], now: number): ReactNode;
  /** Until something is known. */
  protected abstract waiting(): ReactNode;
  protected header(): HeaderProps | null {
    return null;
  }
  /** False where customers stand before it: whoever may sign out finds that in the settings. */
  protected offersLogout() {
    return true;
  }
  /** State that the screen has besides. */
  protected extra() {
    return {} as Extra;
  }

  protected keep(state: Partial<BoardState<Item> & Extra>) {
    this.setState(state as BoardState<Item> & Extra);
  }

  override componentDidMount() {
    const { event, key } = this.about();
    syncKeepScreenOn();
    this.listen(event, (payload: EventPayload<EventType>) => {
      const found = (payload as Record<string, Item | readonly Item[]> | undefined)?.[key];
      const items = Array.isArray(found) ? found : [found];
      if (found) this.keep({ items, now: Date.now() } as Partial<BoardState<Item> & Extra>);
    });
    const timer = setInterval(() => this.keep({ now: Date.now() } as Partial<BoardState<Item> & Extra>), REDRAW_MS);
    this.releases.add(() => clearInterval(timer));
    void this.begin();
  }

  private begin = async () => {
    try {
      await this.start();
    } catch (failure) {
      error(`${this.about().name}/start`, failure);
      this.dialogComponent.current?.present({
        title: connectionErrorTitle(failure),
        buttonPositiveTitle: texts.word_retry,
        buttonPositiveOnPress: () => this.later(AGAIN_MS, this.begin),
        ...(this.offersLogout() && {
          buttonNegativeTitle: texts.logout_action,
          buttonNegativeOnPress: () => EventManager.getInstance().dispatchEvent(EventType.USER_SESSION_LOST),
        }),
      });
    }
  };

  override render() {
    const { items, now } = this.state;
    return (
      <KioskSystemLockHook navigation={this.props.navigation}>
        {this.frame(this.header(), items ? this.board(items, now) : this.waiting())}
      </KioskSystemLockHook>
    );
  }
}
