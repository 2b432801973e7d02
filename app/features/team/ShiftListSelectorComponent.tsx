/*
 * Lets people choose a shift of the business from a sheet, or choose none. The list, the selection
 * and the answer are handled by PickerSheet; this class supplies the request, the texts and the
 * rows. The answer is a list even though a field may want one shift, and an empty list means none.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import type { Owner } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { team } from '@/foundation/texts/team';
import type { Shift } from '@/models/team/Shift';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { type PickerProps, PickerSheet } from '@/ui/archetypes/PickerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceRowComponent from '@/ui/lists/ChoiceRowComponent';

const texts = textsOf(team);

interface ShiftListProps extends PickerProps {
  /**
   * Needed because add leaves the sheet for the screen of a new shift.
   */
  navigation: ScreenProps['navigation'];
}

/** The shifts of the business. */
class ShiftListSelectorComponent extends PickerSheet<Shift, ShiftListProps> {
  about() {
    return {
      name: 'ShiftListSelectorComponent',
      title: texts.team_shift,
      empty: texts.team_shift_empty,
      icon: 'clock-outline',
      event: 'SHIFT_CHANGED',
      testID: 'shift-selector',
    } as const;
  }

  fetch({ businessId }: Owner) {
    return ConnectionManager.getInstance(TeamApi).retrieveBusinessShifts(businessId);
  }

  words({ name }: Shift) {
    return name ?? '';
  }

  override add() {
    navigate(this.props.navigation, Screens.SHIFT_DETAIL, {});
  }

  /**
   * A row above the shifts that answers with an empty list at once. It is ticked while nothing is
   * chosen, so the sheet shows a selection in that case too.
   */
  protected override head() {
    return (
      <ChoiceRowComponent
        title={texts.team_shift_none}
        selected={!this.state.chosen.length}
        onPress={() => this.answer([])}
        testID="shift-selector-none"
      />
    );
  }

  /**
   * The choice brings the selected state and the press handler; title and testID are set here. The
   * testID contains the name, so renaming a shift changes it.
   */
  row({ name }: Shift, choice: { selected: boolean; onPress: () => void }) {
    return new ChoiceRowComponent({ title: name ?? '', ...choice, testID: `shift-selector-${name}` });
  }
}

export default withAppearance(ShiftListSelectorComponent);
