/*
 * Edits one template item: its name, reference and description in English and Spanish, its price
 * factor and its duration. The draft starts from the serialized item of the route, and `save`
 * updates or creates it. Either way the form then gives way to the item's summary, which receives
 * the saved record.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import type { Id } from '@/api/core/ApiCore';
import type { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import type { TemplateItem, TemplateItemSerialized } from '@/models/catalog/TemplateItem';
import type { TemplateItemCategorySerialized } from '@/models/catalog/TemplateItemCategory';
import { leaveFor } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';

const texts = textsOf(template, itemRecords);

/**
 * The same params go on to the summary screen, so the two types have to agree.
 */
type Params = {
  businessCategoryId: Id;
  templateItemCategorySerialized: TemplateItemCategorySerialized;
  /**
   * For a new item this holds the defaults set by the item list, a priority and a factor.
   */
  templateItemSerialized: TemplateItemSerialized;
};

/**
 * Each entry drives one section of the form. `title` is a key of the texts, and the others are
 * fields of the item to bind. `as const` keeps them as literal types, so that a misspelt key fails
 * to compile where it is used.
 */
const languages = [
  { title: 'template_english', name: 'nameEn', reference: 'referenceEn', description: 'descriptionEn' },
  { title: 'template_spanish', name: 'nameEs', reference: 'referenceEs', description: 'descriptionEs' },
] as const;

/** What a template says of one item, in both languages. */
class TemplateItemServiceDetailView extends RecordForm<TemplateItem, ScreenProps<Params>> {
  about() {
    return {
      name: 'TemplateItemServiceDetailView',
      title: this.isNew ? texts.item_service_add : texts.template_edit,
      testID: 'template-item-service-detail',
      event: 'TEMPLATE_ITEM_CHANGED',
      key: 'item',
    } as const;
  }

  begin() {
    return this.props.route.params!.templateItemSerialized.deserialize();
  }

  save(_: Owner, draft: TemplateItem) {
    const client = ConnectionManager.getInstance(CatalogTemplatesApi);
    // An existing item keeps the category it has, even if the one in the route is different.
    if (draft.id) return client.updateTemplateItems(draft.id, draft);
    // A new draft does not know its category yet, so the id is taken from the route's category and
    // set just before creation.
    const { id } = this.props.route.params!.templateItemCategorySerialized.deserialize();
    return client.createTemplateItems(draft.copyWith({ templateItemCategoryId: id }));
  }

  /** Its page takes the picture. */
  protected override leave(item: TemplateItem, _: EventAction) {
    // The saved item comes after the spread so that it replaces the one the form was opened with.
    // Otherwise the summary would start from the old values, and for a new item from one without
    // an id.
    leaveFor(this.props.navigation, Screens.TEMPLATE_ITEM_SERVICE_SUMMARY, {
      ...this.props.route.params!,
      templateItemSerialized: item.getSerialized(),
    });
  }

  /**
   * Names and the factor are required, while references, descriptions and the duration may stay
   * empty. The length limits hold for each language separately.
   */
  fields() {
    return (
      <>
        {languages.map(({ title, name, reference, description }) => (
          <Section key={title} title={texts[title]} fields>
            <TextInputComponent {...this.bind(name)} placeholder={texts.template_name} required maxLength={150} />
            <TextInputComponent {...this.bind(reference)} placeholder={texts.template_reference} maxLength={60} />
            <TextInputComponent
              {...this.bind(description)}
              placeholder={texts.template_description}
              multiline
              numberOfLines={3}
              maxLength={1000}
            />
          </Section>
        ))}
        <Section title={texts.template_price} fields>
          <Pair>
            <AmountField {...this.bindValue('factor')} kind="rate" placeholder={texts.template_factor} required />
            <AmountField {...this.bindValue('duration')} kind="count" placeholder={texts.template_duration} />
          </Pair>
        </Section>
      </>
    );
  }
}

export default withAppearance(TemplateItemServiceDetailView);
