/*
 * Shows the rooms of the signed-in account with their tables and keeps them current while the
 * screen is open. loadData fetches the rooms and picks one, then loadTables fetches its tables and
 * hands them to show, which writes them to both the manager's cache and the state. Changes by
 * colleagues arrive as events and take the same way through show. Answers can overtake each other,
 * so loadData asks its turn and loadTables compares the room's id before they touch the state. The
 * manager outlives the screen, which is why the chosen room and the cached tables are kept there.
 */
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TablesApi } from '@/api/tables';
import { followColleagues } from '@/features/orders/followColleagues';
import { EventType } from '@/foundation/EventManager';
import { formatDateHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { ApplicationPreference } from '@/foundation/store/ApplicationPreference';
import { DatabaseManager } from '@/foundation/store/DatabaseManager';
import { floor } from '@/foundation/texts/floor';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { table as tableTexts } from '@/foundation/texts/table';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { FloorPlan } from '@/models/tables/FloorPlan';
import type { RestaurantTable } from '@/models/tables/RestaurantTable';
import { backend } from '@/platform/backend';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen, fetchAhead } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import IconButton from '@/ui/controls/IconButton';
import { LoadingStatus } from '@/ui/dialogs/ContainerLoadingComponent';
import { MissingList } from '@/ui/lists/MissingList';
import InfoCardComponent from '@/ui/parts/InfoCardComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import { type SessionChange, withChange } from './sessionChange';
import TableBoard from './TableBoard';
import { TableManagementManager } from './TableManagementManager';
import {
  FloorPlanZoomLevel,
  FloorPlanZoomLevelButton,
  isZoomLevel,
  TableInlineDiagramMode,
  TableInlineDiagramModeButton,
  TableInlineDiagramModeButtonMode,
} from './TableViewButtons';

const texts = textsOf(tableTexts, floor);
/** Guests sit down and pay without a network, too. */
const AHEAD = [Screens.TABLE_SESSION_OPEN, Screens.TABLE_SESSION_MANAGER, Screens.SERVICE_PAYMENT_ACTION];
/**
 * Fetched at each use, so the instance is created when it is first needed and not when the module
 * loads.
 */
const manager = () => TableManagementManager.getInstance();

interface State {
  floorPlans: FloorPlan[];
  /**
   * The room chosen earlier for this account, else the first one; null where there are no rooms or
   * none have been loaded.
   */
  selectedFloorPlan: FloorPlan | null;
  tables: RestaurantTable[];
  /** Nothing is known of the room yet. */
  loadingTables: boolean;
  /**
   * True from the start until a load has ended. Nothing sets it to true again, so later loads run
   * behind what is already on the screen.
   */
  loading: boolean;
  /** Nobody has told this device whether there are rooms. */
  isMissing: boolean;
  /**
   * Set when somebody asks for a refresh, and cleared at the end of loadData.
   */
  refreshing: boolean;
  diagramMode: boolean;
  floorPlanZoom: FloorPlanZoomLevel;
  /** Since when nobody has told this device anything; null where it was never told. */
  outdated: { since: Date | null } | null;
}

/** Which tables are free, and what the guests at the others have. A press seats guests or opens what they ordered. */
class TableManagementView extends ScreenComponent<ScreenProps, State> {
  override state: State = {
    ...{ floorPlans: [], selectedFloorPlan: null, tables: [] },
    ...{ loadingTables: false, loading: true, isMissing: false, refreshing: false, outdated: null },
    diagramMode: true,
    floorPlanZoom: FloorPlanZoomLevel.FULL,
  };
  /**
   * The room whose tables were asked for last. loadTables compares it with its own plan to drop
   * late answers, and show uses it for the cache key, so it must change before the request goes
   * out.
   */
  private activeTablesFloorPlanId: number | null = null;
  /**
   * Turns true at the first connection and stays so. It tells a connection that was lost from one
   * that never was.
   */
  private wasConnected = false;

  /**
   * The listener for table changes is added before follow() starts the query whose news it
   * receives. follow() also fills what withNews looks up, so without it both live changes and the
   * correction of late answers would be gone.
   */
  override componentDidMount() {
    this.loadPreferences();
    this.loadData();
    this.releases.add(this.props.navigation.addListener('focus', () => this.loadData()));
    this.listen(EventType.RESTAURANT_TABLE_SESSION_CHANGED, this.handleSessionStatusChanged);
    // The room may have been drawn anew.
    this.listenInFront(EventType.KEPT_ANSWER_CHANGED, name => {
      // The space in the pattern ends the name, so "tables 7" matches while "tables-old 7" and the
      // manager's own "parties" do not.
      if (/^(floor-plans|tables) /.test(name)) this.loadData();
    });
    this.releases.add(manager().follow());
    this.releases.add(followColleagues());
    this.releases.add(backend.documents.watchConnection(this.handleOnConnection));
    fetchAhead(AHEAD);
  }

  // What it knows ------------------------------------------------------------------------------------------------------

  private async loadPreferences() {
    const { TABLE_MANAGEMENT_DIAGRAM_MODE, TABLE_MANAGEMENT_FLOOR_PLAN_ZOOM } = ApplicationPreference;
    const database = DatabaseManager.getInstance();
    try {
      const mode = await database.getPreference(TABLE_MANAGEMENT_DIAGRAM_MODE);
      const zoom = Number(await database.getPreference(TABLE_MANAGEMENT_FLOOR_PLAN_ZOOM));
      // Null means that nothing was ever stored, and the diagram stays the default. Without this
      // test null would compare as unequal to 'true' and switch to the list.
      if (mode !== null) this.setState({ diagramMode: mode === 'true' });
      // Text that is no number has become NaN by now and a missing value 0, so the level is taken
      // over only after this check.
      if (isZoomLevel(zoom)) this.setState({ floorPlanZoom: zoom });
    } catch (failure) {
      error('TableManagementView/loadPreferences', failure);
    }
  }

  /**
   * Null says that the tables of this room were never loaded, an empty array that the room is
   * known to have none. Callers derive loadingTables from that difference, so the two must not be
   * merged.
   */
  private cached(plan: FloorPlan | null) {
    const owner = session().getOwner();
    return plan?.id && owner ? manager().getCachedTablesForFloorPlan(owner.userId, owner.businessId, plan.id) : null;
  }

  /**
   * Runs on mounting, on focus, after a refresh, when kept rooms or tables change and when the
   * connection returns, so calls can overlap. current() is therefore asked after the wait, before
   * any state is changed.
   */
  private loadData = async () => {
    const owner = session().getOwner();
    // Both flags have to fall here as well, or the screen would go on waiting for a load that
    // never starts.
    if (!owner) return this.setState({ loading: false, refreshing: false });
    const { userId, businessId } = owner;
    const current = this.turn('loadData');
    const { loading, refreshing } = this.state;
    if (loading && !refreshing) this.containerLoadingComponent.current?.setStatus(LoadingStatus.LOADING);
    try {
      const floorPlans = await manager().getFloorPlansForEntity(userId, businessId);
      if (!current()) return;
      const selectedFloorPlan = manager().resolveSelectedFloorPlan(floorPlans, userId, businessId);
      const known = this.cached(selectedFloorPlan);
      const isSame = selectedFloorPlan?.id === this.state.selectedFloorPlan?.id;
      // On a reload of the same room the tables on the screen stay until new ones arrive. For
      // another room they would be wrong, so its cached tables take their place, or none.
      const tables = isSame ? this.state.tables : (known ?? []);
      // Only a room without cached tables counts as loading. While this is true, renderNothing
      // stays silent instead of calling the room empty.
      const loadingTables = !!selectedFloorPlan && !known;
      this.setState({ floorPlans, selectedFloorPlan, tables, loadingTables, isMissing: false });
      // Not awaited, so the rooms appear before their tables do. loadTables catches its own
      // failures, and nothing is left unhandled.
      this.loadTables(selectedFloorPlan);
    } catch (failure) {
      error('TableManagementView/loadData', failure);
      // The rooms already loaded stay in the state, so a failed reload does not take the board
      // away.
      if (current()) this.setState({ isMissing: true });
    }
    // A call that has been overtaken leaves the indicators alone, as they now belong to the later
    // one.
    if (!current()) return;
    this.containerLoadingComponent.current?.setStatus(LoadingStatus.NONE);
    this.setState({ loading: false, refreshing: false });
  };

  private async loadTables(plan: FloorPlan | null) {
    const owner = session().getOwner();
    if (!plan?.id || !owner) return;
    this.activeTablesFloorPlanId = plan.id;
    const isActive = () => this.activeTablesFloorPlanId === plan.id;
    const { userId, businessId } = owner;
    try {
      const found = await ConnectionManager.getInstance(TablesApi).retrieveFloorPlanTables(userId, businessId, plan.id);
      // The answer may be older than news that came while it was under way. withNews puts the
      // change over each table for which the news has the later updatedAt.
      if (isActive()) this.show(manager().withNews(found));
    } catch (failure) {
      error('TableManagementView/loadTables', failure);
      if (isActive()) this.setState({ tables: this.cached(plan) ?? [], loadingTables: false });
    }
  }

  /**
   * The tables must belong to the room in activeTablesFloorPlanId, as they are cached under its
   * id. Changes by colleagues are cached too, so coming back to a room does not bring up the state
   * before them.
   */
  private show(tables: RestaurantTable[]) {
    const owner = session().getOwner();
    const id = this.activeTablesFloorPlanId;
    if (owner && id) manager().setTablesCacheForFloorPlan(owner.userId, owner.businessId, id, tables);
    this.setState({ tables, loadingTables: false });
  }

  // What happens meanwhile ---------------------------------------------------------------------------------------------

  private handleSessionStatusChanged = (change: SessionChange) => {
    const { tables } = this.state;
    // Ids are compared as numbers, since either side may hold text. A change without a table gives
    // NaN, which equals nothing. News of tables in other rooms is left out here, but the manager
    // remembers it for withNews when that room is loaded.
    if (tables.some(({ id }) => Number(id) === Number(change?.restaurantTableId)))
      this.show(withChange(tables, change));
  };

  private handleOnConnection = (isConnected: boolean) => {
    // Read before setState clears outdated. Only a return after a loss loads anew; the first
    // report of a working connection does not, as componentDidMount has already loaded.
    const isBack = isConnected && !!this.state.outdated;
    // If the first report is false, since is null and the strip says that the time is unknown.
    // After true and then false, it is the moment of the loss.
    const since = this.wasConnected ? new Date() : null;
    this.wasConnected ||= isConnected;
    this.setState({ outdated: isConnected ? null : { since } });
    if (isBack) this.loadData();
  };

  // What people do -----------------------------------------------------------------------------------------------------

  private handleOnSelectFloorPlan = (planId: number | null) => {
    const { floorPlans, selectedFloorPlan } = this.state;
    const plan = floorPlans.find(({ id }) => id === planId);
    // Leaves out null, a room that is not in the list and a press on the room already shown, none
    // of which needs a request.
    if (!plan?.id || plan.id === selectedFloorPlan?.id) return;
    const owner = session().getOwner();
    // loadData resolves the room through the manager on each focus. Without this the next load
    // would jump back to the room chosen before, or to the first.
    if (owner) manager().setSelectedFloorPlanId(owner.userId, owner.businessId, plan.id);
    const known = this.cached(plan);
    this.setState({ selectedFloorPlan: plan, tables: known ?? [], loadingTables: !known });
    this.loadTables(plan);
  };

  private handleOnTablePress = (table: RestaurantTable) => {
    const { navigation } = this.props;
    // The session may come as an object or as its id alone. A table with neither is free, and the
    // press leads to seating guests.
    const sessionId = table.currentSession?.id ?? table.currentSessionId;
    if (sessionId)
      navigate(navigation, Screens.TABLE_SESSION_MANAGER, {
        restaurantTableSessionId: sessionId,
        restaurantTable: table,
      });
    else navigate(navigation, Screens.TABLE_SESSION_OPEN, { table });
  };

  private handleDiagramModeSelect = (mode: TableInlineDiagramMode) => {
    const diagramMode = mode === TableInlineDiagramMode.DIAGRAM;
    this.setState({ diagramMode });
    // Stored as 'true' or 'false'; loadPreferences compares with exactly 'true'.
    DatabaseManager.getInstance().setPreference(
      ApplicationPreference.TABLE_MANAGEMENT_DIAGRAM_MODE,
      String(diagramMode),
    );
  };

  private handleFloorPlanZoomSelect = (floorPlanZoom: FloorPlanZoomLevel) => {
    this.setState({ floorPlanZoom });
    DatabaseManager.getInstance().setPreference(
      ApplicationPreference.TABLE_MANAGEMENT_FLOOR_PLAN_ZOOM,
      String(floorPlanZoom),
    );
  };

  /**
   * loadData is the callback of setState because it reads refreshing from the state: only once
   * that is true does it leave out the large loading indicator.
   */
  private handleOnRefresh = () => this.setState({ refreshing: true }, this.loadData);

  // What is seen ---------------------------------------------------------------------------------------------------------

  private renderHeaderRightButton = () => {
    const { floorPlans, diagramMode, floorPlanZoom } = this.state;
    const { SMALL, LARGE } = TableInlineDiagramModeButtonMode;
    // Without rooms there is nothing to zoom or to switch, so the header stays empty.
    if (!floorPlans.length) return null;
    return (
      <View style={[this.theme.row_center, { gap: 12, marginHorizontal: 12 }]}>
        {diagramMode && (
          <FloorPlanZoomLevelButton
            mode={LARGE}
            value={floorPlanZoom}
            onPress={this.handleFloorPlanZoomSelect}
            testID="tables-zoom"
          />
        )}
        <TableInlineDiagramModeButton
          mode={this.wide ? LARGE : SMALL}
          value={diagramMode ? TableInlineDiagramMode.DIAGRAM : TableInlineDiagramMode.NORMAL}
          onPress={this.handleDiagramModeSelect}
          testID="tables-mode"
        />
      </View>
    );
  };

  /** Managers go on from here; all others learn where rooms are drawn. */
  private draws = () => ApplicationManager.getInstance().hasProfessionalPermission();

  /** Another room, or another place for a table. */
  private renderWayToRooms() {
    // Two separate conditions: the permission to draw rooms, and a screen that can be opened at
    // present.
    if (!this.draws() || !canOpen(Screens.FLOOR_PLAN_MANAGER)) return null;
    const open = () => navigate(this.props.navigation, Screens.FLOOR_PLAN_MANAGER, {});
    return <IconButton icon="pencil-outline" label={texts.floor_plans_title} onPress={open} testID="tables-rooms" />;
  }

  private renderNothing() {
    const { loadingTables, refreshing, selectedFloorPlan } = this.state;
    // An empty board may only be explained once the tables have been looked for. Before that, or
    // without a room, nothing is said.
    if (loadingTables || !selectedFloorPlan) return null;
    // The next screen gets the room in serialized form instead of the FloorPlan object itself.
    const floorPlanSerialized = selectedFloorPlan.getSerialized();
    const draw = () => navigate(this.props.navigation, Screens.FLOOR_PLAN_SUMMARY, { floorPlanSerialized });
    return (
      <InfoCardComponent
        icon="table-furniture"
        title={texts.table_management_tables_empty}
        {...(this.draws()
          ? { buttonTitle: texts.floor_plan_diagram_editor, onPress: draw, buttonTestID: 'tables-draw' }
          : { subtitle: texts.table_management_tables_empty_text })}
        onRefresh={this.handleOnRefresh}
        refreshing={refreshing}
      />
    );
  }

  private renderOutdated() {
    const { outdated } = this.state;
    // No object means that the connection stands. An object whose since is null still draws the
    // strip, with the text that names no time.
    if (!outdated) return null;
    const text = outdated.since
      ? fillText(texts.table_outdated, { time: formatDateHour(inShop(outdated.since)) })
      : texts.table_outdated_unknown;
    return <NoticeStrip icon="wifi-off" text={text} testID="tables-outdated" />;
  }

  private renderContent() {
    const { floorPlans, selectedFloorPlan, tables, loading, refreshing, diagramMode, floorPlanZoom } = this.state;
    // The order of these cases matters. A first load that is still running and one that has failed
    // both have no rooms, and both must be caught before the card that says there are none.
    if (loading && !floorPlans.length) return null;
    if (this.state.isMissing && !floorPlans.length) return <MissingList failed onRetry={this.handleOnRefresh} />;
    if (!floorPlans.length)
      return (
        <InfoCardComponent
          icon="floor-plan"
          title={texts.table_management_empty}
          {...(this.draws()
            ? {
                subtitle: texts.floor_plans_empty_text,
                buttonTitle: texts.floor_plans_add,
                onPress: () => navigate(this.props.navigation, Screens.FLOOR_PLAN_DETAIL, {}),
                buttonTestID: 'tables-add',
              }
            : { subtitle: texts.table_management_empty_text })}
          onRefresh={this.handleOnRefresh}
          refreshing={refreshing}
        />
      );
    return (
      <>
        {this.renderOutdated()}
        <TableBoard
          plans={floorPlans}
          selectedId={selectedFloorPlan?.id ?? null}
          onSelect={this.handleOnSelectFloorPlan}
          showsLoneRoom
          tool={this.renderWayToRooms()}
          tables={tables}
          diagramMode={diagramMode}
          zoom={Number(floorPlanZoom)}
          onTablePress={this.handleOnTablePress}
          nothing={this.renderNothing()}
          onRefresh={this.handleOnRefresh}
          refreshing={refreshing}
          testID="tables"
        />
      </>
    );
  }

  override render() {
    const focus = ApplicationManager.getInstance().getApplicationFocus();
    // The wider element type lets includes take any focus that getApplicationFocus can return; an
    // array typed by its two values could reject it.
    const shared: (typeof focus)[] = [ApplicationFocus.POS, ApplicationFocus.OPERATION];
    return this.frame(
      {
        title: texts.table_management_title,
        buttons: true,
        disabledNotifications: true,
        showAvatar: shared.includes(focus),
        rightButton: this.renderHeaderRightButton,
      },
      this.renderContent(),
    );
  }
}

export default withAppearance(TableManagementView);
