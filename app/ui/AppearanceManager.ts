import { Appearance } from 'react-native';
import { darkColors, getThemeColors, lightColors, setCurrentPalette } from '@/foundation/palette';

export const ApplicationTheme = { LIGHT: 'light', DARK: 'dark' } as const;
export type ApplicationTheme = (typeof ApplicationTheme)[keyof typeof ApplicationTheme];

export const LayoutColumns = { ONE: 1, TWO: 2, THREE: 3 } as const;
export type LayoutColumns = (typeof LayoutColumns)[keyof typeof LayoutColumns];
export const LayoutItemDirection = { HORIZONTAL: 'horizontal', VERTICAL: 'vertical' } as const;
export type LayoutItemDirection = (typeof LayoutItemDirection)[keyof typeof LayoutItemDirection];
export const LayoutCategoryDirection = { HORIZONTAL: 'horizontal', VERTICAL: 'vertical' } as const;
export type LayoutCategoryDirection = (typeof LayoutCategoryDirection)[keyof typeof LayoutCategoryDirection];

/** Keeps the look in force: the one chosen on this device, else the one the device itself is in. */
export class AppearanceManager {
  private static instance?: AppearanceManager;
  static getInstance() {
    return (AppearanceManager.instance ??= new AppearanceManager());
  }

  private constructor() {
    setCurrentPalette(Appearance.getColorScheme() === 'dark' ? darkColors : lightColors);
  }

  getColors() {
    return getThemeColors();
  }

  getApplicationTheme(): ApplicationTheme {
    return this.getColors() === lightColors ? ApplicationTheme.LIGHT : ApplicationTheme.DARK;
  }
}
