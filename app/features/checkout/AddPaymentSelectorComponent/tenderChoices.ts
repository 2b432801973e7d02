/*
 * Works out which ways to pay are offered for a request, which of them is chosen at first, and
 * which notes get a button. The choices are plain objects made from the tender type's attributes,
 * with key, title or icon replaced where a type stands for several tiles. The first choice is
 * picked from that same list, so it can be compared by identity later.
 */
import { getTransactionTenderAttributes } from '@/foundation/captions/paymentAttributes';
import { textsOf } from '@/foundation/texts/Localization';
import { transaction } from '@/foundation/texts/transactions/transaction';
import type { Denomination } from '@/models/payments/Denomination';
import { TransactionTenderType } from '@/models/payments/TransactionTender';
import type { TransactionTenderTypeCustom } from '@/models/payments/TransactionTenderTypeCustom';
import { Currency } from '@/models/places/Currency';
import type { TenderSheetRequest } from '../charge/tenderSheet';

const texts = textsOf(transaction);

/** One way to pay, as it stands on a tile. */
export interface TenderChoice {
  /**
   * Tells tiles apart where the type cannot: external cards share theirs with ordinary ones, and
   * custom tenders all have the same.
   */
  key: string;
  type: TransactionTenderType;
  title: string;
  icon: string;
  color: string;
  custom?: TransactionTenderTypeCustom;
  /** A card of a terminal that the application does not drive. */
  isExternal?: boolean;
}

const { CASH, BANK_TRANSFER, PRESENT, GIFT_CARD, CLIENT_CREDIT, EBT, CUSTOM } = TransactionTenderType;
/** In the order in which they are offered; online payments have no tile. */
const OFFERED: readonly TransactionTenderType[] = [CASH, PRESENT, BANK_TRANSFER, GIFT_CARD, CLIENT_CREDIT, EBT];

export function getTenderChoices(request: TenderSheetRequest): TenderChoice[] {
  // A request without custom tenders counts as one with an empty list.
  const { supportedTypes, transactionTenderTypesCustom = [], allowCardExternalTerminal, ebtAccountType } = request;
  // What is passed as more is spread last, so it wins over the attributes of the type.
  const choiceOf = (type: TransactionTenderType, more: Partial<TenderChoice> = {}): TenderChoice => {
    const { text, icon, color } = getTransactionTenderAttributes(type, ebtAccountType);
    return { key: type, type, title: text, icon, color, ...more };
  };
  const customs = transactionTenderTypesCustom.map(custom =>
    choiceOf(CUSTOM, {
      key: `custom-${custom.id ?? custom.name}`,
      title: custom.name || texts.transaction_tender_custom,
      custom,
    }),
  );
  // Has the same type as an ordinary card, so isExternal is the only safe way to tell the two
  // apart.
  const external = choiceOf(PRESENT, {
    key: 'external',
    title: texts.transaction_tender_card_external_terminal,
    icon: 'credit-card-wireless',
    isExternal: true,
  });
  // First the fixed types in their set order, whatever the order in the request, then the external
  // card, then the customs. If custom tenders are supported but none is defined, a single general
  // tile stands in for them.
  return [
    ...OFFERED.filter(type => supportedTypes.includes(type)).map(type => choiceOf(type)),
    ...(allowCardExternalTerminal ? [external] : []),
    ...(supportedTypes.includes(CUSTOM) ? (customs.length ? customs : [choiceOf(CUSTOM)]) : []),
  ];
}

/** With which the sheet opens. */
export function getFirstChoice(choices: readonly TenderChoice[], request: TenderSheetRequest) {
  const { tender, selectCardExternalTerminal } = request;
  // Without an earlier tender, only the external card can be asked for. With one, type, custom ID
  // and external flag must all agree, so a payment on an external terminal does not reopen on the
  // ordinary card tile.
  const isWanted = ({ type, custom, isExternal = false }: TenderChoice) => {
    if (!tender) return isExternal && selectCardExternalTerminal;
    // A missing ID may be null on one side and undefined on the other; both are brought to null,
    // so that they match.
    const isSameCustom = type !== CUSTOM || (custom?.id ?? null) === (tender.customTypeId ?? null);
    return type === tender.type && isSameCustom && isExternal === (tender.cardExternalTerminal === true);
  };
  // If nothing matches, the first tile is taken; null is left for an empty list.
  return choices.find(isWanted) ?? choices[0] ?? null;
}

/** The notes worth a button of their own, smallest first. */
export function getFilteredDenominations(denominations: readonly Denomination[], currency: Currency | null): number[] {
  // For values 1, 5, 20 and 100 the usual floor keeps 5, 20 and 100, while in DOP only 100 is
  // left.
  const least = currency === Currency.DOP ? 50 : 5;
  // Sorting works on the new array from the steps before, so the caller's list keeps its order.
  // The comparison is by number; as text, 100 would come before 20.
  return denominations
    .filter(one => one.currency === currency)
    .map(({ value }) => Number(value))
    .filter(value => value >= least)
    .sort((one, other) => one - other);
}
