/*
 * Checks the import rules on small made-up programs. Each row gives a name, the files with their
 * source text, and a part of the expected fault, or `null` where the imports are allowed. The
 * sources go through the real `readModule`, so the rows also depend on how it tells apart types,
 * lazy imports and imports needed while loading.
 */
import { findFaults } from './findFaults';
import { readModule } from './readModule';

/**
 * The key is the path, which decides storey, room and feature; an empty source is enough for a
 * file that only has to exist as a target.
 */
const check = (sources: Record<string, string>) =>
  findFaults(new Map(Object.entries(sources).map(([file, source]) => [file, readModule(source)])));

/**
 * Uses `Line` only inside a function, so loading this file does not need it. Whether the circle is
 * a fault then depends on what `Line.ts` does with `Order` while loading.
 */
const order = "import { Line } from './Line'; export class Order { lines = () => Line; }";

// Some rows differ from a neighbour in one detail, such as `import type` against a plain re-export
// upwards, and so fix where a rule stops applying.
test.each<[string, Record<string, string>, string | null]>([
  ['looks down', { 'app/api/a.ts': "import { b } from '@/models/b';", 'app/models/b.ts': '' }, null],
  ['looks up', { 'app/models/a.ts': "export * from '@/api/b';", 'app/api/b.ts': '' }, 'may not look up'],
  ['looks up for a type', { 'app/models/a.ts': "import type { B } from '@/api/b';", 'app/api/b.ts': '' }, null],
  [
    'fetches from above',
    { 'app/api/a.ts': "const b = () => import('@/ui/b');", 'app/ui/b.tsx': '' },
    'may not look up',
  ],
  [
    'enters a room past its door',
    {
      'app/features/sale/a.ts': "import '@/features/orders/Detail/b';",
      'app/features/orders/Detail/Detail.tsx': '',
      'app/features/orders/Detail/b.ts': '',
    },
    'private to Detail',
  ],
  [
    'takes something from a shelf',
    { 'app/features/sale/a.ts': "import '@/features/orders/rules/b';", 'app/features/orders/rules/b.ts': '' },
    null,
  ],
  [
    'circles harmlessly',
    { 'app/models/Order.ts': order, 'app/models/Line.ts': "import { Order } from './Order'; export class Line {}" },
    null,
  ],
  [
    'circles through a base class',
    {
      'app/models/Order.ts': order,
      'app/models/Line.ts': "import { Order } from './Order'; export class Line extends Order {}",
    },
    'needs app/models/Order.ts while loading',
  ],
  [
    'circles through a function called while loading',
    {
      'app/models/Order.ts': order,
      'app/models/Line.ts':
        "import { Order } from './Order'; const make = () => new Order(); export const Line = make();",
    },
    'needs app/models/Order.ts while loading',
  ],
  [
    'leads from a feature back to itself, though later',
    {
      'app/features/draft/a.ts': "export const save = () => import('@/features/sale/a');",
      'app/features/picker/a.ts': "import '@/features/draft/a';",
      'app/features/sale/a.ts': "import '@/features/picker/a'; import '@/features/draft/a';",
      'app/features/home/a.ts': "import '@/features/sale/a';",
    },
    'draft → sale → draft need each other',
  ],
  [
    'needs a higher feature for a type only',
    {
      'app/features/draft/a.ts': "import type { Sale } from '@/features/sale/a';",
      'app/features/sale/a.ts': "import '@/features/draft/a';",
    },
    null,
  ],
  [
    'leads from the cloud to a device',
    {
      'cloud/a.ts': "import { money } from '@/foundation/money';",
      'app/foundation/money.ts': "import { device } from '@/platform/device';",
      'app/platform/device/index.web.ts': '',
    },
    'cloud/a.ts must run without a device',
  ],
  [
    'leads to a file that only devices replace',
    {
      'app/models/a.ts': "import { secrets } from '@/foundation/secrets';",
      'app/foundation/secrets.ts': '',
      'app/foundation/secrets.native.ts': "import Constants from 'expo-constants';",
    },
    null,
  ],
])('%s', (_, sources, fault) => {
  const found = check(sources);
  // Expects exactly one fault, so a row also fails when a second rule objects to the same files.
  if (fault) expect(found).toEqual([expect.stringContaining(fault)]);
  else expect(found).toEqual([]);
});
