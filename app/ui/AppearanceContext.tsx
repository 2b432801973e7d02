import { createContext, type ReactNode, useMemo } from 'react';
import type { Palette } from '@/foundation/palette';
import { AppearanceManager } from './AppearanceManager';

export interface AppearanceValue {
  colors: Palette;
}

export const AppearanceContext = createContext<AppearanceValue | null>(null);

/** Stands outermost in each root and hands the look in force to everything below. */
export default function AppearanceProvider({ children }: { children: ReactNode }) {
  const value = useMemo(() => ({ colors: AppearanceManager.getInstance().getColors() }), []);
  return <AppearanceContext.Provider value={value}>{children}</AppearanceContext.Provider>;
}
