/*
 * Shows a member's role in a field and opens the sheet of fitting roles to change it; the value is
 * held by the caller, which learns of a new choice through onChange.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { team } from '@/foundation/texts/team';
import type { BusinessRole } from '@/models/team/BusinessRole';
import type { BusinessUserRole } from '@/models/team/BusinessUser';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import BusinessRoleListSelectorComponent, { roleTypeOf } from './BusinessRoleListSelectorComponent';
import PickerField from './PickerField';

const texts = textsOf(team);

interface BusinessRoleOptionProps {
  /**
   * Null stands for no role, both here and in what onChange hands back.
   */
  businessRole: BusinessRole | null;
  /** Managers have roles of their own. */
  memberRole: BusinessUserRole | null;
  onChange: (businessRole: BusinessRole | null) => void;
  navigation: ScreenProps['navigation'];
  testID?: string;
}

/** The role of a member. */
export default function BusinessRoleOptionComponent(props: BusinessRoleOptionProps) {
  const { businessRole, memberRole, onChange, navigation, testID } = props;
  // A changed key makes React build the field and its sheet anew, so a list for professionals does
  // not linger after a switch to manager. Two member roles of the same kind share a key and keep
  // the field.
  return (
    <PickerField
      // The sheet holds the roles for one kind of member.
      key={roleTypeOf(memberRole)}
      value={businessRole}
      onChange={onChange}
      placeholder={texts.team_roles_select}
      none={texts.team_roles_none}
      sheet={ref => <BusinessRoleListSelectorComponent ref={ref} navigation={navigation} memberRole={memberRole} />}
      testID={testID}
    />
  );
}
