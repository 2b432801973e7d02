/*
 * Draws the tasks of one order as a card whose colour follows the task that has waited longest. A
 * timer checks the colour every second, and state changes only when the colour does. Presses on a
 * line or a button first pass the busy checks and then isSettled, go to WorkstationManager, and
 * report a refusal through onRefused. The card does not alter the tasks itself: new ticks and
 * statuses show once they arrive as new props.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import OrderTypeSourceBadgeComponent from '@/features/orders/OrderTypeSourceBadgeComponent';
import { formatDateHour, formatOrderDate } from '@/foundation/format/dates';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { inShop, shopDays } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { workstationBoards } from '@/foundation/texts/workstations/workstationBoards';
import type { SourceEntity } from '@/models/orders/Order';
import {
  type OrderWorkstationTask,
  OrderWorkstationTaskStatus as Status,
} from '@/models/workstations/OrderWorkstationTask';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import { WorkstationManager } from '../WorkstationManager';
import TaskClockComponent from './TaskClockComponent';
import TaskItemComponent from './TaskItemComponent';
import TaskNoteComponent from './TaskNoteComponent';
import { findLongestWaiting, getContentColorByTime } from './taskTimes';

const texts = textsOf(workstationBoards);

const SECOND_MS = 1000;
/** Of the colour of time, over the ground on which people read. */
const TINT = '26';

interface CardProps {
  /** Of one order for one place, the newest first. */
  tasks: readonly OrderWorkstationTask[];
  /** Whether the cards have stood where they are for long enough that a press means this one. */
  isSettled: () => boolean;
  /** The cloud has not taken something. */
  onRefused: () => void;
  style?: StyleProp<ViewStyle>;
}

interface CardState {
  /** Tells how much of the time is used up. */
  color: string;
  /**
   * Ids whose tick is still being saved. Several lines can be saving at once, each showing its own
   * spinner.
   */
  markingTaskIds: ReadonlySet<OrderWorkstationTask['id']>;
  /** What all tasks are being set to. */
  loading: Status | null;
}

const styles = (colors: Palette) => ({
  container: {
    overflow: 'hidden',
    backgroundColor: colors.secondaryContent,
    borderWidth: 2,
    borderRadius: 8,
  },
  header: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  /** Darkens any colour enough for white letters. */
  shade: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, backgroundColor: 'rgba(0, 0, 0, 0.28)' },
  side: { flex: 1, alignItems: 'flex-start', gap: 8 },
  end: { alignItems: 'flex-end', gap: 2, flexShrink: 1 },
  label: { fontFamily: FontFamily.bold, fontSize: 26 },
  time: { fontFamily: FontFamily.bold, fontSize: 26, fontVariant: ['tabular-nums'] },
  detail: { fontFamily: FontFamily.medium, fontSize: 15 },
  body: { flexGrow: 1, paddingVertical: 6 },
  notes: { marginHorizontal: 16 },
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingTop: 4, paddingBottom: 14 },
  main_button: { flex: 2 },
  other_button: { flex: 1 },
});

/** An order's lines for one place in the kitchen, with the time that they have been waiting. */
class OrderWorkstationTaskDisplayComponent extends ManagedComponent<CardProps, CardState> {
  /**
   * getColor() reads props and the palette, so both must be in place before the fields of this
   * class are set up.
   */
  override state: CardState = { color: this.getColor(), markingTaskIds: new Set(), loading: null };

  override componentDidMount() {
    const timer = setInterval(this.updateColor, SECOND_MS);
    this.releases.add(() => clearInterval(timer));
  }

  /**
   * New tasks may change the colour at once, without waiting for the next tick of the timer. This
   * cannot loop, since updateColor() sets state only when the colour differs.
   */
  override componentDidUpdate() {
    this.updateColor();
  }

  /**
   * The clock in the header takes the same longest waiting task, so colour and time speak of one
   * task. The colour for an empty list is never seen, because render() then draws nothing.
   */
  private getColor() {
    const { tasks } = this.props;
    return tasks.length
      ? getContentColorByTime(findLongestWaiting(tasks), Date.now(), this.colors)
      : this.colors.positive;
  }
  private updateColor = () => {
    const color = this.getColor();
    if (color !== this.state.color) this.setState({ color });
  };

  /** Most news are about other cards. */
  override shouldComponentUpdate({ tasks }: CardProps, state: CardState, context: unknown) {
    // Tasks are compared one by one by identity, since the list around them may be a new array
    // although nothing in it has changed. An altered task must therefore come as a new object; one
    // changed in place would not be redrawn. A change of style or of the callbacks alone draws
    // nothing either.
    const isSame = tasks.length === this.props.tasks.length && tasks.every((task, at) => task === this.props.tasks[at]);
    return !isSame || state !== this.state || context !== this.context;
  }

  handleToggleMarked = async ({ id, marked }: OrderWorkstationTask) => {
    // isSettled() stands last because it can show a message of its own: a press on a line that is
    // still being saved stays silent.
    if (id === null || this.state.markingTaskIds.has(id) || !this.props.isSettled()) return;
    // The set is copied, not added to, and built from the latest state, so that two lines saved at
    // the same time do not wipe out each other's entry.
    this.setState(({ markingTaskIds }) => ({ markingTaskIds: new Set([...markingTaskIds, id]) }));
    const isTaken = await WorkstationManager.getInstance().updateTaskMarked(id, !marked);
    if (!isTaken) this.props.onRefused();
    // Runs after a refusal as well, so the line can be pressed again.
    this.setState(({ markingTaskIds }) => ({ markingTaskIds: new Set([...markingTaskIds].filter(one => one !== id)) }));
  };

  /**
   * Sets all given tasks in one call, so one answer stands for the whole card. While it is under
   * way, a press on either button is dropped; loading also tells which of the two shows the wait.
   */
  private async setAll(status: Status, tasks: readonly OrderWorkstationTask[]) {
    if (this.state.loading || !this.props.isSettled()) return;
    this.setState({ loading: status });
    const ids = tasks.map(({ id }) => id);
    if (!(await WorkstationManager.getInstance().updateTaskStatus(ids, status))) this.props.onRefused();
    this.setState({ loading: null });
  }

  renderHeader(head: OrderWorkstationTask, color: string) {
    // Over the neutral colour the usual text colour is readable. Any other colour gets the dark
    // shade laid over it and light letters on top, so shade and ink have to be switched together.
    const isNeutral = color === this.colors.primaryContent;
    const ink = { color: isNeutral ? this.colors.primaryText : this.colors.textOnDark };
    // The date is left out for an order created since the start of the current shop day, where the
    // start time alone is enough.
    const isOfToday = !!head.createdAt && head.createdAt >= shopDays().from;
    const { orderType, sourceEntity, orderCustomerName, createdAt, orderId, orderSequence } = head;
    // Label, badge and customer come from the first task, the time from the one that has waited
    // longest; in an order with later additions these can be two different tasks.
    const waiting = findLongestWaiting(this.props.tasks);
    const { startedAt } = waiting;
    return (
      <View style={[this.styles.header, { backgroundColor: color }]}>
        {!isNeutral && <View style={this.styles.shade} />}
        <View style={this.styles.side}>
          <Text style={[this.styles.label, ink]} numberOfLines={1}>
            {formatOrderDisplayLabel({ sequence: orderSequence, id: orderId })}
          </Text>
          {!!(orderType || sourceEntity) && (
            <OrderTypeSourceBadgeComponent type={orderType} source={sourceEntity as SourceEntity} pos mode="kitchen" />
          )}
        </View>
        <View style={this.styles.end}>
          <TaskClockComponent task={waiting} style={[this.styles.time, ink]} />
          <Text style={[this.styles.detail, ink]} numberOfLines={1}>
            {[isOfToday ? null : formatOrderDate(inShop(createdAt)), startedAt && formatDateHour(inShop(startedAt))]
              .filter(Boolean)
              .join(' · ')}
          </Text>
          {!!orderCustomerName && (
            <Text style={[this.styles.detail, ink]} numberOfLines={1}>
              {orderCustomerName}
            </Text>
          )}
        </View>
      </View>
    );
  }

  renderActionButton() {
    // Tasks that are already completed or canceled are not sent again, and a card holding nothing
    // else has no buttons.
    const open = this.props.tasks.filter(({ status }) => status === Status.PENDING || status === Status.PREPARING);
    if (!open.length) return null;
    const { loading } = this.state;
    const head = open[0].id;
    // Quantity 0 means that the line was taken off the order. With quantities 0 and 2 there is
    // still work, so the button says that all is done; with 0 and 0 it only confirms that the
    // kitchen has seen it, and there is nothing to start. Both set the open tasks to completed.
    const hasWork = open.some(({ quantity }) => quantity !== 0);
    return (
      <View style={this.styles.buttons}>
        {hasWork && open.every(({ status }) => status === Status.PENDING) && (
          <ButtonComponent
            title={texts.workstation_start}
            inverse
            loading={loading === Status.PREPARING}
            onPress={() => this.setAll(Status.PREPARING, open)}
            style={this.styles.other_button}
            testID={`kitchen-start-${head}`}
          />
        )}
        <ButtonComponent
          title={hasWork ? texts.workstation_all_done : texts.workstation_seen}
          loading={loading === Status.COMPLETED}
          onPress={() => this.setAll(Status.COMPLETED, open)}
          style={this.styles.main_button}
          buttonStyle={this.theme.background_positive}
          testID={`kitchen-done-${head}`}
        />
      </View>
    );
  }

  /**
   * The ground of the body is the card colour with TINT appended as two hex digits of opacity, 38
   * of 255 or about 15 per cent. That works only for colours written as # and six digits. Of the
   * notes, the first that is not blank stands for the whole card.
   */
  override render() {
    const { tasks, style } = this.props;
    const [head] = tasks;
    if (!head) return null;
    const { color } = this.state;
    return (
      <View style={[this.styles.container, { borderColor: color }, style]} testID="kitchen-card">
        {this.renderHeader(head, color)}
        <View style={[this.styles.body, { backgroundColor: `${color}${TINT}` }]}>
          <TaskNoteComponent text={tasks.find(({ notes }) => notes?.trim())?.notes ?? null} style={this.styles.notes} />
          {tasks.map(task => (
            <TaskItemComponent
              key={task.id}
              task={task}
              isMarking={this.state.markingTaskIds.has(task.id)}
              onPress={this.handleToggleMarked}
            />
          ))}
          <View style={this.theme.flex_1} />
          {this.renderActionButton()}
        </View>
      </View>
    );
  }
}

export default withAppearance(OrderWorkstationTaskDisplayComponent, styles);
