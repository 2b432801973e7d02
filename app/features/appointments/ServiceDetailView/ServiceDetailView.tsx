/*
 * Shows one appointment and lets a professional or the customer who booked it act on it: accept,
 * start, finish, move, cancel, collect and rate. The service and its order are held in state and
 * loaded one after the other, so much of the page has to cope with an order that is still null.
 * Steps that alter the appointment go through change(), which does the work, reads service and
 * order again, announces both and only then runs its follow-up, such as opening the payment. The
 * buttons are worked out from that state on every render. Questions for after the visit wait in a
 * queue until the page has focus.
 */
import React from 'react';
import { View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { OrderStatesApi } from '@/api/orderStates';
import { OrdersApi } from '@/api/orders';
import { mayWriteToCustomers } from '@/features/chats/mayWriteToCustomers';
import UserChatSelectorComponent from '@/features/chats/UserChatSelectorComponent';
import { isCustomerInformationLimited } from '@/features/customers/limitedInformation';
import { callOffQuestion } from '@/features/orders/callOffQuestion';
import { DeviceMonitorManager } from '@/features/orders/DeviceMonitorManager';
import { followColleagues } from '@/features/orders/followColleagues';
import { completeOrder, explainRefusal, readOrder, recallOrder } from '@/features/orders/orderActions';
import { canCallOff } from '@/features/orders/orderRules';
import { OverpaidNotice } from '@/features/orders/sections/OverpaidNotice';
import {
  canRestoreService,
  mayHandleService,
  mayHaveEnded,
  type ServiceCommand,
  takeServiceStep,
  withEnded,
} from '@/features/orders/serviceSteps';
import SearchItemSelectorComponent from '@/features/picker/SearchItemSelectorComponent/SearchItemSelectorComponent';
import { seesResultsOf } from '@/features/team/memberRights';
import { EventManager, EventType } from '@/foundation/EventManager';
import { dayDifference, formatOrderDate } from '@/foundation/format/dates';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { openMap } from '@/foundation/maps';
import type { Owner } from '@/foundation/session';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import { serviceRecords } from '@/foundation/texts/services/serviceRecords';
import { serviceSteps } from '@/foundation/texts/services/serviceSteps';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import type { User } from '@/models/accounts/User';
import type { Item } from '@/models/catalog/Item';
import { type Order, OrderStatus } from '@/models/orders/Order';
import { RatingType } from '@/models/orders/Rating';
import { type Service, type ServiceSerialized, ServiceStatus, ServiceType } from '@/models/orders/Service';
import type { ServiceItem } from '@/models/orders/ServiceItem';
import type { Transaction } from '@/models/payments/Transaction';
import type { Location } from '@/models/places/Location';
import { ScheduleSegment } from '@/models/schedules/ScheduleSegment';
import { isProfessionalTabVisible } from '@/shell/launcher/launcherPolicy';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isServiceSurveyShown } from '@/shell/session/options';
import { RecordSummary } from '@/ui/archetypes/RecordSummary';
import { withAppearance } from '@/ui/base/BaseComponent';
import { pageForEach } from '@/ui/base/pageForEach';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import type ButtonSwipeComponent from '@/ui/controls/ButtonSwipeComponent';
import PermissionRequestComponent, { Permissions } from '@/ui/dialogs/PermissionRequestComponent';
import Section from '@/ui/parts/Section';
import { bookAgain } from '../booking/bookAgain';
import OrderProfessionalAssignationSelectorComponent from '../OrderProfessionalAssignationSelectorComponent';
import RatingSelectorComponent from '../rating/RatingSelectorComponent';
import ServicePhotoSection from '../ServicePhotoSection';
import CustomerContact from './CustomerContact';
import ManageGrid, { type ManageEntry } from './ManageGrid';
import * as cards from './ServiceCards';
import StepBar from './StepBar';

const texts = textsOf(orderRecords, serviceRecords, serviceSteps);

/**
 * A serialized service lets the page show something before the first answer arrives; with an id
 * alone it starts empty. Where both are given, loading goes by the id inside the serialized one.
 */
interface Params {
  /** Of an appointment that is not at hand. */
  serviceId?: number;
  serviceSerialized?: ServiceSerialized;
}

/**
 * Kept beside the service itself. A null order means not loaded yet, not that there is none to
 * pay, so nothing about money may be decided from it.
 */
interface Extra {
  order: Order | null;
  location: Location | null;
  /** Somebody has been served and has paid while this page was open. */
  hasEnded: boolean;
}

/**
 * These are functions rather than constants so that session, connection and user are looked up at
 * each call, not once when the module loads.
 */
const application = () => ApplicationManager.getInstance();
const client = () => ConnectionManager.getInstance(OrderStatesApi, OrdersApi);
const me = () => application().getUser()?.id ?? null;

/** Her customer may want to pay and go, whatever becomes of it. */
const ENDING = 'ServiceDetailView/end';

/**
 * Served and paid, both. A completed visit with an open amount is not over, and neither is one
 * that was paid ahead but has not been completed.
 */
const isOver = (service: Service) => service.status === ServiceStatus.COMPLETED && !service.needPayment();

/** One appointment, from the request to its payment. */
class ServiceDetailView extends RecordSummary<Service, ScreenProps<Params>, Extra> {
  /**
   * The dialogs are opened by calling present() on these refs. They are null until renderData has
   * mounted the components, hence the optional chaining wherever they are used.
   */
  private picker = React.createRef<InstanceType<typeof SearchItemSelectorComponent>>();
  private booking = React.createRef<InstanceType<typeof OrderProfessionalAssignationSelectorComponent>>();
  private rating = React.createRef<InstanceType<typeof RatingSelectorComponent>>();
  /** What is asked of people now that the visit is over, one after the other. */
  private questions: (() => void)[] = [];
  /**
   * Mounted only once the service has an id.
   */
  private people = React.createRef<InstanceType<typeof UserChatSelectorComponent>>();
  /**
   * Mounted only while travels() holds, so it may well be null when the others are there.
   */
  private permission = React.createRef<InstanceType<typeof PermissionRequestComponent>>();
  /**
   * Handed to StepBar, which is on the page only while the service can start. Resetting it at any
   * other time does nothing.
   */
  private swipe = React.createRef<InstanceType<typeof ButtonSwipeComponent>>();

  about() {
    return {
      name: 'ServiceDetailView',
      title: texts.service_title,
      testID: 'service-detail',
      event: 'SERVICE_CHANGED',
    } as const;
  }

  // What it knows ------------------------------------------------------------------------------------------------------

  protected override begin() {
    // Deserializes anew on every call and gives null when the page was opened by id. wantedId()
    // uses it too, so it must stay free of side effects.
    return this.props.route.params?.serviceSerialized?.deserialize() ?? null;
  }
  protected override extra() {
    return { order: null, location: null, hasEnded: false };
  }

  override componentDidMount() {
    // The base class sets itself up first. addListener returns its own unsubscribe function, which
    // goes into releases together with what followColleagues returns; a listener added without
    // that would outlive the page.
    super.componentDidMount();
    this.listen(EventType.ORDER_CHANGED, this.handleOnOrderChange);
    this.listen(EventType.SERVICE_RATING_CHANGED, this.thank);
    this.releases.add(followColleagues(() => this.loadData(true)));
    this.releases.add(this.props.navigation.addListener('focus', this.askInTime));
  }

  async fetch() {
    // The device monitor gets the freshly read service with each load, so it works with the
    // current status and not with the one from the route.
    const service = await client().retrieveService(me(), this.wantedId() ?? null);
    DeviceMonitorManager.getInstance().resume([service]);
    return service;
  }

  protected override async related(_owner: Owner, service: Service) {
    // Not awaited on purpose: the location may take its time or fail to come, and the order should
    // not wait for it.
    this.locate(service);
    // Takes a turn before asking for the order. If a later load or tell() takes another one
    // meanwhile, isNewest() is false and this slower, older answer is dropped instead of
    // overwriting the newer order.
    const isNewest = this.turn('order');
    const order = await recallOrder(service.orderId);
    if (isNewest()) this.setState({ order });
  }

  /** Only for the way there, so nobody waits for it. Whoever travels is asked first whether the device may say it. */
  private async locate(service: Service) {
    // Nothing to do without an address or when a location is already known. Travelling
    // professionals are left to handleOnPermissionLoaded, which asks for permission first.
    if (!service.address || this.state.location || this.travels(service)) return;
    this.keepLocation(await DeviceMonitorManager.getInstance().getCachedLocation());
  }
  private keepLocation(location: Location | null) {
    // A missing location never replaces one that is already there.
    if (location) this.setState({ location });
  }

  private travels(service: Service) {
    // canAct() looks at the service in state, needTravel() at the one passed in. Before the first
    // load state holds none, and canAct() then depends on the mode of the application alone.
    return this.canAct() && service.needTravel();
  }
  private handleOnPermissionLoaded = async () => {
    const { current } = this.permission;
    // A refused request ends here and the address is shown without a location. If no permission is
    // needed, the current position is fetched straight away.
    if (current?.needPermission() && !(await current.request())) return;
    this.keepLocation(await DeviceMonitorManager.getInstance().getCurrentLocation());
  };

  protected override wantedId() {
    // The id from the serialized service comes first, then the plain one; undefined if the route
    // has neither.
    return this.begin()?.id ?? this.props.route.params?.serviceId;
  }

  /** Once somebody has been served and has paid, she may say how it was; whoever booked by herself is rated too. */
  override componentDidUpdate(props: ScreenProps<Params>, { data: before }: Readonly<{ data: Service | null }>) {
    super.componentDidUpdate(props);
    const { data } = this.state;
    // True only for the change from not over to over of the same appointment. Opening one that was
    // paid yesterday does not count, as there is no earlier state to compare with. The setState
    // below causes another update, but there both sides are over already, so it does not repeat.
    const hasEnded = before?.id === data?.id && before && data && !isOver(before) && isOver(data);
    if (hasEnded) this.setState({ hasEnded });
    if (hasEnded && data.isCurrentProfessional(application().getUser())) {
      // The survey is queued before the rating, so the customer answers while the device is still
      // turned to them. The rating needs somebody who booked, the survey does not.
      if (isServiceSurveyShown()) this.questions.push(() => this.survey(data));
      if (data.hasRequestUser()) this.questions.push(() => this.rate(data));
    }
    this.askInTime();
  }

  /** Her payment may still lie above this page. */
  private askInTime = () => {
    // Takes at most one question per call. The others stay queued until the next update or the
    // next time the page gets focus, for instance on coming back from the survey. Without focus
    // nothing is taken out, so no question is lost under another screen.
    if (this.props.navigation.isFocused()) this.questions.shift()?.();
  };

  /** For the customer, to whom the device is turned. */
  private survey = (service: Service) =>
    navigate(this.props.navigation, Screens.RATING_USER, { serviceSerialized: service.getSerialized() });

  private rate = (service: Service) =>
    this.rating.current?.present({ service, ratingType: RatingType.CUSTOMER_RATING });

  private thank = ({ serviceId }: { serviceId: number | null }) => {
    // Ratings of other appointments are announced as well, so the id is compared. While nothing is
    // loaded the right side is undefined, which a null id does not equal either.
    if (serviceId === this.state.data?.id) this.toastComponent.current?.present(texts.service_rate_thanks, 'positive');
  };

  /** Its order was paid, changed or closed, here or elsewhere. */
  private handleOnOrderChange = (order: Order) => {
    // Both ids are turned into numbers, so that "42" from one source matches 42 from another. The
    // identity check after it relies on tell() having stored the very object it announces.
    const { data } = this.state;
    if (!data || Number(order.id) !== Number(data.orderId)) return;
    // What this page has told itself is here already.
    if (order === this.state.order) return;
    this.loadData(true);
  };

  // Its way --------------------------------------------------------------------------------------------------------------

  /** At a device that only takes payments nobody. */
  protected override canAct() {
    // Before the first load only mode and focus decide; once a service is there, mayHandleService
    // has to agree too. Most buttons on the page depend on this answer.
    const { data } = this.state;
    return (
      application().isApplicationModeProfessional() &&
      application().getApplicationFocus() !== ApplicationFocus.PAYMENT &&
      (!data || mayHandleService(data))
    );
  }

  /** Whoever has booked may change her mind, as long as nobody has begun and no money would have to go back. */
  private isHers(service: Service) {
    return application().isApplicationModeCustomer() && service.isCurrentRequestUser(application().getUser());
  }
  private get isFree() {
    // An order that has not loaded counts as not free, so cancelling is not offered too early.
    // Without transactions it is free; with at least one, canCallOff decides.
    const { order } = this.state;
    return order !== null && (!order.transactions?.length || canCallOff(order));
  }

  /** Other screens hear of it as soon as the server has agreed. */
  private tell(service: Service, order: Order | null) {
    const events = EventManager.getInstance();
    // What was asked for before the change would put the old state back.
    this.turn('order');
    // ORDER_CHANGED goes out in the callback, after the new order is in state. handleOnOrderChange
    // then finds the same object and stops; sent any earlier, it would still see the old order and
    // load everything again.
    if (order) this.setState({ order }, () => events.dispatchEvent(EventType.ORDER_CHANGED, order));
    // The service is not put into state here. It travels by the event that about() names as the
    // one of this page.
    events.dispatchEvent(EventType.SERVICE_CHANGED, service);
  }

  private change(work: () => Promise<unknown>, done?: (order: Order) => void, tag = 'ServiceDetailView/change') {
    // Both ids are taken before the work starts, so what is read afterwards belongs to the
    // appointment that was changed, even if state moves on in the meantime.
    const { id, orderId } = this.state.data!;
    return this.act(
      tag,
      async () => {
        // The reading has to wait for the work, or it could bring back the state from before.
        // Service and order are then read side by side, since neither needs the other.
        await work();
        return Promise.all([client().retrieveService(me(), id), readOrder(orderId)]);
      },
      ([service, order]) => {
        // The others are told before the follow-up, which may open another screen. The follow-up
        // gets the order just read, because state may not hold it yet.
        this.tell(service, order);
        done?.(order);
      },
    );
  }

  /** What the server has refused is not so: the page shows again what holds. */
  protected override presentFailure(failure: unknown) {
    // The swipe stands at its end after a try that failed. Put back first, it can be used again
    // whichever way the failure is handled below.
    this.swipe.current?.reset();
    // The way to the payment needs all three: the tag of an ending, no answer from the server, and
    // an open amount. Finishing a visit offline with money due therefore opens the payment with
    // the service marked as ended. Accepting a request offline, or closing an order with nothing
    // left to pay, gets the dialog and a reload.
    const { data, order } = this.state;
    // Her customer wants to go: the payment takes cash without a network, too.
    if (this.isRunning(ENDING) && hasNoAnswer(failure) && order?.needPayment())
      return this.collect(withEnded(order, [data!]));
    this.dialogComponent.current?.present(explainRefusal(failure, this.props.navigation));
    this.loadData(true);
  }

  private step = (command: ServiceCommand) => {
    // Only the ending runs under ENDING, the tag by which presentFailure recognises it. Afterwards
    // the payment opens only if the order as a whole is completed and still owes something;
    // otherwise the page stays.
    const isEnding = command === 'updateOrderServiceCompleted';
    return this.change(
      () => takeServiceStep(this.state.data!, command),
      order => {
        if (isEnding && order.orderStatus === OrderStatus.COMPLETED && order.needPayment()) this.collect(order);
      },
      isEnding ? ENDING : undefined,
    );
  };

  /** A swipe is soon made, also on what is for another day. */
  private takeStep = (command: ServiceCommand) => {
    const { data } = this.state;
    // Only a start on a later day is questioned; every other command goes straight to step().
    if (command !== 'updateOrderServiceStarted' || !data!.isForLaterDay()) return this.step(command);
    // Put back before asking, because whoever answers with "back" triggers nothing further that
    // would reset it.
    this.swipe.current?.reset();
    const question = fillText(texts.service_start_early, { date: formatOrderDate(data!.getReservationDate()) });
    this.ask(question, texts.service_action_start_service, () => this.step(command), true);
  };

  private ask(question: string, act: string, onConfirm: () => void, isGood = false) {
    // Nothing is sent until the positive button is pressed. Unless isGood is set, that button has
    // the destructive colour, so a new question looks like a warning by default.
    this.dialogComponent.current?.present({
      title: question,
      buttonPositiveTitle: act,
      buttonPositiveStyle: isGood ? this.theme.background_positive : this.theme.background_destructive,
      buttonNegativeTitle: texts.word_back,
      buttonPositiveOnPress: onConfirm,
    });
  }

  handleOnPressAccept = () =>
    this.ask(
      texts.service_decision_positive,
      texts.service_accept,
      () => this.step('updateOrderServiceScheduled'),
      true,
    );
  /**
   * Declining and cancelling send the same command; only question and button differ.
   */
  handleOnPressDecline = () =>
    this.ask(texts.service_decision_negative, texts.service_decline, () => this.step('updateOrderServiceCanceled'));
  handleOnPressCancel = () => {
    // The customer's question is made from the order by callOffQuestion, with the usual wording
    // passed along. A professional gets the usual one directly.
    const { data, order } = this.state;
    const usual = texts.service_cancel_question;
    const question = this.isHers(data!) ? callOffQuestion(order, usual) : usual;
    this.ask(question, texts.service_cancel, () => this.step('updateOrderServiceCanceled'));
  };
  /** From now on she can be missed. */
  private handleOnDue = () => this.forceUpdate();

  handleOnPressAbsent = () =>
    this.ask(texts.service_no_show_question, texts.service_no_show, () => this.step('updateOrderServiceAbsent'));
  handleOnPressArrived = () => this.step('updateOrderServiceWaiting');
  handleOnPressRestore = () => this.step('resetOrderServiceToScheduled');

  /** She comes after all, or her next visit is booked while she pays. */
  handleOnPressAgain = () => {
    // The customer of the appointment comes first, then whoever requested the order, then null.
    // The next screen opens only after bookAgain has finished.
    const { data, order } = this.state;
    this.act(
      'ServiceDetailView/handleOnPressAgain',
      () => bookAgain(data!, data!.getCustomer() ?? order?.requestCustomer ?? null),
      () => navigate(this.props.navigation, Screens.SERVICE_WHEN),
    );
  };

  handleOnPressReschedule = () => {
    // The selector needs both, so nothing happens while the order is missing. The entry that leads
    // here is hidden in that case too.
    const { data, order } = this.state;
    if (data && order) this.booking.current?.present({ service: data, order });
  };
  /**
   * Called by the selector with the chosen professional and the new start, so a move can change
   * the person as well as the time.
   */
  private reschedule = ({ id }: User, start: Date) =>
    this.change(
      () => client().rescheduleOrderService(me(), this.state.data!.id, id, start),
      () => this.toastComponent.current?.present(texts.service_moved, 'positive'),
    );

  // Paying ---------------------------------------------------------------------------------------------------------------

  private collect = (order: Order) =>
    navigate(this.props.navigation, Screens.SERVICE_PAYMENT_ACTION, { orderSerialized: order.getSerialized() });

  /**
   * The order can be taken as present: both places that offer this button have checked it before.
   */
  handleOnPressCollect = () => this.collect(this.state.order!);
  /**
   * Closes an order that seemed to have nothing left to pay. The order read afterwards has the
   * last word: if it does owe something, the payment opens after all.
   */
  handleOnPressComplete = () =>
    this.change(
      () => completeOrder(this.state.order!),
      order => order.needPayment() && this.collect(order),
      ENDING,
    );

  /** In a rush nobody says when a visit begins: the customer stands at the counter already. Or she pays ahead. */
  private getCollect(service: Service) {
    // Decides what the collect button beside the steps does. A running visit and one at the
    // customer's place get none. If the visit may have ended already, it is finished first, and
    // step() leads on to the payment. Otherwise an open order can be paid ahead; while the order
    // is still null there is no button.
    if (service.status === ServiceStatus.IN_PROGRESS || service.type === ServiceType.ON_SITE) return undefined;
    if (mayHaveEnded(service)) return this.handleOnPressFinish;
    return this.state.order?.needPayment() ? this.handleOnPressCollect : undefined;
  }
  handleOnPressFinish = () =>
    this.ask(
      texts.service_finish_question,
      texts.service_collect_title,
      () => this.step('updateOrderServiceCompleted'),
      true,
    );

  // What is done in it ---------------------------------------------------------------------------------------------------

  handleOnPressAddItem = () => this.picker.current?.present({ service: this.state.data, showCategories: true });
  handleOnPressItem = (item: Item) => {
    // The picker is confirmed before the request goes out, so the outcome, or a failure dialog, is
    // not hidden behind it.
    this.picker.current?.handleOnPressConfirm();
    this.change(() => client().createAdditionalService(me(), this.state.data!.id, item.id, 1));
  };

  handleOnPressRemoveItem = (item: ServiceItem) => {
    // An appointment cannot be left without a service. With two items, one is removed; with one,
    // or with a missing list, which counts as 0, the question is about cancelling the whole
    // appointment.
    const { id, serviceItems } = this.state.data!;
    if ((serviceItems?.length ?? 0) > 1)
      this.ask(texts.service_when_delete_service, texts.word_remove, () =>
        this.change(() => client().deleteAdditionalService(me(), id, item.id)),
      );
    else
      this.ask(texts.service_when_delete_service_and_order, texts.service_cancel, () =>
        this.step('updateOrderServiceCanceled'),
      );
  };

  // Where it leads -------------------------------------------------------------------------------------------------------

  private openTransaction = (transaction: Transaction) =>
    navigate(this.props.navigation, Screens.TRANSACTION_DETAIL, {
      transactionSerialized: transaction.getSerialized(),
    });
  handleOnPressOrder = () =>
    navigate(this.props.navigation, Screens.ORDER_DETAIL, { orderId: this.state.data!.orderId! });
  /** To a customer it leads by the way there, to the shop by the map alone. */
  handleOnPressMap = () => {
    const { data } = this.state;
    // If the map screen cannot be opened, an appointment at the customer's place falls back to the
    // plain map as well.
    if (data!.type === ServiceType.ON_SITE && canOpen(Screens.ORDER_MAP))
      navigate(this.props.navigation, Screens.ORDER_MAP, { serviceSerialized: data!.getSerialized() });
    else openMap(data!.address);
  };
  private openProfessional = () =>
    navigate(this.props.navigation, Screens.PROFESSIONAL_SUMMARY_EXTENDED, {
      userSerialized: this.state.data!.professionalUser!.getSerialized(),
      scheduleSegment: ScheduleSegment.TODAY,
    });
  private write = (receiver: User) =>
    navigate(this.props.navigation, Screens.CHAT, {
      serviceSerialized: this.state.data!.getSerialized(),
      receiverUserSerialized: receiver.getSerialized(),
    });

  /** The professional writes to the customer. Whoever has booked writes to her, or chooses whom at a business. */
  private getMessageAction(service: Service) {
    // The professional is checked first, so somebody who both booked and performs the visit writes
    // as the professional. Undefined means that no message button is offered.
    const user = application().getUser();
    if (!canOpen(Screens.CHAT)) return undefined;
    if (service.isCurrentProfessional(user))
      return service.hasRequestUser() && mayWriteToCustomers() ? () => this.write(service.requestUser!) : undefined;
    if (!service.isCurrentRequestUser(user)) return undefined;
    // A business may have several people to write to, so the selector opens and passes the chosen
    // one to write(). Without a business it can only be the professional, if one is set.
    if (service.businessId)
      return () => this.act('ServiceDetailView/people', async () => this.people.current?.present());
    return service.professionalUser ? () => this.write(service.professionalUser!) : undefined;
  }

  /**
   * The rest object holds only the service's own fields, so methods of Service cannot be called on
   * it here.
   */
  private getCustomerId({ customerId, relatedPersonCustomerId, ...service }: Service) {
    const { order } = this.state;
    // The related person goes before the one who booked: with customerId 7 and a related customer
    // 9, the result is 9. Only null and undefined move on to the next candidate, and the order's
    // customer is the last.
    return service.relatedPersonCustomer?.id ?? customerId ?? relatedPersonCustomerId ?? order?.requestCustomerId;
  }

  // What is seen ---------------------------------------------------------------------------------------------------------

  private getManageEntries(service: Service): ManageEntry[] {
    // Who may neither act nor has booked gets an empty list, which also removes the section and
    // the menu entries.
    const isHers = this.isHers(service);
    if (!this.canAct() && !isHers) return [];
    const move: ManageEntry = {
      key: 'reschedule',
      title: texts.service_reschedule,
      subtitle: texts.service_reschedule_text,
      icon: 'calendar-edit',
      onPress: this.handleOnPressReschedule,
    };
    const restore: ManageEntry = {
      key: 'reset',
      title: texts.service_reset,
      subtitle: texts.service_reset_appointment_text,
      icon: 'restart',
      onPress: this.handleOnPressRestore,
    };
    const cancel: ManageEntry = {
      key: 'cancel',
      title: texts.word_cancel,
      subtitle: isHers ? texts.service_cancel_own_text : texts.service_cancel_appointment_text,
      icon: 'close-circle-outline',
      destructive: true,
      onPress: this.handleOnPressCancel,
    };
    const absent: ManageEntry = {
      key: 'absent',
      title: texts.service_no_show,
      subtitle: texts.service_no_show_text,
      icon: 'account-off-outline',
      destructive: true,
      onPress: this.handleOnPressAbsent,
    };
    // A no-show can be reported only once the countdown is over, and not for somebody who is
    // already waiting. The entry below also needs a reservation date, as nobody can miss a visit
    // without a time.
    const isLate = service.isEditable() && service.status !== ServiceStatus.WAITING && !service.needCountDown();
    // Whoever is on the way has begun.
    const canMove = this.state.order && service.isEditable() && service.status !== ServiceStatus.ON_THE_WAY;
    // The customer can only move or cancel, and cancelling also needs isFree. A professional may
    // cancel any editable appointment, whatever has been paid.
    if (isHers) return [...(canMove ? [move] : []), ...(service.isEditable() && this.isFree ? [cancel] : [])];
    return [
      ...(canMove ? [move] : []),
      ...(canRestoreService(service) ? [restore] : []),
      ...(isLate && service.reservationDate ? [absent] : []),
      ...(service.isEditable() ? [cancel] : []),
    ];
  }

  /** The same at hand from the top of a long page. */
  protected override menu() {
    // Built from the same entries as the grid, so the two cannot offer different actions. Only the
    // title of cancelling differs; it matches the button of the question that follows.
    const { data } = this.state;
    if (!data) return [];
    return this.getManageEntries(data).map(({ key, title, icon, destructive, onPress }) => ({
      title: key === 'cancel' ? texts.service_cancel : title,
      icon,
      destructive,
      onPress,
    }));
  }

  private renderPeople(service: Service) {
    const { navigation } = this.props;
    const customerId = this.getCustomerId(service);
    const isExpected = service.status === ServiceStatus.SCHEDULED || service.status === ServiceStatus.DELAYED;
    // A difference of 0 days means today, so 0 has to become true here. Without a reservation date
    // it is not today.
    const isToday =
      service.reservationDate && !dayDifference(service.getReservationDate(), service.shownThere(new Date()));
    const isServed = this.canAct() && service.status === ServiceStatus.COMPLETED;
    const isAtShop = service.type !== ServiceType.ON_SITE;
    // A professional can report any expected customer as arrived. Customers can do so for
    // themselves only at the shop and on the day itself.
    const canArrive = this.canAct() || (this.isHers(service) && isAtShop && isToday);
    const canBookAgain = this.canAct() && isAtShop && !service.isPending() && canOpen(Screens.SERVICE_WHEN);
    return (
      <cards.PeopleSections
        service={service}
        isOwn={application().isApplicationModeCustomer()}
        onPressProfessional={
          service.businessId && seesResultsOf(service.professionalUserId) ? this.openProfessional : undefined
        }
        onPressCustomer={
          customerId && canOpen(Screens.CUSTOMER_SUMMARY) && !isCustomerInformationLimited()
            ? () => navigate(navigation, Screens.CUSTOMER_SUMMARY, { customerId })
            : undefined
        }
        onPressMessage={this.getMessageAction(service)}
        onPressArrived={canArrive && isExpected ? this.handleOnPressArrived : undefined}
        onPressRate={isServed ? () => this.rate(service) : undefined}
        onPressAgain={canBookAgain ? this.handleOnPressAgain : undefined}
        contact={
          <CustomerContact
            service={service}
            onCopied={() => this.toastComponent.current?.present(texts.service_copied, 'positive')}
          />
        }
      />
    );
  }

  sections(service: Service) {
    const { order } = this.state;
    const entries = this.getManageEntries(service);
    // Items can be added or removed only while the service is pending; after that the section just
    // lists them.
    const canChange = this.canAct() && service.isPending();
    const manage = {
      body: entries.length > 0 && (
        <Section title={texts.service_manage_appointment} bare>
          <ManageGrid entries={entries} />
        </Section>
      ),
    };
    const items = {
      body: (
        <cards.ItemsSection
          service={service}
          onPressAdd={canChange ? this.handleOnPressAddItem : undefined}
          onPressRemove={canChange ? this.handleOnPressRemoveItem : undefined}
        />
      ),
    };
    // The order of this list is the order of the sections. A body that is null or false stands for
    // a section with nothing to show. Managing comes before the items on a wide page and at the
    // very end on a narrow one.
    return [
      { side: true, body: <cards.SummarySection service={service} onDue={this.handleOnDue} /> },
      {
        side: true,
        body: this.canAct() && order && <OverpaidNotice order={order} navigation={this.props.navigation} />,
      },
      { side: true, body: this.renderPeople(service) },
      { side: true, body: <cards.ProgressSection service={service} /> },
      {
        side: true,
        body: <cards.AddressSection service={service} location={this.state.location} onPress={this.handleOnPressMap} />,
      },
      {
        side: true,
        body: (
          <cards.PaymentSection
            service={service}
            order={order}
            onPressTransaction={canOpen(Screens.TRANSACTION_DETAIL) ? this.openTransaction : undefined}
            onPressOrder={this.handleOnPressOrder}
          />
        ),
      },
      ...(this.wide ? [manage] : []),
      items,
      { body: <cards.DurationSection service={service} /> },
      { body: <cards.HistorySection service={service} /> },
      {
        body: application().isApplicationModeProfessional() && service.id && (
          <ServicePhotoSection
            serviceId={service.id}
            customerId={service.customerId}
            canEdit={this.canAct()}
            testIDPrefix="service-detail-control-6"
          />
        ),
      },
      ...(this.wide ? [] : [manage]),
    ];
  }

  private renderSteps(service: Service) {
    const { order } = this.state;
    // The bar at the bottom follows the course of a visit, and the first case that fits wins:
    // answer a request, go through the steps, return to the calendar, then pay or close. Customers
    // see none of it.
    if (!this.canAct()) return null;
    if (service.status === ServiceStatus.REQUESTED)
      return (
        <ActionBar
          main={{ title: texts.service_accept, onPress: this.handleOnPressAccept, testID: 'service-detail-accept' }}
          other={{ title: texts.service_decline, onPress: this.handleOnPressDecline, testID: 'service-detail-decline' }}
        />
      );
    if (service.canStart())
      return (
        <StepBar
          service={service}
          swipe={this.swipe}
          onStep={this.takeStep}
          onPressCollect={this.getCollect(service)}
        />
      );
    // Offered only if the visit ended while this page was open. Looking up an old, paid
    // appointment shows no bar.
    if (this.state.hasEnded && isOver(service) && isProfessionalTabVisible(Screens.CALENDAR))
      return (
        <ActionBar
          main={{
            title: texts.service_to_calendar,
            onPress: () => navigate(this.props.navigation, Screens.CALENDAR),
            testID: 'service-detail-to-calendar',
          }}
        />
      );
    // Until the order has loaded it is unknown whether to collect or to close, so neither is
    // offered.
    if (!service.needPayment() || !order) return null;
    const collect = {
      title: texts.service_collect_title,
      onPress: this.handleOnPressCollect,
      testID: 'service-detail-collect',
    };
    const complete = {
      title: texts.order_service_complete,
      onPress: this.handleOnPressComplete,
      testID: 'service-detail-complete',
    };
    if (order.needPayment()) return <ActionBar main={collect} />;
    // The service still counts as unpaid although the order owes nothing, for instance when it was
    // covered ahead. What is left is to close the order, if it is in progress and allows it.
    return order.orderStatus === OrderStatus.IN_PROGRESS && order.canClose() ? <ActionBar main={complete} /> : null;
  }

  /**
   * The selectors sit beside the scrolling content and are mounted with it, so their refs are
   * ready before a button can call them. The steps come after the content and stay in view.
   */
  override renderData(service: Service) {
    return (
      <>
        <View style={this.theme.flex_1}>{super.renderData(service)}</View>
        {this.renderSteps(service)}
        <OrderProfessionalAssignationSelectorComponent
          ref={this.booking}
          rescheduleMode
          applyLastMinuteBuffer={this.isHers(service)}
          onComplete={this.reschedule}
          testIDPrefix="service-detail-reschedule"
        />
        <RatingSelectorComponent ref={this.rating} />
        {service.id && <UserChatSelectorComponent ref={this.people} serviceId={service.id} onPressUser={this.write} />}
        {this.travels(service) && (
          <PermissionRequestComponent
            ref={this.permission}
            permission={Permissions.LOCATION}
            onPermissionLoaded={this.handleOnPermissionLoaded}
          />
        )}
        <SearchItemSelectorComponent
          ref={this.picker}
          navigation={this.props.navigation as never}
          userId={me()}
          businessId={service.businessId}
          servicesOnly
          singleSelect
          validateOverlaps
          onPressItem={this.handleOnPressItem}
          testIDPrefix="service-detail-picker"
        />
      </>
    );
  }
}

/**
 * The key is the appointment's id, whichever way the page was opened: serviceId 12 and a
 * serialized service with id 12 both give 12.
 */
export default pageForEach(
  withAppearance(ServiceDetailView),
  ({ serviceId, serviceSerialized }) => serviceId ?? serviceSerialized?.deserialize()?.id,
);
