/*
 * Shows one order of a status board with its progress and times, and offers to take it off the
 * board. The order comes with the navigation as JSON text and is not loaded again. Taking it off
 * asks the cloud, then announces the removal by event and returns to the screen before.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { type BoardOrder, WorkstationsApi } from '@/api/workstations';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { readDate } from '@/foundation/format/readDate';
import { inShop } from '@/foundation/format/shopDays';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { describeProgress } from './describeProgress';

const texts = textsOf(workstationDevices);

interface Params {
  workstationId: number;
  /** The order as its board has it, as JSON text. */
  statusSerialized: string;
}

/** What a status board tells of one order. Whoever handed it over long ago takes it off. */
class WorkstationStatusSummaryView extends Overview<BoardOrder, ScreenProps<Params>> {
  about() {
    return {
      name: 'WorkstationStatusSummaryView',
      title: texts.word_order,
      testID: 'workstation-status-summary',
    } as const;
  }

  /**
   * JSON has no dates, so both times arrive as text and are turned back here. With no parameter
   * the text 'null' is parsed, which gives null instead of an exception.
   */
  protected override begin(): BoardOrder | null {
    const order = JSON.parse(this.props.route.params?.statusSerialized ?? 'null');
    return order && { ...order, startedAt: readDate(order.startedAt), completedAt: readDate(order.completedAt) };
  }

  /**
   * Hands back what `begin` has read, so a refresh makes no request and shows the same order. It
   * relies on `begin` having found one.
   */
  async fetch() {
    return this.state.data!;
  }

  handleOnPressTakeOff = () => {
    const { workstationId } = this.props.route.params!;
    const { orderId } = this.state.data!;
    // The request and what follows it are passed separately, so that the event and the way back
    // are not part of the request itself.
    this.act(
      'WorkstationStatusSummaryView/handleOnPressTakeOff',
      () =>
        ConnectionManager.getInstance(WorkstationsApi).updateWorkstationStatusDisplayed(
          session().getOwner()?.businessId ?? null,
          workstationId,
          orderId,
        ),
      () => {
        // Tells other screens which order has gone, by its id, before this one closes.
        EventManager.getInstance().dispatchEvent(EventType.WORKSTATION_STATUS_REMOVED, { orderId });
        this.props.navigation.goBack();
      },
    );
  };

  protected override menu() {
    // An order with `displayed` set gets an empty menu, so it cannot be taken off from here.
    if (this.state.data?.displayed) return [];
    return [{ title: texts.workstation_status_take_off, icon: 'monitor-off', onPress: this.handleOnPressTakeOff }];
  }

  sections(order: BoardOrder) {
    const { title, state } = describeProgress(order);
    // Either time may be missing, and its row is then left out: an order still being made has a
    // start but no completion.
    const { startedAt, completedAt } = order;
    return [
      {
        body: (
          <Section>
            <FactRow label={title} value={state} strong />
            {startedAt && (
              <FactRow label={texts.workstation_task_started} value={formatOrderDateWithHour(inShop(startedAt))} />
            )}
            {completedAt && (
              <FactRow label={texts.workstation_task_completed} value={formatOrderDateWithHour(inShop(completedAt))} />
            )}
          </Section>
        ),
      },
    ];
  }
}

export default withAppearance(WorkstationStatusSummaryView);
