/*
 * Lists the modifier groups of a business and opens, adds and reorders them. The list holds groups
 * only; while a search is on, shown() appends matching choices taken from the loaded groups, which
 * is why entries are of two types and most methods first ask isGroup(). Changes to a single choice
 * arrive as events and are folded into the group that owns it, so the counts and the search stay
 * current without another fetch.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { ModifiersApi } from '@/api/modifiers';
import { EventAction } from '@/foundation/EventManager';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { modifier } from '@/foundation/texts/modifier';
import type { ItemModifier } from '@/models/catalog/ItemModifier';
import { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { refreshRelationship } from '@/models/lists';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { type Place, RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { SearchWords } from '@/ui/lists/SearchWords';
import { mayEditCatalog } from '../catalog/catalogAccess';
import { forgetSold } from '../catalog/catalogChanges';
import { modifierRow } from './modifierRow';

const texts = textsOf(modifier);

/** A search shows no more of each kind. */
const MOST_FOUND = 10;

/**
 * Tells the two kinds apart by class, so entries have to be real model instances; a serialized
 * group would be taken for a choice.
 */
const isGroup = (entry: ItemModifierGroup | ItemModifier): entry is ItemModifierGroup =>
  entry instanceof ItemModifierGroup;

/** "3 choices · at least 1 · at most 2" */
const describe = (group: ItemModifierGroup) => {
  // Exactly one of the three count texts survives, and a quantity of 0 or null adds nothing. With
  // 3 choices, required 0 and maximum 2, only the count and the "at most" part remain.
  const count = group.getModifiersCount();
  const { requiredQuantity, maxQuantity } = group;
  const parts = [
    !count && texts.modifier_count_none,
    count === 1 && texts.modifier_count_one,
    count > 1 && texts.formatString(texts.modifier_count, count),
    !!requiredQuantity && texts.formatString(texts.modifier_at_least, requiredQuantity),
    !!maxQuantity && texts.formatString(texts.modifier_at_most, maxQuantity),
  ];
  return parts.filter(Boolean).join(' · ');
};

/** The groups of choices that items can offer. A search finds the choices too. */
class ItemModifierGroupView extends RecordList<ItemModifierGroup | ItemModifier> {
  /**
   * The choices need a search of their own, because they are not entries of the list but sit
   * inside its groups.
   */
  private modifierWords = new SearchWords<ItemModifier>(({ name }) => name ?? '');

  about() {
    return {
      name: 'ItemModifierGroupView',
      title: texts.modifier_group_title,
      testID: 'item-modifier-group',
      empty: texts.modifier_group_empty,
      emptyText: texts.modifier_group_empty_text,
      icon: 'playlist-plus',
      add: texts.modifier_group_add,
      event: 'ITEM_MODIFIER_GROUP_CHANGED',
      key: 'itemModifierGroup',
    } as const;
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(ModifiersApi).anew().retrieveModifiersGroups(userId, businessId);
  }

  override componentDidMount() {
    super.componentDidMount();
    this.listen('ITEM_MODIFIER_CHANGED', ({ itemModifier, action }) => {
      // A choice whose group is not loaded here changes nothing in this list.
      const group = this.groups.find(({ id }) => id === itemModifier.itemModifierGroupId);
      if (!group) return;
      const isThere = action !== EventAction.DELETE;
      // The group is copied with its refreshed choices and put back in the list, so that its row
      // counts anew. A deleted choice is taken out, and any other action leaves it in.
      this.pages.put(group.copyWith({ modifiers: refreshRelationship(group.modifiers, itemModifier, isThere) }));
    });
  }

  /**
   * Empty until the first page has come, so callers need no check of their own.
   */
  private get groups() {
    return (this.pages.items ?? []).filter(isGroup);
  }

  protected override words({ name }: ItemModifierGroup | ItemModifier) {
    return name ?? '';
  }
  protected override shown(entries: (ItemModifierGroup | ItemModifier)[]) {
    const { search } = this.state;
    // A search of nothing but spaces counts as none and leaves the list whole. day() uses the same
    // test, so that headings and found choices appear together.
    if (!search.trim()) return entries;
    const modifiers = this.groups.flatMap(group => group.modifiers ?? []);
    // The limit holds for each kind separately: 14 matching groups and 3 matching choices give 10
    // + 3 = 13 rows. Groups come before choices, which keeps each kind together under its heading
    // from day().
    return [...super.shown(entries).slice(0, MOST_FOUND), ...this.modifierWords.find(modifiers, search, MOST_FOUND)];
  }
  protected override day(entry: ItemModifierGroup | ItemModifier) {
    if (!this.state.search.trim()) return '';
    return isGroup(entry) ? texts.modifier_groups : texts.modifier_title;
  }

  protected override canAdd() {
    return mayEditCatalog();
  }

  protected override async order({ userId, businessId }: Owner, places: Place[]) {
    // Waits for the server first: if the request fails, the error goes to the caller and
    // forgetSold() is not reached.
    await ConnectionManager.getInstance(ModifiersApi).reorderItemsModifierGroups(userId, businessId, places);
    forgetSold();
  }

  open(entry: ItemModifierGroup | ItemModifier | null) {
    const { navigation } = this.props;
    if (!entry) return navigate(navigation, Screens.ITEM_MODIFIER_GROUP_DETAIL, {});
    if (isGroup(entry))
      return navigate(navigation, Screens.ITEM_MODIFIERS, { itemModifierGroupSerialized: entry.getSerialized() });
    // The detail screen of a choice needs its group as well. It is looked up among the loaded
    // groups, and without it the press does nothing.
    const group = this.groups.find(({ id }) => id === entry.itemModifierGroupId);
    if (group)
      navigate(navigation, Screens.ITEM_MODIFIER_DETAIL, {
        itemModifierGroupSerialized: group.getSerialized(),
        itemModifierSerialized: entry.getSerialized(),
      });
  }

  row(entry: ItemModifierGroup | ItemModifier) {
    if (!isGroup(entry)) return modifierRow(entry, () => this.open(entry), 'item-modifier-group');
    return new OptionRowComponent({
      title: entry.name ?? '',
      subtitle: describe(entry),
      fixedHeight: true,
      onPress: () => this.open(entry),
      testID: `item-modifier-group-${entry.name}`,
    });
  }
}

export default withAppearance(ItemModifierGroupView);
