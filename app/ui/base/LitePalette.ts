import { session } from '@/foundation/session';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import { FontFamily } from './FontFamily';

/** The one look of the reduced point of sale, whatever the palette in force. */
export const LitePalette = {
  blue: '#006dff',
  deep: '#0052c7',
  title: '#0a3e80',
  brand: '#173b67',
  ink: '#17233b',
  muted: '#62718a',
  label: '#71849a',
  line: '#dbe7f6',
  headerLine: '#d9e1eb',
  cardBorder: '#d8e5f3',
  background: '#ffffff',
  tint: '#eef6ff',
  card: '#fbfdff',
  iconTile: '#e4f0ff',
  icon: '#0870dd',
  field: '#f7fbff',
  fieldBorder: '#bfd8f6',
  fieldValue: '#153e70',
  placeholder: '#9caec0',
  selected: '#edf6ff',
  selectedBorder: '#77b6ff',
  disabled: '#9bbcf0',
  destructive: '#d64545',
  destructiveTile: '#fdecec',
  positive: '#16855f',
  chevron: '#8aa0b8',
  switchTrackOn: '#9cc8ff',
  switchTrackOff: '#e3eaf2',
  secondary: '#eef5fd',
  secondaryText: '#1769c6',
  secondaryBorder: '#c4dcf7',
  radiusCard: 14,
  radiusField: 10,
  radiusButton: 12,
  fontBold: FontFamily.special_bold,
  fontMedium: FontFamily.special_medium,
  fontRegular: FontFamily.special_regular,
  fontBlack: FontFamily.black,
} as const;

/** Small labels and the titles of sections. */
export const liteCaption = {
  fontFamily: LitePalette.fontBold,
  fontSize: 12,
  letterSpacing: 0.5,
  textTransform: 'uppercase',
  color: LitePalette.label,
} as const;

/** True while the device works as the reduced point of sale. */
export const isLiteFocus = () => session().getApplicationFocus() === ApplicationFocus.LITE;
