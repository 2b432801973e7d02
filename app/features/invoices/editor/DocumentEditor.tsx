import React, { type ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import type { ApiCore } from '@/api/core/ApiCore';
import { once } from '@/api/core/once';
import type { DocumentTotals } from '@/api/documentRecord';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import OrderSaleTotalSelectorComponent from '@/features/sale/sheets/OrderSaleTotalSelectorComponent';
import { EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { type Owner, session } from '@/foundation/session';
import { invoice } from '@/foundation/texts/invoice';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sale } from '@/foundation/texts/sales/sale';
import { newUuid } from '@/foundation/uuid';
import { toAmount } from '@/models/amounts';
import { type BusinessDocument, type DocumentLine, taxesOfLines } from '@/models/documents/BusinessDocument';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Currency } from '@/models/places/Currency';
import type { Discount } from '@/models/prices/Discount';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar, { type Act } from '@/ui/controls/ActionBar';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import { InPane } from '@/ui/parts/TwoColumns';
import DocumentLineRow from './DocumentLineRow';
import type { DocumentLineSheet, LineAnswer, LineSheetProps } from './DocumentLineSheet';
import { discountsOfLine, mapProductToLine, withDiscountsOfLine, withLines } from './documentLines';

const texts = textsOf(invoice, sale);

/** Whoever corrects a price types several digits. */
const PATIENCE_MS = 300;

type Written<Line extends DocumentLine> = BusinessDocument<Line> & { discounts?: Discount[] | null };
type Totals = Omit<DocumentTotals, 'currency' | 'itemCount'>;

interface EditorState {
  /** Of what has been changed, or null while it is as it was saved. */
  totals: Totals | null;
  /** New ones are on their way. */
  isTotalling: boolean;
}

const NOTHING: Totals = { subtotal: 0, discount: 0, tax: 0, total: 0, taxDetails: [] };

/** The class of a line sheet as `withAppearance` gives it. */
type LineSheetClass<Line extends DocumentLine> = React.ComponentType<any> &
  (new (
    props: any,
  ) => DocumentLineSheet<Line>);

/**
 * A document with lines, while it is written. The server says what it comes to. It is kept as a draft or issued, once,
 * whatever becomes of the answer. A kind says what stands above its lines (`particulars`), and how it is saved.
 */
export abstract class DocumentEditor<
  Line extends DocumentLine,
  Item extends Written<Line>,
  Client extends ApiCore,
  P extends ScreenProps = ScreenProps,
> extends RecordForm<Item, P, EditorState> {
  private readonly actName = `new document ${newUuid()}`;
  private picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  private lineSheet = React.createRef<any>();
  /** What the pressed button asks for. */
  private asked: 'draft' | 'open' = 'open';

  abstract client(): Client;
  abstract preview(client: Client, owner: Owner, item: Item): Promise<DocumentTotals>;
  abstract create(client: Client, owner: Owner, item: Item): Promise<Item>;
  abstract update(client: Client, owner: Owner, item: Item): Promise<Item>;
  /** The field that says whether it is a draft. */
  protected abstract statusField(): keyof Item;
  protected abstract newLine(): Line;
  protected abstract lineEditor(): LineSheetClass<Line>;
  /** Said while there are none. */
  protected emptyText(): string {
    return texts.invoice_lines_empty;
  }
  /** What its lines do without. */
  protected lineProps(): Partial<LineSheetProps> {
    return {};
  }
  /** For whom it is, its days, notes and whatever else people say of it as a whole. */
  protected abstract particulars(): ReactNode;
  /** What is said once its lines are there, as how it was paid. */
  protected closing?(): ReactNode;
  /** In what a line counts, where that is no pieces. */
  protected unitOf?(line: Line): string;
  /** What a line's row says besides, as the order that it bills. */
  protected badgeOf?(line: Line): string | null;

  protected override extra(): EditorState {
    return { totals: null, isTotalling: false };
  }
  protected override askBeforeLeaving() {
    return true;
  }

  /** Whether somebody has received it already. */
  protected isIssued(): boolean {
    return !this.isNew && this.record[this.statusField()] !== 'draft';
  }

  /** What the server has said of it as it was saved last. */
  private knownTotals(): Totals {
    const { subtotal, tax, total, items } = this.record;
    const [net, taxes, all] = [subtotal, tax, total].map(toAmount);
    return {
      subtotal: net,
      tax: taxes,
      total: all,
      discount: net + taxes - all,
      taxDetails: taxesOfLines(items ?? []),
    };
  }

  /** Of the document itself, once it has one: else a correction would make euros of dollars. */
  protected getCurrency() {
    return (this.state.draft.currency ?? session().getCurrency()) as Currency | null;
  }

  /** Nobody has worked out yet what a new one comes to that begins with lines. */
  override componentDidMount() {
    super.componentDidMount();
    this.listenInFront(EventType.SCANNER_RECEIVE_CHANGED, ({ code }) => this.picker.current?.loadItemFromBarcode(code));
    if (this.isNew && this.state.draft.items?.length) this.setState(({ draft }) => this.follow(draft) as never);
  }

  // Totals ---------------------------------------------------------------------------------------------------------------

  protected override change(changes: Partial<Item>) {
    super.change(changes);
    if ('items' in changes || 'discounts' in changes) this.setState(({ draft }) => this.follow(draft) as never);
  }

  /** Only the newest answer counts, and none once the last line has gone. */
  private follow(draft: Item): Partial<EditorState> {
    const isCurrent = this.turn('totals');
    if (!draft.items?.length) return { totals: NOTHING, isTotalling: false };
    this.later(PATIENCE_MS, () => isCurrent() && this.loadPreviewTotals(draft, isCurrent));
    return { isTotalling: true };
  }

  private async loadPreviewTotals(draft: Item, isCurrent: () => boolean) {
    const owner = session().getOwner();
    if (!owner) return;
    try {
      const totals = await this.preview(
        this.client(),
        owner,
        draft.copyWith({ currency: this.getCurrency() } as Partial<Item>),
      );
      if (isCurrent()) this.setState({ totals } as never);
    } catch (failure) {
      error(`${this.about().name}/loadPreviewTotals`, failure);
    }
    if (isCurrent()) this.setState({ isTotalling: false } as never);
  }

  // Lines ----------------------------------------------------------------------------------------------------------------

  private setLines(items: readonly Line[], discounts = this.state.draft.discounts) {
    this.change({ items, ...(discounts && { discounts }) } as Partial<Item>);
  }

  /** A line as the business begins it. */
  protected beginLine(): Line {
    const taxIncluded = ApplicationManager.getInstance().getEntityOption()?.taxSaleIncluded === true;
    const begun = { lineKey: newUuid(), quantity: 1, taxIncluded, taxDetails: [], taxRate: 0 };
    return this.newLine().copyWith(begun as unknown as Partial<Line>);
  }

  /** One that is written, and not chosen from the catalog. */
  protected async writeLine(): Promise<Line> {
    return this.beginLine();
  }

  private handleOnPressSearch = () => this.picker.current?.present({ showCategories: true });
  private handleOnSearchCompleted = (products: OrderProduct[]) => {
    // What is scanned next begins with nothing chosen.
    this.picker.current?.updateProducts({ products: [] });
    const lines = this.linesOf(products);
    const { items, discounts } = this.state.draft;
    if (lines.length) this.setLines(withLines(items ?? [], lines, discounts ?? null));
  };
  private handleOnUnknownCode = (code: string) =>
    this.toastComponent.current?.present(fillText(texts.sale_code_unknown, { code }));

  /** What was chosen from the catalog, as lines. */
  protected linesOf(products: readonly OrderProduct[]): Line[] {
    return products.map(product => mapProductToLine(product, this.beginLine()));
  }

  private handleOnPressAddNew = async () => this.openLine(await this.writeLine(), true);
  private handleOnPressLine = (line: Line) => this.openLine(line, false);

  private openLine(line: Line, isNew: boolean) {
    const discounts = discountsOfLine(this.state.draft.discounts ?? null, line.lineKey);
    const question = { line, isNew, currency: this.getCurrency(), discounts };
    this.lineSheet.current?.present(question, (answer: LineAnswer<Line>) => {
      if (answer.line) this.putLine(answer.line, answer.discounts);
      else this.askAboutLine(line);
    });
  }

  private putLine(line: Line, own: readonly Discount[]) {
    const { items, discounts } = this.state.draft;
    const lines = items ?? [];
    const isKnown = lines.some(({ lineKey }) => lineKey === line.lineKey);
    this.setLines(
      isKnown ? lines.map(one => (one.lineKey === line.lineKey ? line : one)) : [...lines, line],
      discounts || own.length ? withDiscountsOfLine(discounts ?? null, line.lineKey, own) : undefined,
    );
  }

  private askAboutLine({ lineKey }: Line) {
    this.dialogComponent.current?.present({
      title: texts.invoice_line_delete_question,
      buttonPositiveTitle: texts.invoice_line_delete,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      buttonPositiveOnPress: () => {
        const { items, discounts } = this.state.draft;
        this.setLines(
          (items ?? []).filter(one => one.lineKey !== lineKey),
          discounts && withDiscountsOfLine(discounts, lineKey, []),
        );
      },
    });
  }

  private handleOnRemoveLineDiscount = (discount: Discount) => {
    const discounts = this.state.draft.discounts?.filter(one => one !== discount);
    this.change({ discounts } as Partial<Item>);
  };

  // Saving ---------------------------------------------------------------------------------------------------------------

  protected asksForDraft() {
    return this.asked === 'draft';
  }

  protected submitAs(status: 'draft' | 'open') {
    this.asked = status;
    this.handleOnPressContinue();
  }

  protected override problem(draft: Item): string | DialogOptions | null {
    return draft.items?.length ? null : texts.invoice_lines_required;
  }

  /**
   * Where the answer to an earlier try was lost, that document is there and takes what has been typed since. Without
   * anything new it stays as it is: a tax office may know of it already.
   */
  async save(owner: Owner, draft: Item): Promise<Item> {
    const item = draft.copyWith({ currency: this.getCurrency(), [this.statusField()]: this.asked } as Partial<Item>);
    const client = this.client();
    if (!this.isNew) return this.update(client, owner, item);
    const written = JSON.stringify(item);
    const { answer, about } = await once(client, this.actName, written, keyed => this.create(keyed, owner, item));
    if (about === written) return answer;
    return this.update(client, owner, item.copyWith({ id: answer.id } as Partial<Item>));
  }

  /** The main button issues it; one that was issued is corrected. */
  protected buttons(): { main: Act; other?: Act } {
    const { testID } = this.about();
    const submit = (status: 'draft' | 'open') => () => this.submitAs(status);
    if (this.isIssued())
      return { main: { title: texts.invoice_update, onPress: submit('open'), testID: `${testID}-update` } };
    return {
      main: {
        title: texts.invoice_submit_open,
        buttonStyle: this.theme.background_positive,
        onPress: submit('open'),
        testID: `${testID}-submit`,
      },
      other: { title: texts.invoice_save_draft, onPress: submit('draft'), testID: `${testID}-draft` },
    };
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderLines() {
    const { items, discounts } = this.state.draft;
    const { testID } = this.about();
    return (
      <Section title={texts.invoice_line_items}>
        {(items ?? []).map(line => (
          <DocumentLineRow
            key={line.lineKey}
            line={line}
            currency={this.getCurrency()}
            unit={this.unitOf?.(line)}
            badge={this.badgeOf?.(line)}
            discounts={discountsOfLine(discounts ?? null, line.lineKey)}
            onPress={this.handleOnPressLine}
            onRemoveDiscount={this.handleOnRemoveLineDiscount}
            testID={`${testID}-line`}
          />
        ))}
        {!items?.length && <EmptySectionComponent icon="format-list-bulleted" title={this.emptyText()} />}
        <View style={[this.theme.row, this.theme.ph24, { gap: 12, paddingVertical: 16 }]}>
          <ButtonComponent
            title={texts.invoice_add_search}
            inverse
            onPress={this.handleOnPressSearch}
            style={this.theme.flex_1}
            testID={`${testID}-search`}
          />
          <ButtonComponent
            title={texts.invoice_add_new}
            inverse
            onPress={this.handleOnPressAddNew}
            style={this.theme.flex_1}
            testID={`${testID}-add-new`}
          />
        </View>
      </Section>
    );
  }

  private renderTotals() {
    const { totals, isTotalling } = this.state;
    const shown = totals ?? this.knownTotals();
    return (
      <OrderSaleTotalSelectorComponent
        currency={this.getCurrency()}
        {...shown}
        taxDetails={shown.taxDetails as never}
        loading={isTotalling}
        testIDPrefix={`${this.about().testID}-total`}
      />
    );
  }

  fields() {
    return (
      <>
        {this.particulars()}
        {!this.wide && this.renderLines()}
        {this.closing?.()}
      </>
    );
  }

  /** On a tablet held sideways the lines stand beside what is said of the document as a whole. */
  protected override around(fields: ReactNode, buttons: ReactNode) {
    const { userId, businessId } = session().getOwner() ?? {};
    const LineEditor = this.lineEditor();
    const { testID } = this.about();
    const end = buttons && (
      <>
        {this.renderTotals()}
        <ActionBar {...this.buttons()} />
      </>
    );
    return (
      <>
        {this.wide ? (
          <InPane.Provider value={true}>
            <View style={[this.theme.flex_1, this.theme.row]}>
              <View style={this.theme.flex_1}>{fields}</View>
              <View style={[this.theme.flex_2, { borderLeftWidth: 1, borderLeftColor: this.colors.borderContent }]}>
                <ScrollView style={this.theme.flex_1}>{buttons && this.renderLines()}</ScrollView>
                {end}
              </View>
            </View>
          </InPane.Provider>
        ) : (
          <>
            {fields}
            {end}
          </>
        )}
        <LineEditor
          ref={this.lineSheet}
          {...this.lineProps()}
          navigation={this.props.navigation}
          testID={`${testID}-editor`}
        />
        <SearchItemSelectorComponent
          ref={this.picker}
          navigation={this.props.navigation}
          userId={userId}
          businessId={businessId}
          showCategories
          showSalesCategories
          showCartButton
          cartButtonSingularLabel={texts.invoice_item_to_add}
          cartButtonPluralLabel={texts.invoice_items_to_add}
          cashDiscounts={false}
          validateOverlaps={false}
          onCompleted={this.handleOnSearchCompleted}
          onUnknownCode={this.handleOnUnknownCode}
          testIDPrefix={`${testID}-items`}
        />
      </>
    );
  }
}
