/*
 * Shows and changes the numbering of orders on top of a shared sequence settings screen. The base
 * class calls for the reading and writing, which go to the entity options of the given owner, and
 * this class adds a menu entry that restarts the numbering after a question.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { EntityOptionsApi } from '@/api/entityOptions';
import { SequenceSettings } from '@/features/documents/SequenceSettings';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { sequence } from '@/foundation/texts/sequence';
import type { OrderSequence } from '@/models/orders/OrderSequence';
import { withAppearance } from '@/ui/base/BaseComponent';

const texts = textsOf(sequence);
const api = () => ConnectionManager.getInstance(EntityOptionsApi);

/** How orders are numbered. They may start again, as each day or each season. */
class OrderSequenceSettingsView extends SequenceSettings {
  about() {
    return { name: 'OrderSequenceSettingsView', title: texts.sequence_orders, testID: 'order-sequence-settings' };
  }
  read({ userId, businessId }: Owner) {
    return api().retrieveOrderSequenceConfig(userId, businessId);
  }
  /**
   * Takes a partial sequence, so a change can be sent without the other fields.
   */
  write({ userId, businessId }: Owner, changes: Partial<OrderSequence>) {
    return api().updateOrderSequenceConfig(userId, businessId, changes);
  }
  protected override canSkip() {
    return false;
  }

  protected override menu() {
    return [{ title: texts.sequence_reset, icon: 'restart', destructive: true, onPress: this.handleOnPressReset }];
  }

  /**
   * An arrow function, because the menu hands it over as a bare callback and it still needs this.
   */
  handleOnPressReset = () => {
    const owner = session().getOwner();
    if (!owner) return;
    this.dialogComponent.current?.present({
      title: texts.sequence_reset_question,
      buttonPositiveTitle: texts.sequence_reset,
      buttonPositiveStyle: this.theme.background_destructive,
      buttonNegativeTitle: texts.word_cancel,
      // Runs only once the question is confirmed, for the owner read when it was opened. Only the
      // sequence is taken from the answer, or 1 if it has none.
      buttonPositiveOnPress: () =>
        this.act(
          'OrderSequenceSettingsView/resetSequence',
          () => api().resetOrderSequenceConfig(owner.userId, owner.businessId),
          // What is being typed stays.
          answer => this.change({ sequence: answer.sequence ?? 1 }),
        ),
    });
  };
}

export default withAppearance(OrderSequenceSettingsView);
