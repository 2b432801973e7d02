import React, { type ReactNode } from 'react';
import { type GestureResponderEvent, Image, type LayoutChangeEvent, View } from 'react-native';
import Svg, { Polyline } from 'react-native-svg';
import type { Point } from '@/foundation/format/polyline';
import { getMapPictureUrl } from '@/foundation/maps';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { map } from '@/foundation/texts/map';
import { BaseComponent, withAppearance } from '../base/BaseComponent';
import { followFinger } from '../base/followFinger';
import IconButton from '../controls/IconButton';

export interface MapMarker extends Point {
  key: string;
  /** Said to those who cannot see the map. */
  label: string;
  /** Its foot stands on the point, or its middle if it is round. */
  size: number;
  round?: boolean;
  content: ReactNode;
}

interface MapPictureProps {
  markers: MapMarker[];
  route?: readonly Point[];
  /** What is to be seen at first. It does not follow what moves: each view is a picture to fetch. */
  around: readonly Point[];
  /** With it a tap answers with its place. */
  onPress?: (point: Point) => void;
  testID?: string;
}

interface State {
  width: number;
  height: number;
  /** What people have moved to; without it the map shows all that stands on it. */
  view: { center: Point; zoom: number } | null;
  drag: { x: number; y: number };
}

const texts = textsOf(map);

const TILE = 256;
/** The side of the largest picture that the map service draws; larger maps stretch it. */
const LARGEST = 640;
const MARGIN = 56;
/** A finger never stands quite still. */
const TAP = 4;
const ZOOMS = { least: 2, most: 18, single: 15 };

/** The earth as a square whose side is 1. */
const project = ({ latitude, longitude }: Point) => {
  const angle = (latitude * Math.PI) / 180;
  return { x: (longitude + 180) / 360, y: (1 - Math.log(Math.tan(angle) + 1 / Math.cos(angle)) / Math.PI) / 2 };
};
const unproject = ({ x, y }: { x: number; y: number }): Point => ({
  latitude: (Math.atan(Math.sinh(Math.PI * (1 - 2 * y))) * 180) / Math.PI,
  longitude: x * 360 - 180,
});

const styles = (colors: Palette) => ({
  container: { flex: 1, overflow: 'hidden', touchAction: 'none', backgroundColor: colors.primaryContent },
  marker: { position: 'absolute', alignItems: 'center', justifyContent: 'center' },
  buttons: {
    position: 'absolute',
    top: 12,
    right: 12,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
});

/** A map to look at, with places and a way on it. Without a network those still stand in their true positions. */
class MapPicture extends BaseComponent<MapPictureProps, State> {
  override state: State = { width: 0, height: 0, view: null, drag: { x: 0, y: 0 } };

  private container = React.createRef<View>();

  private pan = followFinger({
    onStartShouldSetPanResponder: () => !!this.props.onPress,
    onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.hypot(dx, dy) > TAP,
    onPanResponderMove: (_, { dx, dy }) => this.setState({ drag: { x: dx, y: dy } }),
    onPanResponderRelease: (event, { dx, dy }) => {
      if (Math.hypot(dx, dy) > TAP) return this.settle();
      this.setState({ drag: { x: 0, y: 0 } });
      this.answerTap(event);
    },
    onPanResponderTerminate: () => this.settle(),
  });

  private answerTap({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) {
    const { onPress } = this.props;
    if (!onPress || !this.props.around.length) return;
    this.container.current?.measure((_x, _y, width, height, left, top) => {
      const { center, zoom } = this.getView();
      const [{ x, y }, world] = [project(center), this.worldAt(zoom)];
      onPress(unproject({ x: x + (pageX - left - width / 2) / world, y: y + (pageY - top - height / 2) / world }));
    });
  }

  private measure = ({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    this.setState({ width, height });
  };

  private get stretch() {
    return Math.max(1, this.state.width / LARGEST, this.state.height / LARGEST);
  }
  /** The side of the whole earth, in points of the screen. */
  private worldAt = (zoom: number) => TILE * 2 ** zoom * this.stretch;

  private getView() {
    const { view, width, height } = this.state;
    if (view) return view;
    const places = this.props.around.map(project);
    const [xs, ys] = [places.map(({ x }) => x), places.map(({ y }) => y)];
    const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
    const fits = (zoom: number) =>
      (right - left) * this.worldAt(zoom) <= width - 2 * MARGIN &&
      (bottom - top) * this.worldAt(zoom) <= height - 2 * MARGIN;
    let zoom = ZOOMS.single;
    while (zoom > ZOOMS.least && !fits(zoom)) zoom--;
    return { center: unproject({ x: (left + right) / 2, y: (top + bottom) / 2 }), zoom };
  }

  private settle() {
    const { drag } = this.state;
    const { center, zoom } = this.getView();
    const { x, y } = project(center);
    const world = this.worldAt(zoom);
    this.setState({
      view: { center: unproject({ x: x - drag.x / world, y: y - drag.y / world }), zoom },
      drag: { x: 0, y: 0 },
    });
  }

  private zoomBy = (steps: number) => () => {
    const { center, zoom } = this.getView();
    this.setState({ view: { center, zoom: Math.min(ZOOMS.most, Math.max(ZOOMS.least, zoom + steps)) } });
  };

  private renderMap() {
    const { markers, route = [] } = this.props;
    const { width, height, drag } = this.state;
    const { center, zoom } = this.getView();
    const [middle, world] = [project(center), this.worldAt(zoom)];
    const place = (point: Point) => {
      const { x, y } = project(point);
      return { x: (x - middle.x) * world + width / 2 + drag.x, y: (y - middle.y) * world + height / 2 + drag.y };
    };
    const size = [width, height].map(side => Math.round(side / this.stretch)) as [number, number];
    return (
      <>
        <Image
          source={{ uri: getMapPictureUrl(center.latitude, center.longitude, zoom, ...size) }}
          style={{ position: 'absolute', left: drag.x, top: drag.y, width, height }}
          aria-hidden
        />
        <View>
          <Svg width={width} height={height}>
            <Polyline
              points={route
                .map(place)
                .map(({ x, y }) => `${x.toFixed(1)},${y.toFixed(1)}`)
                .join(' ')}
              fill="none"
              stroke={this.colors.secondaryAccent}
              strokeWidth={4}
              strokeLinejoin="round"
            />
          </Svg>
        </View>
        {markers.map(({ key, label, size: side, round, content, ...point }) => {
          const { x, y } = place(point);
          const at = { left: x - side / 2, top: round ? y - side / 2 : y - side, width: side, height: side };
          return (
            <View key={key} style={[this.styles.marker, at]} role="img" aria-label={label} pointerEvents="none">
              {content}
            </View>
          );
        })}
      </>
    );
  }

  override render() {
    const { around, testID } = this.props;
    const { width, view } = this.state;
    return (
      <View ref={this.container} style={this.styles.container} onLayout={this.measure} testID={testID} {...this.pan}>
        {width > 0 && around.length > 0 && this.renderMap()}
        <View style={this.styles.buttons}>
          <IconButton icon="plus" label={texts.map_nearer} onPress={this.zoomBy(1)} testID="map-nearer" />
          <IconButton icon="minus" label={texts.map_farther} onPress={this.zoomBy(-1)} testID="map-farther" />
          <IconButton
            icon="crosshairs-gps"
            label={texts.map_whole}
            disabled={!view}
            onPress={() => this.setState({ view: null })}
            testID="map-whole"
          />
        </View>
      </View>
    );
  }
}

export default withAppearance(MapPicture, styles);
