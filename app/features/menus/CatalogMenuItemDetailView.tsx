/*
 * Edits what one item costs on one menu: a price in place of the catalog's, a fixed and a relative
 * change, and prices for single modifiers. The record comes out of the route params, and price
 * edits go through `set` or `change` into `state.draft.modifierOverrides`, from which `fields`
 * works out the shown price again on each render. The modifier groups are loaded after mounting,
 * and saving stays shut while `groups` is null. On save, `storedPrices` reduces the draft to what
 * is worth keeping.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { CatalogMenusApi } from '@/api/catalogMenus';
import { ModifiersApi } from '@/api/modifiers';
import { formatAmount } from '@/foundation/format/money';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { menu as menuTexts } from '@/foundation/texts/menu';
import {
  type CatalogMenuCategorySerialized,
  type CatalogMenuItem,
  type CatalogMenuItemSerialized,
  type CatalogMenuSerialized,
  resolveCatalogMenuItemPrice,
} from '@/models/catalog/CatalogMenu';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import InventoryMovementChipSelector from '@/ui/controls/InventoryMovementChipSelector';
import FactRow from '@/ui/lists/FactRow';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { mayEditCatalog } from '../catalog/catalogAccess';
import { announceMenus } from '../catalog/catalogChanges';
import { type MenuPrices, NO_PRICES, storedPrices, withModifierPrice } from './menuPrices';

const texts = textsOf(menuTexts);

interface Params {
  catalogMenuSerialized: CatalogMenuSerialized;
  catalogMenuCategorySerialized: CatalogMenuCategorySerialized;
  catalogMenuItemSerialized: CatalogMenuItemSerialized;
}

type Adjustment = 'adjustmentFixed' | 'adjustmentRate';

interface Extra {
  /** What can be chosen with the item; none while it is awaited, and until then nothing is saved. */
  groups: ItemModifierGroup[] | null;
  /** Whether each makes the item cheaper. */
  signs: Record<Adjustment, number>;
}

/** What one item costs on a menu, and its choices. */
class CatalogMenuItemDetailView extends RecordForm<CatalogMenuItem, ScreenProps<Params>, Extra> {
  about() {
    return {
      name: 'CatalogMenuItemDetailView',
      title: this.record.item?.name ?? '',
      testID: 'catalog-menu-item-detail',
    };
  }

  begin() {
    return this.props.route.params!.catalogMenuItemSerialized.deserialize();
  }
  protected override extra(): Extra {
    const { adjustmentFixed, adjustmentRate } = this.record.modifierOverrides ?? NO_PRICES;
    // Null, zero and negative values all give -1, so an item without an adjustment starts out on
    // the cheaper side: -1.5 gives -1, null gives -1 and 2 gives 1. The sign needs a state of its
    // own because an empty amount has none to read it from.
    const signOf = (value: number | null) => (value && value > 0 ? 1 : -1);
    return {
      groups: null,
      signs: { adjustmentFixed: signOf(adjustmentFixed), adjustmentRate: signOf(adjustmentRate) },
    };
  }

  override componentDidMount() {
    super.componentDidMount();
    this.loadItemDetails();
  }

  /**
   * An item without linked groups gets an empty list at once, which opens saving without a
   * request. Otherwise the groups of the whole business are fetched and narrowed to the linked
   * ids. Without an owner nothing is loaded and `groups` stays null, so `canSave` keeps refusing.
   */
  private loadItemDetails() {
    const owner = session().getOwner();
    const ids = (this.record.item?.itemModifierAssignations ?? []).map(link => link.itemModifierGroupId);
    if (!ids.length) this.setState({ groups: [] });
    else if (owner)
      this.load(
        'CatalogMenuItemDetailView/loadItemDetails',
        () => ConnectionManager.getInstance(ModifiersApi).retrieveModifiersGroups(owner.userId, owner.businessId),
        groups => this.setState({ groups: groups.filter(({ id }) => ids.includes(id)) }),
      );
  }

  /**
   * An empty list counts as loaded, so the test is against null and not against the length.
   */
  protected override canSave() {
    return mayEditCatalog() && this.state.groups !== null;
  }

  /**
   * The menu id comes from the route, while the category and item ids come from the draft. Prices
   * pass through `storedPrices`, so a form whose fields are all empty or zero sends null instead
   * of an object full of nulls. A missing priority is sent as 0.
   */
  async save({ userId, businessId }: Owner, draft: CatalogMenuItem) {
    const { id: menuId } = this.props.route.params!.catalogMenuSerialized.deserialize();
    const saved = await ConnectionManager.getInstance(CatalogMenusApi).updateCatalogMenuItem(
      userId,
      businessId,
      menuId,
      draft.catalogMenuCategoryId,
      draft.id,
      draft.priority ?? 0,
      storedPrices(this.prices),
    );
    // The title and the catalog price are read from `item`, so it is carried over from the draft
    // and does not depend on what the reply holds.
    return saved.copyWith({ item: draft.item });
  }

  protected override remove({ userId, businessId }: Owner, { id, catalogMenuCategoryId }: CatalogMenuItem) {
    const { id: menuId } = this.props.route.params!.catalogMenuSerialized.deserialize();
    const client = ConnectionManager.getInstance(CatalogMenusApi);
    return client.deleteCatalogMenuItem(userId, businessId, menuId, catalogMenuCategoryId, id);
  }
  protected override removeQuestion() {
    return texts.menu_item_remove_question;
  }

  protected override announce() {
    announceMenus();
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private get prices(): MenuPrices {
    // Falls back to the shared `NO_PRICES` constant, which must not be changed in place; `set` and
    // `withModifierPrice` both build new objects from it.
    return this.state.draft.modifierOverrides ?? NO_PRICES;
  }
  /**
   * The whole overrides object is replaced on each change, so the present prices are spread first;
   * without them, changing one field would drop the other prices and the modifier groups.
   */
  private set(changes: Partial<MenuPrices>) {
    this.change({ modifierOverrides: { ...this.prices, ...changes } });
  }

  /** The field holds how much; whether that is more or less stands above it. */
  private renderAdjustment(name: Adjustment, placeholder: string) {
    const { signs } = this.state;
    const isRate = name === 'adjustmentRate';
    const held = this.prices[name];
    // Turns the typed size into the signed value the draft holds. Rates are held a hundred times
    // larger than the field gives them: 0.07 with the sign -1 becomes -7. Rounding to three
    // decimals removes floating point noise, since 0.07 * 100 is 7.000000000000001. Null and 0
    // pass through unchanged, so a cleared field stays null.
    const set = (size: number | null, sign = signs[name]) =>
      this.set({ [name]: size && Number((size * sign * (isRate ? 100 : 1)).toFixed(3)) });
    // The way back for the field: a held rate of -7 shows as 0.07 and a held fixed amount of -1.5
    // as 1.5. The sign is left to the chips.
    const size = held && Math.abs(held) / (isRate ? 100 : 1);
    const turn = (sign: number) => {
      this.setState({ signs: { ...signs, [name]: sign } });
      // The new sign is handed over directly because `signs` here still has the values of the last
      // render. With no amount entered, only the state remembers the choice, and the next typed
      // amount takes it up.
      set(size, sign);
    };
    return (
      <View style={{ gap: 8 }}>
        <InventoryMovementChipSelector
          options={[
            { value: -1, title: texts.menu_cheaper },
            { value: 1, title: texts.menu_dearer },
          ]}
          selectedValue={signs[name]}
          onSelect={turn}
          testID={`catalog-menu-item-detail-${name}-sign`}
        />
        <AmountField
          kind={isRate ? 'rate' : 'price'}
          value={size}
          onChange={typed => set(typed)}
          placeholder={placeholder}
          testID={`catalog-menu-item-detail-${name}`}
        />
      </View>
    );
  }

  /**
   * Shows one price field per modifier, and nothing for a group without modifiers. Prices are read
   * by modifier id alone but written with the group id as well, because the overrides are nested
   * by group. The placeholder carries the catalog price, so an empty field still tells what the
   * choice costs.
   */
  renderGroup({ id, name, modifiers }: ItemModifierGroup) {
    if (!modifiers?.length) return null;
    const currency = session().getCurrency();
    return (
      <Section key={id} title={name ?? ''} fields>
        {modifiers.map(modifier => (
          <AmountField
            key={modifier.id}
            value={this.state.draft.getModifierPriceOverride(modifier.id)}
            onChange={price =>
              this.change({ modifierOverrides: withModifierPrice(this.prices, id, modifier.id, price) })
            }
            placeholder={`${modifier.name} (${formatAmount(currency, modifier.price ?? 0)})`}
            testID={`catalog-menu-item-detail-modifier-${modifier.name}`}
          />
        ))}
      </Section>
    );
  }

  fields() {
    const { draft, groups } = this.state;
    const { priceOverride } = this.prices;
    const amount = (value: number | null) => formatAmount(session().getCurrency(), value ?? 0);
    // Kept as null when the item or its price is missing, so `resolveCatalogMenuItemPrice` can
    // tell that from a price of 0; only the formatting in `amount` turns null into 0.
    const catalogPrice = draft.item?.price ?? null;
    return (
      <>
        <Section>
          <FactRow label={texts.menu_price_catalog} value={amount(catalogPrice)} />
          <FactRow
            label={texts.menu_price}
            value={amount(resolveCatalogMenuItemPrice(catalogPrice, this.prices))}
            strong
            testID="catalog-menu-item-detail-price"
          />
        </Section>
        <Section fields>
          <AmountField
            value={priceOverride}
            onChange={value => this.set({ priceOverride: value })}
            placeholder={texts.menu_price_instead}
            testID="catalog-menu-item-detail-priceOverride"
          />
        </Section>
        <Section title={texts.menu_price_change} fields>
          <Pair>
            {this.renderAdjustment('adjustmentFixed', texts.menu_price_amount)}
            {this.renderAdjustment('adjustmentRate', texts.menu_price_rate)}
          </Pair>
        </Section>
        {groups?.map(group => this.renderGroup(group))}
      </>
    );
  }
}

export default withAppearance(CatalogMenuItemDetailView);
