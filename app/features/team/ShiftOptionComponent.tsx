/*
 * Joins the general picker field to the sheet of shifts, so that a form can hold a member's shift
 * or null. The parent keeps the value.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { team } from '@/foundation/texts/team';
import type { Shift } from '@/models/team/Shift';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import PickerField from './PickerField';
import ShiftListSelectorComponent from './ShiftListSelectorComponent';

const texts = textsOf(team);

interface ShiftOptionProps {
  shift: Shift | null;
  onChange: (shift: Shift | null) => void;
  navigation: ScreenProps['navigation'];
  testID?: string;
}

/** The shift of a member. */
export default function ShiftOptionComponent({ shift, onChange, navigation, testID }: ShiftOptionProps) {
  // The field creates the ref and passes it to this sheet, which it later opens through it; leave
  // the ref out and a press would do nothing.
  return (
    <PickerField
      value={shift}
      onChange={onChange}
      placeholder={texts.team_shift}
      none={texts.team_shift_none}
      sheet={ref => <ShiftListSelectorComponent ref={ref} navigation={navigation} />}
      testID={testID}
    />
  );
}
