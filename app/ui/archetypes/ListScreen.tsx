import React, { type ReactNode } from 'react';
import { View } from 'react-native';
import { EventAction, type EventType, type KeyedEvent } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import { isLiteFocus } from '../base/LitePalette';
import { ScreenComponent, type ScreenProps } from '../base/ScreenComponent';
import { COLUMN_WIDTH } from '../base/theme';
import FloatingButton from '../controls/FloatingButton';
import IconButton from '../controls/IconButton';
import SimpleHeaderComponent from '../headers/SimpleHeaderComponent';
import { DressedRow, type Ground, TILE_GAP } from '../lists/DressedRow';
import ListTools from '../lists/ListTools';
import { type Identified, Pages } from '../lists/Pages';
import RecordBoard from '../lists/RecordBoard';
import type { Row } from '../lists/RowComponent';
import InfoCardComponent from '../parts/InfoCardComponent';
import ActionSheet, { type Action } from './ActionSheet';

const texts = textsOf(page);

/** The event tells that a record has changed. Without a key it carries the record itself, or the list loads anew. */
export type ListAbout = {
  /** The class, for reports. */
  name: string;
  title: string;
  /** Before the role in each test identifier: `tax-manager` gives `tax-manager-add`. */
  testID: string;
  /** What will be here, said while there is nothing, with a word more and an icon. */
  empty: string;
  emptyText?: string;
  /** What a search leaves out, said when it finds nothing. */
  unsearched?: string;
  icon?: string;
  /** Names the act of adding: "New tax". Its button floats over the rows. */
  add?: string;
  /** Rows lay themselves out in columns over the full width of a sideways tablet. */
  table?: boolean;
  /** Where the line between two rows begins: with their texts, so after a picture. */
  lineFrom?: number;
} & (KeyedEvent | { event?: EventType; key?: undefined });

/** What `RecordList` and `PagedList` have in common. */
export abstract class ListScreen<
  Item extends Identified,
  P extends ScreenProps,
  S extends { search: string },
> extends ScreenComponent<P, S> {
  protected pages = new Pages<Item>(
    {
      ask: async (from, limit) => {
        const owner = session().getOwner();
        return owner ? this.ask(owner, from, limit) : [];
      },
      changed: () => this.forceUpdate(),
      failed: (failure, wait) => {
        const tag = `${this.about().name}/loadData`;
        error(tag, failure);
        if (wait !== 'next') this.offerRetry(tag, failure, () => this.pages.load(wait));
      },
    },
    this.pageSize(),
  );
  private menuSheet = React.createRef<InstanceType<typeof ActionSheet>>();
  /** What was made of the records, in one look and for one state of the screen. */
  private drawn = { look: null as unknown, state: null as S | null, rows: new Map<Item, Row>() };
  private built?: { items: Item[]; rows: Row[] };

  abstract about(): ListAbout;
  abstract row(item: Item): Row;
  /** Opens the record; null stands for a new one. */
  abstract open(item: Item | null): void;
  protected abstract ask(owner: Owner, from: number, limit: number): Promise<Item[]>;
  /** A record was saved or deleted, here or elsewhere. None when the event does not say which. */
  protected abstract changed(item: Item | null, action: EventAction): void;
  protected pageSize(): number | undefined {
    return undefined;
  }

  /** Whether this person may add records, and put them in another order. */
  protected canAdd() {
    return true;
  }
  /** The title under which a record stands, mostly its day. */
  protected day?(item: Item): string;
  /** One button for a record on sideways tablets: the next step with it. */
  protected quickAction?(item: Item): ReactNode;
  /** Cells side by side. */
  protected columns() {
    return 1;
  }
  /** Chips or buttons that filter, beside the search. */
  protected filters?(): ReactNode;
  /** Scrolls above the rows. */
  protected header?(): ReactNode;
  /** Further buttons of the header bar. */
  protected buttons?(): ReactNode;
  /** What stands under the header's dots. */
  protected menu(): Action[] {
    return [];
  }
  /** The records on show, in their order. */
  protected shown(items: Item[]) {
    return items;
  }
  protected hasSearch() {
    return true;
  }
  /** A tab has none. */
  protected hasWayBack() {
    return this.props.navigation.canGoBack();
  }
  /** Whether the bar says who is signed in; at a till she makes room for the next one there. */
  protected showsPerson() {
    return false;
  }
  protected abstract search(text: string): void;
  /** Reads what to search with the camera, from a button in the search field. */
  protected scan?(): void;
  protected isFiltered() {
    return !!this.state.search;
  }
  /** Whether search and filters have nothing to find. */
  protected isBare() {
    return this.pages.items?.length === 0 && !this.isFiltered();
  }
  /** Takes search and filters away. */
  protected clear() {
    this.search('');
  }

  /** For rows: opens their record. */
  protected press = (item: Item) => this.open(item);
  private handleOnChangeSearch = (text: string) => this.search(text);
  private scanFromSearch = () => this.scan?.();
  private handleOnPressClear = () => this.clear();
  private handleOnPressAdd = () => this.open(null);
  private handleOnPressMenu = () => this.menuSheet.current?.present({ actions: this.menu() });

  override componentDidMount() {
    const { event, key } = this.about();
    if (!session().getOwner()) return this.props.navigation.goBack();
    if (event)
      this.listen(event, (payload: any) => {
        const item = key ? payload?.[key] : payload;
        this.changed(item?.id === undefined ? null : item, payload?.action ?? EventAction.UPDATE);
      });
    this.pages.load();
  }

  override componentWillUnmount() {
    this.pages.release();
    super.componentWillUnmount();
  }

  /** For rows that read something besides their record and the state of the screen, when that has changed. */
  protected redrawRows() {
    this.drawn.look = null;
    this.forceUpdate();
  }

  // Rows ---------------------------------------------------------------------------------------------------------------

  private get ground(): Ground {
    if (this.columns() > 1) return 'tiles';
    if (this.about().table) return this.wide ? 'stripes' : 'edges';
    return this.theme.tablet_dimension_width.width === COLUMN_WIDTH ? 'card' : 'edges';
  }

  protected rowOf(item: Item) {
    const { rows } = this.drawn;
    let row = rows.get(item);
    if (!row) rows.set(item, (row = this.row(item)));
    return row;
  }

  private rows(): Row[] | null {
    const { state } = this;
    const { items } = this.pages;
    if (!items) return null;
    // Another one after palette, language or window have changed.
    const look = this.context;
    if (this.drawn.look !== look || this.drawn.state !== state) this.drawn = { look, state, rows: new Map() };
    else if (this.built?.items === items) return this.built.rows;
    this.built = { items, rows: this.dress(this.shown(items)) };
    return this.built.rows;
  }

  /** Puts the rows on their ground, under their titles. */
  private dress(items: Item[]): Row[] {
    const { lineFrom = 24 } = this.about();
    const { ground } = this;
    const style = { paddingHorizontal: ground === 'tiles' ? TILE_GAP / 2 : 24 };
    // Where a record has no next step, its place stays free: all amounts end at one line.
    const steps = items.map(item => this.wide && this.quickAction?.(item));
    const hasSteps = steps.some(Boolean);
    const days = items.map(item => this.day?.(item));
    let place = 0;
    return items.flatMap((item, at) => {
      const begins = at === 0 || days[at] !== days[at - 1];
      place = begins ? 0 : place + 1;
      const last = at === items.length - 1 || days[at] !== days[at + 1];
      const end = steps[at] || (hasSteps && <View />);
      const row = new DressedRow(this.rowOf(item), { ground, place, last, lineFrom, end });
      const title = begins && days[at];
      return title ? [new SimpleHeaderComponent({ title, lite: isLiteFocus(), style }), row] : [row];
    });
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  renderButtons(): ReactNode {
    return (
      <>
        {this.buttons?.()}
        {this.menu().length > 0 && (
          <IconButton
            icon="dots-horizontal"
            label={texts.word_actions}
            onPress={this.handleOnPressMenu}
            testID={`${this.about().testID}-menu`}
          />
        )}
      </>
    );
  }

  renderTools() {
    const { table, testID } = this.about();
    const search = this.hasSearch() && {
      searchText: this.state.search,
      loading: this.pages.waiting === 'search',
      onChangeText: this.handleOnChangeSearch,
      inlineScan: !!this.scan,
      onPressScan: this.scanFromSearch,
      testIDPrefix: `${testID}-search`,
    };
    const filters = this.filters?.();
    if (!search && !filters) return null;
    return (
      <ListTools search={search || undefined} table={table} column={!table && this.columns() === 1}>
        {filters}
      </ListTools>
    );
  }

  renderNothing() {
    const { empty, emptyText, unsearched, icon = 'clipboard-list-outline', add, testID } = this.about();
    const canAdd = this.canAdd();
    const lite = isLiteFocus();
    const { search } = this.state;
    const found = [fillText(texts.page_nothing_found, { text: search }), unsearched].filter(Boolean).join(' ');
    if (this.isFiltered())
      return (
        <InfoCardComponent
          icon="magnify"
          title={texts.word_no_results}
          subtitle={search ? found : texts.page_nothing_filtered}
          secondaryButtonTitle={search ? texts.page_clear_search : texts.page_clear_filters}
          onSecondaryPress={this.handleOnPressClear}
          lite={lite}
        />
      );
    return (
      <InfoCardComponent
        icon={icon}
        title={empty}
        // Where records are added here, the words invite to it: not whoever may not.
        subtitle={canAdd || !add ? emptyText : undefined}
        buttonTitle={canAdd ? (add ?? texts.word_add) : undefined}
        onPress={this.handleOnPressAdd}
        lite={lite}
        testID={`${testID}-empty`}
        buttonTestID={`${testID}-empty-add`}
      />
    );
  }

  renderBoard() {
    const { add = texts.word_add, table, testID } = this.about();
    const { items, waiting, missing } = this.pages;
    const rows = this.rows();
    return (
      <View style={this.theme.flex_1}>
        <RecordBoard
          rows={rows}
          waiting={waiting}
          missing={missing}
          onRetry={() => this.pages.load(missing ?? 'first')}
          tools={!this.isBare() && this.renderTools()}
          head={this.header?.()}
          nothing={this.renderNothing()}
          query={this.state.search}
          columns={this.columns()}
          isWide={isTitle}
          table={table || this.columns() > 1}
          parted={rows?.[0] instanceof DressedRow && ['card', 'tiles'].includes(this.ground)}
          onEnd={this.pages.next}
          onRefresh={() => this.pages.load('refresh')}
          testID={testID}
        />
        {!!items?.length && this.canAdd() && (
          <FloatingButton title={add} onPress={this.handleOnPressAdd} testID={`${testID}-add`} />
        )}
      </View>
    );
  }

  override render() {
    const { title, testID } = this.about();
    return this.frame(
      {
        title,
        back: this.hasWayBack(),
        showAvatar: this.showsPerson(),
        rightButton: () => this.renderButtons(),
        testIDPrefix: testID,
        backTestID: `${testID}-back`,
      },
      <>
        {this.renderBoard()}
        <ActionSheet ref={this.menuSheet} testID={`${testID}-menu-sheet`} />
      </>,
    );
  }
}

const isTitle = (row: Row) => !(row instanceof DressedRow);
