/*
 * Gives the text field its second look. When isLiteFocus() holds, TextInputComponent lays each
 * entry over the base entry of the same name, so an entry lists just what differs, and its name
 * has to exist in the base styles too.
 */
import { LitePalette } from '../base/LitePalette';

export default {
  text_container: {
    minHeight: 48,
    backgroundColor: LitePalette.field,
    borderColor: LitePalette.fieldBorder,
    borderRadius: LitePalette.radiusField,
  },
  text_container_focused: { borderColor: LitePalette.blue, boxShadow: `0 0 0 1px ${LitePalette.blue}` },
  text_container_wrong: { borderColor: LitePalette.destructive },
  text_container_wrong_focused: { boxShadow: `0 0 0 1px ${LitePalette.destructive}` },
  text_input: { fontFamily: LitePalette.fontMedium, fontSize: 16, color: LitePalette.fieldValue },
  text_label: { backgroundColor: LitePalette.background, color: LitePalette.label, fontFamily: LitePalette.fontBold },
  error_text: { fontFamily: LitePalette.fontRegular, color: LitePalette.destructive },
} as const;
