import type { StyleProp, ViewStyle } from 'react-native';
import { getPrettyType } from '@/foundation/format/labels';
import type { ProfessionalType } from '@/models/accounts/User';
import { withAppearance } from '../base/BaseComponent';
import type { ResourceSource } from '../parts/ResourceResizeType';
import PersonRow from './PersonRow';
import { RowComponent } from './RowComponent';

/** In whose name somebody works: her own, or that of a business. */
export interface Account {
  image: ResourceSource;
  /** For accounts without a picture. */
  initials: string | null;
  name: string;
  /** Any other text is somebody's account as a customer. */
  type: ProfessionalType;
  /** Among colleagues, who are all of the business. */
  role?: string | null;
  businessId: number | null;
}

interface AccountGenericProps {
  account: Account;
  onPress?: (account: Account) => void;
  selected?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

const HEIGHT = 78;

/** An account by picture, name and kind. */
class AccountGenericComponent extends RowComponent<AccountGenericProps> {
  getSize() {
    return HEIGHT;
  }

  override getKey() {
    const { businessId, name } = this.props.account;
    return `${businessId ?? ''} ${name}`;
  }

  override render() {
    const { account, onPress, selected, style, testID } = this.props;
    return (
      <PersonRow
        name={account.name}
        text={account.role || getPrettyType(account.type)}
        picture={account.image}
        initials={account.initials ?? undefined}
        height={HEIGHT}
        avatarSize={48}
        onPress={onPress && (() => onPress(account))}
        style={[selected && { backgroundColor: this.colors.primaryContent }, style]}
        testID={testID}
      />
    );
  }
}

export default withAppearance(AccountGenericComponent);
