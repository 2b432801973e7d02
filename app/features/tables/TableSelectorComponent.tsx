/*
 * Lets somebody pick a table, either to move guests or an order there or to merge with it, and
 * answers the sheet with the table chosen. Each opening stores what was asked, resets the search
 * and the room, and loads all rooms with their tables in one go. From then on room, view and
 * search only filter what is in the state, through shown. One rule, isTableSelectable, decides
 * both which tables the list offers and whether a press is answered or refused with a reason.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TablesApi } from '@/api/tables';
import { sanitizeTerm } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { connectionErrorReason } from '@/foundation/logs/errorTitles';
import { session } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { table as tableTexts } from '@/foundation/texts/table';
import type { OneOf } from '@/models/Model';
import type { FloorPlan } from '@/models/tables/FloorPlan';
import { type RestaurantTable, RestaurantTableStatus as Status } from '@/models/tables/RestaurantTable';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import HeaderComponent from '@/ui/headers/HeaderComponent';
import SearchHeaderComponent from '@/ui/headers/SearchHeaderComponent';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import TableBoard from './TableBoard';
import {
  FloorPlanZoomLevel,
  FloorPlanZoomLevelButton,
  TableInlineDiagramMode,
  TableInlineDiagramModeButton,
  TableInlineDiagramModeButtonMode,
} from './TableViewButtons';
import { getTableLabel, nameTable } from './tableStates';

const texts = textsOf(tableTexts);

/**
 * The object gives the values at run time and the type of the same name their union, so one import
 * serves both.
 */
export const TableSelectorMode = { TRANSFER: 'transfer', MERGE: 'merge' } as const;
export type TableSelectorMode = OneOf<typeof TableSelectorMode>;

interface Opening {
  /**
   * Without a mode the sheet treats the request as a transfer.
   */
  mode?: TableSelectorMode;
  /** The table that is being left. */
  excludeTableId?: number | null;
}

interface State {
  floorPlans: FloorPlan[];
  tables: RestaurantTable[];
  /** Null stands for all, in the list only. */
  selectedFloorPlanId: number | null;
  diagramMode: boolean;
  floorPlanZoom: FloorPlanZoomLevel;
  searchText: string;
  searchLoading: boolean;
  /** Why the table that was pressed is none. */
  refusal: string | null;
  /**
   * The reason why the last load failed. It is cleared when the next load starts, so that a retry
   * does not show the old one.
   */
  failure: string | null;
}

const application = () => ApplicationManager.getInstance();

/** Chooses the table to which guests or one of their orders go. */
class TableSelectorComponent extends AnswerSheet<{}, Opening, RestaurantTable, State> {
  override state: State = {
    ...{ floorPlans: [], tables: [], selectedFloorPlanId: null, diagramMode: false, searchText: '' },
    ...{ searchLoading: false, refusal: null, failure: null, floorPlanZoom: FloorPlanZoomLevel.FULL },
  };
  /**
   * Not part of the state, so changing it draws nothing by itself. opened sets it before its
   * setState, and the drawing that follows already applies the new rules.
   */
  private asked: Opening = {};

  /**
   * loadData passes the rooms it has just received, since the state does not hold them yet at that
   * point.
   */
  private firstPlanId = (plans = this.state.floorPlans) => plans[0]?.id ?? null;

  protected override opened(opening: Opening) {
    this.asked = opening ?? {};
    const diagramMode = application().isTableSelectorDiagramMode();
    this.setState({
      ...{ searchText: '', refusal: null, diagramMode, floorPlanZoom: FloorPlanZoomLevel.FULL },
      selectedFloorPlanId: null,
    });
    this.loadData();
  }

  /** All rooms with their tables, as they are at this moment. */
  private loadData = async () => {
    const owner = session().getOwner();
    if (!owner) return;
    const { userId, businessId } = owner;
    const current = this.turn('loadData');
    this.setState({ searchLoading: true, failure: null });
    const client = ConnectionManager.getInstance(TablesApi).anew();
    try {
      // Tables are requested by the id of their room, so a room without one cannot be asked for.
      const floorPlans = (await client.retrieveFloorPlans(userId, businessId)).filter(({ id }) => id);
      // If one room fails, the whole load fails, so the sheet does not offer an incomplete choice
      // as if it were everything. Tables that come without their room are given it here, as
      // getAllListTitle needs its name.
      const found = await Promise.all(
        floorPlans.map(async floorPlan =>
          (await client.retrieveFloorPlanTables(userId, businessId, floorPlan.id)).map(table =>
            table.copyWith({ floorPlan: table.floorPlan ?? floorPlan }),
          ),
        ),
      );
      if (!current()) return;
      // The view or the room may have been changed while the load ran, so both are read from the
      // state at this moment. A room already chosen stays; otherwise the diagram takes the first
      // one and the list keeps null for all.
      this.setState(({ diagramMode, selectedFloorPlanId }) => ({
        ...{ floorPlans, tables: found.flat(), searchLoading: false },
        selectedFloorPlanId: selectedFloorPlanId ?? (diagramMode ? this.firstPlanId(floorPlans) : null),
      }));
    } catch (failure) {
      error('TableSelectorComponent/loadData', failure);
      if (current()) this.setState({ searchLoading: false, failure: connectionErrorReason(failure) });
    }
  };

  // Which tables can be chosen -----------------------------------------------------------------------------------------

  private isTableSelectable({ id, status, currentSession }: RestaurantTable) {
    // The table being left is out in either mode. Merging needs a session with at least one order,
    // so a count of 0 or none at all is refused. A transfer takes a table that is available or one
    // where guests already sit.
    const { mode = TableSelectorMode.TRANSFER, excludeTableId } = this.asked;
    if (id === excludeTableId) return false;
    if (mode === TableSelectorMode.MERGE) return !!currentSession?.ordersCount;
    return status === Status.AVAILABLE || !!currentSession;
  }

  private getUnusableReason(table: RestaurantTable) {
    const { mode, excludeTableId } = this.asked;
    // Tested ahead of the status, so a table that is both dirty and the one being left is refused
    // for being the same. Merging has a single text for all its refusals.
    const isSame = table.id === excludeTableId;
    const reason =
      mode === TableSelectorMode.MERGE
        ? texts.table_selector_cannot_merge
        : !isSame && table.status === Status.RESERVED
          ? texts.table_selector_cannot_use_occupied
          : !isSame && table.status === Status.DIRTY
            ? texts.table_selector_cannot_use_dirty
            : texts.table_selector_cannot_use_same;
    return fillText(reason, { label: getTableLabel(table) });
  }

  private handleOnPressTable = (table: RestaurantTable) => {
    // Needed for the diagram above all, which also shows tables that cannot be chosen; the list
    // has filtered them out before.
    if (this.isTableSelectable(table)) this.answer(table);
    else this.setState({ refusal: this.getUnusableReason(table) });
  };

  /** With its room, where tables of all rooms stand together. */
  private getAllListTitle = (table: RestaurantTable) =>
    [table.floorPlan?.name, nameTable(table)].filter(Boolean).join(' · ');
  private get isAllFloorPlans() {
    // With a single room its name would add nothing to the titles, so "all" only counts from two
    // rooms on.
    return this.state.selectedFloorPlanId === null && this.state.floorPlans.length > 1;
  }

  private get shown(): RestaurantTable[] {
    const { tables, floorPlans, selectedFloorPlanId, diagramMode, searchText } = this.state;
    const here = tables.filter(table => !selectedFloorPlanId || table.restaurantFloorplanId === selectedFloorPlanId);
    // The diagram shows the room as it is, with the tables that cannot be chosen, and ignores the
    // search text.
    if (diagramMode) return here;
    // The search looks through the room's name as well while all rooms are listed, so typing it
    // finds the tables in that room.
    const titleOf = this.isAllFloorPlans ? this.getAllListTitle : getTableLabel;
    const found = here.filter(
      table => this.isTableSelectable(table) && sanitizeTerm(titleOf(table)).includes(sanitizeTerm(searchText)),
    );
    const placeOf = ({ restaurantFloorplanId }: RestaurantTable) => {
      const place = floorPlans.findIndex(({ id }) => id === restaurantFloorplanId);
      // A table whose room is not in the list goes last: with 3 rooms the places are 0 to 2, and
      // it gets 3 instead of the -1 that would put it first.
      return place < 0 ? floorPlans.length : place;
    };
    // Numeric comparison puts "2" before "10", which plain text order would reverse.
    const byLabel = (one: RestaurantTable, other: RestaurantTable) =>
      getTableLabel(one).localeCompare(getTableLabel(other), undefined, { numeric: true });
    // Sorting in place is harmless to the state, as filter has made a new array. Labels only
    // decide between tables of the same room, where the difference of places is 0.
    return found.sort((one, other) => placeOf(one) - placeOf(other) || byLabel(one, other));
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private handleDiagramModeSelect = (mode: TableInlineDiagramMode) => {
    const diagramMode = mode === TableInlineDiagramMode.DIAGRAM;
    application().setTableSelectorDiagramMode(diagramMode);
    // The diagram draws one room at a time and the list starts with all. If no rooms are loaded
    // yet this is null in either view, and loadData fills in the first one for the diagram.
    this.setState({ diagramMode, refusal: null, selectedFloorPlanId: diagramMode ? this.firstPlanId() : null });
  };

  private renderZoom() {
    // Only the diagram can be zoomed. A wide screen has this button in the title, a narrow one
    // beside the rooms as the board's tool.
    if (!this.state.diagramMode) return null;
    const { LARGE, SMALL } = TableInlineDiagramModeButtonMode;
    return (
      <FloorPlanZoomLevelButton
        mode={this.wide ? LARGE : SMALL}
        value={this.state.floorPlanZoom}
        onPress={level => this.setState({ floorPlanZoom: level })}
        style={!this.wide && { marginRight: 24 }}
        testID="table-selector-zoom"
      />
    );
  }

  /** On a phone the title has no room for both. */
  private renderTitleActions = () => (
    <View style={[this.theme.row_center, { gap: 12, marginRight: 12 }]}>
      {this.wide && this.renderZoom()}
      <TableInlineDiagramModeButton
        mode={this.wide ? TableInlineDiagramModeButtonMode.LARGE : TableInlineDiagramModeButtonMode.SMALL}
        value={this.state.diagramMode ? TableInlineDiagramMode.DIAGRAM : TableInlineDiagramMode.NORMAL}
        onPress={this.handleDiagramModeSelect}
        testID="table-selector-mode"
      />
    </View>
  );

  private renderNothing() {
    const { searchLoading, failure } = this.state;
    // While a load runs nothing is claimed. After it a failure comes first, with a way to try
    // again, and only then the hint on what to choose.
    if (searchLoading) return null;
    if (failure)
      return (
        <InfoCardComponent icon="wifi-off" title={failure} buttonTitle={texts.word_retry} onPress={this.loadData} />
      );
    const isMerge = this.asked.mode === TableSelectorMode.MERGE;
    return (
      <InfoCardComponent
        icon="table-furniture"
        title={isMerge ? texts.table_selector_merge_select : texts.table_session_transfer}
        subtitle={isMerge ? undefined : texts.table_session_transfer_select}
      />
    );
  }

  protected override look() {
    // The const keeps '100%' as a literal type; otherwise it would widen to string.
    return { snapPoints: ['100%' as const], label: texts.table_selector_title, testID: 'table-selector' };
  }

  protected override content() {
    // A refusal stays on the sheet until another room or view is chosen, another table is refused
    // or the sheet opens anew.
    const { floorPlans, selectedFloorPlanId, diagramMode, floorPlanZoom, searchText, searchLoading, refusal } =
      this.state;
    return (
      <View style={this.theme.flex_1}>
        <HeaderComponent
          title={texts.table_selector_title}
          close
          onPressClose={this.dismiss}
          backTestID="table-selector-close"
          rightButton={this.renderTitleActions}
        />
        {!diagramMode && (
          <SearchHeaderComponent
            searchText={searchText}
            loading={searchLoading}
            onChangeText={text => this.setState({ searchText: text })}
            style={{ marginVertical: 8 }}
            testIDPrefix="table-selector"
          />
        )}
        {refusal && <NoticeStrip icon="alert-circle-outline" text={refusal} testID="table-selector-refusal" />}
        <TableBoard
          plans={floorPlans}
          selectedId={selectedFloorPlanId}
          onSelect={id => this.setState({ selectedFloorPlanId: id, refusal: null })}
          hasAll={!diagramMode}
          tool={this.wide ? null : this.renderZoom()}
          tables={this.shown}
          diagramMode={diagramMode}
          zoom={Number(floorPlanZoom)}
          onTablePress={this.handleOnPressTable}
          titleOf={this.isAllFloorPlans ? this.getAllListTitle : undefined}
          nothing={this.renderNothing()}
          testID="table-selector"
        />
      </View>
    );
  }
}

export default withAppearance(TableSelectorComponent);
