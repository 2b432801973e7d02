/*
 * Shows one task of a workstation with its order, modifiers and times, and lets its status be
 * changed. The task is rebuilt from JSON in the route parameters, and refreshing gives back the
 * copy already held. A press on the status row opens a sheet with the other statuses; choosing one
 * sends it to the API and then announces the result as WORKSTATION_TASK_CHANGED. This is the event
 * that about names for this screen.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { WorkstationsApi } from '@/api/workstations';
import { getWorkstationTaskStatusAttributes } from '@/foundation/captions/deviceAttributes';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatWorkstationTaskOrderLabel } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationDevices } from '@/foundation/texts/workstations/workstationDevices';
import { OrderWorkstationTask, OrderWorkstationTaskStatus as Status } from '@/models/workstations/OrderWorkstationTask';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import FactRow from '@/ui/lists/FactRow';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';

const texts = textsOf(workstationDevices);

/** One thing that a station had to do. Whoever knows better than its screen can set how far it is. */
class WorkstationTaskSummaryView extends RecordSummary<OrderWorkstationTask, ScreenProps<{ taskSerialized: string }>> {
  /**
   * Set while the sheet from render is mounted, and null otherwise; handleOnPressChangeStatus
   * reaches the sheet through it.
   */
  private statusSheet = React.createRef<InstanceType<typeof ActionSheet>>();

  about() {
    return {
      name: 'WorkstationTaskSummaryView',
      title: texts.workstation_task_title,
      testID: 'workstation-task',
      event: 'WORKSTATION_TASK_CHANGED',
    } as const;
  }

  protected override begin() {
    const { taskSerialized } = this.props.route.params ?? {};
    // JSON.parse gives a plain object, so deserialize fills a new model from it. Without the
    // parameter the result is null, which makes componentDidMount go back.
    return taskSerialized ? new OrderWorkstationTask().deserialize(JSON.parse(taskSerialized)) : null;
  }

  override componentDidMount() {
    // The later methods read state.data as present; a screen without a task closes before the base
    // class starts its own work.
    if (this.state.data) super.componentDidMount();
    else this.props.navigation.goBack();
  }

  /** There is no address for a single task: it is as the list has shown it. */
  async fetch() {
    return this.state.data!;
  }

  handleOnStatusSelected = (status: Status) => {
    const businessId = session().getOwner()?.businessId;
    const { data: task } = this.state;
    // Both ids are part of the API call. If either is missing, the choice is dropped without a
    // message and the task stays as it is.
    if (!businessId || !task?.workstationId) return;
    // The API takes a list of task ids and here gets a list of one, so only the first task of the
    // answer matters. If the answer is an empty list, the event carries the task as it was before
    // the call.
    this.act(
      'WorkstationTaskSummaryView/handleOnStatusSelected',
      () =>
        ConnectionManager.getInstance(WorkstationsApi).updateWorkstationTasksStatus(
          businessId,
          task.workstationId as number,
          [task.id as number],
          status,
        ),
      ([changed]) => EventManager.getInstance().dispatchEvent(EventType.WORKSTATION_TASK_CHANGED, changed ?? task),
    );
  };

  handleOnPressChangeStatus = () => {
    // The present status is left out, since choosing it would change nothing. If no task is held,
    // all of them are offered.
    const others = Object.values(Status).filter(status => status !== this.state.data?.status);
    // Each action closes over its own status, so the sheet needs to know nothing about tasks.
    const actions = others.map(status => {
      const { text, icon } = getWorkstationTaskStatusAttributes(status);
      return { title: text, icon, onPress: () => this.handleOnStatusSelected(status) };
    });
    this.statusSheet.current?.present({ title: texts.workstation_task_change, actions });
  };

  renderModifiers({ modifiersDetails }: OrderWorkstationTask) {
    // Covers both a missing list and an empty one, so that no title stands above nothing.
    if (!modifiersDetails?.length) return null;
    return (
      <Section title={texts.workstation_task_modifiers}>
        {modifiersDetails.map(({ name, quantity }) => (
          <FactRow key={name} label={name || texts.word_undefined} value={quantity ? `x ${quantity}` : ''} />
        ))}
      </Section>
    );
  }

  sections(task: OrderWorkstationTask) {
    const { text, icon } = getWorkstationTaskStatusAttributes(task.status);
    // In the order in which they are shown. A time that is not set gets no row, so a task that was
    // never cancelled shows no line for it. The captions also serve as React keys and must differ
    // from each other.
    const times = [
      [texts.workstation_task_created, task.createdAt],
      [texts.workstation_task_started, task.startedAt],
      [texts.workstation_task_completed, task.completedAt],
      [texts.workstation_task_canceled, task.cancelledAt],
    ] as const;
    // The quantity falls through on 0 as well as on a missing value: 0 now and 3 in previousData
    // reads "x 3", and with neither it reads "x 1".
    return [
      {
        side: true,
        body: (
          <Section>
            <FactRow label={task.name ?? ''} value={`x ${task.quantity || task.previousData?.quantity || 1}`} strong />
            <FactRow label={texts.word_order} value={formatWorkstationTaskOrderLabel(task as never)} />
            {!!task.orderCustomerName && <FactRow label={texts.word_customer} value={task.orderCustomerName} />}
            <OptionRowComponent
              title={text}
              subtitle={texts.workstation_task_change}
              icon={icon}
              onPress={this.handleOnPressChangeStatus}
              testID="workstation-task-change"
            />
          </Section>
        ),
      },
      { body: this.renderModifiers(task) },
      {
        body: (
          <Section>
            {times.map(
              ([label, date]) =>
                date && <FactRow key={label} label={label} value={formatOrderDateWithHour(inShop(date))} />,
            )}
          </Section>
        ),
      },
    ];
  }

  /**
   * The sheet stands beside the base screen and not in one of its sections, so it stays mounted
   * whatever the sections show.
   */
  override render() {
    return (
      <>
        {super.render()}
        <ActionSheet ref={this.statusSheet} testID="workstation-task-status" />
      </>
    );
  }
}

export default withAppearance(WorkstationTaskSummaryView);
