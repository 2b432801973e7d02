/*
 * Edits the two names of a template category, or creates one, and can delete it. `begin` turns the
 * serialized category of the route into the draft, `fields` binds inputs to it, and `save` sends
 * it to the API. The trade's id is not part of the draft, so `save` and `remove` take it from the
 * route.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import type { Id } from '@/api/core/ApiCore';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import type { TemplateItemCategory, TemplateItemCategorySerialized } from '@/models/catalog/TemplateItemCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(template, itemRecords);

type Params = { businessCategoryId: Id; templateItemCategorySerialized: TemplateItemCategorySerialized };

/** The names of a category that catalogs start from. */
class TemplateItemServiceCategoryDetailView extends RecordForm<TemplateItemCategory, ScreenProps<Params>> {
  /**
   * The event and key must match what the item list listens for: it reads `itemCategory` from
   * `TEMPLATE_CATEGORY_CHANGED` to refresh its title.
   */
  about() {
    return {
      name: 'TemplateItemServiceCategoryDetailView',
      title: this.isNew ? texts.item_category_add : texts.item_category_edit,
      testID: 'template-item-service-category-detail',
      event: 'TEMPLATE_CATEGORY_CHANGED',
      key: 'itemCategory',
    } as const;
  }

  begin() {
    return this.props.route.params!.templateItemCategorySerialized.deserialize();
  }

  /**
   * The id decides between the two calls: a draft that has one is updated, and one without is
   * created.
   */
  async save(_: Owner, { id, nameEn, nameEs, priority, items }: TemplateItemCategory) {
    const client = ConnectionManager.getInstance(CatalogTemplatesApi);
    const { businessCategoryId } = this.props.route.params!;
    // Names lose their outer spaces, and a missing priority becomes 0. `as const` makes this a
    // tuple, which lets it be spread into the fixed parameters of both calls, so its order must
    // match theirs.
    const content = [nameEn?.trim() ?? '', nameEs?.trim() ?? '', priority ?? 0] as const;
    const saved = id
      ? await client.updateTemplateItemsCategories(businessCategoryId, id, ...content)
      : await client.createTemplateItemsCategories(businessCategoryId, ...content);
    // The request sends no items, so those of the draft are put onto the saved category, whatever
    // the response holds.
    return saved.copyWith({ items });
  }

  protected override remove(_: Owner, { id }: TemplateItemCategory) {
    const { businessCategoryId } = this.props.route.params!;
    return ConnectionManager.getInstance(CatalogTemplatesApi).deleteTemplateItemsCategories(businessCategoryId, id);
  }
  protected override removeQuestion() {
    return texts.item_category_delete_question;
  }

  /**
   * After a deletion the way back skips the item list from which an existing category is edited,
   * since that list shows the category just deleted. Other actions leave as the base class does.
   */
  protected override leave(category: TemplateItemCategory, action: EventAction) {
    if (action === EventAction.DELETE) navigate(this.props.navigation, Screens.TEMPLATE_ITEM_SERVICE_CATEGORIES);
    else super.leave(category, action);
  }

  fields() {
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('nameEn')}
          placeholder={texts.template_name_english}
          required
          autoFocus={this.isNew}
          maxLength={100}
        />
        <TextInputComponent
          {...this.bind('nameEs')}
          placeholder={texts.template_name_spanish}
          required
          maxLength={100}
        />
      </Section>
    );
  }
}

export default withAppearance(TemplateItemServiceCategoryDetailView);
