import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogApi } from '@/api/catalog';
import type { Upload } from '@/api/core/forms';
import { askToDelete } from '@/features/catalog/askToDelete';
import { mayEditCatalog } from '@/features/catalog/catalogAccess';
import { announceItem } from '@/features/catalog/catalogChanges';
import { storeItem } from '@/features/catalog/storeItem';
import { TaxSettingManager } from '@/features/draft/caches/TaxSettingManager';
import { chargeToo } from '@/features/taxes/chargeToo';
import { describeCharge } from '@/features/taxes/describeTax';
import type { EventAction } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import { liteShop } from '@/foundation/texts/lites/liteShop';
import { Item, type ItemSerialized, ItemTax } from '@/models/catalog/Item';
import type { TaxSetting } from '@/models/prices/TaxSetting';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { Touchable } from '@/ui/controls/Touchable';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import { Icon } from '@/ui/parts/Icon';
import Section from '@/ui/parts/Section';
import TintedPicture from '@/ui/parts/TintedPicture';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import { taxesForItems } from './taxesForItems';

const texts = textsOf(liteShop, itemRecords);

/** A product as the simple till needs it: picture, name, price and tax. Whatever else is known of it stays. */
class LiteProductDetailView extends RecordForm<
  Item,
  ScreenProps<{ itemSerialized: ItemSerialized }>,
  { taxes: TaxSetting[]; picture: Upload | null }
> {
  private picturePicker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();
  private hasLoaded = false;

  about() {
    return {
      name: 'LiteProductDetailView',
      title: this.isNew ? texts.lite_product_new : texts.lite_product_edit,
      testID: 'lite-product-detail',
    };
  }

  begin() {
    return this.props.route.params?.itemSerialized.deserialize() ?? new Item();
  }
  protected override extra() {
    return { taxes: [] as TaxSetting[], picture: null };
  }
  protected override canSave() {
    return mayEditCatalog();
  }

  override componentDidMount() {
    super.componentDidMount();
    this.refreshTaxes();
    // One may have been added on the way.
    this.releases.add(this.props.navigation.addListener('focus', () => this.hasLoaded && this.refreshTaxes()));
  }

  private refreshTaxes = async () => {
    try {
      await TaxSettingManager.getInstance().ensureTaxSettingsLoaded();
    } catch (failure) {
      error('LiteProductDetailView/refreshTaxes', failure);
    }
    this.hasLoaded = true;
    this.setState({ taxes: taxesForItems() } as never);
  };

  async save(owner: Owner, draft: Item) {
    const item = await storeItem(owner, draft.copyWith({ name: draft.name?.trim() }), this.record);
    const { picture } = this.state;
    const { userId, businessId } = owner;
    return picture
      ? ConnectionManager.getInstance(CatalogApi).updateItemExtended(userId, businessId, item.id, picture)
      : item;
  }
  protected override remove({ userId, businessId }: Owner, { id }: Item) {
    return ConnectionManager.getInstance(CatalogApi).deleteItems(userId, businessId, id);
  }
  protected override removeQuestion() {
    return askToDelete(({ id }) => id === this.record.id);
  }
  protected override announce(item: Item, action: EventAction) {
    announceItem(item, action);
  }

  private isCharged = ({ id }: TaxSetting) => !!this.state.draft.itemTaxes?.some(({ taxId }) => taxId === id);

  private charge(taxSetting: TaxSetting, active: boolean) {
    const links = (this.state.draft.itemTaxes ?? []).filter(({ taxId }) => taxId !== taxSetting.id);
    const charged = links.flatMap(link => link.taxSetting ?? []);
    const next = active ? chargeToo(charged, taxSetting) : charged;
    const itemTaxes = next.map(
      tax => links.find(({ taxId }) => taxId === tax.id) ?? new ItemTax().copyWith({ taxId: tax.id, taxSetting: tax }),
    );
    this.change({ allowedTaxes: true, itemTaxes });
  }

  private renderPicture() {
    const { draft, picture } = this.state;
    return (
      <Touchable
        style={{ alignSelf: 'center', flexDirection: 'row', alignItems: 'center', gap: 12 }}
        onPress={() => this.picturePicker.current?.present()}
        accessibilityLabel={texts.item_image_choose}
        testID="lite-product-detail-picture"
      >
        <TintedPicture name={draft.name} source={picture?.uri ?? draft.getImage()} style={{ width: 72, height: 72 }} />
        <Icon name="camera-outline" color={this.colors.secondaryAccent} />
      </Touchable>
    );
  }

  fields() {
    const { taxes, draft } = this.state;
    return (
      <>
        <Section fields>
          {this.renderPicture()}
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.lite_product_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
          <AmountField {...this.bindValue('price')} placeholder={texts.lite_product_price} required />
        </Section>
        <Section title={texts.lite_product_taxes}>
          {taxes.map(tax => (
            <SwitchRowComponent
              key={tax.id}
              title={tax.name ?? ''}
              subtitle={describeCharge(tax)}
              active={this.isCharged(tax)}
              onChange={active => this.charge(tax, active)}
              testID={`lite-product-detail-tax-${tax.id}`}
            />
          ))}
          {!taxes.length && (
            <OptionRowComponent
              icon="percent-outline"
              title={texts.lite_product_no_taxes}
              onPress={() => navigate(this.props.navigation, Screens.TAX_MANAGEMENT, {})}
            />
          )}
        </Section>
        <Section>
          <SwitchRowComponent
            {...this.bindSwitch('allowedPos')}
            active={draft.allowedPos !== false}
            title={texts.lite_product_shown}
            subtitle={texts.lite_product_shown_text}
          />
        </Section>
        <PickerSelectorComponent
          ref={this.picturePicker}
          title={texts.item_image}
          cropWidth={800}
          cropHeight={800}
          onPickerResolved={picture => this.setState({ picture })}
          testID="lite-product-detail-picture-picker"
        />
      </>
    );
  }
}

export default withAppearance(LiteProductDetailView);
