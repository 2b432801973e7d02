/*
 * Shows the people as a strip of tiles that work like checkboxes, to choose who shares one tip.
 * The choice lives with the owner: `chosen` comes in, and a press goes out through `onPress` or
 * `onPressTeam`. An empty choice stands for the team, so its tile is checked exactly when nobody
 * is chosen. `render` puts the tile of the team first, then the people, and both kinds are drawn
 * by `renderTile`.
 */
import type React from 'react';
import { ScrollView, Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { tipping } from '@/foundation/texts/tips/tipping';
import type { User } from '@/models/accounts/User';
import { BaseComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';

const texts = textsOf(tipping);

interface ClassicTipsProps {
  users: readonly User[];
  /**
   * Must hold the same objects as `users`, because a tile looks for its user by identity. A second
   * object with the same id would leave the tile unchecked.
   */
  chosen: readonly User[];
  /** Nobody has to be chosen: then everybody gets it. Left out where the team gets no tips together. */
  onPressTeam?: () => void;
  /** They stand beside the amounts, one below the other. */
  wide: boolean;
  onPress: (user: User) => void;
}

/**
 * `strip` takes back the growing that a ScrollView does by itself, so that it stays as high as its
 * tiles. `people_wide` is laid over `people` and adds the wrapping, while gap and padding come
 * from `people`. `person_chosen` changes colours alone; the border keeps its width, so a tile does
 * not jump when it is pressed.
 */
const styles = (colors: Palette) => ({
  title_text: {
    paddingHorizontal: 24,
    paddingBottom: 12,
    fontFamily: FontFamily.special_bold,
    fontSize: 16,
    color: colors.secondaryAccent,
  },
  strip: { flexGrow: 0 },
  people: { flexDirection: 'row', gap: 12, paddingHorizontal: 24 },
  people_wide: { flexDirection: 'row', flexWrap: 'wrap' },
  person: {
    width: 104,
    alignItems: 'center',
    gap: 8,
    paddingVertical: 12,
    paddingHorizontal: 4,
    backgroundColor: colors.secondaryContent,
    borderWidth: 2,
    borderColor: colors.borderContent,
    borderRadius: 8,
  },
  person_chosen: { borderColor: colors.primaryAccent, backgroundColor: colors.primaryContent },
  team: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  name_text: { fontFamily: FontFamily.medium, fontSize: 15, color: colors.primaryText },
  check: { position: 'absolute', top: 6, right: 6 },
});

/** Who gets the tip. Several share it. */
class ClassicTips extends BaseComponent<ClassicTipsProps> {
  /**
   * `names` holds the name that is read aloud and then the short one that is seen; with a single
   * entry both are the same. The key also ends the test id, so the user with the id 7 becomes
   * `tip-professional-7`.
   */
  private renderTile(key: string, picture: React.ReactNode, isChosen: boolean, names: string[], onPress: () => void) {
    const [label, short = label] = names;
    return (
      <Touchable
        key={key}
        style={[this.styles.person, isChosen && this.styles.person_chosen]}
        role="checkbox"
        aria-checked={isChosen}
        accessibilityLabel={label}
        onPress={onPress}
        testID={`tip-professional-${key}`}
      >
        {picture}
        <Text style={this.styles.name_text} numberOfLines={1}>
          {short}
        </Text>
        {isChosen && (
          <View style={this.styles.check}>
            <Icon name="check-circle" size={20} color={this.colors.primaryAccent} />
          </View>
        )}
      </Touchable>
    );
  }

  /**
   * The handler comes as an argument because the prop may be left out; `render` checks it first.
   */
  private renderTeam(onPress: () => void) {
    const picture = (
      <View style={this.styles.team}>
        <Icon name="account-group-outline" size={32} color={this.colors.primaryAccent} />
      </View>
    );
    return this.renderTile(
      'team',
      picture,
      !this.props.chosen.length,
      [texts.tip_shared, texts.tip_everybody],
      onPress,
    );
  }

  private renderPerson = (user: User) => {
    const { chosen, onPress } = this.props;
    const picture = <AvatarComponent size={48} source={user.getDisplayImage()} initials={user.getInitials()} />;
    // Without a first name the tile falls back to the display name, so it does not stay blank.
    const names = [user.getDisplayName(), user.firstName || user.getDisplayName()];
    return this.renderTile(String(user.id), picture, chosen.includes(user), names, () => onPress(user));
  };

  override render() {
    const { users, wide, onPressTeam } = this.props;
    // With fewer than two people there is nothing to choose, so the tile of the team is left out
    // as well.
    if (users.length < 2) return null;
    // Without `onPressTeam` the first entry is undefined, which React draws as nothing.
    const people = [onPressTeam && this.renderTeam(onPressTeam), ...users.map(this.renderPerson)];
    return (
      <View>
        <Text style={this.styles.title_text} accessibilityRole="header">
          {texts.tip_choose}
        </Text>
        {wide ? (
          <View style={[this.styles.people, this.styles.people_wide]}>{people}</View>
        ) : (
          <ScrollView
            horizontal
            style={this.styles.strip}
            contentContainerStyle={this.styles.people}
            showsHorizontalScrollIndicator={false}
          >
            {people}
          </ScrollView>
        )}
      </View>
    );
  }
}

export default withAppearance(ClassicTips, styles);
