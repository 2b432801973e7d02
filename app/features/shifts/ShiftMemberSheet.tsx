/*
 * Offers the active members of the business for choosing several at once. PickerSheet keeps the
 * choice, and this class supplies the people, their words and their rows.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { shiftPlans } from '@/foundation/texts/shifts/shiftPlans';
import { type BusinessUser, BusinessUserStatus } from '@/models/team/BusinessUser';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(shiftPlans);

/**
 * A member without a user gets an empty name, so words and row still receive a string.
 */
const nameOf = ({ user }: BusinessUser) => user?.getFullName() ?? '';

/** Chooses who works in a shift. */
class ShiftMemberSheet extends PickerSheet<BusinessUser> {
  about() {
    return {
      name: 'ShiftMemberSheet',
      title: texts.shift_people,
      empty: texts.shift_people_none,
      icon: 'account-group-outline',
      event: 'BUSINESS_USER_CHANGED',
      testID: 'shift-member',
      several: true,
    } as const;
  }

  async fetch({ businessId }: Owner) {
    const members = await ConnectionManager.getInstance(TeamApi).retrieveBusinessUsers(businessId);
    // Members of any other status are dropped here, before the sheet sees them.
    return members.filter(({ status }) => status === BusinessUserStatus.ACTIVE);
  }

  words(member: BusinessUser) {
    return nameOf(member);
  }

  row(member: BusinessUser, choice: { selected: boolean; onPress: () => void }) {
    const { id, user } = member;
    const name = nameOf(member);
    const initials = user?.getInitials();
    // The choice brings selected and onPress from the sheet, so the row keeps no selection of its
    // own.
    return new PersonRow({ id, name, picture: user?.getImage(), initials, ...choice, testID: `shift-member-${name}` });
  }
}

export default withAppearance(ShiftMemberSheet);
