import { type EventAction, EventManager } from '@/foundation/EventManager';
import type { ItemModifier } from '@/models/catalog/ItemModifier';
import type { ItemModifierGroup } from '@/models/catalog/ItemModifierGroup';
import { forgetSold } from '../catalog/catalogChanges';

// After a write: the next sale asks for what can be chosen now, and open lists hear of it.

export function announceGroup(itemModifierGroup: ItemModifierGroup, action: EventAction) {
  forgetSold();
  EventManager.getInstance().dispatchEvent('ITEM_MODIFIER_GROUP_CHANGED', { action, itemModifierGroup });
}

export function announceModifier(itemModifier: ItemModifier, action: EventAction) {
  forgetSold();
  EventManager.getInstance().dispatchEvent('ITEM_MODIFIER_CHANGED', { action, itemModifier });
}
