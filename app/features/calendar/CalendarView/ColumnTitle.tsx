import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { User } from '@/models/accounts/User';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import AvatarComponent from '@/ui/parts/AvatarComponent';

interface ColumnTitleProps {
  title: string;
  /** The professional whose column it is. */
  user?: User;
  /** Those who have a part of it each, from left to right. */
  lanes?: readonly User[];
  today?: boolean;
  /** The day that is chosen among those of a week. */
  selected?: boolean;
  onPress?: () => void;
  testID?: string;
}

const styles = (colors: Palette) => ({
  container: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6, padding: 4 },
  text: { flexShrink: 1, fontFamily: FontFamily.medium, fontSize: 15, color: colors.secondaryText },
  above: { flex: 1, justifyContent: 'center', gap: 1 },
  day: { textAlign: 'center' },
  lanes: { flexDirection: 'row' },
  lane: {
    flex: 1,
    fontFamily: FontFamily.regular,
    fontSize: 11,
    lineHeight: 14,
    textAlign: 'center',
    color: colors.secondaryText,
  },
  today: { fontFamily: FontFamily.bold, color: colors.secondaryAccent },
  selected: { backgroundColor: colors.optionSelectedBackground, borderRadius: 8 },
});

/** Heads a column of the calendar: a day, or a professional. */
class ColumnTitle extends BasePureComponent<ColumnTitleProps> {
  override render() {
    const { title, user, lanes, today, selected, onPress, testID } = this.props;
    const content = (
      <>
        {user && <AvatarComponent size={28} source={user.getImage()} initials={user.getInitials()} />}
        <Text style={[this.styles.text, lanes && this.styles.day, today && this.styles.today]} numberOfLines={1}>
          {title}
        </Text>
        {lanes && (
          <View style={this.styles.lanes}>
            {lanes.map(({ id, firstName }) => (
              <Text key={id} style={this.styles.lane} numberOfLines={1}>
                {firstName}
              </Text>
            ))}
          </View>
        )}
      </>
    );
    const container = [lanes ? this.styles.above : this.styles.container, selected && this.styles.selected];
    if (!onPress) return <View style={container}>{content}</View>;
    return (
      <Touchable style={container} aria-pressed={selected} onPress={onPress} testID={testID}>
        {content}
      </Touchable>
    );
  }
}

export default withAppearance(ColumnTitle, styles);
