/*
 * Holds the expense rules to worked examples, on models built in memory. The bank cases go from a
 * line of a statement to a name and a score, and then through findSupplier, which leans on both.
 * The bill cases start from one expense that passes and spoil one thing at a time, so every
 * expected message has a single cause.
 */
import { Item } from '@/models/catalog/Item';
import { Expense, ExpenseLine } from '@/models/documents/Expense';
import { Supplier, SupplierType } from '@/models/documents/Supplier';
import { findSupplier, supplierDisplayName, supplierMatchScore } from './bankLine';
import { problemOf } from './expenseRules';
import { knownCost } from './lineUnits';
import { computeSummary } from './suppliers/spending';

test.each([
  ['POS*ACME HARDWARE 0042', 'Pos Acme Hardware'],
  ['PANADERÍA NÚÑEZ', 'Panadería Núñez'],
  ['0042 17', '0042 17'],
])('the bank calls it %s, people %s', (description, name) => {
  expect(supplierDisplayName(description)).toBe(name);
});

// Compared without accents, case or gaps: "posacmehardware0042" contains "acmehardware", which
// makes 80. "acmesuppliesllc" and "acmeinc" share just the word "acme", which makes 40, too little
// for findSupplier.
test.each([
  ['ACME', 'Acme', 100],
  ['PANADERIA NUNEZ', 'Panadería Núñez', 100],
  ['POS*ACME HARDWARE 0042', 'Acme Hardware', 80],
  ['ACME SUPPLIES LLC', 'Acme Inc', 40],
  ['***', 'Acme', 0],
])('%s is %s to %d %%', (description, name, score) => {
  expect(supplierMatchScore(description, name)).toBe(score);
});

test('a supplier is found by a later word of the line, too', async () => {
  const acme = new Supplier().copyWith({ id: 7, name: 'Acme Hardware' });
  // "Pos" is asked for first and gives an empty list, so the loop has to go on to "Acme".
  const search = async (word: string) => (acme.name!.includes(word) ? [acme] : []);
  expect(await findSupplier('POS*ACME HARDWARE 0042', search)).toBe(acme);
  expect(await findSupplier('POS*CORNER PAPER', search)).toBeNull();
});

const company = new Supplier().copyWith({ id: 1, type: SupplierType.BUSINESS, taxId: '1-30-00000-1' });
/**
 * Passes though written loosely: the receipt number comes to 11 signs without its dash, the tax
 * number to 9 digits.
 */
const whole = new Expense().copyWith({
  ...{ supplier: company, ncf: 'b01-00000001', invoiceDate: new Date() },
  items: [new ExpenseLine().copyWith({ itemId: 5 })],
});
test.each<[string, Partial<Expense>, RegExp | null]>([
  ['as it should be', {}, null],
  ['with a short receipt number', { ncf: 'B0100001' }, /11 to 19/],
  ['without its day', { invoiceDate: null }, /date of the bill/],
  ['of a person with the number of a company', { supplier: company.copyWith({ type: SupplierType.PERSON }) }, /cédula/],
  ['with one item twice', { items: [whole.items![0], whole.items![0]] }, /one line/],
  ['for a warehouse that nobody chose', { items: [whole.items![0].copyWith({ trackInventory: true })] }, /warehouse/],
])('a Dominican bill %s', (_, changes, problem) => {
  const found = problemOf(whole.copyWith(changes), true);
  if (problem) expect(found).toMatch(problem);
  else expect(found).toBeNull();
});

test('goods that come in pieces cost as much as a piece, though their cost is kept by the kilogram', () => {
  // 500 stands for half a kilogram a piece, so 20 becomes 10. Without a size the cost stays 20.
  const bag = { cost: 20, measure: 'weight', units: 'kilogram', baseEquivalent: 500 };
  const costs = [bag, { ...bag, baseEquivalent: null }, { cost: 3 }].map(item =>
    knownCost(new Item().deserialize(item)),
  );
  expect(costs).toEqual([10, 20, 3]);
});

test('what was called off counts in no figure of its supplier', () => {
  const read = (fields: object) => new Expense().deserialize(fields);
  const bought = [
    read({ expenseStatus: 'open', total: 80, paid: 30, invoiceDate: '2026-03-01' }),
    read({ expenseStatus: 'draft', total: 20, createdAt: '2026-04-01T12:00:00Z' }),
    read({ expenseStatus: 'canceled', total: 500, invoiceDate: '2026-09-01' }),
  ];
  // Owed is 80 - 30 of the open bill and all 20 of the draft. The average is (80 + 20) / 2.
  expect(computeSummary(bought)).toMatchObject({ totalSpent: 30, totalOwed: 70, totalExpenses: 2, averageExpense: 50 });
  // Months count from 0, so 3 is April: the draft has no invoice date and goes by the day it was
  // created.
  expect(computeSummary(bought).lastExpenseDate?.getMonth()).toBe(3);
  expect(computeSummary([])).toMatchObject({ averageExpense: 0, lastExpenseDate: null });
});
