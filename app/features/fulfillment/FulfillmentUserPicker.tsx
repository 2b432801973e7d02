/*
 * Offers the people who can take on fulfillment in a sheet and lets one be picked. `PickerSheet`
 * learns from here how to load them, which words stand for a person and how to draw one.
 */
import { fulfillment } from '@/foundation/texts/fulfillment';
import { textsOf } from '@/foundation/texts/Localization';
import type { User } from '@/models/accounts/User';
import { PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';
import { loadFulfillmentUsers } from './fulfillmentUsers';

const texts = textsOf(fulfillment);

/** Chooses who prepares or brings something. */
class FulfillmentUserPicker extends PickerSheet<User> {
  about() {
    return {
      name: 'FulfillmentUserPicker',
      title: texts.fulfillment_person,
      empty: texts.fulfillment_people_none,
      icon: 'account-group-outline',
      event: 'BUSINESS_USER_CHANGED',
      testID: 'fulfillment-person-picker',
    } as const;
  }

  /**
   * The same source the setup sheet uses, so both offer the same people.
   */
  fetch = loadFulfillmentUsers;
  words = (user: User) => user.getFullName();

  /**
   * `choice` carries the sheet's selection and press into the row; `testID` follows it and so has
   * the last word.
   */
  row(user: User, choice: { selected: boolean; onPress: () => void }) {
    const name = user.getFullName();
    const testID = `fulfillment-person-picker-${name}`;
    return new PersonRow({
      id: user.id,
      name,
      picture: user.getImage(),
      initials: user.getInitials(),
      ...choice,
      testID,
    });
  }
}

export default withAppearance(FulfillmentUserPicker);
