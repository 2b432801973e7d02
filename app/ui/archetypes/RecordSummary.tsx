import type { ReactNode } from 'react';
import { EventAction, EventManager, type RecordEvent } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { texts } from '@/foundation/texts/Localization';
import type { ScreenProps } from '../base/ScreenComponent';
import IconButton from '../controls/IconButton';
import type { Identified } from '../lists/Pages';
import type { Action } from './ActionSheet';
import { Overview, type OverviewAbout } from './Overview';

/** The event tells that the record has changed. */
type SummaryAbout = OverviewAbout & RecordEvent;

/** Something that can be done with the record, under the header's dots. */
export interface RecordAction<Item> extends Pick<Action, 'title' | 'icon' | 'destructive'> {
  /** The question before it. */
  ask?: string;
  /** Leads somewhere. */
  onPress?: () => void;
  /** Asks the server. An answer that is the record replaces it. */
  run?: (owner: Owner) => Promise<Item | unknown>;
  /** Said when it has worked and nothing on the page shows it. */
  done?: string;
  /** Deletes it, after which the screen goes back. */
  remove?: (owner: Owner) => Promise<unknown>;
}

const isSame = <Item extends Identified>(answer: unknown, item: Item): answer is Item =>
  (answer as Identified | null | undefined)?.id === item.id;

/** All about one record: the one it was opened with, then its fresh copy. */
export abstract class RecordSummary<
  Item extends Identified,
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends Overview<Item, P, Extra> {
  abstract override about(): SummaryAbout;
  protected actions(_item: Item): RecordAction<Item>[] {
    return [];
  }
  /** Whether this person may do more than look. */
  protected canAct() {
    return true;
  }
  /** Further reads. The page does without what fails. */
  protected related?(owner: Owner, item: Item): Promise<unknown>;

  /** Opens the record to change it. With it the header has a pencil, for whoever may act. */
  protected openForm?(item: Item): void;

  /** For which record it was opened. Pages that only get its number say so. */
  protected wantedId(): Item['id'] | undefined {
    return this.begin()?.id;
  }

  /** Opened again for another record, it forgets the one before. */
  override componentDidUpdate({ route }: Readonly<P>, _before?: unknown) {
    if (route.params !== this.props.route.params && this.wantedId() !== this.state.data?.id) this.startAnew();
  }
  protected startAnew() {
    this.keep({ ...this.extra(), data: this.begin() }).then(() => this.loadData());
  }

  protected override async loadData(quiet?: boolean) {
    await super.loadData(quiet);
    const owner = session().getOwner();
    if (!owner || !this.state.data) return;
    await this.related?.(owner, this.state.data).catch(failure => error(`${this.about().name}/related`, failure));
  }

  protected override canGoOn() {
    return this.state.data !== null && !this.state.refreshing;
  }

  protected override changed(payload: any) {
    const { key } = this.about();
    const item: Item | undefined = key ? payload?.[key] : payload;
    const { data } = this.state;
    if (!item || !data || item.id !== data.id) return;
    if (payload.action === EventAction.DELETE) return this.props.navigation.goBack();
    this.keep({ data: item });
    // What was asked for before the change would put the old state back.
    if (this.awaited) this.loadData(true);
  }

  protected override buttons(): ReactNode {
    const { data } = this.state;
    if (!this.openForm || !data || !this.canAct()) return null;
    return (
      <IconButton
        icon="pencil-outline"
        label={texts.word_edit}
        accent
        onPress={() => this.openForm?.(data)}
        testID={`${this.about().testID}-edit`}
      />
    );
  }

  protected override menu(): Action[] {
    const { data } = this.state;
    if (!data || !this.canAct()) return [];
    return this.actions(data).map(action => ({ ...action, onPress: () => this.begins(action) }));
  }

  /** As when its entry in the menu is pressed. */
  protected begins(action: RecordAction<Item>) {
    const { ask, title, destructive, onPress } = action;
    const go = () => (onPress ? onPress() : this.carryOut(action));
    if (!ask) return go();
    this.dialogComponent.current?.present({
      title: ask,
      buttonPositiveTitle: title,
      buttonPositiveStyle: destructive && this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: go,
    });
  }

  /** For buttons of the page that do the same as an entry of the menu. */
  protected carryOut({ run, remove, done }: Partial<RecordAction<Item>>) {
    const owner = session().getOwner();
    const { data } = this.state;
    if (!owner || !data) return;
    const tag = `${this.about().name}/carryOut`;
    const ask = async () => (remove ? remove(owner) : run?.(owner));
    this.act(tag, ask, answer => {
      if (done) this.toastComponent.current?.present(done, 'positive');
      if (remove) this.announce(data, EventAction.DELETE);
      else if (isSame(answer, data)) this.announce(answer, EventAction.UPDATE);
    });
  }

  /** This screen hears it too, and shows the new state or goes back. */
  private announce(item: Item, action: EventAction) {
    const { event, key } = this.about();
    EventManager.getInstance().dispatchEvent(event, (key ? { action, [key]: item } : item) as never);
  }
}
