import { createContext, type ReactNode, useEffect, useMemo, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import { resolveEntity } from '@/shell/session/entity';
import { isTabletHorizontal } from '@/shell/session/screen';
import { AppearanceManager } from './AppearanceManager';
import { prepareLooks } from './prepareLooks';
import { COLUMN_WIDTH } from './theme';

export interface AppearanceValue {
  colors: Palette;
  /** The width that content has; styles depend on it, so a turned device draws everything again. */
  width: number;
  /** A tablet held sideways: screens set side by side what otherwise follows each other. */
  wide: boolean;
  /** Nobody reads it here; a new one draws every text again. */
  language: string;
  /** Nor this: whoever may do less, or more, than a moment ago finds each button right. */
  rights: string;
  /** Set inside a panel: rows keep its distance from the edge there, and need no ground of their own. */
  panel?: true;
}

export const AppearanceContext = createContext<AppearanceValue | null>(null);

const panels = new WeakMap<AppearanceValue, AppearanceValue>();
/** The same look, as what stands in a panel sees it. */
export const inPanel = (value: AppearanceValue | null) => {
  if (!value) return null;
  if (!panels.has(value)) panels.set(value, { ...value, panel: true });
  return panels.get(value)!;
};

prepareLooks();

const rightsNow = () => {
  const { role, businessUser } = resolveEntity() ?? {};
  return `${role} ${businessUser?.customRole?.getPermissionIds()}`;
};

/** Stands outermost in each root and hands the look in force to everything below. */
export default function AppearanceProvider({ children }: { children: ReactNode }) {
  const [colors, setColors] = useState(() => AppearanceManager.getInstance().getColors());
  const [language, setLanguage] = useState(() => texts.getLanguage());
  const [rights, setRights] = useState(rightsNow);
  useEffect(() => {
    const events = EventManager.getInstance();
    const subscriptions = [
      events.subscribeEvent(EventType.APPEARANCE_CHANGED, event => setColors(event.colors)),
      events.subscribeEvent(EventType.LANGUAGE_CHANGED, () => setLanguage(texts.getLanguage())),
      events.subscribeEvent(EventType.USER_LOGIN, () => setRights(rightsNow())),
      events.subscribeEvent(EventType.USER_LOAD_SOFT, () => setRights(rightsNow())),
    ];
    AppearanceManager.getInstance().initialize();
    setColors(AppearanceManager.getInstance().getColors()); // it may have changed while this tree was being built
    return () => {
      for (const subscription of subscriptions) subscription.unsubscribe();
    };
  }, []);
  const width = Math.min(useWindowDimensions().width, COLUMN_WIDTH + 48);
  const wide = isTabletHorizontal();
  const value = useMemo(() => ({ colors, width, wide, language, rights }), [colors, width, wide, language, rights]);
  return <AppearanceContext.Provider value={value}>{children}</AppearanceContext.Provider>;
}
