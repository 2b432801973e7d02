import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { Owner } from '@/foundation/session';
import { support } from '@/foundation/texts/chats/support';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(support);

/** Everybody on the platform, for whoever answers for it: a tap writes to her. */
class UserListView extends PagedList<User> {
  about() {
    return {
      name: 'UserListView',
      title: texts.administrator_users,
      testID: 'user-list',
      empty: texts.administrator_users_empty,
      icon: 'account-group-outline',
      lineFrom: 82,
    } as const;
  }

  protected override canAdd() {
    return false;
  }

  page(_: Owner, from: number, limit: number) {
    const me = ApplicationManager.getInstance().getUser()?.id;
    return ConnectionManager.getInstance(TeamApi).retrieveUsers(me, { search: this.state.search, from, limit });
  }

  row(user: User) {
    const isWritable = !!user.firebaseId && user.id !== ApplicationManager.getInstance().getUser()?.id;
    return new PersonRow({
      id: user.id,
      name: user.getFullName() || String(user.email ?? ''),
      text: user.email ?? undefined,
      picture: user.getImage(),
      initials: user.getInitials(),
      onPress: isWritable ? () => this.open(user) : undefined,
      testID: 'user-list-user',
    });
  }

  open(user: User | null) {
    if (user) navigate(this.props.navigation, Screens.CHAT, { receiverUserSerialized: user.getSerialized() });
  }
}

export default withAppearance(UserListView);
