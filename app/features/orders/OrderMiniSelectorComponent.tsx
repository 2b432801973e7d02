import { ScrollView } from 'react-native';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { Order } from '@/models/orders/Order';
import { type Navigation, navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { withAppearance } from '@/ui/base/BaseComponent';
import ActionBar from '@/ui/controls/ActionBar';
import NoteComponent from '@/ui/parts/NoteComponent';
import Section from '@/ui/parts/Section';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import { countProducts, countServices } from './countLines';
import OrderProductMiniComponent from './OrderProductMiniComponent';
import OrderServiceMiniComponent from './OrderServiceMiniComponent';
import OrderTotalsComponent from './OrderTotalsComponent';

const texts = textsOf(orderRecords);

interface PreviewProps {
  /** Where a customer puts the order together: from there the summary comes next. */
  navigation?: Navigation;
  testID?: string;
}

/** What an order holds, without leaving the page. */
class OrderMiniSelectorComponent extends SheetComponent<PreviewProps, Order> {
  private handleOnPressContinue = () => {
    this.dismiss();
    navigate(this.props.navigation, Screens.ORDER_REQUEST);
  };

  protected override look() {
    return { snapPoints: ['70%' as const], label: texts.word_order, testID: this.props.testID ?? 'order-preview' };
  }

  protected override content(order: Order) {
    const { services, products, notes, currency, subtotal, discount, tax, tip, surcharge, total, taxDetails } = order;
    return (
      <>
        <ScrollView style={this.theme.flex_1} contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}>
          {!!services?.length && (
            <Section title={countServices(order)}>
              {services.map(service => (
                <OrderServiceMiniComponent key={service.id ?? service.reference} service={service} smallSeparator />
              ))}
            </Section>
          )}
          {!!products?.length && (
            <Section title={countProducts(order)}>
              {products.map(line => (
                <OrderProductMiniComponent
                  key={line.id ?? line.orderReference}
                  product={line}
                  currency={currency}
                  smallSeparator
                />
              ))}
            </Section>
          )}
          {!!notes?.trim() && (
            <Section>
              <NoteComponent note={notes} />
            </Section>
          )}
          {total !== null && (
            <Section title={texts.word_total}>
              <OrderTotalsComponent {...{ currency, subtotal, discount, tax, tip, surcharge, total, taxDetails }} />
            </Section>
          )}
        </ScrollView>
        {this.props.navigation && canOpen(Screens.ORDER_REQUEST) && (
          <ActionBar
            main={{ title: texts.word_continue, onPress: this.handleOnPressContinue, testID: 'order-preview-continue' }}
          />
        )}
      </>
    );
  }
}

export default withAppearance(OrderMiniSelectorComponent);
