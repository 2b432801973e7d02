/*
 * Draws one workstation task as a list row of fixed height, with amount, name, modifiers, order,
 * status and time, and a button for the next step if there is one. `render` builds the content
 * once and then decides whether the whole row can be pressed. The row and its button have separate
 * handlers, and both get the task.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import { getWorkstationTaskStatusAttributes } from '@/foundation/captions/deviceAttributes';
import { formatDateHour } from '@/foundation/format/dates';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import StatusBadge from '@/ui/parts/StatusBadge';

interface TaskRowProps {
  task: OrderWorkstationTask;
  /**
   * Without it the row is a plain view, though its action button still works.
   */
  onPress?: (task: OrderWorkstationTask) => void;
  /** The next step with it. */
  action?: { title: string; onPress: (task: OrderWorkstationTask) => void };
  /** The step is under way. */
  loading?: boolean;
}

/**
 * The container is drawn at this height and `getSize` reports it. The two have to agree, since the
 * number is reported and not measured.
 */
const HEIGHT = 92;

/**
 * The texts take the width that is left over, so a long name is cut off before it can push the
 * button out of the row.
 */
const styles = (colors: Palette) => ({
  container: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24 },
  texts: { flex: 1, gap: 4 },
  title: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  gone: { color: colors.secondaryText, textDecorationLine: 'line-through' },
  subtitle: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
  state: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  action: {
    minWidth: 96,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    backgroundColor: colors.primaryContent,
    borderRadius: 22,
  },
  action_text: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.secondaryAccent },
});

/** Something that one station had to do, as it stands in lists. */
class TaskRowComponent extends RowComponent<TaskRowProps> {
  getSize() {
    return HEIGHT;
  }

  /**
   * While the step is under way the button is disabled and a spinner replaces the caption, so a
   * second press starts nothing. The spoken label joins caption and task name, because many rows
   * may carry the same caption.
   */
  renderAction({ title, onPress }: NonNullable<TaskRowProps['action']>) {
    const { task, loading } = this.props;
    return (
      <Touchable
        style={this.styles.action}
        accessibilityLabel={`${title}: ${task.name}`}
        disabled={loading}
        onPress={() => onPress(task)}
        testID={`task-action-${task.id}`}
      >
        {loading ? (
          <ActivityIndicator color={this.colors.secondaryAccent} />
        ) : (
          <Text style={this.styles.action_text}>{title}</Text>
        )}
      </Touchable>
    );
  }

  override render() {
    const { task, onPress, action } = this.props;
    const { name, quantity, previousData, status, modifiersDetails, orderCustomerName, updatedAt } = task;
    // What was taken off the order is struck out, as on the cards of the kitchen.
    const isGone = quantity === 0;
    // `||` passes over a zero on purpose: a task with quantity 0 that had 3 before reads "3x",
    // struck out. When neither amount is known it counts as 1.
    const units = quantity || previousData?.quantity || 1;
    const { text, color } = getWorkstationTaskStatusAttributes(status);
    // The customer's name may be missing; the filter at the join drops it together with its
    // separator.
    const about = [formatOrderDisplayLabel({ sequence: task.orderSequence, id: task.orderId }), orderCustomerName];
    // No modifiers give an empty text, which is filtered out below, so "2x Soup" is not followed
    // by a lonely dot.
    const modifiers = (modifiersDetails ?? []).map(one => one.name).join(', ');
    // Name and order are held to one line each, because the row can't grow with its content.
    const content = (
      <>
        <View style={this.styles.texts}>
          <Text style={[this.styles.title, isGone && this.styles.gone]} numberOfLines={1}>
            {[`${units}x ${name ?? ''}`, modifiers].filter(Boolean).join(' · ')}
          </Text>
          <Text style={this.styles.subtitle} numberOfLines={1}>
            {about.filter(Boolean).join(' · ')}
          </Text>
          <View style={this.styles.state}>
            <StatusBadge text={text} color={color} />
            <Text style={this.styles.subtitle}>{updatedAt ? formatDateHour(inShop(updatedAt)) : ''}</Text>
          </View>
        </View>
        {action && this.renderAction(action)}
      </>
    );
    if (!onPress) return <View style={this.styles.container}>{content}</View>;
    return (
      <Touchable style={this.styles.container} onPress={() => onPress(task)} testID={`task-${task.id}`}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(TaskRowComponent, styles);
