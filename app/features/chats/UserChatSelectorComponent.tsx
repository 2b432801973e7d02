import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { Owner } from '@/foundation/session';
import { chatList } from '@/foundation/texts/chats/chatList';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(chatList);

interface Props extends PickerProps {
  /** The appointment to write about; without one, her colleagues are offered. */
  serviceId?: number;
  onPressUser: (user: User) => void;
}

/** Whom she can write to. */
class UserChatSelectorComponent extends PickerSheet<User, Props> {
  about() {
    return {
      name: 'UserChatSelectorComponent',
      title: texts.chat_people,
      empty: texts.chat_people_empty,
      icon: 'account-multiple-outline',
      testID: 'user-chat-selector',
    };
  }

  /** About an appointment there is mostly one person to write to, and nobody is asked whom she means. */
  override async present() {
    const { serviceId, onPressUser } = this.props;
    if (serviceId && !this.pages.items) await this.loadData();
    const people = this.pages.items ?? [];
    if (serviceId && people.length === 1) onPressUser(people[0]);
    else super.present(undefined, ([user]) => onPressUser(user));
  }

  async fetch({ businessId }: Owner) {
    const { serviceId } = this.props;
    const client = ConnectionManager.getInstance(TeamApi);
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    const people = serviceId
      ? await client.retrieveServiceUserChat(me, serviceId)
      : (await client.retrieveBusinessUsers(businessId)).flatMap(({ user, status }) =>
          user && status === BusinessUserStatus.ACTIVE ? [user] : [],
        );
    // Without an identity of her own nobody reads what is written to her.
    return people.filter(({ id, firebaseId }) => id !== me && firebaseId);
  }

  words(user: User) {
    return user.getFullName();
  }

  row(user: User, { onPress }: { onPress: () => void }) {
    return new PersonRow({
      id: user.id,
      name: user.getFullName(),
      picture: user.getImage(),
      initials: user.getInitials(),
      onPress,
      testID: 'user-chat-selector-user',
    });
  }
}

export default withAppearance(UserChatSelectorComponent);
