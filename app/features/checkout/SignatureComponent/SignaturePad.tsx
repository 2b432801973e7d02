import { type GestureResponderEvent, type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { buildCroppedSignatureSvg, clamp } from './signatureSvg';

interface SignaturePadProps {
  /** Whether something is drawn, each time that changes. */
  onInk: (hasInk: boolean) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

interface Drawing {
  finished: string[];
  /** The stroke under the finger. */
  live: string;
}

/** Signatures end on white paper, whatever the screen looks like. */
const PRINTED_INK = '#000000';

/** Draws what a finger, a pen or a mouse writes on it. It alone draws again with each movement. */
class SignaturePad extends BaseComponent<SignaturePadProps, Drawing> {
  override state: Drawing = { finished: [], live: '' };
  /** What was drawn so far: on a busy device the state comes after it, and a signature may be done before. */
  private drawing = this.state;
  private size = { width: 0, height: 0 };

  private draw(drawing: Drawing) {
    this.drawing = drawing;
    this.setState(drawing);
  }

  clear() {
    this.draw({ finished: [], live: '' });
    this.props.onInk(false);
  }

  /** Null when nothing is drawn. */
  getSvg(): string | null {
    const { finished, live } = this.drawing;
    const strokes = live ? [...finished, live] : finished;
    if (!strokes.length) return null;
    return buildCroppedSignatureSvg(strokes, PRINTED_INK, this.size.width, this.size.height);
  }

  handleOnLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    this.size = nativeEvent.layout;
  };

  private pointOf({ nativeEvent }: GestureResponderEvent) {
    const x = clamp(nativeEvent.locationX, 0, this.size.width);
    const y = clamp(nativeEvent.locationY, 0, this.size.height);
    return `${x.toFixed(1)},${y.toFixed(1)}`;
  }

  handleOnBegin = (event: GestureResponderEvent) => {
    const point = this.pointOf(event);
    // The line to itself makes a dot visible.
    this.draw({ ...this.drawing, live: `M${point}L${point}` });
    this.props.onInk(true);
  };

  handleOnMove = (event: GestureResponderEvent) => {
    const { finished, live } = this.drawing;
    if (live) this.draw({ finished, live: `${live}L${this.pointOf(event)}` });
  };

  handleOnEnd = () => {
    const { finished, live } = this.drawing;
    if (live) this.draw({ finished: [...finished, live], live: '' });
  };

  override render() {
    const { style, testID } = this.props;
    const { finished, live } = this.state;
    const ink = {
      stroke: this.colors.primaryText,
      strokeWidth: 3,
      fill: 'none',
      strokeLinecap: 'round',
      strokeLinejoin: 'round',
    } as const;
    return (
      <View
        style={style}
        onLayout={this.handleOnLayout}
        onStartShouldSetResponder={() => true}
        onMoveShouldSetResponder={() => true}
        onResponderTerminationRequest={() => false}
        onResponderGrant={this.handleOnBegin}
        onResponderMove={this.handleOnMove}
        onResponderRelease={this.handleOnEnd}
        onResponderTerminate={this.handleOnEnd}
        testID={testID}
      >
        <Svg width="100%" height="100%" pointerEvents="none">
          <Path d={finished.join('') || 'M0,0'} {...ink} />
          <Path d={live || 'M0,0'} {...ink} />
        </Svg>
      </View>
    );
  }
}

export default withAppearance(SignaturePad);
