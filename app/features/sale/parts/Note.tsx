/*
 * Lets the cashier write a note for the order and shows it once there is one. The action and the
 * entry open the same sheet, filled with the present note, and the answer is stored on the order
 * through the till.
 */
import React from 'react';
import NoteSelectorComponent from '@/features/picker/NoteSelectorComponent';
import { textsOf } from '@/foundation/texts/Localization';
import { order } from '@/foundation/texts/orders/order';
import SaleEntryComponent from './SaleEntryComponent';
import { type SaleAction, SalePart } from './SalePart';

const texts = textsOf(order);

/** What the team should know about the whole order. */
export class Note extends SalePart {
  private sheet = React.createRef<InstanceType<typeof NoteSelectorComponent>>();

  private write = () => {
    const { order, till } = this.props;
    this.sheet.current?.present(order.notes, note => till.change(sale => sale.setNotes(note)));
  };

  override actions(): SaleAction[] {
    const { notes: subtitle } = this.props.order;
    const title = texts.order_add_note;
    return [{ title, subtitle, icon: 'note-text-outline', color: 'launcherSky', onPress: this.write }];
  }

  override render() {
    // Blanks at the ends are cut for display only, and a note of nothing but blanks gets no entry.
    // The sheet receives the note untrimmed.
    const notes = this.props.order.notes?.trim();
    return (
      <>
        {notes && (
          <SaleEntryComponent icon="note-text-outline" title={notes} onPress={this.write} testID="order-sale-note" />
        )}
        <NoteSelectorComponent ref={this.sheet} />
      </>
    );
  }
}
