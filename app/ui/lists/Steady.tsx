import React, { type ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';

/** A hand that has just pressed, scrolled or moved the mouse here is about to press again. */
const NEAR_MS = 2_500;
/** A press that comes sooner was meant for what stood there before. */
const MOVED_MS = 400;

const fill: ViewStyle = { flex: 1 };

/** Around rows that move by themselves, as when a colleague adds one: never under a finger. */
export class Steady extends React.Component<{ children: ReactNode }, { hasMoved: boolean }> {
  override state = { hasMoved: false };
  private touchedAt = 0;
  private waiting: (() => void)[] = [];
  private timer?: ReturnType<typeof setTimeout>;
  private settled?: ReturnType<typeof setTimeout>;

  override componentWillUnmount() {
    clearTimeout(this.timer);
    clearTimeout(this.settled);
  }

  /** Runs what moves the rows once no hand is near them, in the order of the calls. */
  move(run: () => void) {
    this.waiting.push(run);
    this.goOn();
  }

  private goOn = () => {
    clearTimeout(this.timer);
    const rest = this.touchedAt + NEAR_MS - Date.now();
    if (rest > 0) {
      this.timer = setTimeout(this.goOn, rest);
      return;
    }
    for (const run of this.waiting.splice(0)) run();
    this.setState({ hasMoved: true });
    clearTimeout(this.settled);
    this.settled = setTimeout(() => this.setState({ hasMoved: false }), MOVED_MS);
  };

  private note = () => {
    this.touchedAt = Date.now();
  };
  private hands = {
    onStartShouldSetResponderCapture: () => {
      this.note();
      return false;
    },
    onMoveShouldSetResponderCapture: () => {
      this.note();
      return false;
    },
    onMouseMove: this.note,
  };

  override render() {
    return (
      <View style={[fill, { pointerEvents: this.state.hasMoved ? 'none' : 'auto' }]} {...(this.hands as object)}>
        {this.props.children}
      </View>
    );
  }
}
