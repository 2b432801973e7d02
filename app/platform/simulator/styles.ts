/*
 * Holds the look that the panel's components share. The frame lays its children in a row against
 * the right edge, so an open drawer takes the edge and the tab moves to its left. `chosen` and
 * `chosenText` are laid over `choice` and `text` and hold only what differs from them.
 */
import { StyleSheet } from 'react-native';

const INK = '#e8eaf0';
/**
 * The ground of the drawer, and also the colour of text on `MARK`, where the light `INK` would be
 * hard to read.
 */
const SURFACE = '#23262f';
const LINE = '#4a5061';
/**
 * Shared by the tab and whatever is chosen.
 */
const MARK = '#ffc651';

/** The panel has one look of its own, so that nobody takes it for a part of the application. */
export const styles = StyleSheet.create({
  frame: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  tab: {
    width: 14,
    paddingVertical: 8,
    alignItems: 'center',
    borderTopLeftRadius: 6,
    borderBottomLeftRadius: 6,
    backgroundColor: MARK,
    opacity: 0.85,
  },
  tabText: { fontSize: 10, lineHeight: 14, color: SURFACE, writingMode: 'vertical-rl' } as object,
  drawer: {
    width: 320,
    maxWidth: '90%',
    height: '100%',
    backgroundColor: SURFACE,
    borderLeftWidth: 1,
    borderColor: LINE,
  },
  header: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 8,
    padding: 12,
    borderBottomWidth: 1,
    borderColor: LINE,
  },
  tabs: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  section: { padding: 12, gap: 12 },
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  choice: { paddingHorizontal: 10, paddingVertical: 8, borderRadius: 6, borderWidth: 1, borderColor: LINE },
  chosen: { backgroundColor: MARK, borderColor: MARK },
  text: { color: INK, fontSize: 13 },
  chosenText: { color: SURFACE, fontWeight: '600' },
  label: { color: INK, fontSize: 12, marginBottom: 4, opacity: 0.8 },
  input: { color: INK, fontSize: 14, padding: 8, borderWidth: 1, borderColor: LINE, borderRadius: 6 },
});
