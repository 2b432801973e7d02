/*
 * Measures how fast a category of 5,000 items turns from JSON text into model objects and back.
 * The text is built once, before the clocks start, and parsed anew in every run, so no run works
 * on objects that an earlier one has touched. Each run gives one reading and one writing time, and
 * their medians are returned without limits.
 */
import { ItemCategory } from '@/models/catalog/ItemCategory';

/**
 * Also the modulus of the priorities: 7919 shares no factor with 5,000, so each priority from 0 to
 * 4,999 occurs once and out of order, with 2,919 for item 1 and 838 for item 2. A multiple of 7919
 * as the count would make them repeat.
 */
const ITEMS = 5000;
const RUNS = 5;
const createdAt = '2026-03-02T09:30:00.000Z';

/** As the server answers it: every key is there, most of them empty. */
const item = (id: number) => ({
  id,
  type: id % 3 ? 'product' : 'service',
  reference: null,
  name: `Item ${id}`,
  description: 'Made to order, ready in ten minutes',
  itemCategoryId: 1,
  couponId: null,
  sku: `SKU-${id}`,
  barcode: `84${id}`,
  price: 12.5,
  cost: '4.20',
  costCalculation: null,
  itemCostElements: [],
  amount: null,
  duration: 30,
  lastMinuteBuffer: null,
  currency: 'usd',
  status: 'active',
  businessId: 7,
  userId: null,
  priority: (id * 7919) % ITEMS,
  resourceId: null,
  resourceUrl: null,
  allowedServiceTypeLocal: true,
  allowedServiceTypeOnSite: false,
  allowedCustomization: true,
  allowedTaxes: true,
  allowedStock: false,
  stockRecipe: false,
  minStock: null,
  unitSize: null,
  baseEquivalent: null,
  measure: 'general',
  units: 'each',
  itemAssignations: [
    { id, itemId: id, userId: 3, price: 14, duration: 45, user: { id: 3, firstName: 'Ana', lastName: 'Pérez' } },
  ],
  coupon: null,
  createdAt,
  itemCategory: null,
  itemModifierAssignations: [
    {
      id,
      itemId: id,
      itemModifierGroupId: 5,
      createdAt,
      itemModifierGroup: {
        id: 5,
        name: 'Extras',
        maxQuantity: 3,
        createdAt,
        modifiers: [
          { id: 51, itemModifierGroupId: 5, name: 'Cheese', price: 1.5, priority: 1, itemBundles: [], createdAt },
          { id: 52, itemModifierGroupId: 5, name: 'Bacon', price: 2, priority: 2, itemBundles: [], createdAt },
        ],
      },
    },
  ],
  itemTaxes: [{ id, itemId: id, taxId: 2, createdAt, taxSetting: { id: 2, name: 'Tax', type: 'item', rate: 0.18 } }],
  isWash: false,
  allowedOnline: null,
  allowedKiosk: null,
  allowedPos: null,
  customPricing: false,
  requiresPreparation: true,
  allergens: ['dairy', 'gluten'],
  snapEligible: false,
  supportUnreferencedRefund: false,
  raffleConfig: null,
  raffleEntriesGenerated: null,
  itemTagAssignations: [{ id, itemId: id, tagId: 9, createdAt, tag: { id: 9, name: 'Kitchen', type: 'items' } }],
  itemBundles: [],
  inventoryLots: [],
  updatedAt: createdAt,
});

/**
 * Sorts the array in place; five runs give index 2.
 */
const median = (times: number[]) => times.sort((one, other) => one - other)[Math.floor(times.length / 2)];

export async function bench(): Promise<{ name: string; value: number; unit: string; limit?: number }[]> {
  // An item brings ten nested records, two of them modifiers, so one run reads about 55,000
  // records.
  const text = JSON.stringify({
    id: 1,
    name: 'All',
    items: Array.from({ length: ITEMS }, (_, index) => item(index + 1)),
  });
  const reads: number[] = [];
  const writes: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const start = performance.now();
    // JSON.parse belongs to the reading time, since the text is where the client starts.
    const category = new ItemCategory().deserialize(JSON.parse(text));
    const read = performance.now();
    const written = JSON.stringify(category);
    writes.push(performance.now() - read);
    reads.push(read - start);
    // Runs after both clocks are read, so it adds to neither. It compares the number of items, not
    // their fields.
    if (JSON.parse(written).items.length !== ITEMS) throw new Error('Items were lost on the way');
  }
  return [
    { name: `Read ${ITEMS} items with their nested records`, value: median(reads), unit: 'ms' },
    { name: `Write ${ITEMS} items with their nested records`, value: median(writes), unit: 'ms' },
  ];
}
