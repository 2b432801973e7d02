/*
 * Draws a stored floor plan as an SVG inside two nested scroll views, fills its tables with the
 * colours of their states and reports which table was pressed. Nothing is drawn until the layout
 * callback has measured the area, because the scale depends on it. A drawing then goes from the
 * parsed layout to its bounds, to the drawn size, and on to shapes, badges and buttons. The same
 * objects and size turn a tap back into drawing units, so picture and taps must keep sharing them.
 * Colour travels down the recursion: a group tied to a table hands its paint to its parts.
 */
import type { ReactNode } from 'react';
import { type GestureResponderEvent, type LayoutChangeEvent, Platform, ScrollView, View } from 'react-native';
import Svg, { Circle, Ellipse, G, Path, Polygon, Rect, Text } from 'react-native-svg';
import type { CanvasObject } from '@/models/tables/canvas';
import { type RestaurantTable, RestaurantTableStatus } from '@/models/tables/RestaurantTable';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { iconFonts } from '@/ui/base/fonts';
import { usedGlyphs } from '@/ui/base/usedGlyphs';
import { describeTable, getTableLabel, getTableStatusFill } from '../tableStates';
import * as plan from './layout';
import { takesStatus } from './surfaces';

interface DiagramProps {
  /** The drawing of a floor plan. */
  layout: unknown;
  /** Those of the plan, by whose states it is coloured. */
  tables?: readonly RestaurantTable[];
  onTablePress?: (table: RestaurantTable) => void;
  /**
   * A factor, 1 when left out. It multiplies the scale after the fit and the least table size are
   * settled, so a value below 1 can make tables smaller than that least size.
   */
  zoom?: number;
  testID?: string;
}

/**
 * In units of the drawing, not of the screen, so badges grow and shrink with the plan. `letter` is
 * the width reckoned for one digit, since the text itself is not measured.
 */
const BADGE = { side: 12, height: 28, radius: 6, below: 8, icon: 16, gap: 6, letter: 9.6, between: 8 };
/** Some people see red and orange as one colour. */
const DASHES = { stroke: '#ffffff', strokeWidth: 4, strokeDasharray: '4 7', strokeLinecap: 'round' } as const;
/** A finger that has gone further was scrolling. */
const SLIP = 10;

/** Whose part a shape is, and the colour that its table gives it. */
interface Painted {
  /**
   * The group that carries the table's id, even for a shape nested deeper: `takesStatus` judges a
   * shape against the parts and sizes of this group.
   */
  group: CanvasObject;
  color: string;
  isDirty: boolean;
}

/** A room with its tables in the colours of their states, and what their guests have. What reaches beyond can be scrolled to. */
class FloorPlanDiagramComponent extends BasePureComponent<DiagramProps, { width: number; height: number }> {
  override state = { width: 0, height: 0 };
  /**
   * Kept out of the state, since a new touch changes nothing that is drawn.
   */
  private start = { x: 0, y: 0 };

  private handleLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const { width, height } = nativeEvent.layout;
    this.setState({ width, height });
  };

  /**
   * Ids in the drawing may be text while those of tables are numbers: '7' finds table 7. A shape
   * without an id, or whose table was not passed in, gives undefined and is treated as plain
   * furniture.
   */
  private findTableById = ({ metadata }: CanvasObject) =>
    metadata?.id == null ? undefined : this.props.tables?.find(({ id }) => id === Number(metadata.id));

  // Shapes -----------------------------------------------------------------------------------------------------------

  private paintOf(shape: CanvasObject, group: CanvasObject): Painted | null {
    const table = this.findTableById(shape);
    if (!table) return null;
    const isDirty = table.status === RestaurantTableStatus.DIRTY;
    return { group, color: getTableStatusFill(table, this.colors), isDirty };
  }

  /**
   * Draws one shape and, for a group, its parts by calling itself. Each level adds its index to
   * the key, as in `obj-0-2`, and sets its own transform, so parts are placed relative to their
   * group.
   */
  private renderFabricObject = (shape: CanvasObject, key: string, inherited: Painted | null): ReactNode => {
    if (!shape || shape.visible === false) return null;
    if (plan.isGroup(shape)) {
      // A group with a table of its own replaces the paint from above; one without passes it on,
      // so parts in nested groups are still coloured.
      const painted = this.paintOf(shape, shape) ?? inherited;
      return (
        <G key={key} transform={plan.buildTransform(shape)} opacity={shape.opacity}>
          {shape.objects?.map((child, at) => this.renderFabricObject(child, `${key}-${at}`, painted))}
        </G>
      );
    }
    // A lone shape with a table has no siblings to be compared with, so it stands as a group of
    // one. It takes the colour outright; `takesStatus` is asked only about inherited paint.
    const own = this.paintOf(shape, { type: 'group', objects: [shape] });
    const painted = own ?? (inherited && takesStatus(shape, inherited.group) ? inherited : null);
    const drawn = this.renderShape(shape, painted);
    return (
      drawn && (
        <G key={key} transform={plan.buildTransform(shape)}>
          {drawn}
        </G>
      )
    );
  };

  private renderShape(shape: CanvasObject, painted: Painted | null): ReactNode {
    const { width = 0, height = 0, radius = 0, rx = 0, ry = rx, originX, originY } = shape;
    // The table's colour goes before the shape's own fill. The dashes are spread last because they
    // must replace the stroke and its width; for a table that is not dirty the spread adds
    // nothing.
    const look = {
      fill: painted?.color ?? shape.fill ?? 'none',
      stroke: shape.stroke ?? undefined,
      strokeWidth: shape.strokeWidth ?? 0,
      opacity: shape.opacity ?? 1,
      ...(painted?.isDirty && DASHES),
    };
    // The transform has already moved to the shape's place, so these give only the offset of its
    // left or top edge: for a width of 100, -50 with a centred origin and 0 with a left one.
    const x = (size: number) => plan.startOf(originX, size);
    const y = (size: number) => plan.startOf(originY, size);
    switch (plan.normalizeFabricType(shape.type)) {
      case 'rect':
        return <Rect x={x(width)} y={y(height)} width={width} height={height} rx={rx} ry={ry} {...look} />;
      case 'circle':
        // SVG wants the centre, hence the edge plus the radius. With radius 20 that is -20 + 20 =
        // 0 for a centred origin and 0 + 20 = 20 for a left one.
        return <Circle cx={x(2 * radius) + radius} cy={y(2 * radius) + radius} r={radius} {...look} />;
      case 'ellipse':
        return <Ellipse cx={x(2 * rx) + rx} cy={y(2 * ry) + ry} rx={rx} ry={ry} {...look} />;
      case 'path':
        return this.renderCentered(shape, <Path d={plan.fabricPathToSvgD(shape.path)} {...look} />, !!shape.path);
      case 'polygon': {
        const points = plan.fabricPointsToSvgPoints(shape.points);
        return this.renderCentered(shape, <Polygon points={points ?? ''} {...look} />, !!points);
      }
      case 'text':
        return this.renderText(shape);
      default:
        return null;
    }
  }

  private renderCentered(shape: CanvasObject, drawn: ReactNode, isThere: boolean) {
    // Corners keep the coordinates they were drawn with, so their middle is moved to zero first.
    // Corners from 100 to 140 across and 100 to 120 down are shifted by -120 and -110; without
    // this the shape would lie that far from its place.
    const [x, y] = plan.middleOf(shape);
    return isThere && <G transform={`translate(${-x}, ${-y})`}>{drawn}</G>;
  }

  private renderText({ text = '', fill, fontSize = 16, fontWeight = 'normal' }: CanvasObject) {
    // Weights come as words or numbers: '700' is bold, while 'normal' becomes NaN, which fails the
    // comparison.
    const isBold = fontWeight === 'bold' || Number(fontWeight) >= 600;
    return (
      <Text
        fill={fill ?? 'white'}
        fontSize={fontSize}
        fontFamily={isBold ? FontFamily.bold : FontFamily.regular}
        textAnchor="middle"
        alignmentBaseline="central"
      >
        {text}
      </Text>
    );
  }

  /** How many orders and how many people the party at a table has. */
  private renderSessionOverlay = (shape: CanvasObject, key: number) => {
    const session = this.findTableById(shape)?.currentSession;
    // Only a missing count drops its item; a count of 0 is still shown.
    const items = [
      { icon: 'receipt-text-outline', count: session?.ordersCount },
      { icon: 'account-group', count: session?.customersCount },
    ].flatMap(({ icon, count }) => (count == null ? [] : [{ icon, count: String(count) }]));
    if (!session || !items.length || !shape.metadata?.id) return null;
    const { side, below, icon: iconSize, gap, letter, between, radius } = BADGE;
    // With 3 orders and 12 guests the items are 16 + 6 + 9.6 = 31.6 and 16 + 6 + 19.2 = 41.2 wide;
    // with 8 between them and 12 at either side the badge is 104.8 wide.
    const widths = items.map(({ count }) => iconSize + gap + letter * count.length);
    const width = widths.reduce((sum, one) => sum + one, between * (items.length - 1)) + 2 * side;
    const box = { width, height: BADGE.height, rx: radius };
    // `left` and `top` are the middle of a table. The badge is centred below it: a table 60 high
    // at top 0 has its badge begin at 30 + 8 = 38.
    const x = (shape.left ?? 0) - width / 2;
    const y = (shape.top ?? 0) + plan.getScaledBounds(shape).height / 2 + below;
    const line = { y: y + BADGE.height / 2, fontSize: 16, fill: '#000000', alignmentBaseline: 'central' } as const;
    return (
      <G key={`overlay-${key}`}>
        <Rect x={x + 2} y={y + 2} {...box} fill="#000000" opacity={0.15} />
        <Rect x={x} y={y} {...box} fill="#ffffff" />
        {items.map(({ icon, count }, at) => {
          // The first item adds 0, the second the width of the first and the space between. This
          // holds for two items at most; a third would need the widths summed.
          const from = x + side + (at && widths[0] + between);
          return (
            <G key={icon}>
              <Text x={from} {...line} fontFamily={iconFonts.community.family}>
                {String.fromCodePoint(usedGlyphs[icon])}
              </Text>
              <Text x={from + iconSize + gap} {...line} fontFamily={FontFamily.bold}>
                {count}
              </Text>
            </G>
          );
        })}
      </G>
    );
  };

  // Taps ---------------------------------------------------------------------------------------------------------------

  private handleGrant = ({ nativeEvent }: GestureResponderEvent) => {
    // Page coordinates, because they follow the finger on the screen and not the content that
    // scrolls beneath it.
    this.start = { x: nativeEvent.pageX, y: nativeEvent.pageY };
  };

  private handleDiagramTap = (
    { nativeEvent }: GestureResponderEvent,
    objects: CanvasObject[],
    size: ReturnType<typeof plan.computeSvgDimensions>,
  ) => {
    const { locationX, locationY, pageX, pageY } = nativeEvent;
    // The straight distance counts: 6 across and 8 down make exactly 10, which is still a tap.
    if (Math.hypot(pageX - this.start.x, pageY - this.start.y) > SLIP) return;
    const tapped = plan.findTappedTable(objects, { x: locationX, y: locationY }, size);
    const table = tapped && this.findTableById(tapped);
    if (table) this.props.onTablePress?.(table);
  };

  /** Names a table for screen readers, keyboards and tests; fingers press the plan itself. */
  private renderName = (shape: CanvasObject, bounds: plan.Bounds, scale: number) => {
    const table = this.findTableById(shape);
    if (!table) return null;
    // The button covers the same box that `findTappedTable` tests. For a lone table of 100 by 60
    // at 0, 0 the bounds begin at -94, so its left edge is (-50 + 94) * scale.
    const { width, height } = plan.getScaledBounds(shape);
    const press = () => this.props.onTablePress?.(table);
    const byKeys = {
      tabIndex: 0 as const,
      // A click by mouse or finger has a `detail` of 1 or more and is already answered by the
      // plan's release handler. Only clicks without a count, as scripts and assistive tools send
      // them, press here; otherwise one tap would report twice.
      onClick: ({ detail }: { detail?: number }) => !detail && press(),
      onKeyDown: ({ nativeEvent }: { nativeEvent: { key: string } }) =>
        ['Enter', ' '].includes(nativeEvent.key) && press(),
    };
    return (
      <View
        key={table.id}
        role="button"
        aria-label={describeTable(table)}
        style={{
          position: 'absolute',
          left: ((shape.left ?? 0) - width / 2 - bounds.minX) * scale,
          top: ((shape.top ?? 0) - height / 2 - bounds.minY) * scale,
          width: width * scale,
          height: height * scale,
          // Devices tell a touch by its place in what it hits, browsers by that in whoever hears it.
          pointerEvents: Platform.OS === 'web' ? 'auto' : 'none',
        }}
        accessible
        onAccessibilityTap={press}
        {...(Platform.OS === 'web' && byKeys)}
        testID={this.props.testID && `${this.props.testID}-${getTableLabel(table)}`}
      />
    );
  };

  // The whole ----------------------------------------------------------------------------------------------------------

  private renderDiagramSvg() {
    const canvas = plan.parseLayout(this.props.layout);
    if (!canvas?.objects) return null;
    const { width, height } = this.state;
    const { tables, onTablePress, zoom } = this.props;
    const { objects, background } = canvas;
    const bounds = plan.computeBounds(objects);
    const content = plan.sizeOf(bounds);
    const size = plan.computeSvgDimensions({ width, height }, content, objects, zoom);
    const { svgWidth, svgHeight } = size;
    // Without a listener the plan claims no touches at all. The release handler closes over the
    // objects and size of this very drawing, so a tap is measured against what was on the screen.
    const handlers = onTablePress && {
      onStartShouldSetResponder: () => true,
      onResponderGrant: this.handleGrant,
      onResponderRelease: (event: GestureResponderEvent) => this.handleDiagramTap(event, objects, size),
    };
    return (
      <ScrollView
        nestedScrollEnabled
        showsVerticalScrollIndicator={svgHeight > height}
        contentContainerStyle={{ minHeight: height, justifyContent: 'center' }}
      >
        <ScrollView
          horizontal
          nestedScrollEnabled
          showsHorizontalScrollIndicator={svgWidth > width}
          style={{ flexGrow: 0 }}
          contentContainerStyle={{ minWidth: width, alignItems: 'center', justifyContent: 'center' }}
        >
          <View style={{ width: svgWidth, height: svgHeight }} {...handlers}>
            <View style={{ pointerEvents: 'none' }}>
              <Svg
                width={svgWidth}
                height={svgHeight}
                viewBox={[bounds.minX, bounds.minY, content.width, content.height].join(' ')}
              >
                {background && (
                  <Rect
                    x={bounds.minX}
                    y={bounds.minY}
                    width={content.width}
                    height={content.height}
                    fill={background}
                  />
                )}
                {objects.map((shape, at) => this.renderFabricObject(shape, `obj-${at}`, null))}
                {tables && objects.map(this.renderSessionOverlay)}
              </Svg>
            </View>
            {plan.collectTableObjects(objects).map(shape => this.renderName(shape, bounds, svgWidth / content.width))}
          </View>
        </ScrollView>
      </ScrollView>
    );
  }

  override render() {
    // Both sides must be known first: with a side of 0 the fit would be 0 and the plan would
    // appear at the least table size before jumping to its real one.
    const { width, height } = this.state;
    return (
      <View style={this.theme.flex_1} onLayout={this.handleLayout}>
        {width > 0 && height > 0 && this.renderDiagramSvg()}
      </View>
    );
  }
}

export default withAppearance(FloorPlanDiagramComponent);
