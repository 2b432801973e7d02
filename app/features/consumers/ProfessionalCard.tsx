/*
 * Draws one professional as a list row: picture, name and trade above, and the place of work below
 * with a matching icon. As a RowComponent it also states its own height through getSize, apart
 * from what render draws, so the two have to be kept in step. A press hands the user back to the
 * owner of the list.
 */
import { Text, View } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { User } from '@/models/accounts/User';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import { cardGround } from './cards.styles';
import { placesOf } from './shop';
import TwoLines from './TwoLines';

interface ProfessionalCardProps {
  user: User;
  onPress: (user: User) => void;
}

const HEIGHT = 112;
/**
 * Empty space below the card. It is counted in getSize but is not part of the drawn height.
 */
const GAP = 12;

/**
 * The place line is set in by 56, which is the avatar of 48 plus the gap of 8, so it starts right
 * under the name.
 */
const styles = (colors: Palette) => ({
  card: { ...cardGround(colors), height: HEIGHT, marginHorizontal: 24, paddingHorizontal: 12, paddingTop: 12 },
  person: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  face: { borderWidth: 1, borderColor: colors.primaryContent },
  place: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 10, marginLeft: 56 },
  place_text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
});

/** Somebody at a shop who can be booked, and where. */
class ProfessionalCard extends RowComponent<ProfessionalCardProps> {
  /**
   * 112 for the card and 12 for the gap make 124. A change to the drawn height has to go through
   * HEIGHT, or the list would reckon with another size than the one on screen.
   */
  getSize() {
    return HEIGHT + GAP;
  }

  override render() {
    const { user, onPress } = this.props;
    // Compared with true, so that missing meta or an unset flag counts as not travelling and gives
    // the storefront icon.
    const travels = user.entityMeta?.allowedServiceTypeOnsite === true;
    return (
      <Touchable style={this.styles.card} onPress={() => onPress(user)} testID={`business-profile-person-${user.code}`}>
        <View style={this.styles.person}>
          <AvatarComponent
            size={48}
            source={user.getDisplayImage()}
            initials={user.getInitials()}
            style={this.styles.face}
          />
          <TwoLines name={user.getDisplayName()} text={user.getDescriptionWithCategory()} />
          <Icon name="chevron-right" color={this.colors.iconMuted} />
        </View>
        <View style={this.styles.place}>
          <Icon name={travels ? 'home-outline' : 'storefront-outline'} size={18} color={this.colors.iconSecondary} />
          <Text style={this.styles.place_text}>{placesOf(user)}</Text>
        </View>
      </Touchable>
    );
  }
}

export default withAppearance(ProfessionalCard, styles);
