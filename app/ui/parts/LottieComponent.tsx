import React, { type ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { EventManager, EventType } from '@/foundation/EventManager';

/** An animation is a drawing for each frame, so it needs no player and weighs what its shapes weigh. */
export interface Animation {
  frames: number;
  framesPerSecond: number;
  draw: (frame: number) => ReactNode;
}

interface LottieProps {
  source: Animation;
  autoPlay?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Plays an animation, and plays it again whenever the application returns to the foreground. */
export default class LottieComponent extends React.PureComponent<LottieProps, { frame: number }> {
  override state = { frame: 0 };
  startFrame?: number;
  endFrame?: number;
  private request = 0;
  private subscription?: { unsubscribe(): void };

  override componentDidMount() {
    this.subscription = EventManager.getInstance().subscribeEvent(EventType.APPLICATION_OPENNED, () =>
      this.performAnimation(),
    );
    if (this.props.autoPlay) this.run();
  }

  override componentWillUnmount() {
    cancelAnimationFrame(this.request);
    this.subscription?.unsubscribe();
  }

  /** Without frames the whole animation plays. */
  play(startFrame?: number, endFrame?: number) {
    this.startFrame = startFrame || undefined;
    this.endFrame = endFrame || undefined;
    this.run(startFrame, endFrame);
  }

  performAnimation() {
    if (this.startFrame === undefined) this.play();
    else this.play(this.startFrame, this.endFrame);
  }

  private run(start = 0, end = this.props.source.frames - 1) {
    cancelAnimationFrame(this.request);
    const startedAt = performance.now();
    const step = () => {
      const { source } = this.props;
      const elapsed = ((performance.now() - startedAt) * source.framesPerSecond) / 1000;
      const over = start + elapsed >= end;
      this.setState({ frame: over ? end : start + elapsed });
      if (!over) this.request = requestAnimationFrame(step);
    };
    step();
  }

  override render() {
    const { source, style, testID } = this.props;
    return (
      <View style={style} testID={testID} aria-hidden>
        {source.draw(this.state.frame)}
      </View>
    );
  }
}
