import type { ReactNode } from 'react';
import { View } from 'react-native';
import { EventAction, EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationBoards } from '@/foundation/texts/workstations/workstationBoards';
import type { Workstation } from '@/models/workstations/Workstation';
import { backend } from '@/platform/backend';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { DeviceBoard } from '@/ui/archetypes/DeviceBoard';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import { SoundManager } from './SoundManager';
import { WorkstationManager } from './WorkstationManager';

const texts = textsOf(workstationBoards);

interface Extra {
  workstation: Workstation | null;
  /** It was deleted in the back office. */
  isGone: boolean;
  isConnected: boolean;
  /** The cloud does not let it see what there is to do. */
  isRefused: boolean;
}

/** What the first screens of all workstations have in common: the station's record, its feed, and what may be amiss. */
export abstract class WorkstationBoard<Item, More extends object = {}> extends DeviceBoard<
  Item,
  ScreenProps,
  Extra & More
> {
  /** Whether it is to be heard. */
  protected hasSound = true;

  /** State that one kind of station has besides. */
  protected more() {
    return {} as More;
  }
  protected override extra(): Extra & More {
    return { workstation: null, isGone: false, isConnected: true, isRefused: false, ...this.more() };
  }

  private note = (news: Partial<Extra>) => this.keep(news as never);

  protected override async start() {
    this.note({ workstation: await ApplicationManager.getInstance().getWorkstation() });
    await WorkstationManager.getInstance().initializeWorkstationListener();
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(EventType.WORKSTATION_CHANGED, ({ action, workstation }) => {
      if (workstation.id !== this.state.workstation?.id) return;
      if (action === EventAction.DELETE) this.note({ isGone: true });
      else this.note({ workstation, isRefused: WorkstationManager.getInstance().isRefused });
    });
    this.releases.add(backend.documents.watchConnection(isConnected => this.note({ isConnected })));
  }

  handleOnPressSettings = () => navigate(this.props.navigation, Screens.SETTINGS_FOCUS);

  /** A browser lets a page be heard only after a touch. */
  handleOnPressUnmute = () =>
    this.act(
      `${this.about().name}/handleOnPressUnmute`,
      () => SoundManager.getInstance().unmute(),
      () => this.forceUpdate(),
    );

  protected waiting() {
    if (this.state.isRefused)
      return (
        <InfoCardComponent
          icon="monitor-lock"
          title={texts.workstation_refused_title}
          subtitle={texts.workstation_refused_text}
          buttonTitle={texts.workstation_settings}
          onPress={this.handleOnPressSettings}
        />
      );
    return (
      <InfoCardComponent
        icon="cloud-sync-outline"
        title={texts.workstation_waiting_title}
        subtitle={texts.workstation_waiting_text}
      />
    );
  }

  /** The content under what people must know of the screen itself. */
  protected withNotices(content: ReactNode) {
    const { isGone, isConnected, isRefused } = this.state;
    const { testID } = this.about();
    if (isGone)
      return (
        <InfoCardComponent
          icon="monitor-off"
          title={texts.workstation_gone_title}
          subtitle={texts.workstation_gone_text}
          buttonTitle={texts.workstation_settings}
          onPress={this.handleOnPressSettings}
        />
      );
    return (
      <View style={this.theme.flex_1}>
        {!isConnected && <NoticeStrip icon="wifi-off" text={texts.workstation_offline} testID={`${testID}-offline`} />}
        {isConnected && isRefused && (
          <NoticeStrip
            icon="monitor-lock"
            text={texts.workstation_refused}
            onPress={this.handleOnPressSettings}
            testID={`${testID}-refused`}
          />
        )}
        {this.hasSound && SoundManager.getInstance().isMuted() && (
          <NoticeStrip
            icon="volume-off"
            iconColor={this.colors.secondaryAccent}
            text={texts.workstation_sound_off}
            onPress={this.handleOnPressUnmute}
            testID={`${testID}-unmute`}
          />
        )}
        {content}
      </View>
    );
  }
}
