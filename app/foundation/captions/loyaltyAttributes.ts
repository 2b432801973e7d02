/*
 * Gives balances, the operations that move them and platform cards their caption, colour and icon.
 * Each of the three lookups takes a raw value, finds its row and resolves it in the current
 * language and palette, so a result should be fetched again after either changes. None of them
 * fails on null or on a value without a row: a fallback look is returned, which means that an
 * unlisted value goes unnoticed on the screen.
 */
import { BalanceOperationType, BalanceType } from '@/models/loyalty/Balance';
import { PlatformCardStatus } from '@/models/loyalty/PlatformCard';
import { balance } from '../texts/balance';
import { gift } from '../texts/gift';
import { captionsOf } from './displayAttributes';

/**
 * Serves all three tables below: the balance and operation captions as well as those of the cards.
 */
const { attributes } = captionsOf(balance, gift);

/**
 * A balance type without a row is called by the general word for a balance, with a wallet. Colours
 * are not unique: visits and order counts differ, but professional balances and order counts share
 * aux06, so the icon and caption have to tell them apart.
 */
export const getBalanceTypeAttributes = attributes(
  () => ({
    [BalanceType.CUSTOMER_BALANCE]: ['balance_type_customer_balance', 'primaryAccent', 'account'],
    [BalanceType.PROFESSIONAL_BALANCE]: ['balance_type_professional_balance', 'aux06', 'account-tie'],
    [BalanceType.BUSINESS_BALANCE]: ['balance_type_business_balance', 'aux04', 'office-building'],
    [BalanceType.CUSTOMER_CREDIT_BALANCE]: ['balance_type_customer_credit_balance', 'positive', 'cash-plus'],
    [BalanceType.PROFESSIONAL_CREDIT_BALANCE]: [
      'balance_type_professional_credit_balance',
      'positiveDark',
      'hand-coin-outline',
    ],
    [BalanceType.BUSINESS_CREDIT_BALANCE]: ['balance_type_business_credit_balance', 'aux09', 'briefcase-check-outline'],
    [BalanceType.CUSTOMER_COUPON_BALANCE]: ['balance_type_customer_coupon_balance', 'aux02', 'ticket-percent'],
    [BalanceType.CUSTOMER_DISCOUNT_BALANCE]: ['balance_type_customer_discount_balance', 'aux01', 'tag-multiple'],
    [BalanceType.CUSTOMER_GIFT_CARD_BALANCE]: ['balance_type_customer_gift_card_balance', 'aux05', 'gift-outline'],
    [BalanceType.CUSTOMER_LOYALTY_VISIT_BALANCE]: [
      'balance_type_customer_loyalty_visit_balance',
      'aux03',
      'account-heart-outline',
    ],
    [BalanceType.CUSTOMER_LOYALTY_ORDER_COUNT_BALANCE]: [
      'balance_type_customer_loyalty_order_count_balance',
      'aux06',
      'clipboard-text-outline',
    ],
    [BalanceType.CUSTOMER_LOYALTY_ORDER_AMOUNT_BALANCE]: [
      'balance_type_customer_loyalty_order_amount_balance',
      'aux08',
      'chart-line',
    ],
  }),
  ['word_balance', 'auxContent', 'wallet-outline'],
);

/** What moved a balance. */
export const getBalanceOperationAttributes = attributes(
  () => ({
    [BalanceOperationType.CREDIT_CUSTOMER]: ['balance_operation_credit_customer', 'positive', 'account-cash'],
    [BalanceOperationType.CREDIT_APPOINTMENT]: [
      'balance_operation_credit_appointment',
      'positiveDark',
      'calendar-check',
    ],
    [BalanceOperationType.CREDIT_ORDER]: ['balance_operation_credit_order', 'aux06', 'receipt'],
    [BalanceOperationType.CREDIT_SUBSCRIPTION]: ['balance_operation_credit_subscription', 'aux09', 'autorenew'],
    [BalanceOperationType.COUPON]: ['balance_operation_coupon', 'aux02', 'ticket-percent'],
    [BalanceOperationType.GIFT_CARD]: ['balance_operation_gift_card', 'gold', 'gift-outline'],
    [BalanceOperationType.DISCOUNT]: ['balance_operation_discount', 'aux01', 'tag-outline'],
    [BalanceOperationType.LOYALTY_VISIT]: ['balance_operation_loyalty_visit', 'aux03', 'walk'],
    [BalanceOperationType.LOYALTY_ORDER_COUNT]: [
      'balance_operation_loyalty_order_count',
      'aux06',
      'clipboard-text-outline',
    ],
    [BalanceOperationType.LOYALTY_ORDER_AMOUNT]: ['balance_operation_loyalty_order_amount', 'aux08', 'chart-line'],
  }),
  ['word_balance', 'auxContent', 'swap-horizontal'],
);

/**
 * Active has no row because it is the fallback: a card whose status is null or unlisted shows as
 * active. A new status that must not look active therefore needs a row here.
 */
export const getPrettyPlatformCardStatusAttributes = attributes(
  () => ({
    [PlatformCardStatus.FROZEN]: ['gift_cards_status_freeze', 'aux03', 'snowflake'],
    [PlatformCardStatus.BLOCKED]: ['gift_cards_status_blocked', 'destructive', 'cancel'],
    [PlatformCardStatus.INACTIVE]: ['gift_cards_status_inactive', 'thirdText', 'pause-circle-outline'],
  }),
  ['gift_cards_status_active', 'positive', 'check'],
);
