import { Keyboard } from 'react-native';
import { askAboutDuplicate } from '@/features/customers/customerDuplication';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { OrderManager } from '@/features/draft/OrderManager';
import { EventAction, EventManager, EventType } from '@/foundation/EventManager';
import { discreetName } from '@/foundation/format/names';
import { error } from '@/foundation/logs/errors';
import { connectionErrorTitle } from '@/foundation/logs/errorTitles';
import { Customer, type CustomerSerialized, CustomerType } from '@/models/customers/Customer';
import { PhoneNumber } from '@/models/places/PhoneNumber';
import type { Workstation } from '@/models/workstations/Workstation';
import { type Navigation, navigate, navigateFromRoot } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { LoadingStatus } from '@/ui/dialogs/ContainerLoadingComponent';
import type { DialogOptions } from '@/ui/dialogs/DialogComponent';
import {
  hasCustomKioskFlow,
  isShowEmail,
  isShowName,
  isShowPhoneNumber,
  isWorkstationDefaultKioskCustomer,
} from './kioskSettings';

const customers = () => CustomerManager.getInstance();

/** Greets a customer by her name, and goes on when she does. */
export interface KioskWelcome {
  present(name: string, onContinue: () => void): void;
}

type Held<Part> = { readonly current: Part | null };

/** The screen on which a customer says who she is. */
export interface KioskPersonScreen {
  containerLoadingComponent: Held<{ setStatus(status: LoadingStatus): void }>;
  dialogComponent: Held<{ present(options: DialogOptions): void }>;
  welcomeSelectorComponent: Held<KioskWelcome>;
}

interface KioskPerson {
  fullName: string;
  email: string | null;
  phoneNumber: PhoneNumber | null;
}

/** What a customer is called who did not say it; empty when nothing is known of her. */
export const resolveKioskCustomerDisplayName = (
  fullName: string,
  phoneNumber: PhoneNumber | null,
  email: string | null,
): string => fullName.trim() || phoneNumber?.getWritten() || email?.trim() || '';

export const hasKioskCustomerIdentity = ({ fullName, phoneNumber, email }: KioskPerson) =>
  resolveKioskCustomerDisplayName(fullName, phoneNumber, email) !== '';

// From screen to screen --------------------------------------------------------------------------------------------------

export const navigateAfterKioskCustomerIdentified = (navigation: Navigation, workstation: Workstation) =>
  hasCustomKioskFlow(workstation)
    ? navigate(navigation, Screens.CUSTOMER_KIOSK_FLOW_STEP, firstStep(workstation))
    : navigate(navigation, Screens.CUSTOMER_ORDER_SALE, { workstation });

const firstStep = (workstation: Workstation) => ({
  workstation,
  flowConfig: workstation.kiosk?.customFlowConfig ?? {},
  stepIndex: 0,
});

/** Back into an order that was about to be paid. In a kiosk with steps of its own, the way back leads to its start. */
export const navigateToKioskOrderEdit = (navigation: Navigation, workstation: Workstation) =>
  hasCustomKioskFlow(workstation)
    ? navigateFromRoot(navigation, Screens.CUSTOMER_KIOSK_FLOW_STEP, firstStep(workstation))
    : navigate(navigation, Screens.CUSTOMER_ORDER_SALE, { workstation });

/** Asks what the kiosk wants to know of its customers. Does nothing where that is nothing. */
export function navigateToFirstKioskPersonScreen(
  navigation: Navigation,
  workstation: Workstation,
  customerSerialized: CustomerSerialized | null = null,
) {
  if (isShowPhoneNumber(workstation.kiosk))
    navigate(navigation, Screens.CUSTOMER_KIOSK_PHONE, { customerSerialized, workstation });
  else navigateAfterPhone(navigation, workstation, null);
}

export const readDraftPhone = (serialized: string | null) =>
  serialized ? new PhoneNumber().deserialize(JSON.parse(serialized)) : null;

/** False when the kiosk asks neither name nor e-mail address. */
function navigateAfterPhone(navigation: Navigation, workstation: Workstation, draftPhoneSerialized: string | null) {
  const asked = { workstation, draftPhoneSerialized };
  if (isShowName(workstation.kiosk)) navigate(navigation, Screens.CUSTOMER_KIOSK_NAME, asked);
  else if (isShowEmail(workstation.kiosk))
    navigate(navigation, Screens.CUSTOMER_KIOSK_EMAIL, { ...asked, draftName: '' });
  else return false;
  return true;
}

export async function continueAfterKioskPhone(
  navigation: Navigation,
  workstation: Workstation,
  screen: KioskPersonScreen,
  draftPhoneSerialized: string | null,
  phoneNumber: PhoneNumber | null,
) {
  Keyboard.dismiss();
  if (navigateAfterPhone(navigation, workstation, draftPhoneSerialized)) return;
  await createNewKioskCustomerAndWelcome(navigation, workstation, screen, { fullName: '', email: null, phoneNumber });
}

export async function continueAfterKioskName(
  navigation: Navigation,
  workstation: Workstation,
  screen: KioskPersonScreen,
  draftPhoneSerialized: string | null,
  name: string,
) {
  if (isShowEmail(workstation.kiosk)) {
    Keyboard.dismiss();
    return navigate(navigation, Screens.CUSTOMER_KIOSK_EMAIL, { workstation, draftPhoneSerialized, draftName: name });
  }
  const person = { fullName: name, email: null, phoneNumber: readDraftPhone(draftPhoneSerialized) };
  await createNewKioskCustomerAndWelcome(navigation, workstation, screen, person);
}

// The customer, and her order --------------------------------------------------------------------------------------------

const app = () => ApplicationManager.getInstance();

const order = () => OrderManager.getInstance();

function startSale(customer: Customer | null) {
  // How she takes it she has said before anybody asked who she is.
  const orderType = order().getOrder()?.type;
  order().initializeForCustomerSale(customer, app().getUser(), app().getBusiness());
  if (orderType) order().setOrderType(orderType);
}

/** Answers whether the same customer still stands there: the end of each visit clears the order. */
const watchVisit = () => {
  const generation = order().getOrderGeneration();
  return () => order().getOrderGeneration() === generation;
};

/** Nobody greets the one under whom strangers order. */
function welcome(customer: Customer, navigation: Navigation, workstation: Workstation, sheet?: KioskWelcome | null) {
  const isSameVisit = watchVisit();
  const goOn = () => isSameVisit() && navigateAfterKioskCustomerIdentified(navigation, workstation);
  if (!sheet || isWorkstationDefaultKioskCustomer(customer, workstation)) goOn();
  else sheet.present(customer.getFullName(), goOn);
}

/** For whoever does not want to say who she is. */
export async function continueWithDefaultKioskCustomer(navigation: Navigation, workstation: Workstation) {
  Keyboard.dismiss();
  const customerId = workstation.kiosk?.customerId;
  const isSameVisit = watchVisit();
  let customer: Customer | null = null;
  try {
    if (customerId) customer = await customers().getById(customerId);
  } catch (failure) {
    error('continueWithDefaultKioskCustomer/getById', failure);
  }
  if (!isSameVisit()) return;
  startSale(customer);
  navigateAfterKioskCustomerIdentified(navigation, workstation);
}

export function proceedWithExistingKioskCustomer(
  customer: Customer,
  navigation: Navigation,
  workstation: Workstation,
  welcomeSheet?: KioskWelcome | null,
) {
  Keyboard.dismiss();
  customers().syncUnsyncedCustomerInBackground(customer);
  startSale(customer);
  welcome(customer, navigation, workstation, welcomeSheet);
}

const recordOf = ({ fullName, phoneNumber, email }: KioskPerson) =>
  new Customer().copyWith({
    fullName: resolveKioskCustomerDisplayName(fullName, phoneNumber, email),
    email,
    phoneNumber,
    type: CustomerType.PERSON,
    default: false,
    disableLoyalty: false,
  });

/** When it fails, the screen keeps what was typed and says why. */
export async function createNewKioskCustomerAndWelcome(
  navigation: Navigation,
  workstation: Workstation,
  screen: KioskPersonScreen,
  person: KioskPerson,
) {
  Keyboard.dismiss();
  if (!hasKioskCustomerIdentity(person)) return continueWithDefaultKioskCustomer(navigation, workstation);

  const create = async (force: boolean) => {
    const overlay = screen.containerLoadingComponent;
    const isSameVisit = watchVisit();
    overlay.current?.setStatus(LoadingStatus.LOADING);
    try {
      const customer = await customers().createCustomer(recordOf(person), null, force);
      EventManager.getInstance().dispatchEvent(EventType.CUSTOMER_CHANGED, { action: EventAction.CREATE, customer });
      if (!isSameVisit()) return;
      startSale(customer);
      welcome(customer, navigation, workstation, screen.welcomeSelectorComponent.current);
    } catch (failure) {
      error(`createNewKioskCustomerAndWelcome${force ? ' force' : ''}`, failure);
      screen.dialogComponent.current?.present(explain(failure, force ? null : () => create(true)));
    }
    overlay.current?.setStatus(LoadingStatus.NONE);
  };
  await create(false);
}

/**
 * A customer who is there already may be created once more: families share a phone number. Whoever types the address of
 * somebody else learns no more of her than what friends call her.
 */
const explain = (failure: unknown, createAnyway: (() => void) | null): DialogOptions =>
  (createAnyway && askAboutDuplicate(failure, createAnyway, { nameOf: discreetName })) || {
    title: connectionErrorTitle(failure),
  };
