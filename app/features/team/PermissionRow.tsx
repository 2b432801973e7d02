/*
 * Draws one row with a checkbox at its end, and optionally a coloured icon tile in front and a
 * second line of text. The row keeps no state: the parent passes whether it is ticked and must
 * change that value itself when onPress is called. The whole row is the touch target and carries
 * the checkbox role, so the box on the right is just a picture of the state.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { Icon } from '@/ui/parts/Icon';

export interface PermissionRowProps {
  title: string;
  subtitle?: string;
  /** As in the launcher. */
  icon?: string;
  /**
   * Background of the tile behind the icon, so it has no effect on a row without one.
   */
  iconColor?: string;
  /** Goes with the one above. */
  indented?: boolean;
  selected: boolean;
  onPress: () => void;
  testID?: string;
}

/**
 * The 76 of an indented row is the sum of what stands before the title in a row with a tile: 24 of
 * padding, 36 for the tile and 16 of gap. Change one of these and the indent has to follow, or the
 * titles no longer line up.
 */
const styles = (colors: Palette) => ({
  container: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 24,
    paddingVertical: 8,
  },
  // Below the title of the one above.
  indented: { paddingLeft: 76 },
  tile: { width: 36, height: 36, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
  title: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  subtitle: { marginTop: 2, fontFamily: FontFamily.regular, fontSize: 14, color: colors.secondaryText },
});

/** Something that a role allows or not. */
class PermissionRow extends BasePureComponent<PermissionRowProps> {
  override render() {
    const { title, subtitle, icon, iconColor, indented, selected, onPress, testID } = this.props;
    return (
      <Touchable
        style={[this.styles.container, indented && this.styles.indented]}
        role="checkbox"
        aria-checked={selected}
        accessibilityLabel={title}
        onPress={onPress}
        testID={testID}
      >
        {icon && (
          <View style={[this.styles.tile, { backgroundColor: iconColor }]}>
            <Icon name={icon} size={22} color={this.colors.textOnDark} />
          </View>
        )}
        <View style={this.styles.texts}>
          <Text style={this.styles.title}>{title}</Text>
          {!!subtitle && <Text style={this.styles.subtitle}>{subtitle}</Text>}
        </View>
        <Icon
          name={selected ? 'checkbox-marked' : 'checkbox-blank-outline'}
          color={selected ? this.colors.positive : this.colors.iconMuted}
        />
      </Touchable>
    );
  }
}

export default withAppearance(PermissionRow, styles);
