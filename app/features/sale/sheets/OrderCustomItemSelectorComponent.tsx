import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import ItemCategorySelectorComponent from '@/features/catalog/pickers/ItemCategorySelectorComponent';
import ItemTagSelectorComponent from '@/features/catalog/pickers/ItemTagSelectorComponent';
import { ItemManager } from '@/features/draft/caches/ItemManager';
import { atCardRate, peekCardRate } from '@/features/draft/cardRate';
import {
  findDuplicateCatalogItem,
  flattenCatalogItems,
  kitchenTagsFromProduct,
  kitchenTagsMetadata,
} from '@/features/draft/customLines';
import { formatAmount, rightInput, wrongInput } from '@/foundation/format/money';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { customItem } from '@/foundation/texts/orders/customItem';
import { order } from '@/foundation/texts/orders/order';
import { newUuid } from '@/foundation/uuid';
import { toAmount } from '@/models/amounts';
import { ItemType } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import type { Tag } from '@/models/catalog/Tag';
import { OrderProduct } from '@/models/orders/OrderProduct';
import type { Currency } from '@/models/places/Currency';
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { theme, warningColor } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import AmountField from '@/ui/controls/AmountField';
import type { Field } from '@/ui/controls/Field';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Panel from '@/ui/parts/Panel';

const texts = textsOf(customItem, order);

interface CustomLineQuestion {
  currency: Currency | null;
  /** The line that is changed; null for a new one. */
  line: OrderProduct | null;
}

interface State {
  name: string;
  quantity: number | null;
  price: number | null;
  addToInventory: boolean;
  category: Pick<ItemCategory, 'id' | 'name'> | null;
  trackInventory: boolean;
  kitchenTags: Tag[];
  submitting: boolean;
  /** Why the line was not taken. */
  problem: string | null;
}

const EMPTY: State = {
  name: '',
  quantity: 1,
  price: null,
  addToInventory: false,
  category: null,
  trackInventory: false,
  kitchenTags: [],
  submitting: false,
  problem: null,
};

const categoryOf = ({ itemCategoryId: id }: OrderProduct): State['category'] =>
  id === null ? null : { id, name: ItemManager.getInstance().retrieveItemCategory(id)?.name ?? null };

const styles = (colors: Palette) => ({
  title: {
    paddingHorizontal: 24,
    paddingBottom: 12,
    fontFamily: FontFamily.special_bold,
    fontSize: 18,
    color: colors.primaryText,
  },
  content: { ...theme(colors).tablet_center, gap: 16, paddingBottom: 24 },
  problem: {
    paddingHorizontal: 24,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: warningColor(colors),
  },
});

/** Something that is sold without standing in the catalog: a name, a quantity and a price. */
class OrderCustomItemSelectorComponent extends AnswerSheet<
  Pick<ScreenProps, 'navigation'>,
  CustomLineQuestion,
  OrderProduct,
  State
> {
  override state = EMPTY;
  private fields = [React.createRef<Field>(), React.createRef<Field>(), React.createRef<Field>()];
  private categories = React.createRef<InstanceType<typeof ItemCategorySelectorComponent>>();
  private tags = React.createRef<InstanceType<typeof ItemTagSelectorComponent>>();

  protected override opened({ line }: CustomLineQuestion) {
    if (!line) return this.setState(EMPTY);
    this.setState({
      ...EMPTY,
      name: line.name ?? '',
      quantity: toAmount(line.quantity ?? 1),
      price: toAmount(line.customPricing === true ? (line.customPrice ?? line.price) : line.price),
      addToInventory: line.addToInventory === true,
      category: categoryOf(line),
      trackInventory: line.trackInventory === true,
      kitchenTags: kitchenTagsFromProduct(line),
    });
  }

  /** What a card pays for one, where it pays more than cash: the typed price is the one for cash. */
  private getCardPrice() {
    const application = ApplicationManager.getInstance();
    const rate = peekCardRate(application.getUser()?.id, application.getBusiness()?.id) ?? 0;
    return toAmount(atCardRate(this.state.price, rate));
  }

  private buildProductFromForm({ currency, line }: CustomLineQuestion): OrderProduct {
    const { name, quantity, price, addToInventory, category, trackInventory, kitchenTags } = this.state;
    return (line ?? new OrderProduct()).copyWith({
      type: ItemType.PRODUCT,
      orderReference: line?.orderReference ?? newUuid(),
      name: name.trim(),
      quantity,
      price: this.getCardPrice(),
      customPrice: price,
      customPricing: true,
      currency,
      modifiersDetails: [],
      addToInventory,
      itemCategoryId: addToInventory ? (category?.id ?? null) : null,
      trackInventory: addToInventory && trackInventory,
      metadata: kitchenTagsMetadata(line?.metadata, kitchenTags),
    });
  }

  /** The catalog must not fill up with what it has already. */
  protected override async accepts({ addToInventory, name, customPrice }: OrderProduct) {
    const owner = ApplicationManager.getInstance().getOwner();
    if (!addToInventory || !owner) return true;
    this.setState({ submitting: true, problem: null });
    const isCurrent = this.turn('check');
    let problem: string | null = null;
    try {
      const { items, categories } = await ItemManager.getInstance().getItemsAndCategories(
        owner.userId,
        owner.businessId,
      );
      const known = findDuplicateCatalogItem(flattenCatalogItems(items, categories), name ?? '', toAmount(customPrice));
      if (known) problem = texts.order_custom_item_exists;
    } catch (failure) {
      error('OrderCustomItemSelectorComponent/handleOnPressContinue', failure);
      problem = connectionErrorTitle(failure);
    }
    if (isCurrent()) this.setState({ submitting: false, problem });
    return !problem;
  }

  handleOnPressContinue = (question: CustomLineQuestion) => {
    const wrong = this.fields.filter(({ current }) => !current?.isValid());
    if (wrong.length) return wrong[0].current?.focus();
    const { addToInventory, category } = this.state;
    if (addToInventory && !category) return this.setState({ problem: texts.order_custom_item_category_needed });
    return this.answer(this.buildProductFromForm(question));
  };

  private handleOnPressCategory = () =>
    this.categories.current?.present(undefined, ([category]) => this.setState({ category, problem: null }));
  private handleOnPressAddTag = () =>
    this.tags.current?.present(this.state.kitchenTags, kitchenTags => this.setState({ kitchenTags }));

  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.order_custom_item, testID: 'custom-item' };
  }

  private renderFields(question: CustomLineQuestion) {
    const { name, quantity, price } = this.state;
    const [nameField, quantityField, priceField] = this.fields as React.RefObject<never>[];
    const above = (value: number | null, least: number, text: string) => () =>
      value !== null && value >= least ? rightInput() : wrongInput(text);
    return (
      <Panel fields>
        <TextInputComponent
          ref={nameField}
          placeholder={texts.order_custom_item_name}
          value={name}
          onChangeText={typed => this.setState({ name: typed, problem: null })}
          onSubmitEditing={() => (this.fields[2].current as Field | null)?.focus()}
          autoFocus={!question.line}
          required
          maxLength={120}
          testID="custom-item-name"
        />
        <Pair>
          <AmountField
            ref={priceField}
            placeholder={texts.order_custom_item_price}
            value={price}
            currency={question.currency}
            onChange={typed => this.setState({ price: typed, problem: null })}
            onValidate={above(price, 0, texts.order_item_edit_price_invalid)}
            onSubmitEditing={() => this.handleOnPressContinue(question)}
            testID="custom-item-price"
          />
          <AmountField
            ref={quantityField}
            kind="measure"
            placeholder={texts.order_custom_item_quantity}
            value={quantity}
            currency={question.currency}
            onChange={typed => this.setState({ quantity: typed })}
            onValidate={above(quantity, 0.001, texts.order_item_edit_quantity_invalid)}
            testID="custom-item-quantity"
          />
        </Pair>
      </Panel>
    );
  }

  /** Whoever may change the catalog can take the product into it. */
  private renderCatalogSection() {
    const { addToInventory, category, trackInventory } = this.state;
    const { ALLOW_CATALOG_MANAGEMENT } = BusinessRolePermissionsEnum;
    if (!ApplicationManager.getInstance().hasProfessionalPermission(ALLOW_CATALOG_MANAGEMENT)) return null;
    return (
      <Panel lines>
        <SwitchRowComponent
          title={texts.order_custom_item_keep}
          subtitle={texts.order_custom_item_keep_text}
          active={addToInventory}
          onChange={active => this.setState({ addToInventory: active, problem: null })}
          testID="custom-item-keep"
        />
        {addToInventory && (
          <OptionRowComponent
            icon="shape-outline"
            title={category?.name ?? texts.order_custom_item_category}
            onPress={this.handleOnPressCategory}
            testID="custom-item-category-row"
          />
        )}
        {addToInventory && (
          <SwitchRowComponent
            title={texts.order_custom_item_stock}
            active={trackInventory}
            onChange={active => this.setState({ trackInventory: active })}
            testID="custom-item-stock"
          />
        )}
      </Panel>
    );
  }

  private renderTagsSection() {
    const { kitchenTags } = this.state;
    return (
      <Panel>
        <OptionRowComponent
          icon="silverware-fork-knife"
          title={texts.order_custom_item_tags}
          subtitle={kitchenTags.map(({ name }) => name).join(', ') || texts.order_custom_item_tags_none}
          onPress={this.handleOnPressAddTag}
          testID="custom-item-tags"
        />
      </Panel>
    );
  }

  protected override content(question: CustomLineQuestion) {
    const { quantity, price, submitting, problem } = this.state;
    const total = formatAmount(question.currency, this.getCardPrice() * toAmount(quantity));
    const title = question.line ? texts.word_save : texts.word_add;
    return (
      <View style={this.theme.flex_1}>
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.order_custom_item}
        </Text>
        <ScrollView
          style={this.theme.flex_1}
          contentContainerStyle={this.styles.content}
          keyboardShouldPersistTaps="handled"
        >
          {this.renderFields(question)}
          {this.renderCatalogSection()}
          {this.renderTagsSection()}
          {!!problem && (
            <Text style={this.styles.problem} role="alert">
              {problem}
            </Text>
          )}
        </ScrollView>
        <ActionBar
          main={{
            title: price === null ? title : `${title} · ${total}`,
            loading: submitting,
            onPress: () => this.handleOnPressContinue(question),
            testID: 'custom-item-continue',
          }}
        />
      </View>
    );
  }

  override render() {
    const { navigation } = this.props;
    return (
      <>
        {super.render()}
        <ItemCategorySelectorComponent
          ref={this.categories}
          title={texts.order_custom_item_category}
          navigation={navigation}
          stepAside={goOn => this.stepAside(navigation, goOn)}
        />
        <ItemTagSelectorComponent ref={this.tags} />
      </>
    );
  }
}

export default withAppearance(OrderCustomItemSelectorComponent, styles);
