import { texts } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { SmallPersonRow, type SmallPersonRowProps } from '@/ui/lists/SmallPersonRow';

interface UserSmallProps extends SmallPersonRowProps {
  user: User;
  /** Under the name and picture that customers know. */
  displayBrand?: boolean;
}

/** Who serves, or who asked for it. People find themselves by a word more. */
class UserSmallSimpleComponent extends SmallPersonRow<UserSmallProps> {
  protected override person() {
    const { user, displayBrand } = this.props;
    const isMe = !!user.id && ApplicationManager.getInstance().getUser()?.id === user.id;
    const name = displayBrand ? user.getDisplayName() : user.getFullName();
    return {
      name: isMe ? `${name} (${texts.word_me})` : name,
      picture: displayBrand ? user.getDisplayImage() : user.getImage(),
    };
  }
}

export default withAppearance(UserSmallSimpleComponent);
