import React from 'react';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { page } from '@/foundation/texts/page';
import type { ScreenProps } from '../base/ScreenComponent';
import IconButton from '../controls/IconButton';
import type { Identified } from '../lists/Pages';
import FilterSheet, { type FilterField, type FilterValues } from './FilterSheet';
import { ListScreen } from './ListScreen';

const texts = textsOf(page);

interface PagedListState<Filter> {
  search: string;
  filter: Filter;
  /** What the sheet of filters asks for. */
  advanced: FilterValues;
}

/**
 * A list that arrives in pages, searched and filtered by the server. A changed record replaces its row; one that is not
 * here yet, or was deleted, loads the list again.
 */
export abstract class PagedList<
  Item extends Identified,
  Filter extends object = {},
  P extends ScreenProps = ScreenProps,
  Extra extends object = {},
> extends ListScreen<Item, P, PagedListState<Filter> & Extra> {
  override state = {
    search: '',
    filter: this.noFilter(),
    advanced: this.given(),
    ...this.extra(),
  } as PagedListState<Filter> & Extra;

  private filterSheet = React.createRef<InstanceType<typeof FilterSheet>>();

  /** Reads `search`, `filter` and `advanced` of the state. */
  abstract page(owner: Owner, from: number, limit: number): Promise<Item[]>;
  protected noFilter() {
    return {} as Filter;
  }
  /** What the sheet of filters offers. Without it there is none. */
  protected filterFields?(): FilterField[];
  /** Filters that are on when the screen opens. */
  protected given(): FilterValues {
    return {};
  }
  /** State that the screen has besides. */
  protected extra() {
    return {} as Extra;
  }

  override componentDidMount() {
    super.componentDidMount();
    this.filterSheet.current?.apply(this.state.advanced);
  }

  protected override pageSize() {
    return 25;
  }

  protected override ask(owner: Owner, from: number, limit: number) {
    return this.page(owner, from, limit);
  }

  protected override changed(item: Item | null, action: EventAction) {
    if (item && action !== EventAction.DELETE && this.pages.has(item)) this.pages.put(item);
    else this.pages.renew();
  }

  private begin(state: Partial<PagedListState<Filter>>) {
    this.setState(state as PagedListState<Filter> & Extra, () => this.pages.load('search'));
  }

  /** Typing ends an advanced search, and the reverse. */
  protected override search(text: string) {
    this.filterSheet.current?.reset();
    this.begin({ search: text, advanced: {} });
  }

  protected openFilters = () => this.filterSheet.current?.present(undefined, values => this.searchAdvanced(values));

  protected searchAdvanced(advanced: FilterValues) {
    this.filterSheet.current?.apply(advanced);
    this.begin({ search: '', advanced });
  }

  /** Any filter starts again from the first page. */
  protected choose(change: Partial<Filter>) {
    this.begin({ filter: { ...this.state.filter, ...change } });
  }

  /** The same where the filter stands for itself, as a period does: it ends an advanced search. */
  protected chooseInstead(change: Partial<Filter>) {
    this.filterSheet.current?.reset();
    this.begin({ filter: { ...this.state.filter, ...change }, advanced: {} });
  }

  protected override isFiltered() {
    const { filter, advanced } = this.state;
    return (
      super.isFiltered() ||
      Object.keys(advanced).length > 0 ||
      JSON.stringify(filter) !== JSON.stringify(this.noFilter())
    );
  }

  protected override clear() {
    this.filterSheet.current?.reset();
    this.begin({ search: '', filter: this.noFilter(), advanced: {} });
  }

  override renderButtons() {
    return (
      <>
        {this.filterFields && (
          <IconButton
            icon="tune-variant"
            label={texts.page_filters}
            count={Object.keys(this.state.advanced).length}
            onPress={this.openFilters}
            testID={`${this.about().testID}-filters`}
          />
        )}
        {super.renderButtons()}
      </>
    );
  }

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        {this.filterFields && (
          <FilterSheet ref={this.filterSheet} fields={this.filterFields()} testID={`${this.about().testID}-filter`} />
        )}
      </>
    );
  }
}
