/*
 * Creates and edits one modifier of a group, with its price, its largest quantity and the recipe
 * it takes from stock. `begin` turns the route's record, or a blank one, into the draft; `save`
 * fills the gaps and creates or updates within the group from the route. Afterwards `announce`
 * passes the change on, and `leave` or `another` decides which screen comes next.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { ModifiersApi } from '@/api/modifiers';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { modifier } from '@/foundation/texts/modifier';
import { ItemModifier, type ItemModifierSerialized } from '@/models/catalog/ItemModifier';
import type { ItemModifierGroupSerialized } from '@/models/catalog/ItemModifierGroup';
import { leaveFor, replace } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Section from '@/ui/parts/Section';
import { mayEditCatalog } from '../catalog/catalogAccess';
import { Recipe } from '../catalog/Recipe/Recipe';
import { announceModifier } from './modifierChanges';

const texts = textsOf(modifier);

interface Params {
  itemModifierGroupSerialized: ItemModifierGroupSerialized;
  /** A new one may bring its place in the group. */
  itemModifierSerialized?: ItemModifierSerialized;
}

/** One choice of a group: what it adds to the price, and what it takes from stock. */
class ItemModifierDetailView extends RecordForm<ItemModifier, ScreenProps<Params>> {
  about() {
    return {
      name: 'ItemModifierDetailView',
      title: this.isNew ? texts.modifier_add : texts.modifier_edit,
      testID: 'item-modifier-detail',
    };
  }

  begin() {
    const { itemModifierSerialized } = this.props.route.params!;
    const held = itemModifierSerialized?.deserialize() ?? new ItemModifier();
    // A largest quantity of 0 is shown as an empty field. `save` does the reverse and sends an
    // empty field as 0, so opening and saving leaves the value as it was.
    return held.copyWith({ maxQuantity: held.maxQuantity || null });
  }

  private get groupId() {
    // The group is always taken from the route, since a blank modifier does not bring one.
    return this.props.route.params!.itemModifierGroupSerialized.deserialize().id;
  }

  protected override canSave() {
    return mayEditCatalog();
  }
  /**
   * Only a new modifier asks before its form is left.
   */
  protected override askBeforeLeaving() {
    return this.isNew;
  }

  save({ userId, businessId }: Owner, draft: ItemModifier) {
    const client = ConnectionManager.getInstance(ModifiersApi);
    // Empty numbers become 0 and an unset recipe switch becomes false, so the request carries
    // definite values. The name loses its outer spaces. The draft itself stays untouched, because
    // `copyWith` gives the record to send.
    const record = draft.copyWith({
      name: draft.name?.trim(),
      price: draft.price ?? 0,
      requiredQuantity: draft.requiredQuantity ?? 0,
      maxQuantity: draft.maxQuantity ?? 0,
      stockRecipe: draft.stockRecipe === true,
    });
    // Both calls need the group id besides the record, as a modifier is addressed within its
    // group.
    return this.isNew
      ? client.createModifier(userId, businessId, this.groupId, record)
      : client.updateModifier(userId, businessId, this.groupId, record);
  }

  protected override remove({ userId, businessId }: Owner, { id }: ItemModifier) {
    return ConnectionManager.getInstance(ModifiersApi).deleteModifier(userId, businessId, this.groupId, id);
  }

  protected override announce(saved: ItemModifier, action: EventAction) {
    announceModifier(saved, action);
  }

  protected override leave(_: ItemModifier, action: EventAction) {
    const { itemModifierGroupSerialized } = this.props.route.params!;
    // After a deletion the way leads to the group's list of modifiers, which needs the group in
    // its params; after other actions it is one step back.
    if (action === EventAction.DELETE)
      leaveFor(this.props.navigation, Screens.ITEM_MODIFIERS, { itemModifierGroupSerialized });
    else this.props.navigation.goBack();
  }

  protected override another({ priority }: ItemModifier) {
    // The next modifier is placed right after the one just saved: priority 4 leads to 5, and a
    // missing one counts as 0 and leads to 1.
    const next = new ItemModifier().copyWith({ priority: (priority ?? 0) + 1 });
    // The present params are spread first so that the group stays, and the blank modifier then
    // takes the place of the saved one. Replacing the screen keeps a row of finished forms from
    // piling up behind the new one.
    replace(this.props.navigation, Screens.ITEM_MODIFIER_DETAIL, {
      ...this.props.route.params!,
      itemModifierSerialized: next.getSerialized(),
    });
  }

  fields() {
    // The recipe lines show only while the switch is on. Hiding them does not clear `itemBundles`
    // here, and `save` sends the lines in the draft whichever way the switch stands.
    const { stockRecipe, itemBundles } = this.state.draft;
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.modifier_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
          <AmountField {...this.bindValue('price')} placeholder={texts.modifier_price} />
          <AmountField {...this.bindValue('maxQuantity')} kind="count" placeholder={texts.modifier_max} />
        </Section>
        <Section>
          <SwitchRowComponent
            {...this.bindSwitch('stockRecipe')}
            title={texts.modifier_recipe}
            subtitle={texts.modifier_recipe_text}
          />
        </Section>
        {stockRecipe && (
          <Recipe
            lines={itemBundles ?? []}
            onChange={lines => this.change({ itemBundles: lines })}
            testID="item-modifier-detail-recipe"
          />
        )}
      </>
    );
  }
}

export default withAppearance(ItemModifierDetailView);
