import type { Cell } from '../aside/readPaper';
import { readSupplierBill } from './supplierBill';
import { isBarcode, readSupplierLines } from './supplierLines';

/** Texts by their place: the height, then each with how far from the left it begins. */
const paper = (...lines: [y: number, ...cells: [x: number, text: string][]][]): Cell[] =>
  lines.flatMap(([y, ...cells]) => cells.map(([x, text]) => ({ text, x, y, width: text.length * 5, height: 10 })));

test('a line is told by the titles of its table, and a long name by its neighbours', () => {
  const cells = paper(
    [20, [40, 'Harbor Foods, 12 Wharf Street'], [400, '2026-11-03']],
    [100, [40, 'Code'], [120, 'Description'], [300, 'Qty'], [360, 'Price'], [420, 'Amount']],
    [126, [120, 'Paper Cups 12 oz']],
    [134, [40, 'CUP-12'], [300, '1,000'], [360, '0.11'], [420, '110.00']],
    [142, [120, 'white, recycled']],
    [170, [40, '6291041500213'], [120, 'Oat Milk'], [300, '2.5 l'], [360, '2.20'], [420, '5.50']],
    [200, [360, 'Total'], [420, '115.50']],
  );
  expect(readSupplierLines(cells)).toMatchObject([
    {
      codes: ['CUP-12'],
      quantity: 1000,
      price: 0.11,
      names: expect.arrayContaining([expect.stringMatching(/^Paper Cups/)]),
    },
    { barcode: '6291041500213', names: ['Oat Milk'], quantity: 2.5, unit: 'l', price: 2.2 },
  ]);
});

test('without titles the quantity is the first number behind the name', () => {
  const cells = paper([20, [40, 'ART-7 Flour 12 kg 0.90 10.80']]);
  expect(readSupplierLines(cells)).toMatchObject([
    { codes: ['ART-7'], names: ['Flour', 'ART-7 Flour'], quantity: 12, unit: 'kg' },
  ]);
});

test('a number in a name is no quantity, and a Spanish bill has commas and its number behind a sign', () => {
  const cells = paper(
    [12, [40, 'CIF B58378432']],
    [4, [40, 'Ágora Núñez, S.L.']],
    [20, [40, 'Factura nº 2026/118']],
    [30, [40, 'Cliente: Barbería Sol, NIF: B12345674']],
    [40, [40, 'Concepto  Cantidad  Precio  Importe']],
    [60, [40, 'Cera mate 100 ml  12  4,25  51,00']],
    [80, [40, 'Champú 5 L  1  1.250,00  1.250,00']],
    [100, [40, 'Total  1.301,00']],
  );
  expect(readSupplierBill(cells, false)).toMatchObject({
    ...{ number: '2026/118', total: 1301, supplier: 'Ágora Núñez', taxIds: ['B58378432', 'B12345674'] },
    lines: [
      { names: expect.arrayContaining(['Cera mate 100 ml']), quantity: 12, price: 4.25, total: 51 },
      { quantity: 1, price: 1250, total: 1250 },
    ],
  });
});

type Texts = [x: number, text: string][];
const TITLES: Texts = [
  [40, 'Cant.'],
  [100, 'Descripcion'],
  [300, 'Precio'],
  [360, 'ITBIS'],
  [420, 'Importe'],
];
const GOODS: Texts = [
  [40, '24'],
  [100, 'Presidente 12 oz'],
  [300, '98.00'],
  [360, '423.36'],
  [420, '2,352.00'],
];
const asOne = (texts: Texts): Texts => [[40, texts.map(([, text]) => text).join('  ')]];

test.each([
  ['in columns', TITLES, GOODS],
  ['as one text', asOne(TITLES), asOne(GOODS)],
])('a Dominican bill %s has a tax in each line, and its numbers end some day', (_, titles, goods) => {
  const cells = paper(
    [20, [40, 'NCF: B0100004521']],
    [40, [40, 'Valido hasta 31/12/2027']],
    [60, [40, 'Fecha: 02/01/2027   Vence: 17/01/2027']],
    [80, ...titles],
    [100, ...goods],
  );
  expect(readSupplierBill(cells, false)).toMatchObject({
    ...{ ncf: 'B0100004521', date: '2027-01-02', dueDate: '2027-01-17' },
    lines: [{ names: ['Presidente 12 oz'], quantity: 24, price: 98, total: 2352 }],
  });
});

test('a program that sets no columns is read, too', () => {
  const cells = paper(
    [20, [40, 'Code  Description  Quantity']],
    [40, [40, '2000000000107  Water, sparkling  24']],
    [60, [40, 'X-1  Straws  500']],
  );
  expect(readSupplierLines(cells)).toMatchObject([
    { barcode: '2000000000107', quantity: 24 },
    { codes: ['X-1'], quantity: 500, isListed: true },
  ]);
});

test.each([
  ['Codigo  Descripcion  Cantidad  Precio', 'C-2  Cerveza Presidente 650 ml  48  165.00'],
  ['Cantidad  Descripcion  Precio  Importe', '48  Cerveza Presidente 650 ml  165.00  7,920.00'],
])('below "%s", how much a bottle holds is not how many came', (titles, line) => {
  expect(readSupplierLines(paper([20, [40, titles]], [40, [40, line]]))).toMatchObject([
    { names: expect.arrayContaining(['Cerveza Presidente 650 ml']), quantity: 48, price: 165 },
  ]);
});

test('how many came is told from what they cost by its unit, and nobody who has signed is part of a name', () => {
  const cells = paper(
    [20, [40, 'Codigo  Descripcion  Cant.  Precio  Importe']],
    [40, [40, '002  Flan de coco  12 und  60.00  720.00']],
    [52, [40, '003  Huevos  3 docenas  150.00  450.00']],
    [64, [40, 'Recibido por: Yesenia']],
  );
  expect(readSupplierLines(cells)).toMatchObject([
    { names: expect.arrayContaining(['Flan de coco']), quantity: 12, unit: 'und', price: 60 },
    { names: ['Huevos', '003 Huevos'], quantity: 3, unit: 'docenas', price: 150 },
  ]);
});

test.each([
  ['6291041500213', true],
  ['6291041500214', false],
  ['96385074', true],
  ['00000000', false],
  ['123', false],
])('%s is a barcode: %p', (text, expected) => {
  expect(isBarcode(text)).toBe(expected);
});
