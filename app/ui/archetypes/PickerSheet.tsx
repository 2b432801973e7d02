import type { ReactNode } from 'react';
import type { EventType } from '@/foundation/EventManager';
import { sanitizeTerm } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { type Identified, Pages } from '../lists/Pages';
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
  /** Where none is no answer, the button waits for the first. */
  mustChoose?: boolean;
  /** For thousands of records: `fetch` searches and answers so many at a time. */
  pageSize?: number;
  /** Its host needs the records before it is opened. */
  early?: boolean;
}

export interface PickerProps {
  /** Of the screen around it: pickers that lead to a new record come back when that screen does. */
  navigation?: { addListener(event: 'focus', run: () => void): () => void };
  /** Of the sheet that it stands in: makes room for the new record, too, and comes back first. */
  stepAside?: (goOn: () => void) => void;
}

interface PickerState<Item> {
  search: string;
  chosen: Item[];
}

/** What was made of a record: its row, for as long as it is ticked or not. */
interface Entry {
  words: string;
  selected?: boolean;
  row?: Row;
}

/**
 * A full-height sheet to choose records. It loads at its first opening and again on its event. One tap answers with a
 * list of that one record, or the ticked ones are confirmed together. It is presented with what is chosen already, if
 * anything.
 */
export abstract class PickerSheet<
  Item extends Identified,
  P extends PickerProps = PickerProps,
  Extra = {},
> extends AnswerSheet<P, Item[] | undefined, Item[], PickerState<Item> & Extra> {
  override state = { search: '', chosen: [], ...this.extra() } as PickerState<Item> & Extra;
  private onAnswer?: (records: Item[]) => void;
  private isBack = false;
  /** What there was to tick when somebody left for another page, until the records have come anew. */
  private before?: ReadonlySet<unknown>;
  private stopWaiting?: () => void;
  private written?: { record?: Item };
  protected pages = new Pages<Item>(
    {
      ask: async (from, limit) => {
        const owner = session().getOwner();
        return owner ? this.fetch(owner, this.state.search, from, limit) : [];
      },
      changed: () => {
        this.tickMade();
        this.forceUpdate();
      },
      failed: failure => error(`${this.about().name}/loadData`, failure),
    },
    this.about().pageSize,
  );
  private entries = new WeakMap<Item, Entry>();
  /** The rows of the last search, for as long as it stands. */
  private listed?: { items: Item[]; search: string; chosen: Item[]; rows: Row[] };

  abstract about(): PickerAbout;
  /** All records; with a page size those that the search finds, from the given place on. */
  abstract fetch(owner: Owner, search: string, from: number, limit: number): Promise<Item[]>;
  /** Hands the choice on to the row that draws it. */
  abstract row(item: Item, choice: { selected: boolean; several?: boolean; onPress: () => void }): Row;
  /** What the search reads, unless the records come in pages. */
  abstract words(item: Item): string;
  /** Stands above the records, for an answer that is none of them. */
  protected head?(): ReactNode;
  /** What is ticked with one more; some records shut out others. */
  protected choose(chosen: Item[], item: Item) {
    return [...chosen, item];
  }
  /** Where it exists, a button leads to a new record, which may begin with what was typed. */
  add?(typed: string): void;
  protected canAdd() {
    return !!this.add;
  }
  /** Where it exists, a button leads to a page that reads a code. What it finds is told by `settle`. */
  scan?(): void;
  protected canScan() {
    return !!this.scan;
  }
  /** Whoever comes back to the sheet goes on with what was typed before. */
  protected remembers() {
    return false;
  }
  protected extra() {
    return {} as Extra;
  }

  private keep(state: Partial<PickerState<Item>>, then?: () => void) {
    this.setState(state as PickerState<Item> & Extra, then);
  }

  override componentDidMount() {
    const { event, early } = this.about();
    if (event) this.listen(event, () => this.pages.items && this.loadData());
    if (early) this.loadData();
  }

  override componentWillUnmount() {
    this.pages.release();
    super.componentWillUnmount();
  }

  loadData = () => this.pages.load(this.pages.items ? 'refresh' : 'first');

  override present(chosen?: Item[], onAnswer?: (records: Item[]) => void) {
    this.onAnswer = onAnswer;
    super.present(chosen, onAnswer);
  }

  protected override opened(chosen: Item[] = []) {
    const { items, waiting, missing } = this.pages;
    const search = this.isBack || this.remembers() ? this.state.search : '';
    const isStale = missing || (this.about().pageSize && (this.state.search || this.isBack));
    this.isBack = false;
    this.keep({ chosen, search }, () => {
      if ((!items && !waiting) || isStale) this.loadData();
      else this.tickMade();
    });
  }

  /** Whoever left to make a record wants it here. */
  private tickMade() {
    const { items, waiting } = this.pages;
    const { before } = this;
    if (!before || !items || waiting) return;
    this.before = undefined;
    const made = items.filter(({ id }) => !before.has(id));
    if (made.length) this.keep({ chosen: made.reduce((all, item) => this.choose(all, item), this.state.chosen) });
  }

  private handleOnSearch = (search: string) =>
    this.keep({ search }, () => {
      if (this.about().pageSize) this.pages.load('search');
    });

  private handleOnPress(item: Item) {
    if (!this.about().several) {
      this.answer([item]);
      return;
    }
    this.setState(({ chosen }) => {
      const others = chosen.filter(({ id }) => id !== item.id);
      const next = others.length < chosen.length ? others : this.choose(chosen, item);
      return { chosen: next } as PickerState<Item> & Extra;
    });
  }

  /** Somebody has saved a record: if she left to write it down for this choice, it is chosen once its form has gone. */
  protected noteWritten(record: Item) {
    if (this.written) this.written.record = record;
  }

  /** Leads to a form. What is saved there is noted by `noteWritten`, where one tap answers. */
  protected leaveToWrite(goOn: () => void) {
    this.leave(goOn);
    if (!this.about().several) this.written = {};
  }

  /** Leads to another page. The sheet opens again with the screen around it. */
  protected leave(goOn: () => void) {
    const { chosen } = this.state;
    const { onAnswer } = this;
    const { navigation, stepAside = run => run() } = this.props;
    const { several, pageSize } = this.about();
    const before = several && !pageSize ? this.pages.items?.map(({ id }) => id) : undefined;
    this.stopWaiting?.();
    this.written = undefined;
    this.dismiss();
    stepAside(() => {
      const stop = navigation?.addListener('focus', () => {
        stop?.();
        const record = this.written?.record;
        this.written = undefined;
        if (record) return onAnswer?.([record]);
        this.isBack = true;
        this.before = before && new Set(before);
        this.present(chosen, onAnswer);
      });
      this.stopWaiting = stop;
      goOn();
    });
  }

  /** The answer was found on another page, so nobody has to choose any more. */
  protected settle(items: Item[]) {
    this.stopWaiting?.();
    this.dismiss();
    this.onAnswer?.(items);
  }

  handleOnPressAdd = () => this.leaveToWrite(() => this.add?.(this.state.search.trim()));
  handleOnPressScan = () => this.leave(() => this.scan?.());

  private entryOf(item: Item) {
    let entry = this.entries.get(item);
    if (!entry) this.entries.set(item, (entry = { words: sanitizeTerm(this.words(item)) }));
    return entry;
  }

  private rows(items: Item[]) {
    const { search, chosen } = this.state;
    const { listed } = this;
    if (listed?.items === items && listed.search === search && listed.chosen === chosen) return listed.rows;
    const wanted = this.about().pageSize ? '' : sanitizeTerm(search);
    const ids = new Set(chosen.map(({ id }) => id));
    const rows: Row[] = [];
    for (const item of items) {
      const entry = this.entryOf(item);
      if (!entry.words.includes(wanted)) continue;
      const selected = ids.has(item.id);
      // Of thousands of rows a tick changes one.
      if (!entry.row || entry.selected !== selected) {
        entry.row = this.row(item, {
          selected,
          several: this.about().several,
          onPress: () => this.handleOnPress(item),
        });
        entry.selected = selected;
      }
      rows.push(entry.row);
    }
    this.listed = { items, search, chosen, rows };
    return rows;
  }

  protected override look() {
    const { title, testID } = this.about();
    return { snapPoints: ['100%' as const], label: title, testID };
  }

  protected override content() {
    const { search, chosen } = this.state;
    const { items, waiting, missing } = this.pages;
    return (
      <PickerBoard
        about={this.about()}
        head={this.head?.()}
        rows={items && this.rows(items)}
        waiting={waiting}
        missing={missing}
        search={search}
        chosen={chosen.length}
        onSearch={this.handleOnSearch}
        onRetry={() => this.pages.load(missing ?? 'first')}
        onEnd={this.pages.next}
        onConfirm={() => this.answer(this.state.chosen)}
        onClose={this.dismiss}
        onAdd={this.canAdd() ? this.handleOnPressAdd : undefined}
        onScan={this.canScan() ? this.handleOnPressScan : undefined}
      />
    );
  }
}
