/*
 * Lets somebody choose one of several found washes in a sheet. The caller presents the tasks, look
 * sizes the sheet from them, content lists them, and a pressed row passes its task to answer.
 */
import { Text } from 'react-native';
import TaskRowComponent from '@/features/workstations/TaskRowComponent';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { tunnelStation } from '@/foundation/texts/workstations/tunnelStation';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { heightOfRow } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';

const texts = textsOf(tunnelStation);

/**
 * Space kept for the title and the text above the rows.
 */
const HEAD = 110;
/**
 * Limits the height of the sheet, not the number of rows in it.
 */
const MOST_ROWS = 5;

const styles = (colors: Palette) => ({
  title: {
    paddingHorizontal: 24,
    fontFamily: FontFamily.special_bold,
    fontSize: 20,
    color: colors.primaryText,
  },
  text: {
    paddingHorizontal: 24,
    paddingBottom: 12,
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: colors.secondaryText,
  },
});

/** Several washes that one search has found. */
class WorkstationTunnelTaskFoundSelector extends AnswerSheet<object, OrderWorkstationTask[], OrderWorkstationTask> {
  /**
   * Used for measuring and for showing, so the measured heights belong to the same kind of row.
   */
  private rowsOf = (tasks: OrderWorkstationTask[]) =>
    tasks.map(task => new TaskRowComponent({ task, onPress: chosen => this.answer(chosen) }));

  protected override look(tasks: OrderWorkstationTask[]) {
    // With seven tasks the sheet is as high as HEAD plus the first five rows, while content still
    // lists all seven.
    const rows = this.rowsOf(tasks.slice(0, MOST_ROWS)).reduce((sum, row) => sum + heightOfRow(row), 0);
    return { snapPoints: [HEAD + rows], label: texts.workstation_tunnel_search_found_title, testID: 'tunnel-found' };
  }

  protected override content(tasks: OrderWorkstationTask[]) {
    return (
      <>
        <Text style={this.styles.title} accessibilityRole="header">
          {texts.workstation_tunnel_search_found_title}
        </Text>
        <Text style={this.styles.text}>{texts.workstation_tunnel_search_found_text}</Text>
        <RowList rows={this.rowsOf(tasks)} />
      </>
    );
  }
}

export default withAppearance(WorkstationTunnelTaskFoundSelector, styles);
