import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogTemplatesApi } from '@/api/catalogTemplates';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { CostElement, type CostElementSerialized } from '@/models/catalog/CostElement';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { mayEditCatalog } from './catalogAccess';

const texts = textsOf(itemRecords);

/** A cost that many items share, new or saved. */
class CostElementDetailView extends RecordForm<
  CostElement,
  ScreenProps<{ costElementSerialized?: CostElementSerialized }>
> {
  about() {
    return {
      name: 'CostElementDetailView',
      title: this.isNew ? texts.item_cost_element_add : texts.item_cost_element_edit,
      testID: 'cost-element-detail',
      event: 'COST_ELEMENT_CHANGED',
      key: 'costElement',
    } as const;
  }

  begin() {
    return this.props.route.params?.costElementSerialized?.deserialize() ?? new CostElement();
  }

  protected override canSave() {
    return mayEditCatalog();
  }

  save({ userId, businessId }: Owner, { id, name, cost }: CostElement) {
    const client = ConnectionManager.getInstance(CatalogTemplatesApi);
    return id
      ? client.updateCostElement(userId, businessId, id, name ?? '', cost ?? 0)
      : client.createCostElement(userId, businessId, name ?? '', cost ?? 0);
  }

  protected override remove({ userId, businessId }: Owner, { id }: CostElement) {
    return ConnectionManager.getInstance(CatalogTemplatesApi).deleteCostElement(userId, businessId, id);
  }

  fields() {
    return (
      <Section fields>
        <TextInputComponent
          {...this.bind('name')}
          placeholder={texts.item_cost_element_name}
          required
          autoFocus={this.isNew}
          maxLength={100}
        />
        <AmountField {...this.bindValue('cost')} placeholder={texts.item_cost_element_amount} required />
      </Section>
    );
  }
}

export default withAppearance(CostElementDetailView);
