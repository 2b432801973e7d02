/*
 * Shows a catalog, inside a screen or in a sheet, and turns presses and scans into order lines.
 * `loadData` fetches the catalog and `takeOffer` puts it on the shelf, whose category, text and
 * item filters `buildRows` turns into the rows in state; whoever changes a filter has to build the
 * rows again. The lines are kept outside the state, in `PickerLines`, which tells its watchers of
 * each change. Presses and scans meet in `handleOnPressAddItem`, which checks them before
 * `Additions` changes the lines. The caller receives the lines after a pause, or through `flush`
 * when the sheet closes or the component unmounts.
 */
import React from 'react';
import { Dimensions, View } from 'react-native';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { textsOf } from '@/foundation/texts/Localization';
import { search } from '@/foundation/texts/search';
import { service } from '@/foundation/texts/services/service';
import type { Item } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { withAppearance } from '@/ui/base/BaseComponent';
import { isLiteFocus } from '@/ui/base/LitePalette';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import DialogComponent from '@/ui/dialogs/DialogComponent';
import type { Row } from '@/ui/lists/RowComponent';
import { Sheet } from '@/ui/sheets/Sheet';
import { findByCode } from '../codes';
import { Additions } from './Additions';
import BarcodeMatchSheet from './BarcodeMatchSheet';
import CartButton from './CartButton';
import CatalogBoard from './CatalogBoard';
import { CatalogShelf } from './CatalogShelf';
import { GAP_STYLE, LARGE_GAP_STYLE } from './catalogRows';
import { loadOffer, type Offer } from './catalogSource';
import { type CellHost, CellHostContext } from './DeferredItemProfessionalRow';
import { linesOf } from './lines';
import { customLineAt, getLiteCustomLineSignature, LITE_CUSTOM_AMOUNT_ITEM_ID } from './liteEntries';
import { NextAppointment } from './NextAppointment';
import { categoriesOf } from './PickerCatalog';
import { PickerLines } from './PickerLines';
import type { LinesContext, PickerOpening, PickerProps } from './PickerProps';
import PickerSearch from './PickerSearch';
import { cellWidthOf, columnsOf, hasCategoryColumn, LAYOUT_PROPS, sideSpaceOf } from './pickerLayout';
import styles from './SearchItemSelectorComponent.styles';

export { loadOffer } from './catalogSource';

const texts = textsOf(search, service);

interface State {
  /** None while the catalog is awaited. */
  rows: Row[] | null;
  /**
   * Set when a load fails with no catalog at hand. A failed reload leaves the earlier rows
   * standing.
   */
  failed: boolean;
  /**
   * What the field shows. The rows are filtered by `shelf.text`, so both are set together.
   */
  searchText: string;
  showCategories: boolean;
  cellWidth: number;
}

/** Where catalog items are chosen: beside the cart of a wide screen, or as a sheet over any other. */
class SearchItemSelectorComponent extends ManagedComponent<PickerProps, State> {
  private sheet = React.createRef<Sheet>();
  private dialog = React.createRef<InstanceType<typeof DialogComponent>>();
  private matchSheet = React.createRef<InstanceType<typeof BarcodeMatchSheet>>();
  /**
   * What the lines were last taken from: `present` replaces it, `updateProducts` merges into it.
   */
  private source: LinesContext = { order: this.props.order };
  private nextService = new NextAppointment();
  /**
   * Signature of the typed lines when the rows were last built for them.
   */
  private typedLines = '';
  /** Scanned before the catalog was here. */
  private earlyCodes: string[] = [];
  /** A search that found nothing, for which the catalog was read again. */
  private missed = '';
  private resizing?: { remove(): void };

  private lines = new PickerLines(
    lines => this.props.onCompleted?.(lines),
    // What is scanned while the sheet is closed goes straight into the order.
    () => !this.sheet.current?.isOpen,
  );
  private additions = new Additions(this.lines, () => this.props);
  /**
   * Has to stay below `lines`, because `getCellHost` runs right here and reads that field. The
   * arrow functions run later, once the handlers declared further down exist.
   */
  private shelf = new CatalogShelf(
    () => this.props,
    this.getCellHost(),
    () => this.handleOnPressManageService(),
  );

  override state: State = {
    rows: null,
    failed: false,
    searchText: '',
    showCategories: this.props.showCategories ?? false,
    cellWidth: cellWidthOf(this.props),
  };

  constructor(props: PickerProps) {
    super(props);
    this.lines.follow(linesOf(this.source));
    // A catalog that is at hand is in the first picture.
    if (props.extended) this.state.rows = this.shelf.buildRows();
  }

  override componentDidMount() {
    this.loadData();
    // Much that changes at once, such as a list that was pasted, is told of the categories alone.
    for (const event of [EventType.ITEM_CHANGED, EventType.CATEGORY_CHANGED]) this.listen(event, () => this.loadData());
    // Stores the new width alone; `componentDidUpdate` then renews the host and the rows.
    this.resizing = Dimensions.addEventListener('change', () => this.setState({ cellWidth: cellWidthOf(this.props) }));
    if (this.props.liteCatalog) this.lines.watch(this.handleOnTypedLines);
  }

  /**
   * Setting state here leads to another pass, which ends once the width is stable: after 100
   * becomes 120, the next pass compares 120 with 120 and the same props.
   */
  override componentDidUpdate(before: PickerProps, { cellWidth }: State) {
    const { props } = this;
    if (cellWidth !== this.state.cellWidth || LAYOUT_PROPS.some(name => before[name] !== props[name])) {
      // The host carries the width and look of the cells, so it is replaced before the rows are
      // built.
      this.shelf.setHost(this.getCellHost());
      this.setState({ cellWidth: cellWidthOf(props), rows: this.shelf.buildRows() });
    }
    // Compared by identity: an order changed in place goes unnoticed here, and its caller has to
    // use `updateProducts`.
    if (before.order !== props.order) this.updateProducts({ order: props.order });
    if (before.catalogMenuId !== props.catalogMenuId) {
      // Nothing may be sold at the prices of the menu before.
      this.shelf.empty();
      this.setState({ rows: this.shelf.buildRows() });
      this.loadData();
    } else if (before.catalogItems !== props.catalogItems) this.loadData();
  }

  /**
   * Flushing sends changes that still wait for their pause and clears the timer, so nothing fires
   * after the component has gone.
   */
  override componentWillUnmount() {
    this.resizing?.remove();
    this.flush();
    super.componentWillUnmount();
  }

  // For the caller -----------------------------------------------------------------------------------------------------

  /** Opens the sheet on these lines. */
  present(opening: PickerOpening = {}) {
    // `product` is split off because it narrows the catalog to one item; what remains in `context`
    // decides the lines.
    const { product, showCategories = this.props.showCategories ?? false, ...context } = opening;
    this.source = context;
    // Changes still pending, such as a scan less than 180 ms ago, are made again on top of these
    // lines.
    this.lines.follow(linesOf(context));
    this.shelf.categoryId = null;
    this.shelf.itemId = product?.itemId ?? null;
    this.shelf.text = '';
    this.setState({ rows: this.shelf.buildRows(), searchText: '', showCategories });
    // While the sheet is open no timer is started, so the changes wait for this callback, which
    // runs when it closes.
    this.sheet.current?.present(this.flush);
    // The rows at hand are shown first and replaced when a newer catalog arrives.
    this.loadData();
    if (this.props.validateOverlaps) this.nextService.load(this.props.userId, context.service);
  }

  /** The caller's lines have changed. They are taken over and not sent back. */
  updateProducts({ products, ...context }: LinesContext) {
    Object.assign(this.source, context);
    // With `{ products }` alone, those are all the lines. With `{ order }`, the lines come from
    // the merged source, so a service named earlier still counts. A key counts even when its value
    // is undefined, which is how an order that was taken away reaches the source.
    const isWhole = Object.keys(context).length === 0;
    this.lines.follow(linesOf(isWhole ? { products } : { ...this.source, products }));
  }

  /** Hands over what still waits for its pause. Call it before the order is saved or changed elsewhere. */
  flush = () => this.lines.flush();

  loadItemFromBarcode(scanned: string) {
    const code = scanned.trim();
    if (!code) return;
    // Without a catalog no code can be called unknown, so it waits until `takeOffer` plays it
    // back.
    if (!this.shelf.catalog) this.earlyCodes.push(code);
    else if (!this.addByCode(code)) this.props.onUnknownCode?.(code);
  }

  /** Adds the item with this code, or asks which one is meant; false where none has it. */
  addByCode(code: string): boolean {
    // Priced first, because an item is added at the price it carries.
    const matches = findByCode(this.shelf.catalog?.items ?? [], code).map(this.priceOf);
    if (matches.length > 1) this.matchSheet.current?.present(matches, this.addScanned);
    else if (matches.length) this.addScanned(matches[0]);
    // True also while the person is still choosing among several, so the code is not reported as
    // unknown.
    return matches.length > 0;
  }

  /** The list hides the cart, and may show other items. */
  private addScanned = (item: Item) => {
    // Takes the same way as a press, so single selection and the overlap check hold for scans too.
    this.handleOnPressAddItem(item);
    if (this.sheet.current?.isOpen) this.props.onScannedUnseen?.(item);
  };

  // The catalog --------------------------------------------------------------------------------------------------------

  loadData = async () => {
    const { catalogItems } = this.props;
    // Taken before the branch, so that both ways of getting a catalog take a turn. A loaded offer
    // is used, and a failure shown, only if `isCurrent()` still holds after the wait.
    const isCurrent = this.turn('catalog');
    if (catalogItems) {
      // The categories are derived from the new items, and the chosen one may not be among them.
      this.shelf.categoryId = null;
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

  private takeOffer(offer: Offer) {
    // When the shelf returns false, the rows stay as they are and early codes go on waiting.
    if (!this.shelf.take(offer)) return;
    this.setState({ rows: this.shelf.buildRows(), failed: false });
    // `splice(0)` empties the queue before the first code is handled, so a later offer does not
    // play the same codes again.
    for (const code of this.earlyCodes.splice(0)) this.loadItemFromBarcode(code);
  }

  searchText(text = '') {
    this.shelf.itemId = null;
    this.shelf.text = text;
    this.setState({ rows: this.shelf.buildRows(), searchText: text });
    // A colleague may have just added it. More letters would find no more.
    const isKnown = this.props.catalogItems || (this.missed && text.startsWith(this.missed));
    if (this.shelf.hasFound) this.missed = '';
    else if (!isKnown) {
      // If 'lat' finds nothing, the catalog is read again; 'latt' begins with it and causes no
      // second read, but 'mo' would. A search that finds something clears the mark. The reload
      // builds its rows with the text still on the shelf, so an item added meanwhile appears
      // without more typing.
      this.missed = text;
      this.loadData();
    }
  }

  handleOnSearchChangeText = (text: string) => {
    // Text that is already applied is ignored. On a sheet opened for one item, a repeated '' would
    // otherwise clear `itemId` and bring back the whole catalog.
    if (text !== this.shelf.text) this.searchText(text);
  };

  handleOnPressItemCategoryFilter = (category: ItemCategory | null) => {
    this.shelf.itemId = null;
    this.shelf.categoryId = category?.id ?? null;
    this.setState({ rows: this.shelf.buildRows() });
  };

  /** A manager who misses something in the catalog can go and add it. */
  handleOnPressManageService = () => {
    // Hands over the lines and closes the sheet before the other screen opens.
    this.handleOnPressConfirm();
    navigate(this.props.navigation as Navigation, Screens.ITEM_SERVICE_CATEGORIES);
  };

  handleOnPressRetry = () => {
    this.setState({ failed: false });
    this.loadData();
  };

  // The lines ----------------------------------------------------------------------------------------------------------

  /** As it was shown, with its price. */
  handleOnPressAddItem = (item: Item) => {
    const { singleSelect, onPressLiteCustomAmount, clearSearchAfterSelection } = this.props;
    // Decided first, since single selection reports the item and must not reach the code below
    // that changes lines.
    if (singleSelect) return void (this.canContinueAfterValidations(item) && this.choose(item));
    if (item.id === LITE_CUSTOM_AMOUNT_ITEM_ID) return onPressLiteCustomAmount?.();
    // The cell of a typed line stands for that line and not for a catalog item, so pressing it
    // adds nothing.
    if (customLineAt(this.lines.current, item.id) || !this.canContinueAfterValidations(item)) return;
    this.additions.add(item);
    if (clearSearchAfterSelection && this.shelf.text) this.searchText();
  };

  /**
   * Asks for `singleSelect` again because the overlap dialog also ends here, without passing
   * through `handleOnPressAddItem`.
   */
  private choose(item: Item) {
    if (this.props.singleSelect) this.props.onPressItem?.(item);
    else this.additions.add(item);
  }

  handleOnPressRemoveItem = (item: Item) => {
    const typed = customLineAt(this.lines.current, item.id);
    // Removes the typed line whole, whatever its quantity. It is passed as a function so that
    // `follow` can repeat it on newer lines.
    if (typed) this.lines.change(lines => lines.filter(line => line !== typed));
    else this.additions.takeBack(item);
  };

  handleOnPressConfirm = () => {
    // Flushing first empties the pending changes, so the flush on closing finds none and the
    // caller is told once. An embedded picker has no sheet and just flushes.
    this.flush();
    this.sheet.current?.dismiss();
  };

  /** Typed lines stand among the items, so the list changes with them. */
  private handleOnTypedLines = () => {
    // Runs after each change of any line; comparing signatures spares building the rows for
    // ordinary taps.
    const typedLines = getLiteCustomLineSignature(this.lines.current);
    if (typedLines === this.typedLines) return;
    this.typedLines = typedLines;
    this.setState({ rows: this.shelf.buildRows() });
  };

  /**
   * Returns true when the item can be taken at once. Otherwise it opens the dialog and returns
   * false, so the caller stops, and the positive button finishes the choice itself.
   */
  private canContinueAfterValidations(item: Item) {
    if (!this.nextService.isReachedBy(this.source.service, item)) return true;
    this.dialog.current?.present({
      title: texts.service_additional_overlap,
      buttonPositiveTitle: texts.service_add_anyway,
      buttonNegativeTitle: texts.word_cancel,
      // Goes to `choose` directly, so the question is not asked twice, then hands over the lines
      // and closes the sheet.
      buttonPositiveOnPress: () => {
        this.choose(item);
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
      // Wrapped in a function, as are the handlers below: on the first call, during field
      // initialisation, `priceOf` is not assigned yet.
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
        large: props.large,
        style: props.large ? LARGE_GAP_STYLE : columns > 1 && GAP_STYLE,
        testIDPrefix: props.testIDPrefix,
      },
    };
  }

  renderSearchBar() {
    const { extended, showSearchBar, fillContent, liteCatalog, testIDPrefix } = this.props;
    // A sheet shows the bar regardless of `showSearchBar`, because its close button sits there.
    if (extended && !showSearchBar) return null;
    return (
      <PickerSearch
        text={this.state.searchText}
        onChange={this.handleOnSearchChangeText}
        onClose={extended ? undefined : this.handleOnPressConfirm}
        fillContent={fillContent}
        lite={liteCatalog}
        testIDPrefix={testIDPrefix}
      />
    );
  }

  renderCartButton() {
    const { extended, singleSelect, testIDPrefix } = this.props;
    // By default a sheet that collects lines gets the button, while an embedded or single-select
    // picker does not. A value from the caller wins, unless it is undefined.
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
   * An arrow function, because the sheet receives it as its child and calls it without `this`.
   */
  renderContent = () => {
    const { props, state } = this;
    const columns = columnsOf(props);
    return (
      <CellHostContext.Provider value={this.shelf.host}>
        {this.renderSearchBar()}
        <CatalogBoard
          rows={state.rows}
          categoryId={this.shelf.categoryId}
          text={this.shelf.text}
          failed={state.failed}
          columns={columns}
          categories={this.shelf.categories}
          showCategories={state.showCategories}
          vertical={hasCategoryColumn(props)}
          sections={props.showSections === true}
          lite={props.liteCatalog === true || isLiteFocus()}
          sideSpace={sideSpaceOf(props, columns)}
          topSpacing={props.catalogTopSpacing ?? 0}
          bottomSpacing={props.large ? 112 : 24}
          onPressCategory={this.handleOnPressItemCategoryFilter}
          onRetry={this.handleOnPressRetry}
          testIDPrefix={props.testIDPrefix}
        />
        {this.renderCartButton()}
      </CellHostContext.Provider>
    );
  };

  /**
   * An embedded picker renders no `Sheet`, so `sheet.current` stays null. `isOpen` is then
   * undefined, and its changes are sent after the pause.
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

export default withAppearance(SearchItemSelectorComponent, styles);
