import { readMenu } from './readMenu';

test.each([
  ['Espresso 2.50', 'Espresso', 2.5, null],
  ['• Cortado ..... 1,70 €', 'Cortado', 1.7, null],
  ['Paella (2 personas) – €1.234,50', 'Paella (2 personas)', 1234.5, null],
  ['7 Up $2', '7 Up', 2, null],
  ['Haircut, 45 min 1,200.00', 'Haircut', 1200, 45],
  ['Agua 1,5 l: 2', 'Agua 1,5 l', 2, null],
])('%s', (line, name, price, minutes) => {
  expect(readMenu(line)).toEqual([{ name: null, items: [{ name, price, minutes }] }]);
});

test('lines without a price begin a category, and what has no items is left out', () => {
  const sections = readMenu('Welcome!\n\nCoffee:\r\nLatte 3.80\nMocha 4\n\nCoca-Cola 33 cl\nTea\n- Chai 4.10');
  expect(sections.map(({ name, items }) => [name, items.length])).toEqual([
    ['Coffee', 2],
    ['Tea', 1],
  ]);
  expect(readMenu('Just a few words')).toEqual([]);
});
