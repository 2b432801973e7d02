/*
 * Lets items be chosen from a catalog, on the screen itself or in a full-height sheet, and reports
 * the resulting lines through onCompleted. An offer passes from loadData through takeOffer and
 * keep into the shelf, and readShelf turns it into the rows that the board draws. The shelf, not
 * the state, holds the category, item and text that narrow the list, so after a change to them the
 * rows must be read again. Taps and scans meet in handleOnPressAddItem, which checks the item and
 * changes the shared lines. Those may wait before they are reported, so flush has to run before
 * anybody relies on the order.
 */
import React from 'react';
import { Dimensions, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/errors';
import { texts } from '@/foundation/Localization';
import type { Item } from '@/models/Item';
import type { ItemCategory } from '@/models/ItemCategory';
import type { Service } from '@/models/Service';
import { withAppearance } from '@/ui/BaseComponent';
import CloseButtonComponent, { CloseType } from '@/ui/CloseButtonComponent';
import DialogComponent from '@/ui/DialogComponent';
import { isLiteFocus } from '@/ui/LitePalette';
import { ManagedComponent } from '@/ui/ManagedComponent';
import type { Row } from '@/ui/RowComponent';
import SearchHeaderComponent from '@/ui/SearchHeaderComponent';
import { Sheet } from '@/ui/sheets/Sheet';
import { Additions } from './picker/Additions';
import BarcodeMatchSheet from './picker/BarcodeMatchSheet';
import CartButton from './picker/CartButton';
import CatalogBoard from './picker/CatalogBoard';
import { CatalogShelf } from './picker/CatalogShelf';
import { loadOffer, type Offer, peekOffer } from './picker/catalogSource';
import { findExactBarcodeMatch, findPartialBarcodeMatches, isBestMatchEnabled } from './picker/codes';
import type { CellHost } from './picker/DeferredItemProfessionalRow';
import { linesOf, removeUnit } from './picker/lines';
import { customLineAt, getLiteCustomLineSignature, LITE_CUSTOM_AMOUNT_ITEM_ID } from './picker/liteEntries';
import { wouldOverlap } from './picker/overlaps';
import { categoriesOf, PickerCatalog } from './picker/PickerCatalog';
import { PickerLines } from './picker/PickerLines';
import type { LinesContext, PickerOpening, PickerProps } from './picker/PickerProps';
import { cellWidthOf, columnsOf, hasCategoryColumn, LAYOUT_PROPS, sideSpaceOf } from './picker/pickerLayout';
import styles from './SearchItemSelectorComponent.styles';

/**
 * What is drawn from the shelf at one moment. Changing the shelf alone draws nothing: it takes a
 * setState with fresh rows.
 */
interface State {
  /** None while the catalog is awaited. */
  rows: Row[] | null;
  /**
   * Set only when loading fails and there is no catalog at all; a failed refresh leaves the older
   * items on show.
   */
  failed: boolean;
  /**
   * The text in the field, a copy of shelf.text. Both are set together, or the field and the list
   * would disagree.
   */
  searchText: string;
  /**
   * Starts from the props, but each call of present decides it anew.
   */
  showCategories: boolean;
  /**
   * Kept in the state so that a resized window leads to componentDidUpdate, where the cells get
   * their new width.
   */
  columns: number;
}

/** Typing is answered while it goes on: the catalog is searched on the device. */
const SEARCH_DELAY_MS = 80;

/** Where catalog items are chosen: beside the cart of a wide screen, or as a sheet over any other. */
class SearchItemSelectorComponent extends ManagedComponent<PickerProps, State> {
  private sheet = React.createRef<Sheet>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private matchSheet = React.createRef<InstanceType<typeof BarcodeMatchSheet>>();
  /**
   * Where the followed lines come from. present replaces it, updateProducts merges into it, and
   * its service is also what new items are checked against for overlaps.
   */
  private source: LinesContext = { order: this.props.order };
  /**
   * Stays null unless validateOverlaps is set and the request has brought a service.
   */
  private nextService: Service | null = null;
  /**
   * Signature of the typed lines that the rows were last built with, so that other changes of the
   * lines do not rebuild the list.
   */
  private typedLines = '';
  /** Scanned before the catalog was here. */
  private earlyCodes: string[] = [];
  private resizing?: { remove(): void };

  /**
   * The fields from here on depend on their order: additions takes the lines, and the shelf gets a
   * cell host that holds them. Without a sheet, as in the extended layout, the ref stays null and
   * the second callback answers true as well.
   */
  private lines = new PickerLines(
    lines => this.props.onCompleted?.(lines),
    // What is scanned while the sheet is closed goes straight into the order.
    () => !this.sheet.current?.isOpen,
  );
  private additions = new Additions(this.lines, () => this.props);
  private shelf = new CatalogShelf(() => this.props, this.getCellHost());

  override state: State = {
    rows: null,
    failed: false,
    searchText: '',
    showCategories: this.props.showCategories ?? false,
    columns: columnsOf(this.props),
  };

  /**
   * Field initializers run between super and the next line, so the lines and the shelf exist by
   * then.
   */
  constructor(props: PickerProps) {
    super(props);
    this.lines.follow(linesOf(this.source));
    // Assigned directly because setState does not work before mounting. Only the extended layout
    // is visible at once; the sheet reads its rows in present.
    if (props.extended) this.state.rows = this.readShelf();
  }

  override componentDidMount() {
    // Loads even if the constructor found a catalog at hand, since that one may be older. If
    // nothing in it differs, keep answers false and nothing is drawn again.
    this.loadData();
    this.listen(EventType.ITEM_CHANGED, this.loadData);
    // An unchanged number of columns is harmless here: componentDidUpdate compares it and leaves
    // the rows alone.
    this.resizing = Dimensions.addEventListener('change', () => this.setState({ columns: columnsOf(this.props) }));
    if (this.props.liteCatalog) this.lines.watch(this.handleOnTypedLines);
  }

  override componentDidUpdate(before: PickerProps, { columns }: State) {
    const { props } = this;
    // Setting state in here comes to an end because columnsOf gives the same number for the same
    // props and window, so a following pass finds no difference.
    const isNewLayout = columns !== this.state.columns || LAYOUT_PROPS.some(name => before[name] !== props[name]);
    if (isNewLayout) {
      // The host fixes width and column count at the moment it is made, so it is renewed before
      // the rows are built.
      this.shelf.setHost(this.getCellHost());
      this.setState({ columns: columnsOf(props), rows: this.readShelf() });
    }
    if (before.order !== props.order) this.updateProducts({ order: props.order });
    // A category chosen in one menu may not exist in the next. One load is enough when
    // catalogItems changed too, as loadData reads both props.
    if (before.catalogMenuId !== props.catalogMenuId) {
      this.shelf.categoryId = null;
      this.loadData();
    } else if (before.catalogItems !== props.catalogItems) this.loadData();
  }

  override componentWillUnmount() {
    this.resizing?.remove();
    // Hands over waiting lines while the screen is being left, instead of leaving them to a pause
    // that ends after it is gone.
    this.flush();
    super.componentWillUnmount();
  }

  // For the caller -----------------------------------------------------------------------------------------------------

  /** Opens the sheet on these lines. */
  present(opening: PickerOpening = {}) {
    const { product, showCategories = this.props.showCategories ?? false, ...context } = opening;
    // Replaced and not merged, so that no order or service of an earlier opening takes part in
    // this one.
    this.source = context;
    this.lines.follow(linesOf(context));
    this.shelf.categoryId = null;
    // Narrows the list to the item of the given line. A search or a category press lifts this
    // again.
    this.shelf.itemId = product?.itemId ?? null;
    this.shelf.text = '';
    // Shows what is at hand right away; the load below replaces it only if the offer has changed.
    this.setState({ rows: this.readShelf(), searchText: '', showCategories });
    this.sheet.current?.present(this.flush);
    this.loadData();
    this.loadNextService();
  }

  /** The caller's lines have changed. They are taken over and not sent back. */
  updateProducts({ products, ...context }: LinesContext) {
    Object.assign(this.source, context);
    // With products alone, only these are followed and the source is left out. With { order }, the
    // source takes the new order, and the undefined products override any that present had stored,
    // so the lines are read from the order.
    const isWhole = Object.keys(context).length === 0;
    this.lines.follow(linesOf(isWhole ? { products } : { ...this.source, products }));
  }

  /** Hands over what still waits for its pause. Call it before the order is saved or changed elsewhere. */
  flush = () => this.lines.flush();

  /** Adds the item with the scanned code, or asks which one is meant. */
  loadItemFromBarcode(scanned: string) {
    const code = scanned.trim();
    const items = this.shelf.catalog?.items;
    if (!code) return;
    if (!items) {
      // takeOffer plays these back as soon as there are items to compare with.
      this.earlyCodes.push(code);
      return;
    }
    // An exact match wins even if others match in part. Partial matches count only when that
    // option is on: several open the sheet to choose from, one is added like a tap, and none does
    // nothing.
    const exact = findExactBarcodeMatch(items, code);
    const matches = exact ? [exact] : isBestMatchEnabled() ? findPartialBarcodeMatches(items, code) : [];
    if (matches.length > 1) this.matchSheet.current?.present(matches, this.handleOnPressAddItem);
    else if (matches.length) this.handleOnPressAddItem(matches[0]);
  }

  // The catalog --------------------------------------------------------------------------------------------------------

  loadData = async () => {
    const { catalogItems } = this.props;
    // Taken before the branch, so that items given by the caller also outdate a request that is
    // still running. After the wait, isCurrent keeps an overtaken answer from replacing a newer
    // one.
    const isCurrent = this.turn('catalog');
    if (catalogItems) {
      this.shelf.categoryId = null;
      // Items given by the caller need no request; their categories are derived from them and no
      // card rate applies.
      this.takeOffer({ items: catalogItems, categories: categoriesOf(catalogItems), cardRate: 0 });
      return;
    }
    try {
      const offer = await loadOffer(this.props);
      if (isCurrent()) this.takeOffer(offer);
    } catch (failure) {
      error('SearchItemSelectorComponent/loadData', failure);
      if (isCurrent()) this.setState({ failed: !this.shelf.catalog });
    }
  };

  /**
   * Draws a new offer and then serves the codes that were scanned too early. The catalog has to be
   * in place first, or loadItemFromBarcode would put them back into the queue.
   */
  private takeOffer(offer: Offer) {
    if (!this.keep(offer)) return;
    this.setState({ rows: this.readShelf(), failed: false });
    // splice empties the queue before the first code is handled, so each code is played back once.
    for (const code of this.earlyCodes.splice(0)) this.loadItemFromBarcode(code);
  }

  /** Answers whether there is anything new in it. */
  private keep({ items, categories, cardRate }: Offer) {
    // The same items at the same card rate make the same catalog, and building it again would only
    // cost time.
    if (this.shelf.catalog?.isMadeOf(items, cardRate)) return false;
    this.shelf.setCatalog(new PickerCatalog(items, categories, this.props, cardRate));
    return true;
  }

  /** The rows to show. A catalog that is at hand needs no waiting: it is in the first picture. */
  private readShelf() {
    // Peeks only while there is no catalog and the caller gives no items of its own. It uses keep
    // instead of takeOffer because this also runs in the constructor, and takeOffer would call
    // back into this method.
    const offer = this.shelf.catalog || this.props.catalogItems ? null : peekOffer(this.props);
    if (offer) this.keep(offer);
    return this.shelf.buildRows();
  }

  searchText(text = '') {
    this.shelf.itemId = null;
    this.shelf.text = text;
    this.setState({ rows: this.readShelf(), searchText: text });
  }

  handleOnSearchChangeText = (text: string) => {
    // A text that is already applied is ignored. Otherwise an empty text, repeated after present,
    // would lift the narrowing to one item.
    if (text !== this.shelf.text) this.searchText(text);
  };

  handleOnPressItemCategoryFilter = (category: ItemCategory | null) => {
    this.shelf.itemId = null;
    // Null stands for all categories. The search text is left as it is.
    this.shelf.categoryId = category?.id ?? null;
    this.setState({ rows: this.readShelf() });
  };

  handleOnPressRetry = () => {
    this.setState({ failed: false });
    this.loadData();
  };

  // The lines ----------------------------------------------------------------------------------------------------------

  handleOnPressAddItem = (item: Item) => {
    const { singleSelect, onPressItem, onPressLiteCustomAmount, clearSearchAfterSelection } = this.props;
    // The order of these exits matters: a single choice goes to the caller without touching the
    // lines, and the custom amount is no catalog item that could be checked or priced.
    if (singleSelect) return onPressItem?.(item);
    if (item.id === LITE_CUSTOM_AMOUNT_ITEM_ID) return onPressLiteCustomAmount?.();
    // A typed line shown among the items cannot be added again. This is asked first, so that no
    // overlap dialog opens for it. When the check opens the dialog, the item is added from there
    // instead.
    if (customLineAt(this.lines.current, item.id) || !this.canContinueAfterValidations(item)) return;
    this.additions.add(this.priceOf(item));
    if (clearSearchAfterSelection && this.shelf.text) this.searchText();
  };

  handleOnPressRemoveItem = (item: Item) => {
    const typed = customLineAt(this.lines.current, item.id);
    // A typed line is dropped whole, found by identity; for a catalog item, removeUnit works on
    // the lines with its id.
    this.lines.change(lines => (typed ? lines.filter(line => line !== typed) : removeUnit(lines, item.id)));
  };

  handleOnPressConfirm = () => {
    // Before dismissing, so that the caller has the lines by the time the sheet closes.
    this.flush();
    this.sheet.current?.dismiss();
  };

  /** Typed lines stand among the items, so the list changes with them. */
  private handleOnTypedLines = () => {
    const typedLines = getLiteCustomLineSignature(this.lines.current);
    if (typedLines === this.typedLines) return;
    this.typedLines = typedLines;
    this.setState({ rows: this.readShelf() });
  };

  private async loadNextService() {
    if (!this.props.validateOverlaps) return;
    try {
      const client = ConnectionManager.getInstance();
      const [next] = await client.retrieveUserProfessionalNextServices(this.props.userId);
      // Only the first service matters. An empty answer keeps the one known before, and a failure
      // is just logged, so choosing items goes on without it.
      this.nextService = next ?? this.nextService;
    } catch (failure) {
      error('SearchItemSelectorComponent/loadNextService', failure);
    }
  }

  /**
   * Answers true when the item may be added at once. False means that the dialog has taken over,
   * so the caller must not add it as well.
   */
  private canContinueAfterValidations(item: Item) {
    if (!wouldOverlap(item, this.source.service, this.nextService)) return true;
    this.dialog.current?.present({
      title: texts.service_additional_overlap,
      buttonPositiveTitle: texts.word_confirm,
      buttonNegativeTitle: texts.word_cancel,
      // Confirming adds the item and also closes the picker, unlike a plain tap, which leaves it
      // open for more.
      buttonPositiveOnPress: () => {
        this.additions.add(this.priceOf(item));
        this.handleOnPressConfirm();
      },
    });
    return false;
  }

  // What is drawn ------------------------------------------------------------------------------------------------------

  private priceOf = (item: Item) => this.shelf.catalog?.priceOf(item) ?? item;

  private getCellHost(): CellHost {
    const { props, lines } = this;
    const columns = columnsOf(props);
    return {
      lines,
      // The callbacks look up their handlers when they are called. This method first runs while
      // the shelf field is initialized, when priceOf and the handlers below it are still
      // undefined.
      priceOf: item => this.priceOf(item),
      isTypedLine: item => !!customLineAt(lines.current, item.id),
      cell: {
        onPress: item => this.handleOnPressAddItem(item),
        onAdd: item => this.handleOnPressAddItem(item),
        onRemove: props.multiSelect ? undefined : item => this.handleOnPressRemoveItem(item),
        showQuantity: !props.multiSelect,
        showCategoryColor: true,
        hidePrice: props.inventory,
        itemLayoutDirection: props.itemLayoutDirection,
        uniformListHeight: columns > 1,
        width: cellWidthOf(props),
        liteCatalog: props.liteCatalog,
        style: columns > 1 && { marginHorizontal: 6 },
        testIDPrefix: props.testIDPrefix,
      },
    };
  }

  renderSearchBar() {
    const { extended, showSearchBar, fillContent, liteCatalog, testIDPrefix } = this.props;
    // The sheet always has its search bar, since its close button stands there too; the extended
    // layout shows one only on request.
    if (extended && !showSearchBar) return null;
    const field = (
      <SearchHeaderComponent
        style={extended ? [this.styles.search, fillContent && this.styles.search_filled] : this.styles.header_search}
        placeholder={liteCatalog ? texts.lite_sale_search : texts.search_items_title}
        searchText={this.state.searchText}
        searchDelay={SEARCH_DELAY_MS}
        onChangeText={this.handleOnSearchChangeText}
        lite={liteCatalog}
        outlined={liteCatalog}
        testIDPrefix={testIDPrefix && `${testIDPrefix}-search`}
      />
    );
    if (extended) return field;
    return (
      <View style={this.styles.header}>
        {field}
        <CloseButtonComponent
          type={CloseType.CLOSE}
          style={this.styles.header_close}
          onPress={this.sheet.current?.dismiss}
        />
      </View>
    );
  }

  renderCartButton() {
    const { extended, singleSelect, testIDPrefix } = this.props;
    // The default holds only if the caller says nothing: a sheet for several items gets the
    // button, the extended layout and a single choice do not. An explicit true or false wins.
    const { showCartButton = !extended && !singleSelect } = this.props;
    if (!showCartButton) return null;
    return (
      <CartButton
        lines={this.lines}
        singular={this.props.cartButtonSingularLabel}
        plural={this.props.cartButtonPluralLabel}
        onPress={this.handleOnPressConfirm}
        testID={testIDPrefix && `${testIDPrefix}-confirm`}
      />
    );
  }

  /**
   * An arrow function because the sheet receives it as its child and calls it without this
   * component.
   */
  renderContent = () => {
    const { props, state } = this;
    return (
      <>
        {this.renderSearchBar()}
        <CatalogBoard
          rows={state.rows}
          choice={`${this.shelf.categoryId} ${this.shelf.text}`}
          failed={state.failed}
          columns={state.columns}
          categories={this.shelf.categories}
          showCategories={state.showCategories}
          vertical={hasCategoryColumn(props)}
          sections={props.showSections === true}
          lite={props.liteCatalog === true || isLiteFocus()}
          sideSpace={sideSpaceOf(props, state.columns)}
          topSpacing={props.catalogTopSpacing ?? 0}
          onPressCategory={this.handleOnPressItemCategoryFilter}
          onRetry={this.handleOnPressRetry}
          testIDPrefix={props.testIDPrefix}
        />
        {this.renderCartButton()}
      </>
    );
  };

  /**
   * The dialog and the match sheet stand outside the picker's own sheet, because a code may be
   * scanned while that is closed.
   */
  override render() {
    const { extended, style, testIDPrefix } = this.props;
    return (
      <>
        <DialogComponent ref={this.dialog} />
        <BarcodeMatchSheet ref={this.matchSheet} testIDPrefix={testIDPrefix} />
        {extended ? (
          <View style={[this.styles.container, style]}>{this.renderContent()}</View>
        ) : (
          <Sheet ref={this.sheet} snapPoints={['100%']} label={texts.search_items_title} testID={testIDPrefix}>
            {this.renderContent}
          </Sheet>
        )}
      </>
    );
  }
}

/**
 * The wrapper supplies this.styles, made from the palette by the function in the styles module.
 */
export default withAppearance(SearchItemSelectorComponent, styles);
