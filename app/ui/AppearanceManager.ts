/*
 * Chooses between the light and dark palettes and announces each switch. Only the chosen theme is
 * stored here; the palette in force is set and read through the palette module. A choice made in
 * the application and a change on the device both end in refresh, which resolves the palette anew.
 */
import { Appearance } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';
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

  private chosen: ApplicationTheme | null = null;

  /**
   * The first palette is set without an event. The listener is never removed, since the single
   * instance is kept for good.
   */
  private constructor() {
    setCurrentPalette(this.resolveColors());
    Appearance.addChangeListener(() => this.refresh());
  }

  getColors() {
    return getThemeColors();
  }

  getApplicationTheme(): ApplicationTheme {
    // Compared by identity: a copy of lightColors would count as dark.
    return this.getColors() === lightColors ? ApplicationTheme.LIGHT : ApplicationTheme.DARK;
  }

  /** Without a theme the application follows the device. */
  setApplicationTheme(theme: ApplicationTheme | null) {
    this.chosen = theme;
    this.refresh();
  }

  private resolveColors() {
    // A device that reports no scheme gets the light palette.
    const theme = this.chosen ?? Appearance.getColorScheme();
    return theme === ApplicationTheme.DARK ? darkColors : lightColors;
  }

  private refresh() {
    const colors = this.resolveColors();
    // Choosing dark on a device that is dark already changes the choice but not the palette, so
    // nobody is told.
    if (colors === this.getColors()) return;
    // Set before the event goes out, so that listeners who ask for the colours get the new ones.
    setCurrentPalette(colors);
    EventManager.getInstance().dispatchEvent(EventType.APPEARANCE_CHANGED, { colors });
  }
}
