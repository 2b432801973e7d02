import { stringToHslColorExtended } from '@/foundation/format/names';
import { refreshRelationship } from '../lists';
import { Model, twinOf } from '../Model';
import { ItemModifier } from './ItemModifier';

export class ItemModifierGroup extends Model {
  static override nested = { modifiers: () => ItemModifier };
  static override dates = ['createdAt'];
  id: number | null = null;
  businessId: number | null = null;
  userId: number | null = null;
  name: string | null = null;
  /** Least and most units of the group's modifiers on one line; each in force only above 0. */
  requiredQuantity: number | null = null;
  maxQuantity: number | null = null;
  /** Adding an item that offers this group opens the line editor at once. */
  popUpAutomatically: boolean | null = null;
  priority: number | null = null;
  createdAt: Date | null = null;
  modifiers: ItemModifier[] | null = null;

  getSerialized() {
    return new ItemModifierGroupSerialized(JSON.stringify(this));
  }

  /** Some answers name the list `itemModifiers`. */
  protected override normalize() {
    const list = this.undeclared('itemModifiers');
    if (!this.modifiers && Array.isArray(list)) {
      this.modifiers = list.map(modifier => new ItemModifier().deserialize(modifier));
    }
  }

  getModifiersCount() {
    return this.modifiers?.length ?? 0;
  }

  refreshModifierRelationship(modifier: ItemModifier) {
    this.modifiers = refreshRelationship(this.modifiers, modifier, modifier.itemModifierGroupId === this.id);
  }

  getColor() {
    return stringToHslColorExtended(this.name ?? '');
  }
}
export class ItemModifierGroupSerialized extends twinOf(() => ItemModifierGroup) {}

/** Offers a group with an item. */
export class ItemModifierAssignation extends Model {
  static override nested = { itemModifierGroup: () => ItemModifierGroup };
  static override dates = ['createdAt'];
  id: number | null = null;
  itemId: number | null = null;
  itemModifierGroupId: number | null = null;
  createdAt: Date | null = null;
  itemModifierGroup: ItemModifierGroup | null = null;
}
