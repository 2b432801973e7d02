/*
 * Shows one floor plan with its tables and opens the web page on which it is drawn. The plan comes
 * from the route params through begin, fetch asks the server for the one with the same id, and
 * related loads its tables into state. Returning to the screen loads again, because the drawing
 * happens outside this component. Opening the editor takes two steps: an external token is
 * requested first, and the address is built from the reply. The button for it is shown only with
 * the professional permission.
 */
import { View } from 'react-native';
import { AccountsApi, ExternalTokenOrigin } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import { TablesApi } from '@/api/tables';
import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import type { Owner } from '@/foundation/session';
import { floor } from '@/foundation/texts/floor';
import { textsOf } from '@/foundation/texts/Localization';
import type { FloorPlan, FloorPlanSerialized } from '@/models/tables/FloorPlan';
import type { RestaurantTable } from '@/models/tables/RestaurantTable';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import FactRow from '@/ui/lists/FactRow';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import TableSimpleComponent from '../TableSimpleComponent';

const texts = textsOf(floor);

const styles = () => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 20 },
  cell: { width: '50%', paddingHorizontal: 4 },
});

/** A room with its tables, and the way to the page on which it is drawn. */
class FloorPlanSummaryView extends RecordSummary<
  FloorPlan,
  ScreenProps<{ floorPlanSerialized: FloorPlanSerialized }>,
  { tables: RestaurantTable[] | null }
> {
  about() {
    return {
      name: 'FloorPlanSummaryView',
      title: texts.floor_plan_information,
      testID: 'floor-plan-summary',
      event: 'FLOOR_PLAN_CHANGED',
      key: 'floorPlan',
    } as const;
  }

  /**
   * Null when the screen was opened without a plan in its params; fetch then has no id to pass on
   * either.
   */
  protected override begin() {
    return this.props.route.params?.floorPlanSerialized?.deserialize() ?? null;
  }
  /**
   * Null means that the tables have not been loaded yet. sections keeps this apart from an empty
   * list, which says that the room has none.
   */
  protected override extra() {
    return { tables: null };
  }

  /**
   * addListener returns the function that removes the listener. It is handed to releases, since
   * dropping it would leave no way to stop the reloading.
   */
  override componentDidMount() {
    super.componentDidMount();
    // Whoever comes back from the drawing sees what has become of the tables.
    this.releases.add(this.props.navigation.addListener('focus', () => this.loadData(true)));
  }

  fetch({ userId, businessId }: Owner) {
    return ConnectionManager.getInstance(TablesApi).retrieveFloorPlan(userId, businessId, this.begin()?.id);
  }

  protected override async related({ userId, businessId }: Owner, { id }: FloorPlan) {
    const client = ConnectionManager.getInstance(TablesApi).anew();
    // The device keeps the drawing, too, for when an answer is late: the room would open without its new tables.
    const [tables] = await Promise.all([
      client.retrieveFloorPlanTables(userId, businessId, id),
      client.retrieveFloorPlans(userId, businessId),
    ]);
    // Reached only when both requests have succeeded. The answer with the list of plans is not
    // used here, so just the tables go into state.
    this.setState({ tables });
  }

  protected override canAct() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  protected override openForm(floorPlan: FloorPlan) {
    navigate(this.props.navigation, Screens.FLOOR_PLAN_DETAIL, { floorPlanSerialized: floorPlan.getSerialized() });
  }

  /** The address holds a credential: it is shown and kept nowhere. */
  private handleOnPressDiagramEditor = () => {
    const application = ApplicationManager.getInstance();
    // These two ids are fallbacks for the address: those in the reply come first, and these fill
    // in where it has none.
    const userId = application.getUser()?.id ?? null;
    const businessId = application.getBusiness()?.id ?? null;
    // Relies on a loaded plan. The button that leads here is drawn by renderData, which is given
    // one.
    const { id } = this.state.data!;
    this.act(
      'FloorPlanSummaryView/handleOnPressDiagramEditor',
      () =>
        ConnectionManager.getInstance(AccountsApi).createExternalToken(userId, null, ExternalTokenOrigin.FLOOR_PLAN),
      reply => {
        // Without a token the editor is not opened: people get the general connection message and
        // stay on this page.
        if (!reply?.token) return this.dialogComponent.current?.present({ title: texts.connection_generic_error });
        const values = {
          externalToken: reply.token,
          restaurantFloorplanId: id,
          userId: reply.userId ?? userId,
          businessId: reply.businessId ?? businessId,
        };
        // Empty values are left out, so a missing id never turns into the text "null", and the
        // others are encoded for use in an address. With plan 7, user 3 and no business, the token
        // is followed by restaurantFloorplanId=7 and userId=3, and businessId does not appear.
        const query = Object.entries(values)
          .filter(([, value]) => value)
          .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`);
        navigate(this.props.navigation, Screens.WEBVIEW, {
          title: texts.floor_plan_diagram_editor,
          url: `${DeveloperConstants.FLOOR_PLAN_EDITOR_URL}?${query.join('&')}`,
          hideShare: true,
        });
      },
    );
  };

  /**
   * The last two sections exclude each other. While tables is null both bodies are false, so
   * nothing is claimed about the room; a list of 0 gives the message that there are no tables, and
   * a list of 1 or more gives the tables themselves. On wide layouts they stand two to a row, as
   * each cell takes half the width.
   */
  sections({ name }: FloorPlan) {
    const { tables } = this.state;
    return [
      {
        body: (
          <Section>
            <FactRow label={texts.floor_plans_name} value={name ?? ''} strong />
          </Section>
        ),
      },
      {
        body: tables?.length === 0 && (
          <Section title={texts.floor_plan_tables}>
            <EmptySectionComponent title={texts.floor_plan_no_tables} icon="table-furniture" />
          </Section>
        ),
      },
      {
        body: !!tables?.length && (
          <Section title={texts.floor_plan_tables} bare>
            <View style={this.wide && this.styles.grid}>
              {tables.map(table => (
                <TableSimpleComponent
                  key={table.id}
                  table={table}
                  style={this.wide ? this.styles.cell : this.theme.mh24}
                />
              ))}
            </View>
          </Section>
        ),
      },
    ];
  }

  /**
   * The sections sit in a flexible view that takes the height left by the bar, so the bar stays
   * below them. Without the permission there is no bar and the sections have the whole height.
   */
  override renderData(floorPlan: FloorPlan) {
    return (
      <>
        <View style={this.theme.flex_1}>{super.renderData(floorPlan)}</View>
        {this.canAct() && (
          <ActionBar
            main={{
              title: texts.floor_plan_diagram_editor,
              onPress: this.handleOnPressDiagramEditor,
              testID: 'floor-plan-summary-draw',
            }}
          />
        )}
      </>
    );
  }
}

export default withAppearance(FloorPlanSummaryView, styles);
