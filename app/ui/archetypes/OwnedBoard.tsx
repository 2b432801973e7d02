import { EventAction, type EventPayload, type EventType } from '@/foundation/EventManager';
import { backend } from '@/platform/backend';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { ScreenProps } from '../base/ScreenComponent';
import InfoCardComponent from '../parts/InfoCardComponent';
import { DeviceBoard } from './DeviceBoard';

interface Owned {
  /** It was deleted in the back office. */
  isGone: boolean;
  isConnected: boolean;
}

/** The board of a device that the back office knows by a record of its own, and may delete. */
export abstract class OwnedBoard<Item, Extra extends object = {}> extends DeviceBoard<
  Item,
  ScreenProps,
  Owned & Extra
> {
  /** Tells that the record has changed. */
  protected abstract readonly recordEvent: EventType;
  /** What is said once it is gone, and on the way to the settings. */
  protected abstract goneTexts(): { title: string; subtitle: string; buttonTitle: string };
  /** Whether the event is about the record of this device. */
  protected isOwn(_payload: EventPayload<EventType>) {
    return true;
  }
  protected override extra() {
    return { isGone: false, isConnected: true } as Owned & Extra;
  }

  protected note = (news: Partial<Owned & Extra>) => this.keep(news as never);

  override componentDidMount() {
    super.componentDidMount();
    this.listen(this.recordEvent, (payload: any) => {
      if (payload?.action === EventAction.DELETE && this.isOwn(payload)) this.note({ isGone: true } as never);
    });
    this.releases.add(backend.documents.watchConnection(isConnected => this.note({ isConnected } as never)));
  }

  handleOnPressSettings = () => navigate(this.props.navigation, Screens.SETTINGS_FOCUS);

  protected renderGone() {
    return <InfoCardComponent icon="monitor-off" {...this.goneTexts()} onPress={this.handleOnPressSettings} />;
  }
}
