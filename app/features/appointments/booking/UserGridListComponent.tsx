/*
 * Draws a wrapping row of tiles, one for each user, with the avatar above the name, and hands the
 * tapped user to onPress. The selection isn't kept here: the parent passes it in as
 * selectedUserId, so a tap changes the marked tile only once the parent has answered with a new
 * value.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';

/**
 * A tile is 100 wide including its border of 1 at either side, which leaves 98 inside; the name is
 * capped at 92 and so stays clear of the edge.
 */
export const ITEM_WIDTH = 100;

interface UserGridProps {
  users: readonly User[];
  selectedUserId?: number | null;
  onPress: (user: User) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * The unselected tile already has a border of 1, only transparent. Selecting it changes colours
 * and not sizes, so the avatars don't shift.
 */
const styles = (colors: Palette) => ({
  container: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 16, paddingVertical: 8 },
  tile: {
    width: ITEM_WIDTH,
    alignItems: 'center',
    gap: 4,
    paddingVertical: 8,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 8,
  },
  selected: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.secondaryAccent },
  name: { maxWidth: 92, fontFamily: FontFamily.medium, fontSize: 14, color: colors.primaryText },
});

/** The professionals, by their faces. */
class UserGridListComponent extends BasePureComponent<UserGridProps> {
  override render() {
    const { users, selectedUserId, onPress, style, testID } = this.props;
    // Without a logged-in user this is undefined, and no user with an id gets the "me" suffix.
    const me = ApplicationManager.getInstance().getUser()?.id;
    return (
      <View style={[this.styles.container, style]}>
        {users.map(user => {
          // The comparison is strict: null or undefined matches no numeric id, so no tile is
          // marked.
          const isSelected = user.id === selectedUserId;
          return (
            <Touchable
              key={user.id}
              style={[this.styles.tile, isSelected && this.styles.selected]}
              onPress={() => onPress(user)}
              aria-pressed={isSelected}
              testID={testID}
            >
              <AvatarComponent
                size={48}
                source={user.getDisplayImage()}
                initials={user.getInitials()}
                resourceSizeType={ResourceResizeType.SMALL}
              />
              <Text style={this.styles.name} numberOfLines={1}>
                {user.id === me ? `${user.getDisplayName()} (${texts.word_me})` : user.getDisplayName()}
              </Text>
            </Touchable>
          );
        })}
      </View>
    );
  }
}

export default withAppearance(UserGridListComponent, styles);
