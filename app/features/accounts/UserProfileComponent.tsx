/*
 * Draws one user as a row of fixed height: the picture with initials beside it as props, then the
 * display name, a description and, if wanted, the type of service. The row keeps no state of its
 * own, so what it shows follows from its props. Its colours and fonts come from the styles
 * function that is handed to withAppearance at the end.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Palette } from '@/foundation/palette';
import type { User } from '@/models/accounts/User';
import type { ServiceType } from '@/models/orders/Service';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { FitText } from '@/ui/parts/FitText';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';
import ServiceTypeComponent from './ServiceTypeComponent';

interface ProfileProps {
  user: User;
  /**
   * Left out, the third line of text is not drawn.
   */
  serviceType?: ServiceType;
  style?: StyleProp<ViewStyle>;
}

const styles = (colors: Palette) => ({
  container: { height: 98, flexDirection: 'row', alignItems: 'center', gap: 12 },
  picture: { borderWidth: 1, borderColor: colors.borderContent },
  texts: { flex: 1 },
  name: { fontFamily: FontFamily.bold, fontSize: 20, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 17, color: colors.secondaryText },
});

/** An independent professional, as customers know her. */
class UserProfileComponent extends RowComponent<ProfileProps> {
  /**
   * The same 98 as the height of the container style: change both together, or the size told
   * differs from the size drawn.
   */
  getSize() {
    return 98;
  }

  override render() {
    const { user, serviceType, style } = this.props;
    return (
      <View style={[this.styles.container, style]}>
        <AvatarComponent
          size={90}
          source={user.getDisplayImage()}
          initials={user.getInitials()}
          resourceSizeType={ResourceResizeType.SMALL}
          style={this.styles.picture}
        />
        <View style={this.styles.texts}>
          <FitText style={this.styles.name}>{user.getDisplayName()}</FitText>
          <FitText style={this.styles.text}>{user.getDescriptionWithCategory()}</FitText>
          {serviceType && <ServiceTypeComponent type={serviceType} />}
        </View>
      </View>
    );
  }
}

export default withAppearance(UserProfileComponent, styles);
