import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import { EventManager } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { ItemSerialized } from '@/models/catalog/Item';
import { ItemAssignation } from '@/models/catalog/ItemAssignation';
import type { ItemCategorySerialized } from '@/models/catalog/ItemCategory';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { mayEditCatalog } from './catalogAccess';
import { forgetSold } from './catalogChanges';

const texts = textsOf(itemRecords);

interface Params {
  itemSerialized: ItemSerialized;
  itemCategorySerialized?: ItemCategorySerialized;
  /** Whose terms; the signed-in person's own without it. */
  assignationUserId?: number | null;
  returnOnSave?: boolean;
}

/** On which terms one professional performs a service. */
class ItemServiceAssignationDetailView extends RecordForm<ItemAssignation, ScreenProps<Params>> {
  private get item() {
    return this.props.route.params!.itemSerialized.deserialize();
  }

  about() {
    const { user } = this.record;
    return {
      name: 'ItemServiceAssignationDetailView',
      title: user ? texts.formatString(texts.item_terms_of, user.firstName ?? '') : texts.item_terms,
      testID: 'item-service-assignation-detail',
    };
  }

  begin() {
    const userId = this.props.route.params?.assignationUserId ?? ApplicationManager.getInstance().getUser()?.id ?? null;
    return this.item.getItemAssignation(userId) ?? new ItemAssignation().copyWith({ userId });
  }

  override componentDidMount() {
    super.componentDidMount();
    if (this.isNew) this.props.navigation.goBack();
  }

  /** Her own, where the service allows it. */
  protected override canSave() {
    const isOwn = this.record.userId === ApplicationManager.getInstance().getUser()?.id;
    return mayEditCatalog() || (isOwn && this.item.allowedCustomization === true);
  }

  async save({ businessId }: Owner, draft: ItemAssignation) {
    const client = ConnectionManager.getInstance(CatalogTemplatesApi);
    const { id, itemId, user } = draft;
    const saved = await client.updateItemsAssignation(businessId, itemId, id, draft.copyWith({ user: null }));
    return saved.copyWith({ user: saved.user ?? user });
  }

  protected override announce(itemAssignation: ItemAssignation) {
    forgetSold();
    EventManager.getInstance().dispatchEvent('ITEM_ASSIGNATION_CHANGED', { itemAssignation });
  }

  private place(name: 'allowedServiceTypeLocal' | 'allowedServiceTypeOnSite', other: typeof name) {
    return {
      ...this.bindSwitch(name),
      onChange: (active: boolean) => this.change({ [name]: active, ...(!active && { [other]: true }) }),
    };
  }

  fields() {
    return (
      <>
        <Section title={this.item.name ?? ''} fields>
          <AmountField {...this.bindValue('price')} placeholder={texts.item_service_price} required />
          <Pair>
            <AmountField
              {...this.bindValue('duration')}
              kind="count"
              placeholder={texts.item_service_duration}
              required
            />
            <AmountField
              {...this.bindValue('lastMinuteBuffer')}
              kind="count"
              placeholder={texts.item_service_last_minute_buffer}
            />
          </Pair>
        </Section>
        <Section title={texts.item_service_places}>
          <SwitchRowComponent
            {...this.place('allowedServiceTypeLocal', 'allowedServiceTypeOnSite')}
            title={texts.item_service_allowed_local}
          />
          <SwitchRowComponent
            {...this.place('allowedServiceTypeOnSite', 'allowedServiceTypeLocal')}
            title={texts.item_service_allowed_onsite}
          />
        </Section>
      </>
    );
  }
}

export default withAppearance(ItemServiceAssignationDetailView);
