import React, { type ReactNode } from 'react';
import { Dimensions, PanResponder, type PanResponderGestureState, View } from 'react-native';
import { texts } from '@/foundation/texts/Localization';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { followFinger } from '../base/followFinger';
import { isLiteFocus, LitePalette } from '../base/LitePalette';
import { Touchable } from '../controls/Touchable';
import BottomSheetSafeAreaMarginComponent from './BottomSheetSafeAreaMarginComponent';
import { Following, SheetPlace } from './Following';
import { moveFocusInto } from './focus';
import { watchKeyboard } from './keyboard';
import { ShadowBackdropComponent } from './ShadowBackdropComponent';
import type { SheetLook } from './Sheet';
import styles from './SheetLayer.styles';
import { safeArea } from './safeArea';
import { placeAt, restAfter, snapHeights } from './snapHeights';

interface SheetLayerProps extends SheetLook {
  open: boolean;
  /** Another number with each opening: its content starts afresh. */
  opening: number;
  onDismiss: () => void;
  onGone: () => void;
  children: ReactNode;
}

interface State {
  /** The snap point at which it rests. */
  rest: number;
  dragged: boolean;
  /** While it rises it takes no presses: the second tap of a hasty finger was meant for what lay there before. */
  rising: boolean;
  /** What the soft keyboard takes of the window. */
  covered: number;
}

export const RISE_MS = 240;
const SINK_MS = 180;
/** Moved by less, a finger has pressed the handle and not dragged it. */
const STILL = 4;
/** After each touch the browser reports a click as well, of which a busy device hears late. */
const CLICK_MS = 500;

/** A mouse that took the focus along would end its own drag. */
const keepsFocus = { onMouseDown: (event: { preventDefault(): void }) => event.preventDefault() } as object;

/** What is seen of a sheet: the dimmed screen, and the panel that rises over it. */
class SheetLayer extends BaseComponent<SheetLayerProps, State> {
  override state: State = { rest: 0, dragged: false, rising: true, covered: 0 };
  private place = new SheetPlace();
  private panel = React.createRef<View>();
  private releases: (() => void)[] = [];
  private goneTimer?: ReturnType<typeof setTimeout>;
  private risenTimer?: ReturnType<typeof setTimeout>;
  private shownBefore = 0;
  private releasedAt = 0;

  override componentDidMount() {
    const resized = Dimensions.addEventListener('change', () => this.forceUpdate());
    this.releases.push(
      () => resized.remove(),
      watchKeyboard(covered => this.setState(now => (now.covered === covered ? null : { covered }))),
    );
    this.follow();
  }

  override componentDidUpdate(before: SheetLayerProps) {
    const { open, opening } = this.props;
    if (before.open !== open || before.opening !== opening) this.follow();
  }

  override componentWillUnmount() {
    clearTimeout(this.goneTimer);
    clearTimeout(this.risenTimer);
    for (const release of this.releases) release();
  }

  private follow() {
    const { open, onGone } = this.props;
    clearTimeout(this.goneTimer);
    clearTimeout(this.risenTimer);
    if (open) {
      moveFocusInto(this.panel.current);
      this.settle(0);
      this.setState(({ rising }) => (rising ? null : { rising: true }));
      this.risenTimer = setTimeout(this.stand, RISE_MS);
      return;
    }
    this.place.moveTo(-1, SINK_MS);
    // By the clock: animations stand still while the page is hidden, and whoever opened the sheet waits for its end.
    this.goneTimer = setTimeout(onGone, SINK_MS);
  }

  /** On a busy device it may still be moving, and a press is lost whose button goes away from under the finger. */
  private stand = () => {
    this.place.moveTo(this.state.rest);
    this.setState({ rising: false });
  };

  private settle(rest: number) {
    this.setState(now => (now.rest === rest && !now.dragged ? null : { rest, dragged: false }));
    this.place.moveTo(rest, RISE_MS);
  }

  private measure() {
    const { height } = Dimensions.get('window');
    const room = height - safeArea().top - this.state.covered;
    const heights = snapHeights(this.props.snapPoints, height, room);
    return { heights, highest: heights[heights.length - 1], room };
  }

  private get closes() {
    return this.props.enablePanDownToClose ?? true;
  }

  private shownAfter({ dy }: PanResponderGestureState) {
    const { heights, highest } = this.measure();
    return Math.min(highest, Math.max(this.closes ? 0 : heights[0], this.shownBefore - dy));
  }

  private drag = {
    onPanResponderGrant: () => {
      const { heights } = this.measure();
      this.shownBefore = heights[Math.min(this.state.rest, heights.length - 1)];
      this.setState({ dragged: true });
    },
    onPanResponderMove: (_: unknown, gesture: PanResponderGestureState) => {
      this.place.moveTo(placeAt(this.measure().heights, this.shownAfter(gesture)));
    },
    onPanResponderRelease: (_: unknown, gesture: PanResponderGestureState) => {
      const rest = restAfter(this.measure().heights, this.shownAfter(gesture), gesture.vy, this.closes);
      if (rest < 0) this.props.onDismiss();
      else this.settle(rest);
    },
    onPanResponderTerminate: () => this.settle(this.state.rest),
  };

  // From the first touch on: a mouse soon leaves so low a handle.
  private byHandle = PanResponder.create({
    ...this.drag,
    onStartShouldSetPanResponderCapture: () => true,
    onPanResponderRelease: (event, gesture) => {
      this.releasedAt = Date.now();
      if (this.closes && Math.abs(gesture.dy) < STILL) this.props.onDismiss();
      else this.drag.onPanResponderRelease(event, gesture);
    },
  }).panHandlers;

  private byContent = followFinger({
    ...this.drag,
    onMoveShouldSetPanResponder: (_, { dx, dy }) => this.closes && dy > 8 && dy > 2 * Math.abs(dx),
  });

  /** No button: readers and keyboards have the handle. */
  private beside = {
    onStartShouldSetResponder: () => true,
    // The second tap of a hasty finger was meant for what lay there before.
    onResponderRelease: () => {
      if (this.closes && !this.state.rising) this.props.onDismiss();
    },
  };

  /** For keyboards and screen readers; a finger is told from a drag above. */
  handleOnPressHandle = () => {
    if (Date.now() - this.releasedAt > CLICK_MS) this.props.onDismiss();
  };

  renderHandle() {
    const { testID } = this.props;
    return (
      <View style={this.styles.handle} {...this.byHandle} {...keepsFocus}>
        <Touchable
          style={this.styles.handle_button}
          disabled={!this.closes}
          onPress={this.handleOnPressHandle}
          accessibilityLabel={texts.word_close}
          testID={testID && `${testID}-handle`}
        >
          <View style={this.styles.indicator} />
        </Touchable>
      </View>
    );
  }

  override render() {
    const { open, opening, label, bare, enableContentPanning, testID, children } = this.props;
    const { rest, dragged, rising, covered } = this.state;
    const { heights, highest, room } = this.measure();
    const hidden = dragged ? 0 : highest - heights[Math.min(rest, heights.length - 1)];
    return (
      <View style={[this.styles.container, { paddingBottom: covered, pointerEvents: open ? 'auto' : 'box-none' }]}>
        <ShadowBackdropComponent animatedIndex={this.place} />
        <View style={[this.theme.absolute_fill, { pointerEvents: open ? 'auto' : 'none' }]} {...this.beside} />
        <Following
          place={this.place}
          at={[-1, ...heights.keys()]}
          translateY={[highest + covered, ...heights.map(height => highest - height)]}
          ref={this.panel}
          style={[
            this.styles.panel,
            highest < room && this.styles.panel_column,
            !bare && this.styles.panel_ground,
            !bare && isLiteFocus() && { backgroundColor: LitePalette.background },
            { height: highest, pointerEvents: rising ? 'none' : 'auto' },
          ]}
          role="dialog"
          aria-modal
          aria-label={label}
          accessibilityViewIsModal
          tabIndex={-1}
          testID={testID}
        >
          {!bare && this.renderHandle()}
          <View
            key={opening}
            style={[
              this.styles.content,
              enableContentPanning && this.styles.content_panning,
              // A second tap on a sinking sheet presses nothing in it; its panel keeps the tap from what lies below. In
              // browsers, 'auto' would take presses even while the panel takes none.
              !open && { pointerEvents: 'none' },
            ]}
            {...(enableContentPanning && this.byContent)}
          >
            {children}
            {!covered && <BottomSheetSafeAreaMarginComponent type="bottom" />}
          </View>
          <View style={{ height: hidden }} />
        </Following>
      </View>
    );
  }
}

export default withAppearance(SheetLayer, styles);
