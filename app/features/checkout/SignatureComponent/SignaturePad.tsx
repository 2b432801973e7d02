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

interface State {
  finished: string[];
  /** The stroke under the finger. */
  live: string;
}

/** Signatures end on white paper, whatever the screen looks like. */
const PRINTED_INK = '#000000';

/** Draws what a finger, a pen or a mouse writes on it. It alone draws again with each movement. */
class SignaturePad extends BaseComponent<SignaturePadProps, State> {
  override state: State = { finished: [], live: '' };
  private size = { width: 0, height: 0 };

  clear() {
    this.setState({ finished: [], live: '' });
    this.props.onInk(false);
  }

  /** Null when nothing is drawn. */
  getSvg(): string | null {
    const { finished, live } = this.state;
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
    this.setState({ live: `M${point}L${point}` });
    this.props.onInk(true);
  };

  handleOnMove = (event: GestureResponderEvent) => {
    const point = this.pointOf(event);
    this.setState(({ live }) => (live ? { live: `${live}L${point}` } : null));
  };

  handleOnEnd = () => {
    this.setState(({ finished, live }) => (live ? { finished: [...finished, live], live: '' } : null));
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
