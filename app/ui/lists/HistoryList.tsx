import { Text, View } from 'react-native';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '../base/BaseComponent';
import { FontFamily } from '../base/FontFamily';

interface HistoryEntry {
  text: string;
  color: string;
  createdAt: Date | null;
  /** Why. */
  reason?: string | null;
}

const styles = (colors: Palette) => ({
  container: { paddingHorizontal: 24, paddingVertical: 12 },
  change: { flexDirection: 'row', gap: 12 },
  track: { alignItems: 'center', width: 12 },
  dot: { width: 12, height: 12, marginTop: 4, borderRadius: 6 },
  line: { flex: 1, width: 2, backgroundColor: colors.borderPrimary },
  texts: { flex: 1, paddingBottom: 12 },
  status: { fontFamily: FontFamily.medium, fontSize: 16, color: colors.primaryText },
  date: { fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** How something has come to where it stands, oldest first. */
class HistoryList extends BasePureComponent<{ entries: readonly HistoryEntry[] }> {
  override render() {
    const entries = [...this.props.entries].sort((one, other) => Number(one.createdAt) - Number(other.createdAt));
    return (
      <View style={this.styles.container}>
        {entries.map(({ text, color, createdAt, reason }, place) => (
          <View key={`${text} ${Number(createdAt)}`} style={this.styles.change}>
            <View style={this.styles.track}>
              <View style={[this.styles.dot, { backgroundColor: color }]} />
              {place < entries.length - 1 && <View style={this.styles.line} />}
            </View>
            <View style={this.styles.texts}>
              <Text style={this.styles.status}>{text}</Text>
              <Text style={this.styles.date}>{formatOrderDateWithHour(inShop(createdAt))}</Text>
              {!!reason && <Text style={this.styles.date}>{reason}</Text>}
            </View>
          </View>
        ))}
      </View>
    );
  }
}

export default withAppearance(HistoryList, styles);
