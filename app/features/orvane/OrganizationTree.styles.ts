/*
 * Holds the sizes and styles of the organization tree. The exported numbers also feed the
 * component's arithmetic for row heights, connecting lines and the number of faces that fit, so a
 * change here moves those too. The line and elbow styles are incomplete on their own: the
 * component adds their offsets, heights and colours for each row.
 */
import type { Palette } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';

/**
 * The picture starts after a padding of 24, so its middle lies at 24 + 64 / 2 = 56, where the
 * component runs its first vertical line. Another size here needs another offset there.
 */
const ROOT = 64;
export const MARK = 44;
export const FACE = 36;
/** How much of a face the next one leaves free. */
export const FACE_STEP = 28;
/**
 * Both row heights are for letters at scale 1; the component multiplies them by letterScale.
 */
export const BRANCH_HEIGHT = 68;
export const GROUP_HEIGHT = 52;
/**
 * From the line at 105 an elbow reaches 131, just short of the 140 where a group at depth 2
 * begins.
 */
const ELBOW = 26;

/**
 * Without as const the values would widen to string and no longer fit the style types.
 */
const center = { alignItems: 'center', justifyContent: 'center' } as const;

/**
 * Each face is pulled left by 36 - 28 = 8, and the padding of faces makes up for it on the first
 * one, so three faces take 8 + 3 * 28 = 92.
 */
export default (colors: Palette) => ({
  root: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  picture: {
    ...center,
    alignSelf: 'flex-end',
    width: ROOT,
    height: ROOT,
    backgroundColor: colors.primaryContent,
    borderRadius: 16,
  },
  picture_text: { fontFamily: FontFamily.special_bold, fontSize: 30, color: colors.secondaryAccent },
  name: { fontFamily: FontFamily.special_bold, fontSize: 24, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: 24 },
  mark: { ...center, width: MARK, height: MARK, marginRight: 12, borderRadius: MARK / 2 },
  mark_text: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.textOnDark },
  branch_name: { flex: 1, fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
  branch_count: { marginLeft: 8, fontFamily: FontFamily.bold, fontSize: 18, color: colors.primaryText },
  group_name: { flex: 1, fontFamily: FontFamily.regular, fontSize: 17, color: colors.primaryText },
  group_count: {
    minWidth: 32,
    fontFamily: FontFamily.regular,
    fontSize: 17,
    textAlign: 'right',
    color: colors.secondaryText,
  },
  hidden: { flexDirection: 'row', alignItems: 'center', gap: 2, marginLeft: 6 },
  hidden_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  faces: { flexDirection: 'row', paddingLeft: FACE - FACE_STEP },
  face: { marginLeft: FACE_STEP - FACE, borderWidth: 2, borderColor: colors.secondaryContent },
  line: { position: 'absolute', width: 2 },
  elbow: {
    position: 'absolute',
    width: ELBOW,
    borderLeftWidth: 2,
    borderBottomWidth: 2,
    borderBottomLeftRadius: 14,
  },
});
