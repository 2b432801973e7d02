/** What a terminal may add and nobody may keep, whatever the letter case and separators of its name. */
const SECRETS = /track|cryptogram|arqc|emv|icc|pinblock|ksn|cvv|cvc/;
const FULL_NUMBER = /(\d{6})\d{3,9}(\d{4})/;
const NUMBERS = /pan|cardn(umber|um|o)/;

/** A copy without track data, cryptograms and whole card numbers, at any depth. */
export function withoutCardSecrets<Value>(value: Value): Value {
  if (Array.isArray(value)) return value.map(withoutCardSecrets) as Value;
  if (typeof value !== 'object' || value === null) return value;
  const kept = Object.entries(value).flatMap(([key, entry]) => {
    const name = key.toLowerCase().replace(/[^a-z0-9]/g, '');
    if (SECRETS.test(name)) return [];
    const isWhole = NUMBERS.test(name) && FULL_NUMBER.test(String(entry));
    return [[key, isWhole ? String(entry).replace(FULL_NUMBER, '$1****$2') : withoutCardSecrets(entry)]];
  });
  return Object.fromEntries(kept) as Value;
}
