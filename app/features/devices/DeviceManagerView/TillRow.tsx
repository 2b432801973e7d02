import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';

export interface Beside {
  icon: string;
  /** What it is, for those who do not see the icon. */
  label: string;
  /** Its name; null where the till has none. */
  name: string | null;
  /** Whether the till reaches it, as far as that is known. */
  state?: string | null;
}

interface TillRowProps {
  id: string;
  name: string;
  text: string;
  /** Display, terminal and printer. */
  beside: readonly Beside[];
  /** What is said of those that it lacks. */
  missing: string;
  testID?: string;
}

const HEAD = 72;
const LINE = 28;

const styles = (colors: Palette) => ({
  container: { paddingHorizontal: 24, paddingBottom: 12 },
  head: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  // Under the name, so that the till stands out to the left of what belongs to it.
  line: { height: LINE, flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 58 },
  value: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
  missing: { color: colors.secondaryText },
});

/** A till and what stands beside it on the counter. */
class TillRow extends RowComponent<TillRowProps> {
  getSize() {
    return HEAD + this.props.beside.length * LINE + 12;
  }

  override getKey() {
    return this.props.id;
  }

  private renderBeside = ({ icon, label, name, state }: Beside) => (
    <View key={icon} style={this.styles.line}>
      <Icon name={icon} size={20} color={this.colors.iconSecondary} />
      <Text
        style={[this.styles.value, !name && this.styles.missing]}
        aria-label={`${label}: ${name ?? this.props.missing}${state ? `, ${state}` : ''}`}
        numberOfLines={1}
      >
        {name ? [name, state].filter(Boolean).join(' · ') : `${label}: ${this.props.missing}`}
      </Text>
    </View>
  );

  override render() {
    const { name, text, beside, testID } = this.props;
    return (
      <View style={[this.styles.container, { height: heightOfRow(this) }]} testID={testID}>
        <View style={this.styles.head}>
          <AvatarComponent size={46} placeholderIcon="cash-register" />
          <View style={this.styles.texts}>
            <Text style={this.styles.name} numberOfLines={1}>
              {name}
            </Text>
            <Text style={this.styles.text} numberOfLines={1}>
              {text}
            </Text>
          </View>
        </View>
        {beside.map(this.renderBeside)}
      </View>
    );
  }
}

export default withAppearance(TillRow, styles);
