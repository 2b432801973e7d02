/*
 * Groups the switches for tips, derives their type from the groups and turns their names into the
 * keys of their titles.
 */
import type { tipping } from '@/foundation/texts/tips/tipping';

/** Everything that is switched on the page of tips. */
export const TIP_SWITCHES = {
  asking: [
    'SALE_TIP',
    'SALE_TIP_POPUP',
    'SALE_TIP_ONLY_CARD_PAYMENT',
    'SALE_TIP_INCLUDE_TAX',
    'TIP_CONFIRMATION_REQUIRED',
    'SHOW_CUSTOM_TIP',
  ],
  receivers: ['ALLOW_BUSINESS_GENERAL_TIP', 'ADVANCED_TIP_ENABLED', 'SALE_TIP_BIND_LOGGED_USER'],
} as const;
export type TipSwitch = (typeof TIP_SWITCHES)[keyof typeof TIP_SWITCHES][number];

/**
 * SALE_TIP gives tip_settings_sale_tip. The cast is needed because toLowerCase returns a plain
 * string.
 */
export const titleKeyOf = (option: TipSwitch) =>
  `tip_settings_${option.toLowerCase()}` as `tip_settings_${Lowercase<TipSwitch>}` & keyof typeof tipping;

export const tipSwitchTitles = () => Object.values(TIP_SWITCHES).flat().map(titleKeyOf);
