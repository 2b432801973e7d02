/*
 * Maps each modifier screen to a function that imports its view, so a view's module is loaded only
 * when its function is called.
 */
import { Screens } from '@/shell/navigation/Screens';

export const modifiers = {
  screens: {
    business: {
      [Screens.ITEM_MODIFIER_GROUP]: () => import('./ItemModifierGroupView'),
      [Screens.ITEM_MODIFIER_GROUP_DETAIL]: () => import('./ItemModifierGroupDetailView'),
      [Screens.ITEM_MODIFIERS]: () => import('./ItemModifiersView'),
      [Screens.ITEM_MODIFIER_DETAIL]: () => import('./ItemModifierDetailView'),
    },
  },
};
