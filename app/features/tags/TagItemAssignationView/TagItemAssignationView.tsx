/*
 * Chooses which items and subscription plans carry one tag. The tag comes from the route params,
 * and read loads the categories and the plans and works out from the plans' own assignations which
 * of them are ticked at first. Items reach the base class through isAssigned and row, while the
 * plans live in this component's state and are added to the list by others. Saving sends both, and
 * announce tells those who listen for TAG_CHANGED.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import { SubscriptionsApi } from '@/api/subscriptions';
import { TaxesApi } from '@/api/taxes';
import { ItemAssignations } from '@/features/catalog/ItemAssignations';
import { toggled } from '@/features/catalog/selection';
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
import SimpleHeaderComponent from '@/ui/headers/SimpleHeaderComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';

const texts = textsOf(tagTexts, subscriptionTexts);

interface Params {
  tagSerialized: TagSerialized;
  isEditing?: boolean;
}

interface Plans {
  subscriptions: Subscription[];
  /** Ids of the plans that carry the tag, or will once it is saved. */
  plans: ReadonlySet<number>;
}

/** What carries a tag: items and plans. */
class TagItemAssignationView extends ItemAssignations<Params, Plans> {
  /**
   * Deserialized once, when the page is created, so one object serves the title, the comparisons,
   * the saving and the event. The page cannot be opened without params.
   */
  private tag = this.props.route.params!.tagSerialized.deserialize();

  about() {
    const { isEditing } = this.state;
    return {
      name: 'TagItemAssignationView',
      title: this.tag.name || texts.tag_item_assignation_title,
      testID: 'tag-item-assignation',
      icon: 'tag-multiple',
      empty: {
        title: isEditing ? texts.tag_item_assignation_list_empty_title : texts.tag_item_assignation_empty_title,
        subtitle: isEditing ? texts.tag_item_assignation_list_empty_text : texts.tag_item_assignation_empty_text,
      },
      gap: 20,
    };
  }

  protected override extra() {
    return { subscriptions: [], plans: new Set<number>() };
  }

  protected override get startsEditing() {
    return !!this.props.route.params?.isEditing;
  }
  /**
   * Adds the chosen plans to the text of the base class, so that a change to the plans alone
   * alters it too. Sorting makes the order of pressing irrelevant: 5 then 12 and 12 then 5 both
   * give "12,5".
   */
  protected override ticks() {
    return `${super.ticks()} ${[...this.state.plans].sort()}`;
  }

  /**
   * A pair made for spreading into the API calls, user first. Without an owner both are null.
   */
  private get owner() {
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    return [userId, businessId] as const;
  }

  protected async read() {
    const client = ConnectionManager.getInstance(CatalogApi, SubscriptionsApi);
    const categories = await client.retrieveItemsCategories(...this.owner, false);
    const subscriptions = await client.retrieveSubscriptions(...this.owner);
    const { id } = this.tag;
    // A tag without an id marks no plan, since a missing id would otherwise equal a missing tagId.
    const tagged = subscriptions.filter(
      plan => !!id && plan.subscriptionTagAssignations?.some(({ tagId }) => tagId === id),
    );
    return { categories, subscriptions, plans: new Set(tagged.map(plan => plan.id!)) };
  }

  protected isAssigned({ itemTagAssignations }: Item) {
    return !!itemTagAssignations?.some(({ tagId }) => tagId === this.tag.id);
  }

  /**
   * The items come from the caller, the plans from the state at this moment. All chosen plans are
   * sent, not just those that changed, and the result is fulfilled only when both requests have
   * succeeded.
   */
  protected save(items: number[]) {
    const client = ConnectionManager.getInstance(TaxesApi);
    return Promise.all([
      client.createTagItemAssignationBatch(...this.owner, this.tag.id, items),
      client.createTagSubscriptionAssignationBatch(...this.owner, this.tag.id, [...this.state.plans]),
    ]);
  }

  protected announce() {
    EventManager.getInstance().dispatchEvent('TAG_CHANGED', { action: EventAction.UPDATE, tag: this.tag });
  }

  /**
   * Presses count only while editing, and a plan without an id is ignored. The updater form starts
   * from the latest set, so neither of two quick presses is lost.
   */
  private pressPlan({ id }: Subscription) {
    if (this.state.isEditing && id) this.setState(({ plans }) => ({ plans: toggled(plans, id) }));
  }

  // What is seen -------------------------------------------------------------------------------------------------------

  protected row(item: Item, _category: ItemCategory, selected = false) {
    return new ItemProfessionalComponent({
      item,
      hidePrice: true,
      selected,
      onPress: this.press,
      style: this.theme.mh24,
      testIDPrefix: `tag-item-assignation-${item.name}`,
    });
  }

  protected override others() {
    const { isEditing, plans, subscriptions } = this.state;
    // Editing shows all plans with their ticks, reading just those that carry the tag. With three
    // plans and one tagged, that makes three rows or one. If none are left, the heading is dropped
    // as well.
    const shown = isEditing ? subscriptions : subscriptions.filter(({ id }) => plans.has(id ?? 0));
    if (!shown.length) return [];
    return [
      new SimpleHeaderComponent({ title: texts.subscriptions_title, style: this.theme.ph24 }),
      ...shown.map(
        plan =>
          new ChoiceRowComponent({
            title: plan.name ?? '',
            selected: isEditing && plans.has(plan.id ?? 0),
            onPress: () => this.pressPlan(plan),
          }),
      ),
    ];
  }
}

export default withAppearance(TagItemAssignationView);
