/*
 * Sets appointments two by two into list rows, or leaves them one below the other when the grid is
 * not in use. The accumulator holds back an appointment until its neighbour arrives, then pushes
 * both as one row; a flush pushes a lone one too. The row draws two halves with the ordinary
 * appointment component.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import type { Row } from '@/ui/lists/RowComponent';
import ServiceSimpleComponent, { getContainerHeight, type ServiceRowProps } from './ServiceSimpleComponent';

/** On tablets held sideways, two appointments stand beside each other. */

type GridItem = Pick<ServiceRowProps, 'service' | 'onPress' | 'showProfessional'>;

/**
 * Stands below each pair as a margin and is counted in its height, 116 + 12 = 128; both uses must
 * agree.
 */
export const GRID_ROW_VERTICAL_GAP = 12;
/**
 * Both halves give 6 on their inner side, which makes 12 between them.
 */
const HALF_GAP = 6;

export const shouldUseServiceSimpleGrid = () => ApplicationManager.getInstance().isTabletHorizontal();
export const getGridRowHeight = () => getContainerHeight() + GRID_ROW_VERTICAL_GAP;

interface GridRowProps {
  items: readonly GridItem[];
  style?: StyleProp<ViewStyle>;
}

class ServiceSimpleGridRow extends BasePureComponent<GridRowProps> implements Row {
  getSize() {
    return getGridRowHeight();
  }
  getKey() {
    // Built from the ids, such as "services 1 2", so the key changes when either half does.
    return `services ${this.props.items.map(({ service }) => service.id).join(' ')}`;
  }
  renderComponent() {
    return <ServiceSimpleGridRowComponent {...this.props} />;
  }

  /**
   * An empty half is still drawn, so a lone last appointment keeps half the width.
   */
  renderCell(side: ViewStyle, item?: GridItem) {
    return (
      <View style={[{ flex: 1, minWidth: 0 }, side]}>{item && <ServiceSimpleComponent {...item} gridItem />}</View>
    );
  }

  override render() {
    const { items, style } = this.props;
    return (
      <View style={[{ flexDirection: 'row', alignSelf: 'stretch', marginBottom: GRID_ROW_VERTICAL_GAP }, style]}>
        {this.renderCell({ paddingRight: HALF_GAP }, items[0])}
        {this.renderCell({ paddingLeft: HALF_GAP }, items[1])}
      </View>
    );
  }
}
export const ServiceSimpleGridRowComponent = withAppearance(ServiceSimpleGridRow);

/** Pairs the appointments of a list in their order. Call `flushTo` once after the last one. */
export class ServiceSimpleGridAccumulator {
  private pendingItems: GridItem[] = [];
  private pendingStyle: StyleProp<ViewStyle>;

  appendTo(rows: Row[], props: ServiceRowProps, inGrid = shouldUseServiceSimpleGrid()) {
    if (!inGrid) {
      // A waiting appointment goes first, or the single row would overtake it.
      this.flushTo(rows);
      rows.push(new ServiceSimpleComponent(props));
      return;
    }
    const { service, onPress, showProfessional, style } = props;
    this.pendingItems.push({ service, onPress, showProfessional });
    // A pair has one style: the first that is given, be it from the left or the right appointment.
    this.pendingStyle ??= style;
    if (this.pendingItems.length === 2) this.flushTo(rows);
  }

  flushTo(rows: Row[]) {
    // With nothing waiting no row is added, so a second flush does no harm.
    if (!this.pendingItems.length) return;
    rows.push(new ServiceSimpleGridRowComponent({ items: this.pendingItems, style: this.pendingStyle }));
    // A new array, since the row just pushed still holds the old one.
    this.pendingItems = [];
    this.pendingStyle = undefined;
  }
}
