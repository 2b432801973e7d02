/**
 * Spacing for a search field, alone or in a row with a close button.
 */
export default () => ({
  embedded: { marginTop: 16, marginBottom: 8 },
  filled: { marginTop: 8, paddingHorizontal: 16 },
  header: { flexDirection: 'row', alignItems: 'center', paddingBottom: 8 },
  header_field: { flex: 1, width: 'auto', paddingRight: 4 },
  close: { marginRight: 12 },
});
