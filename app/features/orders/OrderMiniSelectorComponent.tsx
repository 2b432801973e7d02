import { ScrollView } from 'react-native';
import { formatAmount } from '@/foundation/format/money';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orderRecords';
import type { Order } from '@/models/orders/Order';
import { withAppearance } from '@/ui/base/BaseComponent';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';
import { SheetComponent } from '@/ui/sheets/SheetComponent';
import OrderServiceCard from './sections/OrderServiceCard';
import { ItemsSection, NotesSection } from './sections/orderSections';

const texts = textsOf(orderRecords);

/** What an order holds, without leaving the page. */
class OrderMiniSelectorComponent extends SheetComponent<{ testID?: string }, Order> {
  protected override look() {
    return { snapPoints: ['70%' as const], label: texts.word_order, testID: this.props.testID ?? 'order-preview' };
  }

  protected override content(order: Order) {
    return (
      <ScrollView contentContainerStyle={[this.theme.tablet_center, this.theme.pb24]}>
        <ItemsSection
          order={order}
          renderService={service => (
            <OrderServiceCard key={service.id ?? service.reference} service={service} requestUser={order.requestUser} />
          )}
        />
        <NotesSection order={order} />
        {order.total !== null && (
          <Section title={texts.word_total}>
            <FactRow label={texts.word_total} value={formatAmount(order.currency, order.total)} strong />
          </Section>
        )}
      </ScrollView>
    );
  }
}

export default withAppearance(OrderMiniSelectorComponent);
