/*
 * Draws a user or a business as one row, with a swap icon at its end only when a press handler is
 * given, so a fixed account doesn't look like a choice.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import { Icon } from '@/ui/parts/Icon';

interface AccountCardProps {
  /**
   * Both classes offer an id, an image and initials. Only the name needs an instanceof check:
   * getFullName() for a User, and for a Business its name or an empty string.
   */
  account: User | Business;
  /** Leads to a choice among accounts. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Whose figures, hours or appointments a page is about. */
class AccountCardComponent extends BasePureComponent<AccountCardProps> {
  override render() {
    const { account, onPress, style, testID } = this.props;
    return (
      <PersonRow
        id={account.id}
        name={account instanceof User ? account.getFullName() : (account.name ?? '')}
        picture={account.getImage()}
        initials={account.getInitials()}
        height={60}
        onPress={onPress}
        style={style}
        testID={testID}
      >
        {onPress && <Icon name="menu-swap" size={20} color={this.colors.iconMuted} />}
      </PersonRow>
    );
  }
}

export default withAppearance(AccountCardComponent);
