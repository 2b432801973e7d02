/**
 * Builds a line such as "[PAYMENT] | sale | total=5 | orderId=7 | {…}" from an action and its
 * data, leaving out parts that are not given.
 */
const IDS = ['orderId', 'paymentId', 'transactionId', 'batchId', 'invoiceId'];

const isGiven = (value: unknown) => value !== undefined && value !== null && value !== '';
const textOf = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value));

/** One line of the developer console for a record: what matters first, then everything. */
export const formatDevConsoleMessage = (action: string, data?: unknown): string => {
  const label = `[${action.toUpperCase()}]`;
  if (data === undefined || data === null) return label;
  if (typeof data !== 'object') return `${label} ${data}`;
  try {
    // The amount stands in only for an undefined total; a total of null stays null and is left
    // out.
    const { type, message, amount, total = amount, ...rest } = data as Record<string, unknown>;
    return [
      label,
      isGiven(type) && textOf(type),
      isGiven(message) && message !== type && textOf(message),
      isGiven(total) && `total=${total}`,
      ...IDS.map(id => isGiven(rest[id]) && `${id}=${rest[id]}`),
      JSON.stringify(data),
    ]
      .filter(Boolean)
      .join(' | ');
  } catch {
    // Reached when JSON cannot express the data, as with a record that holds itself.
    return `${label} ${data}`;
  }
};
