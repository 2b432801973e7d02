/*
 * Lays out recently visited people and shops as small tiles in a strip of fixed height. The visits
 * come in through props and are drawn in the order given, without sorting here. A press goes to
 * one of two callbacks, depending on whether the entry holds a user or a business.
 */
import { Text, View } from 'react-native';
import ShopPicture from '@/features/business/ShopPicture';
import type { Palette } from '@/foundation/palette';
import type { SearchRecent } from '@/models/accounts/SearchRecent';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Strip } from './Strip';

interface LastVisitsProps {
  visits: readonly SearchRecent[];
  onPressProfessional: (professional: User) => void;
  onPressBusiness: (business: Business) => void;
}

/**
 * Used by both getSize and the container, so the reported and the drawn height agree. It leaves 8
 * beyond a tile's 112.
 */
const HEIGHT = 120;

const styles = (colors: Palette) => ({
  container: { height: HEIGHT },
  tile: { width: 80, height: 112 },
  face: { borderRadius: 8 },
  text: {
    marginTop: 4,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    textAlign: 'center',
    color: colors.primaryText,
  },
});

/** Shops and people that she has looked at, the latest first. */
class LastVisits extends RowComponent<LastVisitsProps> {
  getSize() {
    return HEIGHT;
  }

  private renderVisit = ({ id, visitedUser, visitedBusiness }: SearchRecent) => {
    const { onPressProfessional, onPressBusiness } = this.props;
    // A user wins over a business when an entry has both, here as in the press and the picture. An
    // entry without a user must carry a business, since the assertions below rely on it; the empty
    // name is a fallback for the label alone.
    const name = visitedUser?.getDisplayName() ?? visitedBusiness?.name ?? '';
    const go = () => (visitedUser ? onPressProfessional(visitedUser) : onPressBusiness(visitedBusiness!));
    return (
      <Touchable key={id} style={this.styles.tile} onPress={go} accessibilityLabel={name}>
        {visitedUser ? (
          <AvatarComponent
            size={80}
            source={visitedUser.getDisplayImage()}
            initials={visitedUser.getInitials()}
            style={this.styles.face}
          />
        ) : (
          <ShopPicture business={visitedBusiness!} width={80} />
        )}
        <Text style={this.styles.text} numberOfLines={1}>
          {name}
        </Text>
      </Touchable>
    );
  };

  override render() {
    return (
      <View style={this.styles.container}>
        <Strip>{this.props.visits.map(this.renderVisit)}</Strip>
      </View>
    );
  }
}

export default withAppearance(LastVisits, styles);
