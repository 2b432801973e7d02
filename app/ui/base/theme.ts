import { Dimensions, StyleSheet, type ViewStyle } from 'react-native';
import { lettersOn } from '@/foundation/format/colors';
import type { Palette } from '@/foundation/palette';

const AMOUNTS = [2, 4, 8, 12, 16, 20, 24] as const;
const SIDES = { t: 'Top', b: 'Bottom', l: 'Left', r: 'Right', h: 'Horizontal', v: 'Vertical' } as const;
type SpacingKey = `${'m' | 'p'}${keyof typeof SIDES}${(typeof AMOUNTS)[number]}`;

/** `mh24` is a horizontal margin of 24, `pt8` a top padding of 8. */
const spacing = Object.fromEntries(
  Object.entries(SIDES).flatMap(([side, name]) =>
    AMOUNTS.flatMap((amount): [string, ViewStyle][] => [
      [`m${side}${amount}`, { [`margin${name}`]: amount }],
      [`p${side}${amount}`, { [`padding${name}`]: amount }],
    ]),
  ),
) as Record<SpacingKey, ViewStyle>;

/** The widest column of text and controls that still reads well on a tablet. */
export const COLUMN_WIDTH = 640;

/** On narrower screens, or with such large letters, texts need the room of the icons. */
export const NARROW_WIDTH = 340;

const row: ViewStyle = { flexDirection: 'row', alignItems: 'center' };
const centered: ViewStyle = { alignItems: 'center', justifyContent: 'center' };
const raised = (depth: number, strength: number): ViewStyle => ({
  boxShadow: `0 ${depth / 2}px ${depth * 2}px rgba(15, 23, 42, ${strength})`,
});

/** Red letters that can be read on the ground of each palette. */
export const warningColor = (colors: Palette) => (colors.logoType === 'light' ? colors.crimson : colors.aux07);

/** The same for green ones. */
export const goodColor = (colors: Palette) => lettersOn(colors.secondaryContent, colors.positive);

const build = (colors: Palette, windowWidth: number) => {
  const divider: ViewStyle = { height: StyleSheet.hairlineWidth, backgroundColor: colors.borderPrimary };
  const roomy = windowWidth > COLUMN_WIDTH;
  return {
    ...spacing,
    flex: { flex: 1 } as ViewStyle,
    flex_1: { flex: 1 } as ViewStyle,
    flex_1_5: { flex: 1.5 } as ViewStyle,
    flex_2: { flex: 2 } as ViewStyle,
    row: { flexDirection: 'row' } as ViewStyle,
    row_center: row,
    row_justify: { ...row, justifyContent: 'center' } as ViewStyle,
    row_space: { ...row, justifyContent: 'space-between' } as ViewStyle,
    row_flex_end: { ...row, justifyContent: 'flex-end' } as ViewStyle,
    align_center: { alignItems: 'center' } as ViewStyle,
    align_self_center: { alignSelf: 'center' } as ViewStyle,
    justify_center: { justifyContent: 'center' } as ViewStyle,
    stretch: { alignSelf: 'stretch' } as ViewStyle,
    width_100: { width: '100%' } as ViewStyle,
    fullwidth: { width: '100%' } as ViewStyle,
    fullheight: { height: '100%' } as ViewStyle,
    absolute_fill: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as ViewStyle,
    line: { ...divider, width: '100%' } as ViewStyle,
    line_stretch: { ...divider, alignSelf: 'stretch' } as ViewStyle,
    shadow: { position: 'absolute', top: 0, right: 0, left: 0, backgroundColor: colors.overlayDark } as ViewStyle,
    elevation2: raised(2, 0.08),
    elevation3: raised(3, 0.1),
    elevation4: raised(4, 0.12),
    elevation5: raised(5, 0.14),
    background_normal: { backgroundColor: colors.primaryAccent } as ViewStyle,
    // A deeper tone of `positive`, on which white letters can be read.
    background_positive: { backgroundColor: '#078270' } as ViewStyle,
    background_destructive: { backgroundColor: colors.destructive } as ViewStyle,
    menu_header_button: { width: 44, height: 44, ...centered } as ViewStyle,
    circle_header_button: {
      width: 44,
      height: 44,
      borderRadius: 22,
      backgroundColor: colors.primaryContent,
      ...centered,
    } as ViewStyle,
    icon_button: { width: 44, height: 44, ...centered } as ViewStyle,
    /** For boxes with the side margins of `mh24`: they end where the content of a centred column ends. */
    tablet_wide_max: { maxWidth: COLUMN_WIDTH } as ViewStyle,
    tablet_self_center: (roomy ? { alignSelf: 'center', width: COLUMN_WIDTH - 48, maxWidth: '100%' } : {}) as ViewStyle,
    /** For lists and columns that fill their parent. */
    tablet_center: { alignSelf: 'center', width: '100%', maxWidth: COLUMN_WIDTH } as ViewStyle,
    tablet_bottom: {
      alignSelf: 'center',
      width: '100%',
      maxWidth: COLUMN_WIDTH,
      paddingBottom: roomy ? 16 : 0,
    } as ViewStyle,
    tablet_dimension_width: { width: Math.min(windowWidth, COLUMN_WIDTH) },
  };
};
export type Theme = ReturnType<typeof build>;

const built = new WeakMap<Palette, { width: number; height: number; fragments: Theme }>();

/** Ready-made style fragments; the same object until the palette or the window's size changes. */
export const theme = (colors: Palette): Theme => {
  const { width, height } = Dimensions.get('window');
  const known = built.get(colors);
  if (known?.width === width && known.height === height) return known.fragments;
  const fragments = build(colors, width);
  built.set(colors, { width, height, fragments });
  return fragments;
};
