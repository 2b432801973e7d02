/*
 * Shows the cart as a sheet of full height: the lines, a note, the totals and a button to go on.
 * It changes nothing in the order itself. Whatever is pressed goes out through the callbacks in
 * its props, and the owner passes the order in again to have the result shown. The note has a
 * sheet of its own, opened through a ref.
 */
import React from 'react';
import { ScrollView, View } from 'react-native';
import OrderTotalsComponent from '@/features/orders/OrderTotalsComponent';
import NoteSelectorComponent from '@/features/picker/NoteSelectorComponent';
import { textsOf } from '@/foundation/texts/Localization';
import { order as orderTexts } from '@/foundation/texts/orders/order';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { orderRequest } from '@/foundation/texts/orders/orderRequest';
import type { Order } from '@/models/orders/Order';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { Service } from '@/models/orders/Service';
import { withAppearance } from '@/ui/base/BaseComponent';
import ActionBar from '@/ui/controls/ActionBar';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import Section from '@/ui/parts/Section';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import { OrderLinesSection } from './OrderLinesSection';

const texts = textsOf(orderTexts, orderRecords, orderRequest);

interface CustomerCartProps {
  order: Order;
  onPressProduct: (line: OrderProduct) => void;
  onPressService: (service: Service) => void;
  onDeleteService: (service: Service) => void;
  onNote: (note: string | null) => void;
  onPressComplete: () => void;
}

/** What a customer has put together so far, with the way on. */
class CustomerCart extends SheetComponent<CustomerCartProps> {
  private note = React.createRef<InstanceType<typeof NoteSelectorComponent>>();

  protected override look() {
    return { snapPoints: ['100%' as const], label: texts.order_cart_title, testID: 'customer-order-sale-cart-sheet' };
  }

  private complete = () => {
    // Closed first, so that the sheet does not stay above the screen that onPressComplete leads
    // to.
    this.dismiss();
    this.props.onPressComplete();
  };

  protected override content() {
    // What is not named here, such as the handlers for products and services, is spread onto
    // OrderLinesSection. A prop added to the cart goes there too unless it is taken out on this
    // line.
    const { order, onNote, onPressComplete, ...lines } = this.props;
    // The notes serve twice: as the title of the row, where null or an empty text gives way to the
    // invitation to add one, and as what the note sheet is given when it is presented.
    const { currency, subtotal, discount, tax, tip, total, taxDetails, notes } = order;
    return (
      <>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={this.theme.pb24}>
          <View style={this.theme.tablet_center}>
            <OrderLinesSection order={order} {...lines} testID="customer-order-sale" />
            <Section>
              <OptionRowComponent
                icon="note-text-outline"
                title={notes || texts.order_add_note}
                onPress={() => this.note.current?.present(notes, onNote)}
                testID="customer-order-sale-note"
              />
            </Section>
            <Section title={texts.word_total}>
              <OrderTotalsComponent {...{ currency, subtotal, discount, tax, tip, total, taxDetails }} />
            </Section>
          </View>
        </ScrollView>
        <ActionBar
          main={{ title: texts.word_continue, onPress: this.complete, testID: 'customer-order-sale-continue' }}
        />
      </>
    );
  }

  /**
   * The note selector stands next to what the base class renders and not within content(), so that
   * one sheet is not nested in the other.
   */
  override render() {
    return (
      <>
        {super.render()}
        <NoteSelectorComponent ref={this.note} />
      </>
    );
  }
}

export default withAppearance(CustomerCart);
