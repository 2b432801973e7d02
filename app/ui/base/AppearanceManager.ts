import { Appearance } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { darkColors, getThemeColors, lightColors, setCurrentPalette } from '@/foundation/palette';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { isLiteFocus } from './LitePalette';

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

  private constructor() {
    setCurrentPalette(this.resolveColors());
    Appearance.addChangeListener(() => this.refresh());
    // A device that takes another role shows other screens.
    EventManager.getInstance().subscribeEvent(EventType.NAVIGATION_STATE_CHANGED, () => this.refresh());
  }

  getColors() {
    return getThemeColors();
  }

  getApplicationTheme(): ApplicationTheme {
    return this.getColors() === lightColors ? ApplicationTheme.LIGHT : ApplicationTheme.DARK;
  }

  /** Null where it follows the device. */
  getChosenTheme() {
    return this.chosen;
  }

  /** Brings back what was chosen on this device. Until then the application follows the device. */
  async initialize() {
    try {
      const stored = await DatabaseManager.getInstance().getPreference(ApplicationPreference.APPLICATION_THEME);
      if (stored && !this.chosen) this.show(stored as ApplicationTheme);
    } catch (failure) {
      error('AppearanceManager/initialize', failure);
    }
  }

  /** Chooses the look for good; null follows the device. Once it is seen, it also comes back after a restart. */
  async setApplicationTheme(theme: ApplicationTheme | null) {
    await DatabaseManager.getInstance().setPreference(ApplicationPreference.APPLICATION_THEME, theme ?? '');
    this.show(theme);
  }

  /** Changes the look until the next start. */
  show(theme: ApplicationTheme | null) {
    this.chosen = theme;
    this.refresh();
  }

  private resolveColors() {
    // The lite look is light on every device, also where a component without one stands in it.
    if (isLiteFocus()) return lightColors;
    const theme = this.chosen ?? Appearance.getColorScheme();
    return theme === ApplicationTheme.DARK ? darkColors : lightColors;
  }

  private refresh() {
    const colors = this.resolveColors();
    if (colors === this.getColors()) return;
    setCurrentPalette(colors);
    EventManager.getInstance().dispatchEvent(EventType.APPEARANCE_CHANGED, { colors });
  }
}
