/*
 * Draws the card of each appointment in an order and carries out what is pressed on it: the next
 * step, a move, a restore or a cancellation. It keeps no copy of the order: the page hands one in
 * with each call, and work goes back through the page's run, confirm, offer and collect. A step
 * changes the services first, then reads the order anew and may lead on to the payment. A move
 * takes two calls, as the selector reports back later, and the service is remembered in between.
 */
import React from 'react';
import OrderProfessionalAssignationSelectorComponent from '@/features/appointments/OrderProfessionalAssignationSelectorComponent';
import { moveAppointment, readOrder } from '@/features/orders/orderActions';
import OrderServiceCard from '@/features/orders/sections/OrderServiceCard';
import {
  canRestoreService,
  mayHandleService,
  mayHaveEnded,
  nextServiceStep,
  takeServiceStep,
  withEnded,
} from '@/features/orders/serviceSteps';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { textsOf } from '@/foundation/texts/Localization';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import { serviceSteps } from '@/foundation/texts/services/serviceSteps';
import type { User } from '@/models/accounts/User';
import { type Order, OrderStatus } from '@/models/orders/Order';
import { type Service, ServiceStatus } from '@/models/orders/Service';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import type { Act } from '@/ui/controls/ActionBar';
import IconButton from '@/ui/controls/IconButton';
import OrderActionButtonComponent from '@/ui/controls/OrderActionButtonComponent';
import type { OrderPage } from '../order/OrderPage';

const texts = textsOf(serviceRecords, serviceSteps);

type Command = Parameters<typeof takeServiceStep>[1];

/** The appointments of an order, with the step that comes next and what else can be done with each. */
export class OrderAppointments {
  private booking = React.createRef<InstanceType<typeof OrderProfessionalAssignationSelectorComponent>>();
  /**
   * The selector reports a professional and a start, not the service, so the one being moved is
   * kept here.
   */
  private moved: Service | null = null;

  constructor(private readonly page: OrderPage) {}

  /**
   * Takes the same step for one service or several, then hands the resulting order to the page's
   * run. The list must not be empty, since the order is read through the id of the first service.
   */
  private step(services: Service[], command: Command, shown: Order) {
    const isEnding = command === 'updateOrderServiceCompleted';
    this.page.run(async () => {
      try {
        // One after another: the first failure ends the loop, and the services behind it are not
        // touched.
        for (const service of services) await takeServiceStep(service, command);
      } catch (failure) {
        // Her customer wants to go: the payment takes cash without a network, too.
        if (!isEnding || !hasNoAnswer(failure) || !shown.needPayment()) throw failure;
        // Built from the order on screen, as there was no answer to read one from. The payment
        // opens with it, and the return skips the reading below, which needs the network as well.
        const ended = withEnded(shown, services);
        this.page.collect(ended);
        return ended;
      }
      // Read once, after the last service, so that status and amount due reflect the whole step.
      const order = await readOrder(services[0].orderId);
      // With two open appointments, ending the first from its card leaves the order uncompleted
      // and no payment opens; ending the second completes it, and the payment follows if something
      // is due.
      if (isEnding && order.orderStatus === OrderStatus.COMPLETED && order.needPayment()) this.page.collect(order);
      return order;
    });
  }

  private askToCancel = (service: Service, order: Order) =>
    this.page.confirm(texts.service_cancel_question, texts.service_cancel, () =>
      this.step([service], 'updateOrderServiceCanceled', order),
    );

  /** What is left of them, where all of that may end with the payment. */
  private findEnding(order: Order): Service[] {
    // An order without a list of services counts as one with nothing open.
    const open = order.services?.filter(service => service.isPending()) ?? [];
    // All or nothing: if two of three open services may be ended and the third may not, the result
    // is empty and the combined act is not offered.
    return open.every(service => mayHaveEnded(service) && mayHandleService(service)) ? open : [];
  }

  /** For customers who stand at the counter and want to pay. */
  getCollect(order: Order): Act | null {
    // An empty list covers both cases, nothing due and nothing that may end, and protects step
    // from running without a service.
    const ending = order.needPayment() ? this.findEnding(order) : [];
    if (!ending.length) return null;
    const finish = () => this.step(ending, 'updateOrderServiceCompleted', order);
    return {
      title: texts.service_collect_title,
      onPress: () => this.page.confirm(texts.service_finish_question, texts.service_collect_title, finish),
      testID: 'order-detail-finish',
    };
  }

  private move = (service: Service, order: Order) => {
    // Set before the selector opens, because handleOnMoved relies on it. The next move overwrites
    // it.
    this.moved = service;
    this.booking.current?.present({ service, order });
  };
  private handleOnMoved = ({ id }: User, start: Date) => {
    // Taken into a local name so that the work keeps this service even if another move begins
    // meanwhile.
    const { moved } = this;
    if (moved && id) this.page.run(() => moveAppointment(moved, id, start));
  };

  private open = (service: Service) =>
    navigate(this.page.props.navigation, Screens.SERVICE_DETAIL, { serviceSerialized: service.getSerialized() });

  private getActions(service: Service, order: Order) {
    // An entry whose condition fails is false and is filtered out at the end, so the menu keeps
    // this order whatever is missing.
    return [
      canOpen(Screens.SERVICE_DETAIL) && {
        title: texts.service_open,
        icon: 'calendar-text-outline',
        onPress: () => this.open(service),
      },
      service.isEditable() && {
        title: texts.service_move,
        icon: 'calendar-edit',
        onPress: () => this.move(service, order),
      },
      canRestoreService(service) && {
        title: texts.service_restore,
        icon: 'undo',
        onPress: () => this.step([service], 'resetOrderServiceToScheduled', order),
      },
      service.isEditable() && {
        title: texts.service_cancel,
        icon: 'close-circle-outline',
        destructive: true,
        onPress: () => this.askToCancel(service, order),
      },
    ].filter(action => action !== false);
  }

  /** Has to stand on the page once. */
  renderBooking = () => (
    <OrderProfessionalAssignationSelectorComponent
      ref={this.booking}
      rescheduleMode
      onComplete={this.handleOnMoved}
      testIDPrefix="order-detail-move"
    />
  );

  render = (service: Service, order: Order, isTeam: boolean) => {
    // Both are needed: somebody of the team, and the right to handle this very service. Otherwise
    // the card has neither a step nor a menu.
    const canAct = isTeam && mayHandleService(service);
    const next = canAct ? nextServiceStep(service) : null;
    const actions = canAct ? this.getActions(service, order) : [];
    const name = service.getDisplayName();
    return (
      <OrderServiceCard
        key={service.id}
        service={service}
        requestUser={order.requestUser}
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
        {!isTeam && canOpen(Screens.SERVICE_DETAIL) && (
          <OrderActionButtonComponent
            title={texts.service_open}
            icon="calendar-text-outline"
            onPress={() => this.open(service)}
            testID="order-detail-service-open"
          />
        )}
        {next && (
          <OrderActionButtonComponent
            title={next.title}
            icon={service.status === ServiceStatus.IN_PROGRESS ? 'check' : 'arrow-right'}
            onPress={() => this.step([service], next.command, order)}
            testID="order-detail-service-step"
          />
        )}
      </OrderServiceCard>
    );
  };
}
