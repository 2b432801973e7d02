/*
 * Lists the orders of one status board, the latest start first. The board arrives as JSON in the
 * route parameters, and fetch asks the API for its orders and gives each the id that the entries
 * need. Each row takes its words and icon from describeProgress, and a press passes the entry on,
 * as JSON again, to the summary screen.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { type BoardOrder, WorkstationsApi } from '@/api/workstations';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import type { Workstation } from '@/models/workstations/Workstation';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import { describeProgress } from './describeProgress';

const texts = textsOf(workstationDevices);

type Entry = BoardOrder & { id: number };

/** The orders that a status board has told customers of, the latest first. */
class WorkstationStatusTrayListView extends RecordList<Entry, ScreenProps<{ workstationSerialized: string }>> {
  /**
   * Parsed once for each instance. Without the parameter it is an empty object, so the title falls
   * back to the general text.
   */
  private readonly workstation: Workstation = JSON.parse(this.props.route.params?.workstationSerialized ?? '{}');

  about() {
    return {
      name: 'WorkstationStatusTrayListView',
      title: this.workstation.name || texts.workstation_status_title,
      testID: 'workstation-statuses',
      empty: texts.workstation_status_list_empty,
      emptyText: texts.workstation_status_list_empty_text,
      icon: 'clipboard-text-clock-outline',
      event: 'WORKSTATION_STATUS_REMOVED',
    } as const;
  }

  override componentDidMount() {
    super.componentDidMount();
    // An empty array still counts as items and is loaded again; only while there are none at all
    // does focus leave the loading alone.
    const again = () => this.pages.items && this.pages.load('refresh');
    this.releases.add(this.props.navigation.addListener('focus', again));
  }

  protected override canAdd() {
    return false;
  }

  async fetch({ businessId }: Owner) {
    const orders = await ConnectionManager.getInstance(WorkstationsApi).retrieveWorkstationOrderStatuses(
      businessId,
      this.workstation.id,
    );
    // map makes a new array, so sorting does not reorder the one the API gave. A null start counts
    // as 0 and comes last: starts of 5, null and 9 end as 9, 5, null.
    return orders
      .map(order => ({ ...order, id: order.orderId }))
      .sort((one, other) => Number(other.startedAt) - Number(one.startedAt));
  }

  row(order: Entry) {
    const { title, subtitle, icon } = describeProgress(order);
    return new OptionRowComponent({
      title,
      subtitle,
      icon,
      fixedHeight: true,
      onPress: () => this.open(order),
      testID: `workstation-status-${order.id}`,
    });
  }

  open(order: Entry | null) {
    // As JSON text, any Date in the order becomes a string, which the receiver has to turn back.
    navigate(this.props.navigation, Screens.WORKSTATION_STATUS_SUMMARY, {
      workstationId: Number(this.workstation.id),
      statusSerialized: JSON.stringify(order),
    });
  }
}

export default withAppearance(WorkstationStatusTrayListView);
