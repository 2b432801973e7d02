import { Text, View } from 'react-native';
import { formatDateHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';

interface LiveHourProps {
  fromDate: Date;
  toDate: Date;
  now: Date;
  /** The height of its row, through which it moves as time passes. */
  moveSize: number;
  /** Only a mark on the line of the day: the row has no room for more. */
  small?: boolean;
}

const HEIGHT = 24;

const styles = (colors: Palette) => ({
  container: {
    position: 'absolute',
    right: 0,
    height: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    pointerEvents: 'none',
  },
  line: { width: 24, height: 2, backgroundColor: colors.destructive },
  badge: {
    height: HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: 8,
    backgroundColor: colors.destructive,
    borderTopLeftRadius: 4,
    borderBottomLeftRadius: 4,
  },
  text: { fontFamily: FontFamily.bold, fontSize: 12, color: colors.textOnDark },
  mark: { position: 'absolute', left: 0, width: 40, height: 3, backgroundColor: colors.destructive, borderRadius: 2 },
});

/** The present moment, where the day has got to. Rows of another time show none. */
class LiveHourComponent extends BasePureComponent<LiveHourProps> {
  override render() {
    const { fromDate, toDate, now, moveSize, small } = this.props;
    const passed = (now.getTime() - fromDate.getTime()) / (toDate.getTime() - fromDate.getTime());
    if (!(passed >= 0 && passed < 1)) return null;
    if (small) return <View style={[this.styles.mark, { top: passed * moveSize }]} />;
    return (
      <View style={[this.styles.container, { top: passed * (moveSize - HEIGHT) }]}>
        <View style={this.styles.line} />
        <View style={this.styles.badge}>
          <Text style={this.styles.text}>{formatDateHour(inShop(now))}</Text>
        </View>
      </View>
    );
  }
}

export default withAppearance(LiveHourComponent, styles);
