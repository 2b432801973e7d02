/*
 * Holds what the boards of all stations share. `start` puts the device's workstation into the
 * state and then starts the listener; later changes to that record arrive as events and replace
 * it. From this state `waiting` draws the card for a board with nothing to show yet, and
 * `withNotices` puts warnings above the content. A kind of station adds its own state through
 * `more` and can do without sound through `hasSound`.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { EventAction, type EventPayload, EventType } from '@/foundation/EventManager';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationBoards } from '@/foundation/texts/workstations/workstationBoards';
import type { Workstation } from '@/models/workstations/Workstation';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { OwnedBoard } from '@/ui/archetypes/OwnedBoard';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import { SoundManager } from './SoundManager';
import { WorkstationManager } from './WorkstationManager';

const texts = textsOf(workstationBoards);

interface Extra {
  /**
   * Null until `start` has read it.
   */
  workstation: Workstation | null;
  /** The cloud does not let it see what there is to do. */
  isRefused: boolean;
}

/** What the first screens of all workstations have in common: the station's record, its feed, and what may be amiss. */
export abstract class WorkstationBoard<Item, More extends object = {}> extends OwnedBoard<Item, Extra & More> {
  /** Whether it is to be heard. */
  protected hasSound = true;

  /** State that one kind of station has besides. */
  protected more() {
    // The cast hides missing fields from the compiler, so a subclass that names a `More` type has
    // to override this and return all of it.
    return {} as More;
  }
  protected override extra() {
    // What `more` returns comes last and so wins over the initial values before it.
    return { ...super.extra(), workstation: null, isRefused: false, ...this.more() };
  }

  protected readonly recordEvent = EventType.WORKSTATION_CHANGED;
  /**
   * Until a station is noted there is nothing to compare with, and an event about a record with an
   * ID is not taken as its own.
   */
  protected override isOwn({ workstation }: EventPayload<'WORKSTATION_CHANGED'>) {
    return workstation.id === this.state.workstation?.id;
  }
  protected goneTexts() {
    return {
      title: texts.workstation_gone_title,
      subtitle: texts.workstation_gone_text,
      buttonTitle: texts.workstation_settings,
    };
  }

  /**
   * The station is noted before the listener starts, since `isOwn` compares events with it.
   */
  protected override async start() {
    this.note({ workstation: await ApplicationManager.getInstance().getWorkstation() } as never);
    await WorkstationManager.getInstance().initializeWorkstationListener();
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen(this.recordEvent, payload => {
      const { action, workstation } = payload;
      // A deletion must not put the deleted record back into the state, and other stations do not
      // concern this board.
      if (action === EventAction.DELETE || !this.isOwn(payload)) return;
      // The refusal is read from the manager at this moment, so the state learns of it only along
      // with an event about this station.
      this.note({ workstation, isRefused: WorkstationManager.getInstance().isRefused } as never);
    });
  }

  /** A browser lets a page be heard only after a touch. */
  handleOnPressUnmute = () =>
    this.act(
      `${this.about().name}/handleOnPressUnmute`,
      () => SoundManager.getInstance().unmute(),
      () => this.forceUpdate(),
    );

  /**
   * A refused station gets a way to the settings; otherwise the card only asks for patience and
   * has no button.
   */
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
    // A station that is gone replaces everything, the content too. Otherwise being offline hides
    // the refusal, while the sound notice stands by itself: offline, refused and muted together
    // show two strips. Whether it is muted is asked at each drawing and not kept in the state,
    // which is why `handleOnPressUnmute` forces a new one.
    const { isGone, isConnected, isRefused } = this.state;
    const { testID } = this.about();
    if (isGone) return this.renderGone();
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
