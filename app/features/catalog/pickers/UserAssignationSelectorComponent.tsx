/*
 * Lets several people of a business be picked for a service. The members are read from the team,
 * reduced to the users behind them, and shown as rows with picture and initials, so what the sheet
 * hands on are users and not memberships.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { Owner } from '@/foundation/session';
import { itemRecords } from '@/foundation/texts/items/itemRecords';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { BusinessUserStatus } from '@/models/team/BusinessUser';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(itemRecords);

/** The people of the business who can perform a service. */
class UserAssignationSelectorComponent extends PickerSheet<User> {
  about() {
    return {
      name: 'UserAssignationSelectorComponent',
      title: texts.item_service_assigned_add_message,
      empty: texts.item_team_empty,
      icon: 'account-group-outline',
      event: 'BUSINESS_USER_CHANGED',
      testID: 'user-assignation-selector',
      several: true,
    } as const;
  }

  /** Only a business has a team. */
  async fetch({ businessId }: Owner) {
    // Without a business id the list is empty and no request is made.
    if (!businessId) return [];
    const members = await ConnectionManager.getInstance(TeamApi).retrieveBusinessUsers(businessId);
    // Filters and unwraps in one step: a member without a user, or with another status than
    // ACTIVE, gives an empty list and so no row. Of three members, one without a user and one not
    // active, a single user is left.
    return members.flatMap(({ user, status }) => (user && status === BusinessUserStatus.ACTIVE ? [user] : []));
  }

  words(user: User) {
    return user.getFullName();
  }

  row(user: User, choice: { selected: boolean; onPress: () => void }) {
    const name = user.getFullName();
    return new PersonRow({
      id: user.id,
      name,
      picture: user.getImage(),
      initials: user.getInitials(),
      ...choice,
      testID: `user-assignation-selector-${name}`,
    });
  }
}

export default withAppearance(UserAssignationSelectorComponent);
