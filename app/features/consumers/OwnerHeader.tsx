/*
 * Draws a 44-high line with a picture, a name and a round count. What is shown follows from the
 * props: a business goes before a user, both for the picture and for the name. The one thing taken
 * from elsewhere is the id of the signed-in user, read from ApplicationManager while rendering, to
 * tell whether the line is about the reader herself.
 */
import { Text, View } from 'react-native';
import ShopPicture from '@/features/business/ShopPicture';
import type { Palette } from '@/foundation/palette';
import { texts } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import AvatarComponent from '@/ui/parts/AvatarComponent';

interface OwnerHeaderProps {
  business: Business | null;
  user: User | null;
  /** How much of theirs stands below. */
  counter: number;
}

const styles = (colors: Palette) => ({
  container: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 24 },
  name: { flex: 1, fontFamily: FontFamily.special_bold, fontSize: 16, color: colors.primaryText },
  count: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryAccent,
    borderRadius: 16,
  },
  count_text: { fontFamily: FontFamily.bold, fontSize: 16, color: colors.textOnDark },
});

/** Who owes what stands below: a shop, or somebody who works alone. */
class OwnerHeader extends BasePureComponent<OwnerHeaderProps> {
  override render() {
    const { business, user, counter } = this.props;
    // With neither owner there is nobody to name, so the count is not drawn either.
    if (!business && !user) return null;
    // A business rules the mark out, even when the user passed along with it is the signed-in one.
    const isMe = !business && user?.id === ApplicationManager.getInstance().getUser()?.id;
    // A business without a name falls back to the name of the user, while the picture stays that
    // of the shop. An empty name is kept, since ?? passes over null and undefined alone.
    const name = business?.name ?? user?.getDisplayName() ?? '';
    return (
      <View style={this.styles.container}>
        {business ? (
          <ShopPicture business={business} width={30} radius={15} />
        ) : (
          <AvatarComponent size={30} source={user?.getDisplayImage()} initials={user?.getInitials()} />
        )}
        <Text style={this.styles.name} numberOfLines={1} accessibilityRole="header">
          {isMe ? `${name} (${texts.word_me})` : name}
        </Text>
        <View style={this.styles.count}>
          <Text style={this.styles.count_text}>{counter}</Text>
        </View>
      </View>
    );
  }
}

export default withAppearance(OwnerHeader, styles);
