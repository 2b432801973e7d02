import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

interface PlateRowProps {
  icon?: string;
  /** In place of the icon. */
  picture?: ReactNode;
  color: string;
  title: string;
  text?: string;
  /** Of several, this one counts; undefined where a press leads on. */
  selected?: boolean;
  /** A card of its own, with an edge in its colour once it is selected. */
  card?: boolean;
  disabled?: boolean;
  onPress: () => void;
  /** Stands at the end in place of the mark. */
  end?: ReactNode;
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 12 },
  card: {
    marginHorizontal: 24,
    paddingHorizontal: 16,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  plate: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 8, overflow: 'hidden' },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: FontFamily.bold, fontSize: 17, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
});

/** One of a few things to choose, by a sign on a plate in its own colour. */
class PlateRow extends BasePureComponent<PlateRowProps> {
  private renderMark() {
    const { selected, color } = this.props;
    if (selected === undefined) return <Icon name="chevron-right" color={this.colors.iconMuted} />;
    return selected ? (
      <Icon name="check-circle" size={26} color={color} />
    ) : (
      <Icon name="circle-outline" size={26} color={this.colors.iconMuted} />
    );
  }

  override render() {
    const { icon, picture, color, title, text, selected, card, disabled, onPress, end, testID } = this.props;
    return (
      <Touchable
        style={[
          this.styles.container,
          card && this.styles.card,
          card && selected && { borderColor: color, backgroundColor: `${color}18` },
        ]}
        activeOpacity={0.85}
        disabled={disabled}
        onPress={onPress}
        aria-pressed={selected}
        accessibilityLabel={text ? `${title}. ${text}` : title}
        testID={testID}
      >
        <View style={[this.styles.plate, { backgroundColor: color }]}>
          {picture ?? <Icon name={icon ?? ''} size={24} color={this.colors.textOnDark} />}
        </View>
        <View style={this.styles.texts}>
          <Text style={this.styles.title}>{title}</Text>
          {!!text && (
            <Text style={this.styles.text} numberOfLines={2}>
              {text}
            </Text>
          )}
        </View>
        {end ?? this.renderMark()}
      </Touchable>
    );
  }
}

export default withAppearance(PlateRow, styles);
