/*
 * Shows the form for one modifier group and writes it to the server through ModifiersApi. begin()
 * turns the group from the route, or a blank one, into a draft; problem() checks the draft's
 * quantities, and save() sends it. The server keeps "no limit" as 0 while the draft holds null, so
 * begin() and save() translate in opposite directions and have to be changed together. After a
 * write, announce() tells the other screens and leave() picks the next one.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { ModifiersApi } from '@/api/modifiers';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { modifier } from '@/foundation/texts/modifier';
import { ItemModifierGroup, type ItemModifierGroupSerialized } from '@/models/catalog/ItemModifierGroup';
import { leaveFor, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { mayEditCatalog } from '../catalog/catalogAccess';
import { announceGroup } from './modifierChanges';

const texts = textsOf(modifier);

/** What a group of choices is called, and how many of them a line of the sale takes. */
class ItemModifierGroupDetailView extends RecordForm<
  ItemModifierGroup,
  ScreenProps<{ itemModifierGroupSerialized?: ItemModifierGroupSerialized }>
> {
  about() {
    return {
      name: 'ItemModifierGroupDetailView',
      title: this.isNew ? texts.modifier_group_add : texts.modifier_group_edit,
      testID: 'item-modifier-group-detail',
    };
  }

  /**
   * Both quantities go from 0 to null here: a group with 0 required and at most 2 opens with one
   * empty field and one showing 2. Without a group in the route the draft is a new
   * ItemModifierGroup.
   */
  begin() {
    const group = this.props.route.params?.itemModifierGroupSerialized?.deserialize() ?? new ItemModifierGroup();
    // No limit is an empty field.
    return group.copyWith({
      requiredQuantity: group.requiredQuantity || null,
      maxQuantity: group.maxQuantity || null,
    });
  }

  protected override canSave() {
    return mayEditCatalog();
  }

  /**
   * An empty or zero maximum means no limit, so nothing can clash with it. Required 3 with at most
   * 2 gives the message, required 2 with at most 2 passes, and an empty required field counts as
   * 0.
   */
  protected override problem({ requiredQuantity, maxQuantity }: ItemModifierGroup) {
    return maxQuantity && (requiredQuantity ?? 0) > maxQuantity ? texts.modifier_group_impossible : null;
  }

  async save({ userId, businessId }: Owner, draft: ItemModifierGroup) {
    const client = ConnectionManager.getInstance(ModifiersApi);
    // Puts the draft into the form the server gets: empty quantities become 0 again, and a switch
    // that was never touched becomes false instead of staying undefined.
    const group = draft.copyWith({
      name: draft.name?.trim(),
      requiredQuantity: draft.requiredQuantity ?? 0,
      maxQuantity: draft.maxQuantity ?? 0,
      popUpAutomatically: draft.popUpAutomatically === true,
    });
    if (this.isNew) return client.createModifierGroup(userId, businessId, group);
    const { name, requiredQuantity, maxQuantity, popUpAutomatically } = await client.updateModifierGroup(
      userId,
      businessId,
      group,
    );
    // Only these four fields are taken from the server's answer. Everything else, such as the
    // choices the group carries, stays as it was in the draft.
    return draft.copyWith({ name, requiredQuantity, maxQuantity, popUpAutomatically });
  }

  protected override remove({ userId, businessId }: Owner, { id }: ItemModifierGroup) {
    return ConnectionManager.getInstance(ModifiersApi).deleteModifierGroup(userId, businessId, id);
  }
  protected override removeQuestion() {
    return texts.modifier_group_delete_question;
  }

  /**
   * announceGroup() also forgets what is kept for selling, so a change made here reaches the next
   * sale as well as the open lists.
   */
  protected override announce(group: ItemModifierGroup, action: EventAction) {
    announceGroup(group, action);
  }

  /** A new group is waiting for its choices. */
  protected override leave(group: ItemModifierGroup, action: EventAction) {
    const { navigation } = this.props;
    // A deleted group has no choices screen to go to, so the way leads back to the list of groups.
    // Created and edited groups both go on to their choices.
    if (action === EventAction.DELETE) navigate(navigation, Screens.ITEM_MODIFIER_GROUP, {});
    else leaveFor(navigation, Screens.ITEM_MODIFIERS, { itemModifierGroupSerialized: group.getSerialized() });
  }

  fields() {
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.modifier_group_name}
            required
            autoFocus={this.isNew}
            maxLength={100}
          />
        </Section>
        <Section title={texts.modifier_group_rules} fields>
          <Pair>
            <AmountField
              {...this.bindValue('requiredQuantity')}
              kind="count"
              placeholder={texts.modifier_group_required}
            />
            <AmountField {...this.bindValue('maxQuantity')} kind="count" placeholder={texts.modifier_group_max} />
          </Pair>
        </Section>
        <Section>
          <SwitchRowComponent
            {...this.bindSwitch('popUpAutomatically')}
            title={texts.modifier_group_popup}
            subtitle={texts.modifier_group_popup_text}
          />
        </Section>
      </>
    );
  }
}

export default withAppearance(ItemModifierGroupDetailView);
