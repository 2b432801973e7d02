import { LayoutAnimation } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { SubscriptionsApi } from '@/api/subscriptions';
import { TaxesApi } from '@/api/taxes';
import CategoryAccordionComponent, { categorySelectionSummary } from '@/features/catalog/CategoryAccordionComponent';
import { toggled, toggledCategory } from '@/features/catalog/selection';
import ItemProfessionalComponent from '@/features/picker/cells/ItemProfessionalComponent';
import { EventAction, EventManager } from '@/foundation/EventManager';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { subscriptions as subscriptionTexts } from '@/foundation/texts/subscriptions';
import { tag as tagTexts } from '@/foundation/texts/tags/tag';
import type { Item } from '@/models/catalog/Item';
import type { ItemCategory } from '@/models/catalog/ItemCategory';
import type { TagSerialized } from '@/models/catalog/Tag';
import type { Subscription } from '@/models/subscriptions/Subscription';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import { EditOrSaveButton } from '@/ui/controls/EditOrSaveButton';
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';
import type { Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import SeparatorComponent from '@/ui/parts/SeparatorComponent';

const texts = textsOf(tagTexts, subscriptionTexts);

interface State {
  /** None before the first answer. */
  categories: ItemCategory[] | null;
  subscriptions: Subscription[];
  /** Ids of what carries the tag, or will once it is saved. */
  items: ReadonlySet<number>;
  plans: ReadonlySet<number>;
  isEditing: boolean;
  refreshing: boolean;
  expanded: ReadonlySet<string>;
}

const getCategoryKey = ({ id }: ItemCategory, place: number) => String(id ?? `place ${place}`);

/** What carries a tag. While it is edited everything is listed, and what is ticked carries it afterwards. */
class TagItemAssignationView extends ScreenComponent<
  ScreenProps<{ tagSerialized: TagSerialized; isEditing?: boolean }>,
  State
> {
  override state: State = {
    categories: null,
    subscriptions: [],
    items: new Set(),
    plans: new Set(),
    isEditing: false,
    refreshing: false,
    expanded: new Set(),
  };
  private tag = this.props.route.params!.tagSerialized.deserialize();

  override componentDidMount() {
    this.loadData(!!this.props.route.params?.isEditing);
  }

  private get owner() {
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    return [userId, businessId] as const;
  }

  /** Whoever edits begins with what the server holds now: a list that is not whole would take the tag from the rest. */
  async loadData(isEditing = this.state.isEditing) {
    const client = ConnectionManager.getInstance(CatalogApi, SubscriptionsApi);
    const read = async () => {
      const categories = await client.retrieveItemsCategories(...this.owner, false);
      return { categories, subscriptions: await client.retrieveSubscriptions(...this.owner) };
    };
    const { id } = this.tag;
    await this.load(
      'TagItemAssignationView/loadData',
      read,
      ({ categories, subscriptions }) => {
        const items = categories.flatMap(category => category.items ?? []);
        const tagged = items.filter(item => item.itemTagAssignations?.some(({ tagId }) => tagId === id));
        const plans = subscriptions.filter(
          plan => !!id && plan.subscriptionTagAssignations?.some(({ tagId }) => tagId === id),
        );
        this.setState({
          categories,
          subscriptions,
          isEditing,
          items: new Set(tagged.map(item => item.id!)),
          plans: new Set(plans.map(plan => plan.id!)),
        });
      },
      { quiet: this.state.refreshing },
    );
    this.setState({ refreshing: false });
  }

  handleOnRefresh = () => this.setState({ refreshing: true }, () => this.loadData());

  // What people do -----------------------------------------------------------------------------------------------------

  handleOnPressEdit = (isEditing: boolean) => {
    if (isEditing) return this.loadData(true);
    const { items, plans } = this.state;
    const client = ConnectionManager.getInstance(TaxesApi);
    this.act(
      'TagItemAssignationView/handleOnPressEdit',
      () =>
        Promise.all([
          client.createTagItemAssignationBatch(...this.owner, this.tag.id, [...items]),
          client.createTagSubscriptionAssignationBatch(...this.owner, this.tag.id, [...plans]),
        ]),
      () => {
        EventManager.getInstance().dispatchEvent('TAG_CHANGED', { action: EventAction.UPDATE, tag: this.tag });
        this.loadData(false);
      },
    );
  };

  handleToggleCategory = (key: string) => {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    this.setState(({ expanded }) => ({ expanded: toggled(expanded, key) }));
  };

  /** All of it, or none when all are ticked. */
  handleCategoryBulkPress = (category: ItemCategory) => {
    if (!this.state.isEditing || !category.items?.length) return;
    this.setState(({ items }) => ({ items: toggledCategory(items, category) }));
  };

  handleOnPressItem = ({ id }: Item) => {
    if (this.state.isEditing && id) this.setState(({ items }) => ({ items: toggled(items, id) }));
  };

  handleOnPressSubscription = ({ id }: Subscription) => {
    if (this.state.isEditing && id) this.setState(({ plans }) => ({ plans: toggled(plans, id) }));
  };

  // What is seen -------------------------------------------------------------------------------------------------------

  private composeListData(categories: ItemCategory[]): Row[] {
    const { isEditing, items, plans, expanded, subscriptions } = this.state;
    const isTagged = ({ id }: Item) => items.has(id ?? 0);
    const rows: Row[] = [];
    categories.forEach((category, place) => {
      const shown = isEditing ? (category.items ?? []) : (category.items ?? []).filter(isTagged);
      if (!isEditing && !shown.length) return;
      const key = getCategoryKey(category, place);
      const accordionExpanded = expanded.has(key);
      rows.push(
        new CategoryAccordionComponent({
          itemCategory: isEditing ? category : category.copyWith({ items: shown }),
          accordionExpanded,
          selectionSummary: categorySelectionSummary(category.items, isTagged),
          onAccordionPress: () => this.handleToggleCategory(key),
          onCategoryPress: isEditing ? () => this.handleCategoryBulkPress(category) : undefined,
        }),
      );
      if (!accordionExpanded || !shown.length) return;
      rows.push(new SeparatorComponent({ height: 20 }));
      for (const item of shown)
        rows.push(
          new ItemProfessionalComponent({
            item,
            hidePrice: true,
            selected: isEditing && isTagged(item),
            onPress: this.handleOnPressItem,
            style: this.theme.mh24,
            testIDPrefix: `tag-item-assignation-${item.name}`,
          }),
        );
    });
    const shownPlans = isEditing ? subscriptions : subscriptions.filter(({ id }) => plans.has(id ?? 0));
    if (!shownPlans.length) return rows;
    rows.push(new SimpleHeaderComponent({ title: texts.subscriptions_title, style: this.theme.ph24 }));
    for (const plan of shownPlans)
      rows.push(
        new ChoiceRowComponent({
          title: plan.name ?? '',
          selected: isEditing && plans.has(plan.id ?? 0),
          onPress: () => this.handleOnPressSubscription(plan),
        }),
      );
    return rows;
  }

  renderEditButton = () => (
    <EditOrSaveButton
      isEditing={this.state.isEditing}
      onPress={this.handleOnPressEdit}
      disabled={!this.state.categories}
      testID="tag-item-assignation-edit"
    />
  );

  renderNothing() {
    const { isEditing } = this.state;
    return (
      <InfoCardComponent
        icon="tag-multiple"
        title={isEditing ? texts.tag_item_assignation_list_empty_title : texts.tag_item_assignation_empty_title}
        subtitle={isEditing ? texts.tag_item_assignation_list_empty_text : texts.tag_item_assignation_empty_text}
      />
    );
  }

  override render() {
    const { categories, isEditing, refreshing } = this.state;
    const rows = categories && this.composeListData(categories);
    return this.frame(
      {
        title: this.tag.name || texts.tag_item_assignation_title,
        back: true,
        rightButton: this.renderEditButton,
        backTestID: 'tag-item-assignation-back',
      },
      rows &&
        (rows.length ? (
          <RowList
            rows={rows}
            onRefresh={isEditing ? undefined : this.handleOnRefresh}
            refreshing={refreshing}
            style={this.theme.flex_1}
            bodyStyle={this.theme.tablet_center}
          />
        ) : (
          this.renderNothing()
        )),
    );
  }
}

export default withAppearance(TagItemAssignationView);
