/*
 * Renders one order's appointments as cards and turns presses on them into service commands.
 * Whether a card gets a step button and a menu is settled at render time from the service's state
 * and canAct. Every command goes through one private method, which hands its work to the page's
 * run, reads the order again and returns that fresh order. Dialogs, menus and the way to payment
 * are left to the page, so the class keeps no state but its reference to it.
 */
import { textsOf } from '@/foundation/texts/Localization';
import { serviceSteps } from '@/foundation/texts/serviceSteps';
import { type Order, OrderStatus } from '@/models/orders/Order';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import IconButton from '@/ui/controls/IconButton';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import { readOrder } from '../orderActions';
import OrderServiceCard from '../sections/OrderServiceCard';
import { canRestoreService, nextServiceStep, takeServiceStep } from '../serviceSteps';
import type { OrderPage } from './OrderPage';

const texts = textsOf(serviceSteps);

type Command = Parameters<typeof takeServiceStep>[1];

/** The appointments of an order, with the step that comes next and what else can be done with each. */
export class OrderAppointments {
  constructor(private readonly page: OrderPage) {}

  private step(service: Service, command: Command) {
    this.page.run(async () => {
      await takeServiceStep(service, command);
      // The tests below need the order as it stands after the step, so it is read only once the
      // step has succeeded; a failing step skips both the reading and the payment.
      const order = await readOrder(service.orderId);
      const isDone = order.orderStatus === OrderStatus.COMPLETED;
      // Completing the last open appointment can complete the whole order: if the order read back
      // is COMPLETED and still owes money, payment opens. Cancelling or restoring an appointment
      // does not lead there, even when the order reads as completed.
      if (command === 'updateOrderServiceCompleted' && isDone && order.needPayment()) this.page.collect(order);
      return order;
    });
  }

  private askToCancel = (service: Service) =>
    this.page.confirm(texts.service_cancel_question, texts.service_cancel, () =>
      this.step(service, 'updateOrderServiceCanceled'),
    );

  /**
   * Entries that do not apply evaluate to false and are filtered out, so an empty array means
   * there is nothing to offer and the menu button is left out.
   */
  private getActions(service: Service) {
    return [
      canRestoreService(service) && {
        title: texts.service_restore,
        icon: 'undo',
        onPress: () => this.step(service, 'resetOrderServiceToScheduled'),
      },
      service.isEditable() && {
        title: texts.service_cancel,
        icon: 'close-circle-outline',
        destructive: true,
        onPress: () => this.askToCancel(service),
      },
    ].filter(action => action !== false);
  }

  render = (service: Service, { requestUser }: Order, canAct: boolean) => {
    const next = canAct ? nextServiceStep(service) : null;
    const actions = canAct ? this.getActions(service) : [];
    const name = service.getDisplayName();
    return (
      <OrderServiceCard
        key={service.id}
        service={service}
        requestUser={requestUser}
        menu={
          actions.length > 0 && (
            <IconButton
              icon="dots-horizontal"
              label={`${texts.word_actions}: ${name}`}
              onPress={() => this.page.offer(name, actions)}
              testID="order-detail-service-menu"
            />
          )
        }
      >
        {next && (
          <OrderActionButtonComponent
            title={next.title}
            icon={service.status === ServiceStatus.IN_PROGRESS ? 'check' : 'arrow-right'}
            onPress={() => this.step(service, next.command)}
            testID="order-detail-service-step"
          />
        )}
      </OrderServiceCard>
    );
  };
}
