/*
 * A strip of chips from which one user, or everybody, is chosen. The business and the users are
 * first turned into Choice objects of one shape, which renderChip then draws alike. The selection
 * belongs to the parent: it comes in as selectedUser, a press goes out through onPress, and
 * nothing is kept here.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { HorizontalStrip } from '@/ui/lists/HorizontalStrip';
import { heightOfRow, RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';

interface UserStripProps {
  users: User[];
  selectedUser: User | null;
  /** Stands first, for everybody together. */
  business?: Business | null;
  /** Nobody means everybody. */
  onPress: (user: User | null) => void;
  testID?: string;
}

/**
 * Holds the chip's 40 and its top margin of 6, which leaves 6 below it.
 */
const HEIGHT = 52;

/**
 * The unselected chip already has a border, a transparent one. Selecting it only changes colours,
 * so the chips beside it don't shift.
 */
const styles = (colors: Palette) => ({
  content: { alignItems: 'center', gap: 8, paddingHorizontal: 24 },
  chip: {
    height: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginTop: 6,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 8,
  },
  chip_selected: { backgroundColor: colors.optionSelectedBackground, borderColor: colors.optionSelectedBorder },
  text: { maxWidth: 160, fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  text_selected: { color: colors.primaryText },
});

interface Choice {
  key: string;
  name: string;
  picture: string | null;
  initials: string;
  /**
   * Null marks the chip for everybody and is passed to onPress as it stands.
   */
  user: User | null;
}

/** Whose figures are shown: one chip for each colleague. */
class UserHorizontalScrollComponent extends RowComponent<UserStripProps> {
  getSize() {
    return HEIGHT;
  }

  override getKey() {
    return 'users';
  }

  renderChip = ({ key, name, picture, initials, user }: Choice) => {
    const { selectedUser, onPress, testID } = this.props;
    // Both sides fall back to null, so the chip for everybody is selected exactly when no user is.
    // A chip for user 5 then compares 5 with null and stays plain.
    const selected = (selectedUser?.id ?? null) === (user?.id ?? null);
    return (
      <Touchable
        key={key}
        style={[this.styles.chip, selected && this.styles.chip_selected]}
        role="radio"
        hitSlop={4}
        aria-checked={selected}
        accessibilityLabel={name}
        onPress={() => onPress(user)}
        testID={testID && `${testID}-${key}`}
      >
        <AvatarComponent size={24} source={picture} initials={initials} />
        <Text style={[this.styles.text, selected && this.styles.text_selected]} numberOfLines={1}>
          {name}
        </Text>
      </Touchable>
    );
  };

  override render() {
    const { users, selectedUser, business } = this.props;
    // Without a business there is no such chip, and with nobody selected no chip is marked.
    const everybody: Choice[] = business
      ? [
          {
            key: 'all',
            name: business.name ?? '',
            picture: business.getImage(),
            initials: business.getInitials(),
            user: null,
          },
        ]
      : [];
    // The keys are ids as text, so a numeric id can't clash with the key 'all'.
    const choices = users.map(user => ({
      key: String(user.id),
      name: user.getFullName(),
      picture: user.getImage(),
      initials: user.getInitials(),
      user,
    }));
    const all = [...everybody, ...choices];
    // The strip gets the position of the selected chip, counted with the business in front: with a
    // business and users 4 and 9, selecting 9 gives 2. With nobody selected, both ids are
    // undefined for the business chip and it gives 0; where no chip matches, it gives -1.
    return (
      <View style={{ height: heightOfRow(this) }}>
        <HorizontalStrip
          selected={all.findIndex(({ user }) => user?.id === selectedUser?.id)}
          contentStyle={this.styles.content}
        >
          {all.map(this.renderChip)}
        </HorizontalStrip>
      </View>
    );
  }
}

export default withAppearance(UserHorizontalScrollComponent, styles);
