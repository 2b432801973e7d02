import type { ImageSourcePropType } from 'react-native';
import { discreetName } from '@/foundation/format/names';
import type { Customer } from '@/models/customers/Customer';
import type { Order } from '@/models/orders/Order';
import { type KioskSettings, type Workstation, WorkstationType } from '@/models/workstations/Workstation';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isKiosk } from '@/shell/session/station';

type Kiosk = KioskSettings | null | undefined;

// What a kiosk asks and offers. Its owner switches some of it off, and the rest on.

export const isShowPhoneNumber = (kiosk?: Kiosk) => kiosk?.showPhoneNumber !== false;
export const isShowName = (kiosk?: Kiosk) => kiosk?.showName !== false;
export const isShowEmail = (kiosk?: Kiosk) => kiosk?.showEmail !== false;
export const hasVisibleKioskPersonField = (kiosk?: Kiosk) =>
  isShowPhoneNumber(kiosk) || isShowName(kiosk) || isShowEmail(kiosk);
export const isKioskTipsEnabled = (kiosk?: Kiosk) => kiosk?.tipsEnabled !== false;

export const isAllowPayAtCounter = (kiosk?: Kiosk) => kiosk?.allowPayAtCounter === true;

export const isAllowLanguageSelection = (kiosk?: Kiosk) => kiosk?.allowLanguageSelection === true;
export const isKioskLoyaltyPromptEnabled = (kiosk?: Kiosk) => kiosk?.loyaltyPromptEnabled === true;

/** Whether its customers are led through steps of their own instead of the catalog. */
export const hasCustomKioskFlow = (workstation?: Workstation | null) => !!workstation?.kiosk?.customFlowConfig;

/** Whether the customers of this kiosk pay at the display beside it. */
export function workstationMatchesKioskBindedDisplayCheckout(workstation?: Workstation | null) {
  return (
    isKiosk() &&
    ApplicationManager.getInstance().isApplicationModeProfessional() &&
    workstation?.type === WorkstationType.KIOSK_DISPLAY &&
    workstation.kiosk?.paymentRequired === true &&
    workstation.kiosk.forceCustomerDisplayPayment === true
  );
}

/** The one under whom strangers order. */
export const isWorkstationDefaultKioskCustomer = (customer: Customer, workstation?: Workstation | null) =>
  customer.id !== null && customer.id === Number(workstation?.kiosk?.customerId);

/** What the customer of an order is called before others; null for a stranger. */
export function nameOfKioskCustomer({ requestCustomer: customer }: Order, workstation?: Workstation | null) {
  const isKnown = customer && !customer.default && !isWorkstationDefaultKioskCustomer(customer, workstation);
  return (isKnown && discreetName(customer.getFullName())) || null;
}

export const KIOSK_SUPPORTED_LANGUAGES = ['en', 'es', 'zh'] as const;
type KioskLanguage = (typeof KIOSK_SUPPORTED_LANGUAGES)[number];

export const KIOSK_LANGUAGE_NATIVE_LABELS: Record<KioskLanguage, string> = {
  en: 'English',
  es: 'Español',
  zh: '中文',
};

export const KIOSK_LANGUAGE_FLAG_IMAGES: Record<KioskLanguage, ImageSourcePropType> = {
  en: require('@/assets/flags/us.png'),
  es: require('@/assets/flags/es.png'),
  zh: require('@/assets/flags/cn.png'),
};
