import { newUuid } from '@/foundation/uuid';
import { ExpenseLine } from '@/models/documents/Expense';
import type { Supplier } from '@/models/documents/Supplier';
import type { Currency } from '@/models/places/Currency';

// An expense that begins with a line of a bank statement: what was bought, and from whom.

/** What the bank says of a payment that has left the account. */
export interface BankTransaction {
  businessId: number;
  transactionId: number;
  amount: number;
  currency: Currency | null;
  /** As JSON has it. */
  date: string | null;
  /** The merchant's name, where the bank knows it. */
  description: string | null;
}

/** Letters of any script, without their accents. */
const wordsOf = (text: string) =>
  text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .split(/[^\p{L}\p{N}]+/u)
    .filter(Boolean);

/** "POS*PANADERÍA NÚÑEZ 0042" as a name: "Pos Panadería Núñez". */
export function supplierDisplayName(description: string): string {
  const parts = description.split(/[^\p{L}\p{M}\p{N}]+/u).filter(part => part.length > 1 && !/^\p{N}+$/u.test(part));
  const capital = (part: string) => part[0].toUpperCase() + part.slice(1).toLowerCase();
  return parts.map(capital).join(' ') || description.trim();
}

/** How surely a line of the bank is about this supplier: from 80 on it is. */
export function supplierMatchScore(description: string, name: string): number {
  const [words, named] = [wordsOf(description), wordsOf(name)];
  const [one, other] = [words.join(''), named.join('')];
  if (!one || !other) return 0;
  if (one === other) return 100;
  if (one.includes(other) || other.includes(one)) return 80;
  return words.some(word => word.length > 2 && named.includes(word)) ? 40 : 0;
}

const SURE = 80;

/** The supplier of a bank line, looked for by each word of its name until one is found that fits. */
export async function findSupplier(
  description: string,
  search: (word: string) => Promise<Supplier[]>,
): Promise<Supplier | null> {
  const name = supplierDisplayName(description);
  const words = name.split(' ').filter(word => word.length > 2);
  for (const word of words.length ? words : [name]) {
    const found = (await search(word)).map(supplier => ({
      supplier,
      score: supplierMatchScore(description, supplier.name ?? ''),
    }));
    const [best] = found.filter(({ score }) => score >= SURE).sort((first, second) => second.score - first.score);
    if (best) return best.supplier;
  }
  return null;
}

export const seedBankLine = ({ amount, description }: BankTransaction, unnamed: string): ExpenseLine[] =>
  amount > 0
    ? [
        new ExpenseLine().copyWith({
          ...{ lineKey: newUuid(), title: description?.trim() || unnamed, type: 'service', quantity: 1, amount },
          ...{ taxDetails: [], taxRate: 0, taxIncluded: false },
        }),
      ]
    : [];
