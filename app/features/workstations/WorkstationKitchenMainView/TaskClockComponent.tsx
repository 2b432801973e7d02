/*
 * Shows the time that has elapsed for one task and renews it every second. The text is kept in
 * state and set only when it reads differently.
 */
import { type StyleProp, Text, type TextStyle } from 'react-native';
import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import { formatElapsed } from './taskTimes';

interface TaskClockProps {
  task: OrderWorkstationTask;
  style?: StyleProp<TextStyle>;
}

/** Counts the seconds by itself, so that the card around it need not be drawn for them. */
class TaskClockComponent extends ManagedComponent<TaskClockProps, { text: string }> {
  override state = { text: formatElapsed(this.props.task, Date.now()) };

  override componentDidMount() {
    const timer = setInterval(this.updateElapsedTime, 1000);
    this.releases.add(() => clearInterval(timer));
  }

  /**
   * Another task may have another start, so its time is shown at once and not up to a second
   * later. Comparing with the previous props keeps the update made here from setting off another.
   */
  override componentDidUpdate({ task }: TaskClockProps) {
    if (task !== this.props.task) this.updateElapsedTime();
  }

  updateElapsedTime = () => {
    const text = formatElapsed(this.props.task, Date.now());
    if (text !== this.state.text) this.setState({ text });
  };

  override render() {
    return (
      <Text style={this.props.style} role="timer">
        {this.state.text}
      </Text>
    );
  }
}

export default withAppearance(TaskClockComponent);
