import type { ReactNode } from 'react';
import type { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import type { Row } from '../lists/RowComponent';
import { AnswerSheet } from './AnswerSheet';
import PickerBoard from './PickerBoard';

export interface PickerAbout {
  name: string;
  title: string;
  /** Said where there is nothing to choose from. */
  empty: string;
  icon?: string;
  /** Tells that the records have changed. */
  event?: EventType;
  testID: string;
  /** Taps tick, and a button confirms. */
  several?: boolean;
}

export interface PickerProps {
  /** Of the screen around it: pickers that lead to a new record come back when that screen does. */
  navigation?: { addListener(event: 'focus', run: () => void): () => void };
}

interface PickerState<Item> {
  /** None before the first answer. */
  records: Item[] | null;
  failed: boolean;
  search: string;
  chosen: Item[];
}

type Entries<Item> = Map<Item, { words: string; selected?: boolean; row?: Row }>;

/** So that "cafe" finds "Café". */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/**
 * A full-height sheet to choose records. It loads with its host and again on its event. One tap answers with a list of
 * that one record, or the ticked ones are confirmed together. It is presented with what is chosen already, if anything.
 */
export abstract class PickerSheet<
  Item extends { id: unknown },
  P extends PickerProps = PickerProps,
  Extra = {},
> extends AnswerSheet<P, Item[] | undefined, Item[], PickerState<Item> & Extra> {
  override state = { records: null, failed: false, search: '', chosen: [], ...this.extra() } as PickerState<Item> &
    Extra;
  private onAnswer?: (records: Item[]) => void;
  private entries: Entries<Item> = new Map();
  /** The rows of the last search, for as long as it stands. */
  private listed?: { entries: Entries<Item>; search: string; chosen: Item[]; rows: Row[] };

  abstract about(): PickerAbout;
  abstract fetch(owner: Owner): Promise<Item[]>;
  abstract row(item: Item, choice: { selected: boolean; onPress: () => void }): Row;
  /** What the search reads. */
  abstract words(item: Item): string;
  /** Stands above the records, for an answer that is none of them. */
  protected head?(): ReactNode;
  /** Where it exists, a button leads to a new record; the sheet opens again afterwards. */
  add?(): void;
  protected extra() {
    return {} as Extra;
  }

  private keep(state: Partial<PickerState<Item>>) {
    this.setState(state as PickerState<Item> & Extra);
  }

  override componentDidMount() {
    const { event } = this.about();
    if (event) this.listen(event, this.loadData);
    this.loadData();
  }

  loadData = async () => {
    const owner = session().getOwner();
    if (!owner) return;
    const current = this.turn('loadData');
    this.keep({ failed: false });
    try {
      const records = await this.fetch(owner);
      if (!current()) return;
      this.entries = new Map(records.map(item => [item, { words: plain(this.words(item)) }]));
      this.keep({ records });
    } catch (failure) {
      error(`${this.about().name}/loadData`, failure);
      if (current()) this.keep({ failed: true });
    }
  };

  override present(chosen?: Item[], onAnswer?: (records: Item[]) => void) {
    this.onAnswer = onAnswer;
    super.present(chosen, onAnswer);
  }

  protected override opened(chosen: Item[] = []) {
    this.keep({ chosen, search: '' });
    if (this.state.failed) this.loadData();
  }

  private handleOnPress(item: Item) {
    if (!this.about().several) {
      this.answer([item]);
      return;
    }
    this.setState(({ chosen }) => {
      const others = chosen.filter(({ id }) => id !== item.id);
      return { chosen: others.length < chosen.length ? others : [...chosen, item] } as PickerState<Item> & Extra;
    });
  }

  handleOnPressAdd = () => {
    const { chosen } = this.state;
    const { onAnswer } = this;
    const stop = this.props.navigation?.addListener('focus', () => {
      stop?.();
      this.present(chosen, onAnswer);
    });
    this.dismiss();
    this.add?.();
  };

  private rows() {
    const { search, chosen } = this.state;
    const { entries, listed } = this;
    if (listed?.entries === entries && listed.search === search && listed.chosen === chosen) return listed.rows;
    const wanted = plain(search.trim());
    const ids = new Set(chosen.map(({ id }) => id));
    const rows: Row[] = [];
    for (const [item, entry] of entries) {
      if (!entry.words.includes(wanted)) continue;
      const selected = ids.has(item.id);
      // Of thousands of rows a tick changes one.
      if (!entry.row || entry.selected !== selected) {
        entry.row = this.row(item, { selected, onPress: () => this.handleOnPress(item) });
        entry.selected = selected;
      }
      rows.push(entry.row);
    }
    this.listed = { entries, search, chosen, rows };
    return rows;
  }

  protected override look() {
    const { title, testID } = this.about();
    return { snapPoints: ['100%'], label: title, testID };
  }

  protected override content() {
    const { records, failed, search, chosen } = this.state;
    return (
      <PickerBoard
        about={this.about()}
        head={this.head?.()}
        rows={records && this.rows()}
        failed={failed && !records}
        search={search}
        chosen={chosen.length}
        onSearch={text => this.keep({ search: text })}
        onRetry={this.loadData}
        onConfirm={() => this.answer(this.state.chosen)}
        onClose={this.dismiss}
        onAdd={this.add && this.handleOnPressAdd}
      />
    );
  }
}
