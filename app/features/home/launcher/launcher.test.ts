/*
 * Pins down which apps a search leaves in which sections, and what sizes and heights the grid
 * makes of a window's width.
 */
import { Localization } from '@/foundation/texts/Localization';
import { getGridMetrics, launcherHeight } from './launcherGrid';
import { launcherSections } from './launcherSections';

// The searches below are Spanish words, so the texts have to be Spanish before each test.
beforeEach(() => Localization.setLanguage('es'));

const found = (query: string, canAdd = true) =>
  launcherSections({ isAllowed: () => true, canAdd, query }).map(({ id, apps }) => [id, apps.map(app => app.id)]);

it('finds features by their names, and all of a section by its own', () => {
  expect(found('catalogo')).toEqual([['products', ['catalog']]]);
  expect(found(' Dinero ')[0][1]).toContain('invoices');
  expect(found('nueva venta', false)).toEqual([]);
  expect(found('devolucion')).toEqual([
    ['sales', ['orders']],
    ['money', ['order_refunds']],
  ]);
  expect(found('zebra')).toEqual([]);
});

it('is as high as the lines of tiles that its cards hold', () => {
  const phone = getGridMetrics({ width: 390 } as never, false);
  expect([phone.tile, phone.icon, phone.tileHeight]).toEqual([83, 56, 102]);
  const upright = getGridMetrics({ width: 800 } as never, true);
  expect([upright.tile, upright.icon, upright.tileHeight]).toEqual([184, 128, 182]);
  // Six tiles need two lines of four and three need one. One below the other that makes three
  // lines and twice 58 for title and edges; side by side only the higher section counts.
  const sections = [6, 3].map(count => ({ id: '', title: '', apps: Array(count).fill({}) }));
  expect(launcherHeight(sections, phone)).toBe(12 + 2 * 58 + 3 * 102);
  expect(launcherHeight(sections, { ...phone, lines: 2 })).toBe(12 + 58 + 2 * 102);
  expect(launcherHeight([], phone)).toBe(0);
});
