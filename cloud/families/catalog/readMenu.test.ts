/*
 * Feeds short texts to readMenu and checks the categories, names, prices and minutes that come
 * out. The first tests take free text, where figures at the end of a line, blank lines and the
 * look of a title decide. The later ones take tables, read by their column titles or else row by
 * row. Where only the grouping matters, namesOf shortens each section to its title and the names
 * under it.
 */
import { readMenu } from './readMenu';

// A price has to end the line, but for currency, "per person" or minutes: in "Agua 1,5 l: 2" the
// 1,5 stays in the name. "Pinchazo 12 20 min" is first turned round, so that 12 stands last.
test.each([
  ['Espresso 2.50', 'Espresso', 2.5, null],
  ['• Cortado ..... 1,70 €', 'Cortado', 1.7, null],
  ['Paella (2 personas) – €1.234,50', 'Paella (2 personas)', 1234.5, null],
  ['7 Up $2', '7 Up', 2, null],
  ['Haircut, 45 min 1,200.00', 'Haircut', 1200, 45],
  ['Pinchazo 12 20 min', 'Pinchazo', 12, 20],
  ['Ajuste de frenos 15,50 € (30 min.)', 'Ajuste de frenos', 15.5, 30],
  ['Agua 1,5 l: 2', 'Agua 1,5 l', 2, null],
  ['Paella 16,50 €/pers.', 'Paella', 16.5, null],
  ['Arroz (mín. 2 pers.) 26,00 p.p.', 'Arroz (mín. 2 pers.)', 26, null],
  ['Brunch $18 per person', 'Brunch', 18, null],
  ['Refresco 2 L 95 pesos', 'Refresco 2 L', 95, null],
])('%s', (line, name, price, minutes) => {
  expect(readMenu(line)).toEqual([{ name: null, items: [{ name, price, minutes }] }]);
});

const namesOf = (text: string) => readMenu(text).map(({ name, items }) => [name, ...items.map(one => one.name)]);

test('lines without a price begin a category, and what has no items is left out', () => {
  // No priced line has a blank one after it, so "Tea" is a title, not a dish.
  const menu = 'Welcome!\n\nCoffee:\r\nLatte 3.80\nMocha 4\nTea\n- Chai 4.10\nPrices include 8 % tax';
  expect(namesOf(menu)).toEqual([
    ['Coffee', 'Latte', 'Mocha'],
    ['Tea', 'Chai'],
  ]);
  expect(readMenu('Just a few words')).toEqual([]);
});

test('a sentence about prices above the dishes names no columns', () => {
  // The first two lines share a comma and the head matches both a price and a name column, so a
  // table is tried first. Its price cells hold no figures, and the text is read as a menu.
  const first = 'Prices in euros, service included';
  const menu = `${first}\nTomato soup, bread 4.50\nRoast beef, potatoes 14`;
  expect(namesOf(menu)).toEqual([[first, 'Tomato soup, bread', 'Roast beef, potatoes']]);
});

test('what is sold by its length keeps it in its name', () => {
  expect(namesOf('Masaje 30 min 35\nMasaje 60 min 60\nManicura 30 min 20')).toEqual([
    [null, 'Masaje 30 min', 'Masaje 60 min', 'Manicura'],
  ]);
});

test('where blank lines part the categories, a dish without a price is one, too', () => {
  // The blank line after "Salad 5.50" turns lines without a price into items, unless nothing or a
  // blank line stands above them, as with "Starters" and "Fish".
  const menu = 'Starters\nSoup of the day\nSalad 5.50\n\nFish\nCod 14\nLobster\nSole 21\n\nOpen from 9 to 5 every day!';
  expect(namesOf(menu)).toEqual([
    ['Starters', 'Soup of the day', 'Salad'],
    ['Fish', 'Cod', 'Lobster', 'Sole'],
  ]);
  expect(readMenu(menu)[0].items[0].price).toBeNull();
});

test('what is written as a title begins a category, also where only some of them stand behind a blank line', () => {
  expect(namesOf('STARTERS\nSoup 5\n\nFish:\nCod 14\nMeat:\nSteak 20\nDRINKS\nWine 4\nTea')).toEqual([
    ['STARTERS', 'Soup'],
    ['Fish', 'Cod'],
    ['Meat', 'Steak'],
    ['DRINKS', 'Wine', 'Tea'],
  ]);
});

test('numbers that only count are no prices', () => {
  // "Course" comes with two different numbers, so they count; "Soup" comes with one, so 5 is its
  // price.
  expect(namesOf('Course 1\nSoup 5\nCourse 2\nSteak 20\nPie 6')).toEqual([
    ['Course 1', 'Soup'],
    ['Course 2', 'Steak', 'Pie'],
  ]);
  expect(namesOf('Category 1\nEspresso 2\nLatte 3')).toEqual([['Category 1', 'Espresso', 'Latte']]);
  expect(namesOf('Coffee\nEspresso 2\nLatte 3')).toEqual([['Coffee', 'Espresso', 'Latte']]);
});

test('of a spreadsheet, neither barcode nor stock is taken for the price', () => {
  const table = 'Code\tName\tPrice\tBarcode\tStock\n71\tMug\t17,95\t8412345678905\t12\n72\tRing\t35\t8412345678912\t4';
  expect(readMenu(table)).toEqual([
    {
      name: null,
      items: [
        { name: 'Mug', price: 17.95, minutes: null, sku: '71', barcode: '8412345678905' },
        { name: 'Ring', price: 35, minutes: null, sku: '72', barcode: '8412345678912' },
      ],
    },
  ]);
  // The lines share no mark, so no columns are read; the barcode is cut out before a price is
  // sought.
  expect(namesOf('Mugs\t\t\nMug; 12,50; 8412345678905')).toEqual([['Mugs', 'Mug']]);
});

test.each([
  [
    'the catalog as it was exported',
    'Categoría\tArtículo\tSKU\tCódigo de barras\tPrecio\tCoste\nCafé\tCortado\tC1\t\t1,70\t0,4\nBollería\tCruasán\t\t84123456\t2\t\nCafé\tLatte\t\t\t2,50\t',
    [
      {
        name: 'Café',
        items: [
          { name: 'Cortado', price: 1.7, sku: 'C1' },
          { name: 'Latte', price: 2.5 },
        ],
      },
      { name: 'Bollería', items: [{ name: 'Cruasán', price: 2, barcode: '84123456' }] },
    ],
  ],
  [
    'a file of another program',
    'Item number,Item name,Cost price,Unit price\n7,"Latte, ""large""",1.20,"1,004.75"\n8,Tea,,',
    [
      {
        name: null,
        items: [
          { name: 'Latte, "large"', price: 1004.75, sku: '7' },
          { name: 'Tea', price: null, sku: '8' },
        ],
      },
    ],
  ],
])('a table is read by the titles of its columns: %s', (_, table, expected) => {
  // Looser than toEqual, since the expected items leave out their minutes, which are null.
  expect(readMenu(table)).toMatchObject(expected);
});
