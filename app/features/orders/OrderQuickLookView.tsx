import React from 'react';
import { View } from 'react-native';
import { BalancesApi } from '@/api/balances';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderListsApi } from '@/api/orderLists';
import { OrderStatesApi } from '@/api/orderStates';
import { OrderManager } from '@/features/draft/OrderManager';
import PlatformCardQrSelector from '@/features/loyalty/PlatformCardQrSelector';
import { EventManager, EventType } from '@/foundation/EventManager';
import { formatOrderDisplayLabel } from '@/foundation/format/names';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { error } from '@/foundation/logs/errors';
import { inWords } from '@/foundation/logs/inWords';
import { openMap } from '@/foundation/maps';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { PlatformCard } from '@/models/loyalty/PlatformCard';
import type { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import Section from '@/ui/parts/Section';
import { InvoiceSection } from './sections/InvoiceSection';
import OrderHead from './sections/OrderHead';
import OrderServiceCard from './sections/OrderServiceCard';
import * as parts from './sections/orderSections';

const texts = textsOf(orderRecords);

interface Params {
  /** From the order's link. */
  orderCode?: string;
}

interface Seen {
  order: Order;
  cards: PlatformCard[];
}

/** An order as whoever has its link sees it, signed in or not. */
class OrderQuickLookView extends Overview<Seen, ScreenProps<Params>> {
  private card = React.createRef<InstanceType<typeof PlatformCardQrSelector>>();

  about() {
    const { data } = this.state;
    const label = data ? formatOrderDisplayLabel(data.order) : '';
    return {
      name: 'OrderQuickLookView',
      title: `${texts.word_order} ${label}`.trim(),
      testID: 'order-quick-look',
      event: EventType.ORDER_CHANGED,
    };
  }

  protected override getOwner() {
    return super.getOwner() ?? { userId: null, businessId: null };
  }

  async fetch(): Promise<Seen> {
    const code = this.props.route.params?.orderCode ?? '';
    const client = ConnectionManager.getInstance(OrderStatesApi, BalancesApi);
    // A link that was cut off or has been typed wrong finds nothing, however often somebody tries.
    const found = inWords(client.retrieveOrderFromQuickLook(code), {
      [ErrorReferences.NOT_FOUND]: () => texts.order_link_unknown,
    });
    const [order, cards] = await Promise.all([
      found.then(this.complete),
      client.retrieveOrderPlatformCardsFromReference(code).catch(failure => {
        error('OrderQuickLookView/loadCards', failure);
        return [];
      }),
    ]);
    return { order, cards };
  }

  /** Whoever may see more of it does; for anybody else it stays as the link shows it. */
  private complete = async (order: Order): Promise<Order> => {
    const userId = ApplicationManager.getInstance().getUser()?.id;
    if (!userId || !this.isOurs(order)) return order;
    return OrderManager.getInstance()
      .retrieveOrder(userId, order.id)
      .then(known => known.copyWith({ ownInvoice: order.ownInvoice }))
      .catch(() => order);
  };

  protected override changed(order: Order) {
    if (order.id === this.state.data?.order.id) super.changed(order);
  }

  // Keeping it -----------------------------------------------------------------------------------------------------------

  private isOurs({ businessId, requestUserId, keeperUserId }: Order) {
    const application = ApplicationManager.getInstance();
    const userId = application.getUser()?.id;
    return userId === requestUserId || userId === keeperUserId || !!application.getBusinessById(businessId);
  }

  handleOnPressAssign = () => {
    const { order } = this.state.data!;
    const application = ApplicationManager.getInstance();
    const user = application.getUser();
    if (!user) return;
    const client = ConnectionManager.getInstance(OrderListsApi);
    this.act(
      'OrderQuickLookView/handleOnPressAssign',
      () =>
        application.isApplicationModeProfessional()
          ? client.linkOrderToUser(user.id, order.id, order.reference)
          : client.linkOrderToUserPublic(user.code, order.id, order.reference),
      linked => EventManager.getInstance().dispatchEvent(EventType.ORDER_CHANGED, linked),
    );
  };

  // What is seen ---------------------------------------------------------------------------------------------------------

  sections({ order, cards }: Seen) {
    return [
      {
        side: true,
        body: (
          <Section>
            <OrderHead order={order} name={order.getBusinessOrProfessionalName()} />
          </Section>
        ),
      },
      { side: true, body: <InvoiceSection invoice={order.ownInvoice} /> },
      { side: true, body: <parts.CustomerSection order={order} /> },
      { body: <parts.MembershipSection order={order} /> },
      {
        body: (
          <parts.ItemsSection
            order={order}
            renderService={service => (
              <OrderServiceCard key={service.id} service={service} requestUser={order.requestUser} />
            )}
          />
        ),
      },
      { body: <parts.DiscountsSection order={order} /> },
      { body: <parts.TotalsSection order={order} /> },
      { side: true, body: <parts.CardsSection cards={cards} onPress={card => this.card.current?.present(card)} /> },
      { side: true, body: <parts.PaymentsSection order={order} /> },
      { side: true, body: <parts.AddressSection order={order} onPress={() => openMap(order.address)} /> },
      { side: true, body: <parts.HistorySection order={order} /> },
      { side: true, body: <parts.ReferencesSection order={order} /> },
    ];
  }

  override renderData(seen: Seen) {
    const { order } = seen;
    const isFree = !order.requestUserId && !order.keeperUserId;
    const canAssign = !!ApplicationManager.getInstance().getUser() && isFree && !this.isOurs(order);
    return (
      <>
        <View style={this.theme.flex_1}>{super.renderData(seen)}</View>
        {canAssign && (
          <ActionBar
            main={{ title: texts.order_link, onPress: this.handleOnPressAssign, testID: 'order-quick-look-assign' }}
          />
        )}
        <PlatformCardQrSelector ref={this.card} testID="order-quick-look-card" />
      </>
    );
  }
}

export default withAppearance(OrderQuickLookView);
