/*
 * Lists the spaces of a business, each row with a short summary of its rules. The same permission
 * governs adding a space and opening one, so without it the rows are for reading only. Rows and
 * the add action share open, which leads to the form.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { ReservationsApi } from '@/api/reservations';
import type { Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { reservations } from '@/foundation/texts/reservations';
import type { ReservationSpace } from '@/models/reservations/ReservationSpace';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { RecordList } from '@/ui/archetypes/RecordList';
import { withAppearance } from '@/ui/base/BaseComponent';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';

const texts = textsOf(reservations);

/** What guests can reserve. */
class ReservationSpaceListView extends RecordList<ReservationSpace> {
  about() {
    return {
      name: 'ReservationSpaceListView',
      title: texts.reservations_spaces,
      testID: 'reservation-spaces',
      empty: texts.reservations_spaces_empty,
      emptyText: texts.reservations_spaces_text,
      icon: 'floor-plan',
      add: texts.reservations_space_add,
      event: 'RESERVATION_CHANGED',
    } as const;
  }

  /**
   * No business means an empty list, without a request.
   */
  async fetch({ businessId }: Owner) {
    return businessId ? ConnectionManager.getInstance(ReservationsApi).retrieveReservationSpaces(businessId) : [];
  }

  protected override canAdd() {
    return ApplicationManager.getInstance().hasProfessionalPermission();
  }

  row(space: ReservationSpace) {
    const { id, name, capacity, enabled, isDefault, depositRequired } = space;
    // Facts that do not apply become false and are filtered out before joining. A disabled space
    // for 4 with a deposit shows three parts, while an unknown capacity is left out.
    const facts = [
      capacity !== null && fillText(texts.reservations_space_seats, { count: capacity }),
      !enabled && texts.reservations_space_disabled,
      isDefault && texts.reservations_space_default,
      depositRequired && texts.reservations_deposit,
    ];
    // Without the permission onPress is undefined, so a tap does not lead to the form.
    return new OptionRowComponent({
      icon: 'floor-plan',
      title: name || texts.reservations_space,
      subtitle: facts.filter(Boolean).join(' · '),
      fixedHeight: true,
      onPress: this.canAdd() ? () => this.open(space) : undefined,
      testID: `reservation-spaces-item-${id}`,
    });
  }

  /**
   * Null stands for a new space: the parameters stay empty, and the form takes a missing spaceId
   * as the sign to add.
   */
  open(space: ReservationSpace | null) {
    navigate(this.props.navigation, Screens.RESERVATION_SPACE_EDIT, space ? { spaceId: space.id! } : {});
  }
}

export default withAppearance(ReservationSpaceListView);
