/*
 * Edits a working copy of one document line and hands it back as an answer. `opened` puts the
 * caller's line and discounts into state, the fields, tax, discount and category pickers write to
 * that state, and `content` draws from it. Pressing continue checks the fields, then the category
 * and the kind's own rule, and then answers with a tidied line. For a line that is to enter the
 * catalog, `accepts` also looks for a duplicate there. Removal goes through the same answer, with
 * null in place of the line.
 */
import React, { type ReactNode } from 'react';
import { ScrollView, Text, View } from 'react-native';
import ItemCategorySelectorComponent from '@/features/catalog/pickers/ItemCategorySelectorComponent';
import ItemTaxSelectorComponent from '@/features/catalog/pickers/ItemTaxSelectorComponent';
import DiscountComponent from '@/features/discounts/DiscountComponent';
import SearchDiscountSelectorComponent from '@/features/discounts/SearchDiscountSelectorComponent';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { findDuplicateCatalogItem, flattenCatalogItems } from '@/features/draft/customLines';
import TaxSettingRowComponent from '@/features/taxes/TaxSettingRowComponent';
import { formatAmount, rightInput, wrongInput } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { session } from '@/foundation/session';
import { discounts as discountTexts } from '@/foundation/texts/discounts';
import { invoice } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import { customItem } from '@/foundation/texts/orders/customItem';
import { order } from '@/foundation/texts/orders/order';
import { toAmount } from '@/models/amounts';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import type { DocumentLine } from '@/models/documents/BusinessDocument';
import type { Currency } from '@/models/places/Currency';
import type { Discount } from '@/models/prices/Discount';
import { TaxSetting } from '@/models/prices/TaxSetting';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { warningColor } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import AmountField from '@/ui/controls/AmountField';
import type { Field } from '@/ui/controls/Field';
import StepButton from '@/ui/controls/StepButton';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SectionActionHeaderComponent from '@/ui/headers/SectionActionHeaderComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Panel from '@/ui/parts/Panel';
import Section from '@/ui/parts/Section';
import { costOf, taxDetailsOf, withDiscount, withTaxes } from './documentLines';

const texts = textsOf(customItem, discountTexts, invoice, order);

/**
 * What the caller passes to `present`. `isNew` decides the button titles, whether a remove button
 * is there, whether the title takes the focus, and what the minus button does at one or below.
 */
export interface LineQuestion<Line> {
  line: Line;
  isNew: boolean;
  currency: Currency | null;
  /** What comes off this line alone. */
  discounts: readonly Discount[];
}
export interface LineAnswer<Line> {
  /** Null: it is taken out of the document. */
  line: Line | null;
  /**
   * These are the complete set for this line and not the changes to it: `DocumentEditor` passes
   * them on under the line's key, so a discount missing here is one that was removed.
   */
  discounts: readonly Discount[];
}

export interface LineSheetProps extends Pick<ScreenProps, 'navigation'> {
  testID: string;
  /** Lines have no discounts of their own, as in bills that somebody else has written. */
  withoutDiscounts?: boolean;
  /** What the document says becomes no product of the catalog. */
  withoutCatalog?: boolean;
}

/**
 * The working copy lives here, apart from the question, so abandoned edits leave the caller's line
 * as it was. `line` is null until `opened` has run.
 */
interface State<Line> {
  line: Line | null;
  discounts: readonly Discount[];
  /**
   * Kept for its name alone. What counts when the line is checked is `itemCategoryId` on the line
   * itself.
   */
  category: Pick<ItemCategory, 'id' | 'name'> | null;
  submitting: boolean;
  /** Why the line was not taken. */
  problem: string | null;
}

/**
 * One line of a document: what it is for, how much of it, and its taxes. Nothing changes in the document until it is
 * confirmed. A kind of document adds its own with `more`.
 */
export abstract class DocumentLineSheet<Line extends DocumentLine> extends AnswerSheet<
  LineSheetProps,
  LineQuestion<Line>,
  LineAnswer<Line>,
  State<Line>
> {
  override state: State<Line> = { line: null, discounts: [], category: null, submitting: false, problem: null };
  /**
   * The order is title, price, quantity, and it matters: `renderFields` takes them apart by
   * position, and the first invalid one gets the focus. The third ref stays empty when `isCounted`
   * is false and no quantity field is drawn.
   */
  private fields = [React.createRef<Field>(), React.createRef<Field>(), React.createRef<Field>()];
  private taxes = React.createRef<InstanceType<typeof ItemTaxSelectorComponent>>();
  private categories = React.createRef<InstanceType<typeof ItemCategorySelectorComponent>>();
  private discountSheet = React.createRef<InstanceType<typeof SearchDiscountSelectorComponent>>();

  /** What else is said of what it is, and of how much. */
  protected measure?(line: Line): ReactNode;
  /** What its kind of line has besides. */
  protected more?(line: Line, question: LineQuestion<Line>): ReactNode;
  /** What is wrong with that. */
  protected problemOf(_line: Line): string | null {
    // Null lets the line through. A text from an override stops the answer and is shown below the
    // fields until the next change made through `change`.
    return null;
  }

  /**
   * Starts the load early because `renderTaxSection` reads the settings synchronously while
   * drawing. A failure is only logged, and the line can still be edited.
   */
  override componentDidMount() {
    TaxSettingManager.getInstance()
      .ensureTaxSettingsLoaded()
      .catch(failure => error('DocumentLineSheet/taxes', failure));
  }

  /**
   * Sets every state field, so nothing of the line edited before, such as its problem text or its
   * category, carries over into this one. The category is looked up only for a line already marked
   * for the catalog, as its name is shown nowhere else.
   */
  protected override opened({ line, discounts }: LineQuestion<Line>) {
    const category = line.addToInventory ? ItemManager.getInstance().retrieveItemCategory(line.itemCategoryId) : null;
    this.setState({ line, discounts, category, submitting: false, problem: null });
  }

  /**
   * Builds on the line in the pending state and not on the one last drawn, so two changes in a row
   * both survive. It also clears the problem text, since that spoke of the line before the change.
   * The line must be there already: call it only after `opened`.
   */
  protected change = (changes: Partial<Line>) =>
    this.setState(({ line }) => ({ line: line!.copyWith(changes), problem: null }));
  /**
   * For fields that all lines share. The cast is needed because TypeScript cannot prove that a
   * partial `DocumentLine` fits the generic `Line`.
   */
  private set = (changes: Partial<DocumentLine>) => this.change(changes as Partial<Line>);

  // What people do -------------------------------------------------------------------------------------------------------

  /** Below one there is nothing left of a line: one that the document has is taken out, if people say so. */
  private handleQuantityCounter = (step: 1 | -1, isNew: boolean) => {
    // Minus at 2.5 gives 1.5, and again gives 0.5. At 0.5 the quantity is no longer above 1, so a
    // further minus sets a new line to 1 and asks for the removal of an existing one. Plus has no
    // such limit.
    const quantity = toAmount(this.state.line?.quantity);
    // Rounding to three decimals removes binary residue: 1.1 - 1 is 0.10000000000000009, which
    // becomes "0.100" and then the number 0.1. `Number` is needed since `toFixed` returns a
    // string.
    if (step > 0 || quantity > 1) this.set({ quantity: Number((quantity + step).toFixed(3)) });
    else if (isNew) this.set({ quantity: 1 });
    else this.handleOnPressDelete();
  };

  /**
   * The picker works with `TaxSetting` objects while the line holds plain details, so they are
   * converted on the way in, and `takeTaxes` converts the choice back with `taxDetailsOf`. The
   * picker starts from what the line has now.
   */
  private handleOnPressTaxes = () => {
    const { taxDetails } = this.state.line!;
    const known = (taxDetails ?? []).map(detail => new TaxSetting().deserialize(detail));
    this.taxes.current?.present(known, settings => this.takeTaxes(settings));
  };
  /**
   * The chosen settings replace the line's taxes as a whole. Going through `withTaxes`, as
   * `handleOnRemoveTax` does, keeps both paths to one way of writing taxes to a line.
   */
  private takeTaxes = (settings: readonly TaxSetting[]) =>
    this.setState(({ line }) => ({ line: withTaxes(line!, taxDetailsOf(settings)) }));
  private handleOnRemoveTax = (id: number | null) => {
    const { line } = this.state;
    // What stays is chosen by id, and the line is then rebuilt with `withTaxes` even when nothing
    // is left.
    const rest = (line?.taxDetails ?? []).filter(detail => detail.id !== id);
    this.setState({ line: withTaxes(line!, rest) });
  };

  /**
   * Takes the first discount of the picker's answer. Before it joins the others it is given this
   * line's key and `general: false`, because `DocumentEditor` later finds the discounts of a line
   * by that key. The key is read from the line in state when the update runs.
   */
  private handleOnPressLineDiscount = () =>
    this.discountSheet.current?.present(undefined, ([discount]) =>
      this.setState(({ discounts, line }) => ({
        discounts: withDiscount(
          discounts,
          discount.copyWith({ lineKey: line!.lineKey, general: false, details: null }),
        ),
      })),
    );
  /**
   * Compares objects and not ids, so of two typed discounts without an id only the pressed one
   * goes. This needs the row to hand back the very object that it was given.
   */
  private handleOnRemoveDiscount = (discount: Discount) =>
    this.setState(({ discounts }) => ({ discounts: discounts.filter(one => one !== discount) }));

  private handleOnPressCategory = () =>
    this.categories.current?.present(undefined, ([category]) => {
      // The choice is written twice: here for the name on the row, and below for the id on the
      // line, which the check in `handleOnPressContinue` reads. The second write also clears a
      // message that a category is needed.
      this.setState({ category });
      this.set({ itemCategoryId: category.id });
    });

  /** The catalog must not fill up with what it has already. */
  protected override async accepts({ line }: LineAnswer<Line>) {
    // Lines that stay out of the catalog pass at once, and so does a removal, whose line is null.
    // Without an owner there is no catalog to ask, so the line passes too.
    const owner = session().getOwner();
    if (!line?.addToInventory || !owner) return true;
    this.setState({ submitting: true });
    // Marks this check as the newest. If another takes its place while the catalog loads, the
    // older one no longer touches the spinner or the problem text, though it still returns its own
    // result.
    const isCurrent = this.turn('check');
    let problem: string | null = null;
    try {
      const catalog = await ItemManager.getInstance().getItemsAndCategories(owner.userId, owner.businessId);
      const items = flattenCatalogItems(catalog.items, catalog.categories);
      // Title and price are compared together against the flattened catalog. A missing title is
      // compared as an empty text, and the price goes through `toAmount` first to be a number.
      const known = findDuplicateCatalogItem(items, line.title ?? '', toAmount(line.amount));
      if (known) problem = texts.order_custom_item_exists;
    } catch (failure) {
      error('DocumentLineSheet/accepts', failure);
      // A catalog that could not be read counts as a refusal, not as "no duplicate". The line
      // stays in the sheet with the connection message, and people can press the button again.
      problem = connectionErrorTitle(failure);
    }
    if (isCurrent()) this.setState({ submitting: false, problem });
    return !problem;
  }

  /**
   * The checks run from the cheapest on: field validity, then the category, then the kind's own
   * rule. Each one ends the attempt, so one problem is shown at a time, and the catalog lookup in
   * `accepts` is kept out of this method.
   */
  private handleOnPressContinue = () => {
    const { line, discounts } = this.state;
    // A field that is not drawn has no `current` and is skipped, so a line without a quantity
    // field is not held back by its quantity. `isValid` is called on all drawn fields, and then
    // only the first wrong one is focused.
    const wrong = this.fields.filter(({ current }) => current && !current.isValid());
    if (!line || wrong.length) return wrong[0]?.current?.focus();
    const needsCategory = line.addToInventory && !line.itemCategoryId;
    const problem = needsCategory ? texts.order_custom_item_category_needed : this.problemOf(line);
    if (problem) return this.setState({ problem });
    // Outer spaces are cut here and not while typing, where they would swallow the space between
    // two words. A missing description becomes null, while one of spaces alone becomes an empty
    // text. The title can be read without a null check because its field is required and has
    // passed above.
    const tidy = { title: line.title!.trim(), description: line.description?.trim() ?? null } as Partial<Line>;
    return this.answer({ line: line.copyWith(tidy), discounts });
  };

  /**
   * Nothing is deleted here. `DocumentEditor` takes the null as a request and asks for
   * confirmation before it removes the line and its discounts. The field checks are passed over,
   * so a half-filled line can be removed too.
   */
  private handleOnPressDelete = () => this.answer({ line: null, discounts: [] });

  // What is seen ---------------------------------------------------------------------------------------------------------

  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.invoice_line, testID: this.props.testID };
  }

  /** A line that bills an order is as large as that. */
  protected isCounted(_line: Line) {
    // When an override returns false, the quantity field with its step buttons disappears, and
    // with it the offer to keep the line in the catalog.
    return true;
  }

  /** What comes of a line that is kept in the catalog. */
  protected keptText() {
    return texts.order_custom_item_keep_text;
  }

  /** A kind that knows where goods lie says where these go. */
  protected trackStock(trackInventory: boolean) {
    // Called by the stock switch in place of `set`, so that an override can change further fields
    // along with `trackInventory`.
    this.set({ trackInventory });
  }

  /** Services have no stock. */
  protected hasStock(_line: Line) {
    // Only decides whether the stock switch is drawn. It is asked while drawing, so the answer may
    // change with the line.
    return true;
  }

  private renderFields(line: Line, { currency, isNew }: LineQuestion<Line>) {
    // Relies on the order in `fields`. The cast to `never` lets one array of general `Field` refs
    // serve components with different ref types.
    const [titleField, priceField, quantityField] = this.fields as React.RefObject<never>[];
    const { testID } = this.props;
    // Builds the validator of an amount field from its lowest allowed value. A price has the limit
    // 0, so 0 is right, while null or -1 is wrong. A quantity has the limit 0.001, the smallest
    // step that three decimals can hold, so 0 is wrong.
    const above = (value: number | null, least: number, text: string) => () =>
      value !== null && value >= least ? rightInput() : wrongInput(text);
    return (
      <Panel fields first>
        <TextInputComponent
          ref={titleField}
          placeholder={texts.invoice_line_title}
          value={line.title ?? ''}
          onChangeText={title => this.set({ title })}
          onSubmitEditing={() => this.fields[1].current?.focus()}
          autoFocus={isNew}
          autoCapitalize="sentences"
          required
          maxLength={120}
          testID={`${testID}-title`}
        />
        <AmountField
          ref={priceField}
          placeholder={texts.order_custom_item_price}
          value={line.amount}
          currency={currency}
          onChange={amount => this.set({ amount })}
          onValidate={above(line.amount, 0, texts.order_item_edit_price_invalid)}
          required
          testID={`${testID}-price`}
        />
        {this.isCounted(line) && (
          <View style={[this.theme.row, { gap: 8, alignItems: 'center' }]}>
            <View style={this.theme.flex_1}>
              <AmountField
                ref={quantityField}
                kind="measure"
                placeholder={texts.order_custom_item_quantity}
                value={line.quantity}
                currency={currency}
                onChange={quantity => this.set({ quantity })}
                onValidate={above(line.quantity, 0.001, texts.order_item_edit_quantity_invalid)}
                required
                testID={`${testID}-quantity`}
              />
            </View>
            {([-1, 1] as const).map(step => (
              <StepButton
                key={step}
                step={step}
                label={`${step > 0 ? texts.word_more : texts.word_less}: ${texts.order_custom_item_quantity}`}
                onPress={() => this.handleQuantityCounter(step, isNew)}
                testID={`${testID}-${step > 0 ? 'more' : 'less'}`}
              />
            ))}
          </View>
        )}
        <TextInputComponent
          placeholder={texts.invoice_line_description}
          value={line.description ?? ''}
          onChangeText={description => this.set({ description })}
          autoCapitalize="sentences"
          multiline
          maxLength={512}
          testID={`${testID}-description`}
        />
      </Panel>
    );
  }

  private renderTaxSection(line: Line) {
    const { testID } = this.props;
    // Taxes of type "order" and fees do not count as something to offer for a single line. If no
    // other setting exists, the section is left out, unless the line already has taxes: those must
    // stay visible so that they can be removed. This also covers settings that have not loaded
    // yet.
    const isOffered = TaxSettingManager.getInstance()
      .getTaxSettings()
      .some(tax => tax.type !== 'order' && !TaxSetting.isFee(tax));
    if (!isOffered && !line.taxDetails?.length) return null;
    return (
      <Section title={texts.invoice_line_taxes} onPress={this.handleOnPressTaxes} testID={`${testID}-taxes`}>
        {(line.taxDetails ?? []).map(detail => (
          <TaxSettingRowComponent
            key={`${detail.id} ${detail.rate}`}
            taxSetting={new TaxSetting().deserialize(detail)}
            icon="close"
            onPress={({ id }) => this.handleOnRemoveTax(id)}
            testID={`${testID}-tax-remove`}
          />
        ))}
        {!line.taxDetails?.length && (
          <OptionRowComponent
            icon="percent-outline"
            title={texts.invoice_line_tax_none}
            testID={`${testID}-tax-none`}
          />
        )}
        <SwitchRowComponent
          title={texts.invoice_line_tax_included}
          subtitle={texts.invoice_line_tax_included_text}
          active={line.taxIncluded === true}
          onChange={taxIncluded => this.set({ taxIncluded })}
          testID={`${testID}-tax-included`}
        />
      </Section>
    );
  }

  private renderDiscounts(currency: Currency | null) {
    const { testID, withoutDiscounts } = this.props;
    const { discounts } = this.state;
    // Goes together with `render`, which leaves out the discount picker on the same condition. A
    // header drawn without that picker would do nothing when pressed.
    if (withoutDiscounts) return null;
    const header = (
      <SectionActionHeaderComponent
        title={texts.word_discount}
        onPress={this.handleOnPressLineDiscount}
        style={this.theme.mh24}
        testID={`${testID}-discount`}
      />
    );
    // Returns the header alone so that no empty panel is drawn, while a first discount can still
    // be added.
    if (!discounts.length) return header;
    return (
      <>
        {header}
        <Panel lines>
          {discounts.map((discount, place) => (
            <DiscountComponent
              key={discount.id ?? `typed ${place}`}
              discount={discount}
              currency={currency}
              onRemove={this.handleOnRemoveDiscount}
              testIDPrefix={`${testID}-discount`}
            />
          ))}
        </Panel>
      </>
    );
  }

  /** Whoever may change the catalog can take what was typed into it. */
  private renderCatalogSection(line: Line) {
    const { testID, withoutCatalog } = this.props;
    const { ALLOW_CATALOG_MANAGEMENT } = BusinessRolePermissionsEnum;
    const mayAdd = ApplicationManager.getInstance().hasProfessionalPermission(ALLOW_CATALOG_MANAGEMENT);
    // The offer is made only for a counted line without an `itemId`, to people with the catalog
    // permission, and where the caller has not ruled it out. Category and stock appear once the
    // first switch is on. Switching it off leaves their values on the line, but the category is
    // then no longer required.
    if (withoutCatalog || line.itemId || !this.isCounted(line) || !mayAdd) return null;
    return (
      <View style={this.theme.mt24}>
        <Panel lines>
          <SwitchRowComponent
            title={texts.order_custom_item_keep}
            subtitle={this.keptText()}
            active={line.addToInventory === true}
            onChange={addToInventory => this.set({ addToInventory })}
            testID={`${testID}-keep`}
          />
          {line.addToInventory && (
            <OptionRowComponent
              icon="shape-outline"
              title={this.state.category?.name ?? texts.order_custom_item_category}
              onPress={this.handleOnPressCategory}
              testID={`${testID}-category`}
            />
          )}
          {line.addToInventory && this.hasStock(line) && (
            <SwitchRowComponent
              title={texts.order_custom_item_stock}
              active={line.trackInventory === true}
              onChange={isKept => this.trackStock(isKept)}
              testID={`${testID}-stock`}
            />
          )}
        </Panel>
      </View>
    );
  }

  protected override content(question: LineQuestion<Line>) {
    const { line, submitting, problem } = this.state;
    const { testID } = this.props;
    // State is filled by `opened`, so a first pass may come before there is a line. The methods
    // below take a line that is not null and depend on this check.
    if (!line) return null;
    // The button names the action and adds the current cost, as in "Add · " and the amount, so the
    // effect of each change is seen before confirming. Without a price the action stands alone.
    const title = question.isNew ? texts.word_add : texts.word_save;
    return (
      <View style={this.theme.flex_1}>
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}
          keyboardShouldPersistTaps="handled"
        >
          {this.renderFields(line, question)}
          {this.measure?.(line)}
          {this.renderTaxSection(line)}
          {this.renderDiscounts(question.currency)}
          {this.renderCatalogSection(line)}
          {this.more?.(line, question)}
          {!!problem && (
            <View style={[this.theme.mh24, this.theme.mt24]}>
              <Text style={{ color: warningColor(this.colors) }} role="alert">
                {problem}
              </Text>
            </View>
          )}
        </ScrollView>
        <ActionBar
          main={{
            title: line.amount === null ? title : `${title} · ${formatAmount(question.currency, costOf(line))}`,
            loading: submitting,
            onPress: this.handleOnPressContinue,
            testID: `${testID}-continue`,
          }}
          other={
            question.isNew
              ? undefined
              : { title: texts.word_remove, onPress: this.handleOnPressDelete, testID: `${testID}-delete` }
          }
        />
      </View>
    );
  }

  /**
   * The pickers are siblings of the sheet and not part of its content, so their refs do not depend
   * on a line being open. The category picker gets `stepAside`, with which this sheet can make way
   * before the picker goes on elsewhere.
   */
  override render() {
    const { testID, withoutDiscounts, navigation } = this.props;
    return (
      <>
        {super.render()}
        <ItemTaxSelectorComponent ref={this.taxes} />
        <ItemCategorySelectorComponent
          ref={this.categories}
          title={texts.order_custom_item_category}
          navigation={navigation}
          stepAside={goOn => this.stepAside(navigation, goOn)}
        />
        {!withoutDiscounts && (
          <SearchDiscountSelectorComponent
            ref={this.discountSheet}
            currency={session().getCurrency() as Currency | null}
            quickDiscount
            key={`${testID}-discounts`}
          />
        )}
      </>
    );
  }
}
