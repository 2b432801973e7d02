/*
 * Turns the session into one NavigationState, the group of screens to show. A refresh event leads,
 * one timer later, to getNavigationState, whose result goes out as a change event; this works only
 * between initialize and release. The decision runs from connection through the purpose of the
 * device to what the person or business still has to complete, and the first match wins. The
 * session is read anew from ApplicationManager on every call, so nothing here can go stale.
 */
import { type NavigationProp, type ParamListBase, StackActions } from '@react-navigation/native';
import { EventManager, EventType, type Subscriber } from '@/foundation/EventManager';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { ApplicationFocus } from '@/models/accounts/ApplicationFocus';
import {
  OnboardingDescriptorReference as Descriptor,
  OnboardingStatus,
  OnboardingTypeReference,
} from '@/models/accounts/Onboarding';
import { BusinessType } from '@/models/business/Business';
import { NavigationState } from '../navigation/NavigationState';
import { Screens } from '../navigation/Screens';
import { ApplicationManager } from './ApplicationManager';
import { isOrvaneApp } from './build';
import { hasOrganization } from './organization';

/** Where somebody who still has to pass a screen goes. */
const groupOfPending: { [S in Screens]?: NavigationState } = {
  [Screens.EMAIL_SET]: NavigationState.EMAIL_SET,
  [Screens.EMAIL_VERIFICATION]: NavigationState.VERIFY_EMAIL,
  [Screens.PHONE_VERIFICATION]: NavigationState.VERIFY_PHONE,
  [Screens.PERSONAL_INFORMATION]: NavigationState.COLLECTOR,
  [Screens.BUSINESS_EXPRESS]: NavigationState.EXPRESS,
};

/** A simple till asks for everything else on its own first page. */
const proofs: (Screens | undefined)[] = [Screens.EMAIL_SET, Screens.EMAIL_VERIFICATION, Screens.PHONE_VERIFICATION];

/** Devices with one job show its screens, whoever has signed them in. */
const stateOfDevice: { [F in ApplicationFocus]?: NavigationState } = {
  [ApplicationFocus.PAYMENT]: NavigationState.PAYMENT_MODE,
  [ApplicationFocus.CUSTOMER_DISPLAY]: NavigationState.CUSTOMER_DISPLAY,
  [ApplicationFocus.WORKSTATION_KITCHEN]: NavigationState.WORKSTATION_KITCHEN,
  [ApplicationFocus.WORKSTATION_STATUS]: NavigationState.WORKSTATION_STATUS,
  [ApplicationFocus.WORKSTATION_TUNNEL]: NavigationState.WORKSTATION_TUNNEL,
  [ApplicationFocus.CUSTOMER_KIOSK]: NavigationState.CUSTOMER_KIOSK,
};

/**
 * Null appears in the type only so that includes accepts a session in which no registration has
 * begun; it is not in the list, so it never matches.
 */
const expressTypes: (BusinessType | null)[] = [BusinessType.REGISTERED, BusinessType.TEAM];

/** Works out what the application has to show for the session as it is. */
export class StateManager {
  private static instance: StateManager | null = null;
  static getInstance() {
    return (StateManager.instance ??= new StateManager());
  }

  /**
   * Not null exactly while the manager listens; initialize and release both go by it.
   */
  private subscription: Subscriber | null = null;
  /**
   * Has to stay above ready: fields are initialized in order, and the promise runs its executor at
   * once. Declared below it, this empty function would overwrite the resolver and ready would
   * never resolve.
   */
  private announceReady = () => {};
  /** Whoever asks for a refresh earlier is not heard. */
  readonly ready = new Promise<void>(resolve => {
    this.announceReady = resolve;
  });

  initialize() {
    // A second subscription would announce each refresh twice.
    if (this.subscription) return;
    this.subscription = EventManager.getInstance().subscribeEvent(
      EventType.NAVIGATION_STATE_REFRESHED,
      this.handleOnNavigationStateRefreshed,
    );
    opsLog(LogAction.SYNC, 'initialized');
    // A promise resolves once, so ready stays resolved after release, and a later initialize
    // changes nothing about it.
    this.announceReady();
  }

  release() {
    this.subscription?.unsubscribe();
    this.subscription = null;
  }

  /** Waits for what runs now to finish, so that the state is that of the session it leaves. */
  handleOnNavigationStateRefreshed = () => {
    opsLog(LogAction.SYNC, 'navigation_state_refreshed');
    // The state is worked out inside the timer, not when the event arrives. Two refreshes in a row
    // therefore give two announcements, both made after the code that asked for them has finished.
    setTimeout(() =>
      EventManager.getInstance().dispatchEvent(EventType.NAVIGATION_STATE_CHANGED, this.getNavigationState()),
    );
  };

  getNavigationState(): NavigationState {
    const application = ApplicationManager.getInstance();
    const focus = application.getApplicationFocus();
    const logged = application.isLogged();
    // Comes before everything else: without a connection, even a device with a single job, such as
    // a kitchen display, gets the welcome screens.
    if (!application.isConnected())
      return focus === ApplicationFocus.LITE ? NavigationState.LITE_LOGIN : NavigationState.WELCOME;
    if (focus === ApplicationFocus.POS) return logged ? NavigationState.POS_MAIN : NavigationState.POS_ACCESS;
    if (focus === ApplicationFocus.OPERATION)
      return logged ? NavigationState.OPERATION_MAIN : NavigationState.OPERATION_ACCESS;
    const next = this.getNextScreen();
    // With nothing pending, next is undefined, which is not among the proofs, so the till's own
    // rules apply. A proof falls through to the table of pending screens instead:
    // PHONE_VERIFICATION gives VERIFY_PHONE, while PERSONAL_INFORMATION stays in here and gives
    // LITE_ONBOARDING.
    if (focus === ApplicationFocus.LITE && !proofs.includes(next)) {
      const ready = application.isLiteVerifactuReady() || application.isLiteVerifactuSetupDeferred();
      return next || !ready ? NavigationState.LITE_ONBOARDING : NavigationState.LITE_MAIN;
    }
    // The device is asked first, so a kitchen display ignores an unproved phone. A pending screen
    // without an entry in groupOfPending would lead on to the person's usual screens.
    return stateOfDevice[focus] ?? (next && groupOfPending[next]) ?? this.getStateOfPerson();
  }

  private getStateOfPerson() {
    // The companion edition doesn't look at the mode, only at whether there is an organization.
    if (isOrvaneApp()) return hasOrganization() ? NavigationState.ORVANE_MAIN : NavigationState.ORVANE_EMPTY;
    const isProfessional = ApplicationManager.getInstance().isApplicationModeProfessional();
    return isProfessional ? NavigationState.PROFESSIONAL : NavigationState.CUSTOMER;
  }

  /** What the person still has to pass before the application opens, in order. */
  getPendingScreens(): Screens[] {
    const application = ApplicationManager.getInstance();
    const professional = application.isApplicationModeProfessional();
    const screens = this.getPendingOfPerson(professional);
    // The person comes before her business: as long as she has a screen of her own to pass,
    // BUSINESS_EXPRESS is not in the list. Customers are never asked about a business.
    if (screens.length || !professional) return screens;
    const business = application.getBusiness();
    // A business that is fully set up ends the matter, even if expressBusinessType still holds a
    // kind. One that is not counts whatever its type; the list of types matters only when there is
    // no business yet.
    if (business && !business.getPendingOnboardings().length) return [];
    const registering = expressTypes.includes(application.getOnboardingExpressBusinesstype());
    return business || registering ? [Screens.BUSINESS_EXPRESS] : [];
  }

  private getPendingOfPerson(professional: boolean): Screens[] {
    const user = ApplicationManager.getInstance().getUser();
    const onboardings = user?.getPendingOnboardings() ?? [];
    const type = professional ? OnboardingTypeReference.STRIPE_USER : OnboardingTypeReference.GENERIC_CUSTOMER;
    // Only the onboarding for the current mode counts, so switching modes can change what is
    // pending.
    const onboarding = onboardings.find(({ onboardingType }) => onboardingType?.type === type);
    if (!user) return [];
    opsLog(LogAction.GENERAL, 'get_pending_onboardings', { onboardings: onboardings.map(({ id }) => id) });
    if (!onboarding) return [];
    const references = onboarding.onboardingType?.onboardingDescriptors?.map(({ reference }) => reference);
    opsLog(LogAction.GENERAL, 'onboarding_references', { references });
    const asksForEmail = onboarding.hasReference(Descriptor.EMAIL);
    // The order of these rows is the order of the screens, as getNextScreen takes the first that
    // remains. For a professional asked only for her phone, which is unproved, with the status
    // 'none', just PHONE_VERIFICATION is left. Personal information depends on the status alone,
    // not on a descriptor.
    const pending: [Screens, boolean][] = [
      [Screens.EMAIL_SET, asksForEmail && user.needsAskForEmail()],
      [Screens.EMAIL_VERIFICATION, asksForEmail && user.needsEmailVerification()],
      [Screens.PHONE_VERIFICATION, onboarding.hasReference(Descriptor.PHONE) && user.needsPhoneVerification()],
      [Screens.PERSONAL_INFORMATION, onboarding.status === OnboardingStatus.IN_PROGRESS],
    ];
    return pending.filter(([, isPending]) => isPending).map(([screen]) => screen);
  }

  getNextScreen(): Screens | undefined {
    const screens = this.getPendingScreens();
    opsLog(LogAction.GENERAL, 'pending_screens', { screens });
    return screens[0];
  }

  /** Leads from wherever the person is in that stack to what comes next for her. */
  restartAndNavigate(navigation: NavigationProp<ParamListBase>) {
    const screen = this.getNextScreen();
    if (!screen) return;
    // The order matters, as replace exchanges only the topmost screen. After popToTop that is the
    // first of the stack, so the new screen ends up alone and there is no way back to the earlier
    // ones.
    navigation.dispatch(StackActions.popToTop());
    navigation.dispatch(StackActions.replace(screen));
  }
}
