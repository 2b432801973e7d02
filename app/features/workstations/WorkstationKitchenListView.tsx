/*
 * Pages through the completed and canceled tasks of the current workstation and lets one of them
 * be set back to preparing. Each page is fetched by offset and limit with the latest update first,
 * and the day headings are made from that same update time. A recall keeps the id of its task in
 * state until the answer is there, which marks that row as loading and holds off further recalls;
 * after that the list is read again.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { WorkstationsApi } from '@/api/workstations';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationBoards } from '@/foundation/texts/workstations/workstationBoards';
import {
  type OrderWorkstationTask,
  OrderWorkstationTaskStatus as Status,
} from '@/models/workstations/OrderWorkstationTask';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import TaskRowComponent from './TaskRowComponent';
import { WorkstationManager } from './WorkstationManager';

const texts = textsOf(workstationBoards);

/** What a kitchen has finished, the latest first. Whatever was ticked off too early comes back with a press. */
class WorkstationKitchenListView extends PagedList<
  OrderWorkstationTask,
  object,
  ScreenProps,
  { loadingTaskId: OrderWorkstationTask['id'] }
> {
  about() {
    return {
      name: 'WorkstationKitchenListView',
      title: texts.workstation_kitchen_list_title,
      testID: 'kitchen-history',
      empty: texts.workstation_kitchen_list_empty_title,
      emptyText: texts.workstation_kitchen_list_empty_text,
      icon: 'clipboard-check-outline',
    } as const;
  }

  protected override extra() {
    return { loadingTaskId: null };
  }
  protected override pageSize() {
    return 20;
  }
  protected override canAdd() {
    return false;
  }
  protected override hasSearch() {
    return false;
  }

  /**
   * Without a business or a workstation id this gives an empty page and sends no request.
   */
  async page({ businessId }: Owner, from: number, limit: number) {
    const station = await ApplicationManager.getInstance().getWorkstation();
    if (!businessId || !station?.id) return [];
    return ConnectionManager.getInstance(WorkstationsApi).retrieveWorkstationTasks(businessId, station.id, {
      statuses: [Status.COMPLETED, Status.CANCELED],
      orderField: 'updated_at',
      orderDirection: 'desc',
      from,
      limit,
    });
  }

  /**
   * Has to read the field that page() sorts by. Sorted by another one, the tasks of one day could
   * lie scattered, and its heading could come up more than once.
   */
  protected override day({ updatedAt }: OrderWorkstationTask) {
    return getPrettyDateForTitle(inShop(updatedAt));
  }

  open() {}

  /**
   * While loadingTaskId is not null, a press on any row is dropped, so one recall runs at a time.
   * The refresh follows a refusal too, so the list shows what the cloud holds either way.
   */
  handleOnRecall = async ({ id }: OrderWorkstationTask) => {
    if (this.state.loadingTaskId !== null) return;
    this.setState({ loadingTaskId: id });
    const isTaken = await WorkstationManager.getInstance().updateTaskStatus([id], Status.PREPARING);
    if (!isTaken) this.toastComponent.current?.present(texts.workstation_not_saved, 'negative');
    this.setState({ loadingTaskId: null });
    this.pages.load('refresh');
  };

  row(task: OrderWorkstationTask) {
    return new TaskRowComponent({
      task,
      // There is nothing to make again of what was taken off the order.
      action: task.quantity === 0 ? undefined : { title: texts.workstation_recall, onPress: this.handleOnRecall },
      loading: this.state.loadingTaskId === task.id,
    });
  }
}

export default withAppearance(WorkstationKitchenListView);
