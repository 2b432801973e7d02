import { EventAction } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { texts } from '@/foundation/texts/Localization';
import { Model } from '@/models/Model';
import type { ScreenProps } from '../base/ScreenComponent';
import IconButton from '../controls/IconButton';
import type { Identified } from '../lists/Pages';
import { SearchWords } from '../lists/SearchWords';
import type SortBoard from '../lists/SortBoard';
import type { Action } from './ActionSheet';
import { ListScreen } from './ListScreen';

interface RecordListState<Item> {
  search: string;
  /** The order that the records are being given, and the board to do it on. */
  sorting: { items: Item[]; Board: typeof SortBoard } | null;
}

/** A record's new place, from 0. */
export interface Place {
  id: any;
  priority: number;
}

const withPlace = <Item extends Identified>(item: Item, priority: number): Item =>
  item instanceof Model && 'priority' in item ? item.copyWith({ priority } as object) : item;

/**
 * A list that is complete in one answer. A saved record replaces its row or joins the end, and a deleted one goes,
 * without another request.
 */
export abstract class RecordList<
  Item extends Identified,
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends ListScreen<Item, P, RecordListState<Item> & Extra> {
  override state = { search: '', sorting: null, ...this.extra() } as RecordListState<Item> & Extra;
  private readAhead = new SearchWords<Item>(item => this.words?.(item) ?? '');

  abstract fetch(owner: Owner): Promise<Item[]>;
  /** What the search reads. Without it there is none. */
  protected words?(item: Item): string;
  /** Sends the new places of all records. Without it they have no order of their own. */
  protected order?(owner: Owner, places: Place[], items: Item[]): Promise<unknown>;
  /** State that the screen has besides. */
  protected extra() {
    return {} as Extra;
  }

  protected override async ask(owner: Owner) {
    const items = await this.fetch(owner);
    if (this.words) this.readAhead.prepare(items);
    return items;
  }

  protected override changed(item: Item | null, action: EventAction) {
    if (!item) this.pages.load('refresh');
    else if (action === EventAction.DELETE) this.pages.drop(item);
    else this.pages.put(item);
  }

  // Search ---------------------------------------------------------------------------------------------------------------

  protected override hasSearch() {
    return !!this.words;
  }

  protected override search(text: string) {
    this.setState({ search: text } as RecordListState<Item> & Extra);
  }

  protected override shown(items: Item[]) {
    const { search } = this.state;
    return search.trim() && this.words ? this.readAhead.find(items, search) : items;
  }

  // Order ----------------------------------------------------------------------------------------------------------------

  private keep(sorting: RecordListState<Item>['sorting']) {
    this.setState({ sorting } as RecordListState<Item> & Extra);
  }

  protected override menu(): Action[] {
    if (!this.order || !this.canAdd() || (this.pages.items?.length ?? 0) < 2) return [];
    return [{ title: texts.word_reorder, icon: 'sort', onPress: this.handleOnPressReorder }];
  }

  handleOnPressReorder = () =>
    this.act(
      `${this.about().name}/handleOnPressReorder`,
      () => import('../lists/SortBoard'),
      ({ default: Board }) => this.keep({ items: this.pages.items ?? [], Board }),
    );

  /** Ends whatever the server says; an order that it refuses is undone. */
  handleOnReorderDone = async () => {
    const { items = [] } = this.state.sorting ?? {};
    const before = this.pages.items ?? [];
    const owner = session().getOwner();
    this.keep(null);
    if (!owner || items.every((item, place) => item === before[place])) return;
    const places = items.map(({ id }, priority) => ({ id, priority }));
    // A form that is opened from here sends the whole record back, with its place.
    this.pages.set(items.map(withPlace));
    try {
      await this.order!(owner, places, items);
    } catch (failure) {
      error(`${this.about().name}/handleOnReorderDone`, failure);
      this.pages.set(before);
      this.presentFailure(failure);
    }
  };

  override renderButtons() {
    if (!this.state.sorting) return super.renderButtons();
    return (
      <IconButton
        icon="checkbox-marked-circle"
        label={texts.word_done}
        accent
        onPress={this.handleOnReorderDone}
        testID={`${this.about().testID}-reorder-done`}
      />
    );
  }

  override renderBoard() {
    const { sorting } = this.state;
    if (!sorting) return super.renderBoard();
    const { items, Board } = sorting;
    return (
      <Board
        items={items}
        rowOf={item => this.rowOf(item)}
        onSort={sorted => this.keep({ items: sorted, Board })}
        testID={`${this.about().testID}-reorder`}
      />
    );
  }
}
