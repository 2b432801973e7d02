/*
 * Lists the choices of the one modifier group handed over by the route, and opens, adds and
 * reorders them. The group is kept in a field and replaced when an event reports a change to it,
 * while the choices come from the server through fetch(). Both are joined again in params, which
 * every way out of this screen passes on.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { ModifiersApi } from '@/api/modifiers';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { modifier } from '@/foundation/texts/modifier';
import { ItemModifier } from '@/models/catalog/ItemModifier';
import type { ItemModifierGroupSerialized } from '@/models/catalog/ItemModifierGroup';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import type { Action } from '@/ui/archetypes/ActionSheet';
import { type Place, RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { mayEditCatalog } from '../catalog/catalogAccess';
import { forgetSold } from '../catalog/catalogChanges';
import { placeBelow } from '../catalog/itemTypes';
import { modifierRow } from './modifierRow';

const texts = textsOf(modifier);

/** What can be chosen in one group. */
class ItemModifiersView extends RecordList<
  ItemModifier,
  ScreenProps<{ itemModifierGroupSerialized: ItemModifierGroupSerialized }>
> {
  /**
   * The route has to carry a group; without params this line throws. The field is not state, so
   * whoever replaces it has to ask for a new render.
   */
  private group = this.props.route.params!.itemModifierGroupSerialized.deserialize();

  /**
   * The group field is filled only after the base constructor has run, so a call from there would
   * find it undefined and get an empty title.
   */
  about() {
    return {
      name: 'ItemModifiersView',
      title: this.group?.name ?? '',
      testID: 'item-modifiers',
      empty: texts.modifier_empty,
      emptyText: texts.modifier_empty_text,
      icon: 'playlist-plus',
      add: texts.modifier_add,
      event: 'ITEM_MODIFIER_CHANGED',
      key: 'itemModifier',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(ModifiersApi).retrieveModifiers(userId, businessId, this.group.id);
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen('ITEM_MODIFIER_GROUP_CHANGED', ({ itemModifierGroup, action }) => {
      // Events for other groups are ignored, and so is the deletion of this one, which leaves the
      // last known group in place.
      if (itemModifierGroup?.id !== this.group.id || action === EventAction.DELETE) return;
      this.group = itemModifierGroup;
      // The title is read from the group field, and setting that field alone would not draw it
      // again.
      this.forceUpdate();
    });
  }

  /**
   * The event tells of choices in every group, so those of other groups are stopped here before
   * they enter this list. A change without a record is passed on.
   */
  protected override changed(changed: ItemModifier | null, action: EventAction) {
    if (!changed || changed.itemModifierGroupId === this.group.id) super.changed(changed, action);
  }

  protected override words({ name }: ItemModifier) {
    return name ?? '';
  }
  protected override canAdd() {
    return mayEditCatalog();
  }

  protected override async order({ userId, businessId }: Owner, places: Place[]) {
    await ConnectionManager.getInstance(ModifiersApi).reorderItemsModifiers(userId, businessId, places);
    forgetSold();
  }

  private get params() {
    // Loaded choices take the place of those the group came with, which may be older. Until the
    // first page is there, the group's own are used.
    const modifiers = this.pages.items ?? this.group.modifiers;
    return { itemModifierGroupSerialized: this.group.copyWith({ modifiers }).getSerialized() };
  }

  open(held: ItemModifier | null) {
    // A new choice gets its priority from the choices loaded so far, or from an empty list if none
    // have come yet.
    const itemModifier = held ?? new ItemModifier().copyWith({ priority: placeBelow(this.pages.items ?? []) });
    navigate(this.props.navigation, Screens.ITEM_MODIFIER_DETAIL, {
      ...this.params,
      itemModifierSerialized: itemModifier.getSerialized(),
    });
  }

  protected override menu(): Action[] {
    // Whoever may not edit gets no menu at all, the entries of the base class included.
    if (!mayEditCatalog()) return [];
    return [
      {
        title: texts.modifier_group_edit,
        icon: 'pencil-outline',
        onPress: () => navigate(this.props.navigation, Screens.ITEM_MODIFIER_GROUP_DETAIL, this.params),
      },
      ...super.menu(),
    ];
  }

  row(held: ItemModifier) {
    return modifierRow(held, () => this.open(held), 'item-modifiers');
  }
}

export default withAppearance(ItemModifiersView);
