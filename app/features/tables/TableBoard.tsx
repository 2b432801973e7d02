/*
 * Shows the tables of the chosen room as a drawn plan or as rows, with room chips and a legend of
 * states around them. It holds no state of its own: selection, mode, zoom and tables come from the
 * parent, and choices go back through callbacks. `render` looks up the layout of the selected plan
 * first, and its presence decides both the body and whether the legend is needed. An empty set of
 * tables goes before either view and shows the given replacement.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { table as tableTexts } from '@/foundation/texts/table';
import type { FloorPlan } from '@/models/tables/FloorPlan';
import type { RestaurantTable } from '@/models/tables/RestaurantTable';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import ListTools from '@/ui/lists/ListTools';
import type { Row } from '@/ui/lists/RowComponent';
import { RowList } from '@/ui/lists/RowList';
import StatusBadge from '@/ui/parts/StatusBadge';
import FloorPlanDiagramComponent from './FloorPlanDiagramComponent/FloorPlanDiagramComponent';
import TableSimpleComponent from './TableSimpleComponent';
import { tableStates } from './tableStates';

const texts = textsOf(tableTexts);

interface TableBoardProps {
  plans: readonly FloorPlan[];
  /** Null where the tables of all rooms stand in one list. */
  selectedId: number | null;
  /**
   * Receives null when the chip for all rooms is chosen, the same value that `selectedId` has for
   * it.
   */
  onSelect: (id: number | null) => void;
  /** A chip for all rooms comes first. */
  hasAll?: boolean;
  /** Also when there is one room only. */
  showsLoneRoom?: boolean;
  /** Stands beside the rooms. */
  tool?: ReactNode;
  /**
   * Shown as given: nothing here filters them by `selectedId`, so the parent must pass those that
   * belong to the selection.
   */
  tables: readonly RestaurantTable[];
  diagramMode: boolean;
  /** Of the plan, in percent. */
  zoom: number;
  onTablePress: (table: RestaurantTable) => void;
  /** Names the tables of several rooms. */
  titleOf?: (table: RestaurantTable) => string | undefined;
  /** In place of a list without tables. */
  nothing: ReactNode;
  /**
   * Reaches the list only; the plan has no pull to refresh.
   */
  onRefresh?: () => void;
  refreshing?: boolean;
  /**
   * The start of the ids of the parts: `-room` for the chips, `-tables` for the list and `-table`
   * for a table. On the plan the label of the table follows as well.
   */
  testID: string;
}

const styles = (colors: Palette) => ({
  tools: { flexDirection: 'row', alignItems: 'center' },
  legend: { flexDirection: 'row', gap: 24, paddingRight: 24 },
  legend_below: {
    minHeight: 44,
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
    rowGap: 0,
    paddingLeft: 24,
    backgroundColor: colors.secondaryContent,
    borderTopWidth: 1,
    borderTopColor: colors.borderContent,
  },
  list: { paddingTop: 8, paddingBottom: 20 },
  grid: { paddingHorizontal: 20, paddingVertical: 16 },
  cell: { marginHorizontal: 4 },
});

/** The rooms of a restaurant with their tables: on the plan, as a list, or as a grid where there is room. */
class TableBoard extends BaseComponent<TableBoardProps> {
  /**
   * Serves two places: among the tools on a wide screen, under the plan on a narrow one. There
   * `legend_below` is laid over `legend`, so its column gap of 12 takes the place of 24 and the
   * badges may wrap.
   */
  private renderLegend() {
    return (
      <View style={[this.styles.legend, !this.wide && this.styles.legend_below]}>
        {tableStates.map(({ status, text, color }) => (
          <StatusBadge key={status} text={texts[text]} color={this.colors[color]} />
        ))}
      </View>
    );
  }

  private renderTools(hasLegend: boolean) {
    const { plans, selectedId, onSelect, hasAll, tool, testID } = this.props;
    const rooms = plans.map(({ id, name }) => ({ value: id, text: name ?? '' }));
    // Its null equals the `selectedId` for all rooms, which lets the chip show as chosen. It must
    // stay null, since any number could be the id of a room.
    const all = hasAll ? [{ value: null, text: texts.word_all }] : [];
    return (
      <ListTools table>
        <View style={this.styles.tools}>
          <ChoiceChips
            choices={[...all, ...rooms]}
            value={selectedId}
            onChange={onSelect}
            style={this.theme.flex_1}
            testID={`${testID}-room`}
          />
          {hasLegend && this.wide && this.renderLegend()}
          {tool}
        </View>
      </ListTools>
    );
  }

  private renderList() {
    const { tables, onTablePress, titleOf, onRefresh, refreshing, testID } = this.props;
    // Rows are handed to `RowList` as objects made with `new`, not as elements. Without `titleOf`
    // the title stays undefined.
    const rows: Row[] = tables.map(
      table =>
        new TableSimpleComponent({
          table,
          title: titleOf?.(table),
          onPress: onTablePress,
          style: this.wide ? this.styles.cell : this.theme.mh24,
          testID: `${testID}-table`,
        }),
    );
    return (
      <RowList
        rows={rows}
        columns={this.wide ? 3 : 1}
        contentStyle={this.wide ? this.styles.grid : this.styles.list}
        onRefresh={onRefresh}
        refreshing={refreshing}
        testID={`${testID}-tables`}
      />
    );
  }

  override render() {
    const { plans, selectedId, tables, diagramMode, zoom, onTablePress, nothing, showsLoneRoom, tool, testID } =
      this.props;
    // Stays empty outside diagram mode, when no plan has the selected id, as with all rooms, or
    // when that plan has no layout. In these cases the tables appear as a list, even though the
    // diagram was asked for.
    const layout = diagramMode ? plans.find(({ id }) => id === selectedId)?.layout : null;
    return (
      <View style={this.theme.flex_1}>
        {(plans.length > 1 || showsLoneRoom || !!tool) && this.renderTools(!!layout)}
        {tables.length === 0 && nothing}
        {tables.length > 0 && !layout && this.renderList()}
        {tables.length > 0 && !!layout && (
          <>
            <FloorPlanDiagramComponent
              layout={layout}
              tables={tables}
              onTablePress={onTablePress}
              zoom={zoom / 100}
              testID={`${testID}-table`}
            />
            {!this.wide && this.renderLegend()}
          </>
        )}
      </View>
    );
  }
}

export default withAppearance(TableBoard, styles);
