/*
 * Draws one task as a line that can be ticked: the dish, its modifiers and its note. Quantities
 * are compared with those in previousData, and what has changed appears a second time, struck
 * through, with its old number. The row keeps no state; the tick comes from the task, the spinner
 * from isMarking, and a press hands the task back to the owner.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { OrderWorkstationTask, TaskModifier } from '@/models/workstations/OrderWorkstationTask';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';
import TaskNoteComponent from './TaskNoteComponent';

interface TaskItemProps {
  task: OrderWorkstationTask;
  /** Its tick is on the way to the cloud. */
  isMarking: boolean;
  onPress: (task: OrderWorkstationTask) => void;
}

interface Line {
  name: string;
  quantity: number;
  /** What it was before the last change. */
  isPast?: boolean;
}

/**
 * A modifier without a quantity counts as one. No modifier at all stays undefined, which linesOf()
 * takes as having no past.
 */
const quantityOf = (modifier: TaskModifier | undefined) => modifier && (modifier.quantity ?? 1);

/** What there is now, and below it what it was where that has changed. */
const linesOf = (name: string, quantity: number, before: number | null | undefined): Line[] => [
  ...(quantity > 0 ? [{ name, quantity }] : []),
  ...(before != null && before !== quantity ? [{ name, quantity: before, isPast: true }] : []),
];

/**
 * Pairs the modifiers of now and before by name. Onions going from 1 to 2 give "2x" and a struck
 * "1x"; a modifier that is gone gives its old line only, as its present quantity is passed as 0; a
 * new one gives a plain line, since there is no past to set against it.
 */
export function getModifierLines({ quantity, modifiersDetails, previousData }: OrderWorkstationTask): Line[] {
  const [now, before] = [modifiersDetails ?? [], previousData?.modifiersDetails ?? []];
  // With the dish goes what was to be on it.
  if (quantity === 0) return now.map(one => ({ name: one.name, quantity: quantityOf(one)!, isPast: true }));
  const find = (all: TaskModifier[], name: string) => all.find(one => one.name === name);
  return [
    ...now.flatMap(one => linesOf(one.name, quantityOf(one)!, quantityOf(find(before, one.name)))),
    ...before.filter(({ name }) => !find(now, name)).flatMap(one => linesOf(one.name, 0, quantityOf(one))),
  ];
}

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'flex-start', gap: 12, paddingHorizontal: 16, paddingVertical: 10 },
  texts: { flex: 1, gap: 4 },
  text: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  modifier: { paddingLeft: 16, fontFamily: FontFamily.regular, fontSize: 17, color: colors.primaryText },
  past: { color: colors.secondaryText, textDecorationLine: 'line-through' },
  mark: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center' },
});

/** One line of an order, as the kitchen reads it. A press ticks it off. */
class TaskItemComponent extends BasePureComponent<TaskItemProps> {
  /**
   * Passing the task along lets the owner use one and the same function for all rows, so a new
   * function on each draw is no reason to draw a row again.
   */
  handleOnPress = () => this.props.onPress(this.props.task);

  /**
   * The present and the past line of one modifier share a name, so isPast is part of the key to
   * tell them apart.
   */
  renderLine = ({ name, quantity, isPast }: Line, style: object, numberOfLines: number) => (
    <Text key={`${name} ${isPast}`} style={[style, isPast && this.styles.past]} numberOfLines={numberOfLines}>
      {`${quantity}x ${name}`}
    </Text>
  );

  override render() {
    const { task, isMarking } = this.props;
    const { text, modifier } = this.styles;
    // A missing quantity is read as 1; only a real 0 means taken off. Then the dish has no present
    // line and no box to tick: a 0 that was 2 before shows just the struck "2x".
    const quantity = task.quantity ?? 1;
    return (
      <Touchable
        style={this.styles.container}
        role="checkbox"
        aria-checked={task.marked === true}
        disabled={isMarking}
        onPress={this.handleOnPress}
        testID={`kitchen-task-${task.id}`}
      >
        <View style={this.styles.texts}>
          {linesOf(task.name ?? '', quantity, task.previousData?.quantity).map(line => this.renderLine(line, text, 2))}
          {getModifierLines(task).map(line => this.renderLine(line, modifier, 1))}
          <TaskNoteComponent text={task.itemNotes} />
        </View>
        {quantity > 0 && (
          <View style={this.styles.mark}>
            {isMarking ? (
              <ActivityIndicator color={this.colors.secondaryAccent} />
            ) : (
              <Icon
                name={task.marked ? 'checkbox-marked' : 'checkbox-blank-outline'}
                size={32}
                color={this.colors.secondaryAccent}
              />
            )}
          </View>
        )}
      </Touchable>
    );
  }
}

export default withAppearance(TaskItemComponent, styles);
