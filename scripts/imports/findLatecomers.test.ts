/*
 * Puts one import line at a time into App.tsx of a four-file program, reads the files with
 * readModule and compares what the walk from app/index.ts reports.
 */
import { findLatecomers } from './findLatecomers';
import { readModule } from './readModule';

const check = (imports: string) =>
  findLatecomers(
    new Map(
      Object.entries({
        'app/index.ts': "import './shell/root/App';",
        'app/shell/root/App.tsx': imports,
        'app/models/orders/Order.ts': "import '@/models/orders/OrderLine';",
        'app/models/orders/OrderLine.ts': '',
      }).map(([file, source]) => [file, readModule(source)]),
    ),
  );

test.each([
  ['a record', "import { Order } from '@/models/orders/Order';", 'app/index.ts → app/shell/root/App.tsx → app/models'],
  ['a package', "import map from 'maplibre-gl';", 'App.tsx → maplibre-gl: '],
  ['a type', "import type { Order } from '@/models/orders/Order';", null],
  ['a file for later', "const order = () => import('@/models/orders/Order');", null],
])('%s in the start', (_, line, fault) => {
  // Order.ts imports OrderLine, yet a single fault is expected, since the walk goes no further
  // than a file outside the start.
  expect(check(line)).toEqual(fault ? [expect.stringContaining(fault)] : []);
});
