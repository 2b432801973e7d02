/*
 * Shows a button with a countdown in its title and calls onPress either on a touch or when the
 * count runs out, both by way of press.
 */
import { withAppearance } from '@/ui/base/BaseComponent';
import { ManagedComponent } from '@/ui/base/ManagedComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';

interface TimerButtonProps {
  title: string;
  onPress: () => void;
  testID?: string;
}

const SECONDS = 10;

/** Presses itself after ten seconds, unless somebody has been quicker or has left. It is pressed once. */
class TimerButtonAccentComponent extends ManagedComponent<TimerButtonProps, { seconds: number }> {
  override state = { seconds: SECONDS };
  private isPressed = false;

  override componentDidMount() {
    this.later(1_000, this.tick);
  }

  private tick = () => {
    // Ends the chain after a touch: no further tick is planned and the number stands still.
    if (this.isPressed) return;
    const seconds = this.state.seconds - 1;
    this.setState({ seconds });
    // Each tick plans the next one, so the count goes 10, 9 and on to 1; at 0 it presses.
    if (seconds) this.later(1_000, this.tick);
    else this.press();
  };

  private press = () => {
    if (this.isPressed) return;
    // Set before onPress, so a second touch while that runs does nothing.
    this.isPressed = true;
    this.props.onPress();
  };

  override render() {
    const { title, testID } = this.props;
    // Two digits throughout, 10 and then 09, so the title keeps its length.
    const seconds = String(this.state.seconds).padStart(2, '0');
    return <ButtonComponent title={`${title} (${seconds})`} onPress={this.press} testID={testID} />;
  }
}

export default withAppearance(TimerButtonAccentComponent);
