/*
 * Lists the tasks of one workstation in pages, the latest first and grouped by day, with a search,
 * a range of days and a choice of kitchen. It works in two ways: opened with a station, it keeps
 * to that one; opened without, it loads the kitchens of the business and lets the user choose.
 * page first settles the station through selectWorkstation and then asks for its tasks. The chosen
 * station lives in the state, so it has to be set before a load begins.
 */
import { View, type ViewStyle } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { WorkstationsApi } from '@/api/workstations';
import { EventAction, EventType } from '@/foundation/EventManager';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop, shopDays } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationBoards } from '@/foundation/texts/workstations/workstationBoards';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { type Workstation, WorkstationType } from '@/models/workstations/Workstation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import { DateRange, type Range } from '@/ui/controls/DateRange';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import TaskRowComponent from './TaskRowComponent';

const texts = textsOf(workstationBoards, workstationDevices);

/** Beside the search. */
const TOOLS: ViewStyle = { flexDirection: 'row', alignItems: 'center' };
const RANGE = { width: 340, marginLeft: 24 };
/**
 * Takes the width that the date range, which is fixed on a wide screen, leaves free.
 */
const STATIONS = { flex: 1 };

interface Extra {
  /** Those that can be chosen, or the one that the screen was opened for. */
  workstations: Workstation[];
  /**
   * Null until the first page has found a kitchen, and also when the business has none.
   */
  selectedWorkstation: Workstation | null;
}

/** What has come to a kitchen or a wash tunnel, by day. */
class WorkstationTaskTrayListView extends PagedList<
  OrderWorkstationTask,
  { range: Range },
  ScreenProps<{ workstationSerialized?: string }>,
  Extra
> {
  about() {
    return {
      name: 'WorkstationTaskTrayListView',
      title: texts.workstation_task_title,
      testID: 'workstation-tasks',
      empty: texts.workstation_task_empty_title,
      emptyText: texts.workstation_task_empty_text,
      icon: 'clipboard-list-outline',
      event: 'WORKSTATION_TASK_CHANGED',
      table: true,
    } as const;
  }

  protected override extra(): Extra {
    const { workstationSerialized } = this.props.route.params ?? {};
    const given: Workstation | null = workstationSerialized ? JSON.parse(workstationSerialized) : null;
    // A given station is the only one in the list, so filters shows no chips for it.
    return { workstations: given ? [given] : [], selectedWorkstation: given };
  }
  protected override noFilter() {
    // The range that page sends as startCreatedAt and endCreatedAt while nothing is searched for.
    return { range: shopDays(-6) };
  }
  protected override pageSize() {
    return 20;
  }
  protected override canAdd() {
    return false;
  }
  /** There may be some on other days, or of another kitchen. */
  protected override isBare() {
    return false;
  }
  /**
   * Tells the two ways of opening apart. It looks at the route and not at the state, because
   * selectedWorkstation is filled in both.
   */
  private get isFromParam() {
    return !!this.props.route.params?.workstationSerialized;
  }

  override componentDidMount() {
    super.componentDidMount();
    // Without a given station any change may alter the choice of kitchens, so everything loads
    // again. With one, events of other stations are ignored, its deletion closes the screen, and
    // any other change only replaces the station held, without loading the tasks again.
    this.listen(EventType.WORKSTATION_CHANGED, ({ action, workstation }) => {
      if (!this.isFromParam) this.pages.load('refresh');
      else if (workstation.id !== this.state.selectedWorkstation?.id) return;
      else if (action === EventAction.DELETE) this.props.navigation.goBack();
      else this.setState({ selectedWorkstation: workstation });
    });
  }

  /** Without one given, the kitchens of the business stand for choice, and the first is chosen. */
  private async selectWorkstation({ businessId }: Owner, isFirstPage: boolean) {
    const { selectedWorkstation } = this.state;
    // Kitchens are looked up for the first page only. Later pages must keep to the same station,
    // or the list would mix the tasks of two.
    if (this.isFromParam || !isFirstPage) return selectedWorkstation;
    const all = await ConnectionManager.getInstance(WorkstationsApi).retrieveWorkstations(businessId);
    const workstations = all.filter(({ type }) => type === WorkstationType.KITCHEN_DISPLAY);
    // An earlier choice survives a refresh if it still exists. With 7 chosen and kitchens 3 and 9
    // returned, 3 is taken; with no kitchens the result is null.
    const selected = workstations.find(({ id }) => id === selectedWorkstation?.id) ?? workstations[0] ?? null;
    // setState may take effect later, so the selection is also returned; page would otherwise
    // still read the old one from the state.
    this.setState({ workstations, selectedWorkstation: selected });
    return selected;
  }

  async page(owner: Owner, from: number, limit: number) {
    // An offset of 0 marks the first page. An owner without a business has no station and so gets
    // an empty list.
    const workstation = owner.businessId ? await this.selectWorkstation(owner, from === 0) : null;
    if (!workstation) return [];
    const { search, filter } = this.state;
    // A search replaces the days instead of narrowing them: " 12 " sends only the search "12" and
    // no dates. Mere spaces count as no search.
    const wanted = search.trim()
      ? { search: search.trim() }
      : { startCreatedAt: filter.range.from, endCreatedAt: filter.range.to };
    // Sorting by creation time keeps the tasks of one day together, which the headings from day
    // depend on.
    return ConnectionManager.getInstance(WorkstationsApi).retrieveWorkstationTasks(owner.businessId, workstation.id, {
      ...wanted,
      orderField: 'created_at',
      orderDirection: 'desc',
      from,
      limit,
    });
  }

  /**
   * The heading is made from the date as inShop gives it, the same conversion that the task's own
   * screen uses for its times.
   */
  protected override day({ createdAt }: OrderWorkstationTask) {
    return getPrettyDateForTitle(inShop(createdAt));
  }

  row(task: OrderWorkstationTask) {
    return new TaskRowComponent({ task, onPress: this.press });
  }

  open(task: OrderWorkstationTask | null) {
    navigate(this.props.navigation, Screens.WORKSTATION_TASK_SUMMARY, { taskSerialized: JSON.stringify(task) });
  }

  handleOnPressWorkstation = (id: unknown) => {
    // An id that matches nothing gives null, and the next first page then falls back to the first
    // kitchen.
    const selectedWorkstation = this.state.workstations.find(one => one.id === id) ?? null;
    // The load waits for the callback, since page reads the station from the state and could
    // otherwise ask for the former one.
    this.setState({ selectedWorkstation }, () => this.pages.load('search'));
  };

  protected override filters() {
    // Chips appear from two kitchens on. They work with text, so an id is made a string for them
    // and then matched back to the original, which handleOnPressWorkstation compares strictly.
    const { workstations, selectedWorkstation, filter } = this.state;
    return (
      <View style={this.wide && TOOLS}>
        <DateRange
          value={filter.range}
          onChange={range => this.choose({ range })}
          style={this.wide ? RANGE : this.theme.mh24}
          testID="workstation-tasks-range"
        />
        {workstations.length > 1 && (
          <ChoiceChips
            choices={workstations.map(({ id, name }) => ({ value: String(id), text: name ?? '' }))}
            value={String(selectedWorkstation?.id)}
            onChange={value => this.handleOnPressWorkstation(workstations.find(({ id }) => String(id) === value)?.id)}
            style={this.wide && STATIONS}
            testID="workstation-tasks-station"
          />
        )}
      </View>
    );
  }
}

export default withAppearance(WorkstationTaskTrayListView);
