/*
 * Shows one template item with its picture, figures and texts in both languages, and offers to
 * edit, move or delete it or to change the picture. The item first comes from the route; `fetch`
 * then looks for a newer copy among the trade's categories. Those categories are kept on the
 * instance, where they also supply the colour and name shown and the choices for a move. The two
 * sheets are mounted by `renderData` and opened through refs.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import type { Id } from '@/api/core/ApiCore';
import type { Upload } from '@/api/core/forms';
import { deletion } from '@/foundation/texts/delete';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { template } from '@/foundation/texts/template';
import { UserLanguage } from '@/models/accounts/UserDetail';
import type { TemplateItem, TemplateItemSerialized } from '@/models/catalog/TemplateItem';
import type { TemplateItemCategory, TemplateItemCategorySerialized } from '@/models/catalog/TemplateItemCategory';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { type RecordAction, RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import TemplateItemComponent from '../TemplateItemComponent';

const texts = textsOf(template, itemRecords, deletion);

type Params = {
  businessCategoryId: Id;
  templateItemCategorySerialized: TemplateItemCategorySerialized;
  templateItemSerialized: TemplateItemSerialized;
};

/**
 * Both are looked up at each call instead of once at module load, so a changed language shows at
 * the next render.
 */
const client = () => ConnectionManager.getInstance(CatalogTemplatesApi);
const language = () => ApplicationManager.getInstance().getLanguage();

/** One item of a template, with its picture, as both kinds of reader find it. */
class TemplateItemServiceSummaryView extends RecordSummary<TemplateItem, ScreenProps<Params>> {
  /**
   * Both refs are empty until `renderData` has mounted the sheets, hence the optional calls on
   * them.
   */
  private picturePicker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();
  private shelves = React.createRef<InstanceType<typeof ActionSheet>>();
  /**
   * This is not state, so filling it redraws nothing by itself. `fetch` fills it before it returns
   * the item, so `sections` finds the categories when that item is drawn.
   */
  private categories: TemplateItemCategory[] = [];

  about() {
    return {
      name: 'TemplateItemServiceSummaryView',
      title: texts.template_list,
      testID: 'template-item-service-summary',
      event: 'TEMPLATE_ITEM_CHANGED',
      key: 'item',
    } as const;
  }

  protected override begin() {
    return this.props.route.params!.templateItemSerialized.deserialize();
  }

  /**
   * Used by `fetch` and by `offerShelves`. If the request fails, the assignment is not reached and
   * the earlier categories remain.
   */
  private async readShelves() {
    this.categories = await client().retrieveTemplateItemsCategories(this.props.route.params!.businessCategoryId);
  }

  /**
   * The item is sought by id in all categories and not just in the route's one, so it is found
   * even after a move. If none holds it, the copy from the route is shown.
   */
  async fetch() {
    const { id } = this.begin();
    await this.readShelves();
    const items = this.categories.flatMap(category => category.items ?? []);
    return items.find(item => item.id === id) ?? this.begin();
  }

  // What people do -------------------------------------------------------------------------------------------------------

  protected override openForm(item: TemplateItem) {
    // The form gets the item as it is now, which may be newer than the one in the route. It must
    // follow the spread to replace that one.
    navigate(this.props.navigation, Screens.TEMPLATE_ITEM_SERVICE_DETAIL, {
      ...this.props.route.params!,
      templateItemSerialized: item.getSerialized(),
    });
  }

  /**
   * Moving opens a sheet and changes nothing until a category is chosen there. Deleting carries
   * its question in `ask`, apart from the request in `remove`.
   */
  protected override actions(item: TemplateItem): RecordAction<TemplateItem>[] {
    return [
      { title: texts.template_move, icon: 'folder-move-outline', onPress: () => this.offerShelves(item) },
      {
        title: texts.word_delete,
        icon: 'trash-can-outline',
        destructive: true,
        ask: texts.delete_question,
        remove: () => client().deleteTemplateItems(item.id),
      },
    ];
  }

  /** The page shows the item before it knows the categories: whoever is faster waits for them here. */
  private offerShelves(item: TemplateItem) {
    // The second function makes a request only if no categories are there yet; with some loaded it
    // yields their number at once. The third reads `this.categories` when it runs, so it has to
    // come after the second has finished.
    this.act(
      'TemplateItemServiceSummaryView/offerShelves',
      async () => this.categories.length || this.readShelves(),
      () =>
        this.shelves.current?.present({
          title: texts.template_move,
          actions: this.categories.map(category => ({
            title: category.getName(language()),
            selected: category.id === item.templateItemCategoryId,
            // Only the two ids are sent, so a move leaves the item's other fields untouched.
            onPress: () => this.carryOut({ run: () => client().updateTemplateItemCategory(item.id, category.id) }),
          })),
        }),
    );
  }

  /**
   * An arrow property keeps `this` when the method is handed to the picker. The item is read from
   * the state at the moment a picture arrives, so edits made since the last render of the picker
   * count. Without an item the picture is ignored.
   */
  private handleOnPickPicture = (file: Upload) => {
    const { data } = this.state;
    if (data) this.carryOut({ run: () => client().updateTemplateItemExtended(data.id, data, file) });
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderLanguage(item: TemplateItem, reader: UserLanguage, title: string) {
    // `reader` picks the language of the values, while the labels stay in the language of the app.
    // That is how both versions can be compared on one page.
    const facts = [
      [texts.template_name, item.getName(reader)],
      [texts.template_reference, item.getReference(reader)],
      [texts.template_description, item.getDescription(reader)],
    ];
    // A text that is empty or only spaces gets no row.
    return {
      body: (
        <Section title={title}>
          {facts.map(([label, value]) => value.trim() && <FactRow key={label} label={label} value={value} />)}
        </Section>
      ),
    };
  }

  sections(item: TemplateItem) {
    // Undefined until the categories are read, or if none has this id. The item is then drawn
    // without a colour and category name.
    const category = this.categories.find(({ id }) => id === item.templateItemCategoryId);
    // The duration is turned into a boolean before `&&`, because a duration of 0 would otherwise
    // be rendered as a bare number outside a text element.
    return [
      {
        side: true,
        body: (
          <Section>
            <TemplateItemComponent
              item={item}
              language={language()}
              color={category?.getColor()}
              text={category?.getName(language())}
            />
            <OptionRowComponent
              title={texts.item_image_choose}
              icon="camera-outline"
              onPress={() => this.picturePicker.current?.present()}
              testID="template-item-service-summary-picture"
            />
            <FactRow label={texts.template_factor} value={item.getFactor()} />
            {!!item.duration && <FactRow label={texts.template_duration_short} value={item.getDuration()} />}
          </Section>
        ),
      },
      this.renderLanguage(item, UserLanguage.ENGLISH, texts.template_english),
      this.renderLanguage(item, UserLanguage.SPANISH, texts.template_spanish),
    ];
  }

  /**
   * The sheets are siblings of the page's content, so they exist whenever an item is shown.
   * Pictures are cropped to a square of 800 by 800 before they reach `handleOnPickPicture`.
   */
  override renderData(item: TemplateItem) {
    return (
      <>
        {super.renderData(item)}
        <ActionSheet ref={this.shelves} testID="template-item-service-summary-shelves" />
        <PickerSelectorComponent
          ref={this.picturePicker}
          title={texts.item_image}
          cropWidth={800}
          cropHeight={800}
          onPickerResolved={this.handleOnPickPicture}
          testID="template-item-service-summary-picture-picker"
        />
      </>
    );
  }
}

export default withAppearance(TemplateItemServiceSummaryView);
