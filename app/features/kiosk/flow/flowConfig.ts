import type { OrderProduct } from '@/models/orders/OrderProduct';
import { Currency } from '@/models/places/Currency';

// The steps through which a kiosk may lead its customers in place of the catalog, as its owner has stored them.

/** An answer: a button that leads on, or a card that stands for an item of the catalog. Others are not shown. */
export interface FlowOption {
  type?: string;
  itemId?: unknown;
  /** The `id` of the step that follows; null leads to the cart, and without it the next one in the list follows. */
  nextStepId?: string | null;
  title?: string;
  description?: string;
  /** What speaks for it, a few words each. */
  features?: string[];
  /** Of a button. */
  actionType?: string;
  icon?: string;
  color?: string;
  rate?: number;
  rateLabel?: string;
  /** What a button of the kind `FlowAction.ITEMS` puts into the order. */
  itemIds?: unknown[];
}

/** What a button does besides leading on. */
export const FlowAction = {
  ITEMS: 'items', // assumed
  CART: 'cart', // assumed
} as const;

interface FlowStep {
  id?: string;
  title?: string;
  subtitle?: string;
  /** "list" or "carousel", else a grid. */
  layout?: string;
  /** Cards are chosen one by one, and a button leads on. Otherwise the first one does. */
  multipleSelection?: boolean;
  options?: FlowOption[];
}

export interface FlowConfig {
  steps?: FlowStep[];
  metadata?: { currency?: unknown };
}

export const BUTTON = 'button';
export const CONTENT_CARD = 'contentCard';

export function toItemId(stored: unknown): number | null {
  const id = typeof stored === 'string' && stored.trim() ? Number(stored) : stored;
  return typeof id === 'number' && Number.isInteger(id) && id > 0 ? id : null;
}

const currencies: Record<string, Currency> = {
  RD$: Currency.DOP,
  DOP$: Currency.DOP,
  DOP: Currency.DOP,
  CAD$: Currency.CAD,
  CAD: Currency.CAD,
  EUR: Currency.EUR,
  '€': Currency.EUR,
  GBP: Currency.GBP,
};

export function getFlowCurrency(config?: FlowConfig | null): Currency | null {
  const currency = config?.metadata?.currency;
  return typeof currency === 'string' ? (currencies[currency.trim().toUpperCase()] ?? Currency.USD) : null;
}

/** Null where the steps end, and the cart follows. */
export function getNextStepIndex({ steps = [] }: FlowConfig, stepIndex: number, nextStepId?: string | null) {
  if (nextStepId === null) return null;
  const named = nextStepId === undefined ? -1 : steps.findIndex(({ id }) => id === nextStepId);
  const next = named < 0 ? stepIndex + 1 : named;
  return next < steps.length ? next : null;
}

export const getCardItemIds = (step?: FlowStep | null): number[] =>
  (step?.options ?? []).flatMap(({ type, itemId }) => (type === CONTENT_CARD ? (toItemId(itemId) ?? []) : []));

export const findContentCardOption = (step: FlowStep, id: number) =>
  step.options?.find(({ type, itemId }) => type === CONTENT_CARD && toItemId(itemId) === id);

/** Those of the step's items that are in the order, each once. */
export const findChosen = (step: FlowStep | undefined, lines: readonly OrderProduct[]): number[] => {
  const offered = getCardItemIds(step);
  return [...new Set(lines.flatMap(({ itemId }) => toItemId(itemId) ?? []))].filter(id => offered.includes(id));
};
