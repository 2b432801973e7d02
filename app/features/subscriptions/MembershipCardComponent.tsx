/*
 * Draws a card of fixed height that invites to join, with an icon in the corner and two texts at
 * the bottom. It holds no state and loads nothing: a press goes straight to the onPress it was
 * given.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { membership } from '@/foundation/texts/membership';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(membership);

interface MembershipCardProps {
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * Drawn by the container style and reported by getSize, so both follow from this one number.
 */
const HEIGHT = 180;

/**
 * The elevation is spread first, so the fields after it win. The icon is positioned absolutely and
 * takes no room, which leaves the two texts alone at the lower edge.
 */
const styles = (colors: Palette) => ({
  container: {
    ...theme(colors).elevation2,
    height: HEIGHT,
    justifyContent: 'flex-end',
    gap: 8,
    marginHorizontal: 24,
    paddingHorizontal: 16,
    paddingBottom: 24,
    backgroundColor: colors.secondaryContent,
    borderWidth: 1,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  icon: { position: 'absolute', top: 16, right: 16 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.secondaryText },
});

/** Invites to the memberships that somebody sells. */
class MembershipCardComponent extends RowComponent<MembershipCardProps> {
  getSize() {
    return HEIGHT;
  }

  override render() {
    const { onPress, style, testID } = this.props;
    // The style of the caller comes last and wins over the container; a height in it would no
    // longer agree with getSize.
    return (
      <Touchable style={[this.styles.container, style]} activeOpacity={0.8} onPress={onPress} testID={testID}>
        <View style={this.styles.icon}>
          <Icon name="badge-account-horizontal-outline" size={32} color={this.colors.secondaryAccent} />
        </View>
        <Text style={this.styles.title}>{texts.membership_join}</Text>
        <Text style={this.styles.text}>{texts.membership_join_text}</Text>
      </Touchable>
    );
  }
}

export default withAppearance(MembershipCardComponent, styles);
