import type { Choice, Section } from '../Shop';

const milk = ['dairy'];
const baked = ['gluten', 'eggs', 'dairy'];
const packed = { requiresPreparation: false };

/** What Harbor Café sells, as its owner would write it down. */
export const sections: Section[] = [
  {
    name: 'Coffee',
    color: '#8A5A3C',
    tag: 'Bar',
    tax: 'Meals tax',
    groups: ['Size', 'Milk', 'Extras'],
    items: [
      { name: 'Espresso', price: 3.25, description: 'A double shot of Harbor Blend', groups: ['Extras'] },
      { name: 'Americano', price: 3.75, description: 'Espresso and hot water', groups: ['Size', 'Extras'] },
      { name: 'Cappuccino', price: 4.75, description: 'Equal parts espresso, milk and foam', allergens: milk },
      { name: 'Latte', price: 5, description: 'Espresso with plenty of steamed milk', allergens: milk },
      { name: 'Flat White', price: 4.75, description: 'Two short shots under silky milk', allergens: milk },
      { name: 'Cortado', price: 4.25, description: 'Espresso cut with warm milk', groups: ['Milk'], allergens: milk },
      { name: 'Mocha', price: 5.5, description: 'Latte with dark chocolate', allergens: ['dairy', 'soy'] },
      { name: 'Maple Latte', price: 5.75, description: 'With syrup from Fryeburg', allergens: milk },
      { name: 'Filter Coffee', price: 3, description: 'Today’s roast, one refill', groups: ['Size'] },
      { name: 'Pour Over', price: 5.25, description: 'Brewed by the cup, four minutes', groups: [] },
    ],
  },
  {
    name: 'Tea & Chocolate',
    color: '#5E8C61',
    tag: 'Bar',
    tax: 'Meals tax',
    groups: ['Size', 'Milk'],
    items: [
      { name: 'English Breakfast', price: 3.5 },
      { name: 'Earl Grey', price: 3.5 },
      { name: 'Jasmine Green Tea', price: 3.75, groups: ['Size'] },
      { name: 'Chai Latte', price: 5.25, description: 'Spiced black tea with steamed milk', allergens: milk },
      { name: 'Matcha Latte', price: 5.75, allergens: milk },
      {
        name: 'Hot Chocolate',
        price: 4.75,
        groups: ['Size', 'Milk', 'Extras'],
        allergens: ['dairy', 'soy'],
      },
    ],
  },
  {
    name: 'Cold Drinks',
    color: '#3E8EAF',
    tag: 'Bar',
    tax: 'Meals tax',
    items: [
      { name: 'Cold Brew', price: 4.75, description: 'Steeped for eighteen hours', groups: ['Size', 'Extras'] },
      { name: 'Iced Latte', price: 5.5, groups: ['Size', 'Milk', 'Extras'], allergens: milk },
      { name: 'Lemonade', price: 4.25, description: 'Pressed this morning', groups: ['Size'] },
      { name: 'Wild Blueberry Soda', price: 4.5, description: 'Maine blueberries and sparkling water' },
      { name: 'Orange Juice', price: 4.95, groups: ['Size'] },
      { name: 'Sparkling Water', price: 2.75, more: { ...packed, barcode: '2000000000107' } },
    ],
  },
  {
    name: 'Bakery',
    color: '#D08C3F',
    tag: 'Kitchen',
    tax: 'Meals tax',
    items: [
      { name: 'Butter Croissant', price: 4.25, allergens: baked },
      { name: 'Almond Croissant', price: 5.25, allergens: [...baked, 'tree_nuts'] },
      { name: 'Pain au Chocolat', price: 4.75, allergens: [...baked, 'soy'] },
      { name: 'Blueberry Muffin', price: 4.25, allergens: baked },
      { name: 'Cinnamon Roll', price: 4.95, description: 'Weekends from eight', allergens: baked },
      { name: 'Banana Bread', price: 3.95, allergens: [...baked, 'tree_nuts'] },
      { name: 'Oat Cookie', price: 3.25, description: 'Vegan', allergens: ['gluten'] },
      { name: 'Lemon Tart', price: 5.75, allergens: baked },
      { name: 'Sourdough Loaf', price: 8.5, description: 'Whole, or sliced for you', allergens: ['gluten'] },
    ],
  },
  {
    name: 'Breakfast & Lunch',
    color: '#C0504D',
    tag: 'Kitchen',
    tax: 'Meals tax',
    groups: ['Add to the plate'],
    items: [
      {
        name: 'Harbor Egg Sandwich',
        price: 8.5,
        description: 'Fried egg, cheddar and greens',
        groups: ['Bread', 'Add to the plate'],
        allergens: baked,
      },
      {
        name: 'Avocado Toast',
        price: 10.5,
        description: 'Radish, lemon and chilli',
        groups: ['Bread', 'Add to the plate'],
        allergens: ['gluten'],
      },
      { name: 'Granola Bowl', price: 8.95, description: 'Yoghurt, fruit and honey', allergens: ['dairy', 'tree_nuts'] },
      { name: 'Buttermilk Pancakes', price: 11.5, description: 'Three, with maple syrup', allergens: baked },
      {
        name: 'Salmon Bagel',
        price: 13.5,
        description: 'Smoked salmon, cream cheese and capers',
        allergens: ['gluten', 'dairy', 'fish', 'sesame'],
      },
      {
        name: 'Lobster Roll',
        price: 24,
        description: 'Warm butter, toasted bun',
        allergens: ['gluten', 'dairy', 'crustaceans'],
      },
      {
        name: 'Grilled Cheese',
        price: 9.5,
        description: 'Cheddar and onion jam',
        groups: ['Bread', 'Add to the plate'],
        allergens: ['gluten', 'dairy'],
      },
      { name: 'Tomato Soup', price: 7.95, description: 'With a slice of sourdough', allergens: ['gluten', 'celery'] },
    ],
  },
  {
    name: 'Beans & Gifts',
    color: '#6C5B7B',
    tax: 'Sales tax',
    items: [
      {
        name: 'Harbor Blend, 12 oz',
        price: 17,
        description: 'Chocolate, toasted nuts',
        groups: ['Grind'],
        more: { ...packed, sku: 'BEAN-HB12', barcode: '2000000000206', cost: 8.2 },
      },
      {
        name: 'Ethiopia Guji, 12 oz',
        price: 19.5,
        description: 'Peach, jasmine',
        groups: ['Grind'],
        more: { ...packed, sku: 'BEAN-EG12', barcode: '2000000000213', cost: 10.4 },
      },
      {
        name: 'Enamel Mug',
        price: 16,
        more: { ...packed, sku: 'MUG-01', barcode: '2000000000220', cost: 6.5, supportUnreferencedRefund: true },
      },
      {
        name: 'Special Order',
        price: 60,
        description: 'Platters and cakes: the price is agreed with the guest',
        more: { customPricing: true },
      },
      { name: 'Gift Card $25', price: 25, more: { ...packed, type: 'gift-card', amount: 25, allowedTaxes: false } },
      { name: 'Gift Card $50', price: 50, more: { ...packed, type: 'gift-card', amount: 50, allowedTaxes: false } },
    ],
  },
  {
    name: 'Classes & Tables',
    color: '#2F6F73',
    items: [
      {
        name: 'Latte Art Class',
        price: 65,
        minutes: 90,
        by: ['Aisha', 'Tom'],
        description: 'Milk, pouring and three patterns to take home',
        more: { lastMinuteBuffer: 120 },
      },
      {
        name: 'Coffee Tasting',
        price: 35,
        minutes: 60,
        by: ['Aisha', 'Marcus'],
        description: 'Five origins side by side',
      },
      { name: 'Home Brewing Lesson', price: 45, minutes: 45, by: ['Tom'], description: 'Bring your own grinder' },
      {
        name: 'Private Table',
        price: 40,
        minutes: 120,
        by: ['Marcus', 'Elena'],
        description: 'The window table for up to eight guests',
      },
      {
        name: 'Coffee Cart',
        price: 350,
        minutes: 180,
        by: ['Tom'],
        description: 'Our bar at your event, for up to fifty cups',
        more: { allowedServiceTypeLocal: false, allowedServiceTypeOnSite: true, lastMinuteBuffer: 1440 },
      },
    ],
  },
];

export const choices: Choice[] = [
  { name: 'Size', required: 1, max: 1, popUp: true, options: { Small: 0, Medium: 0.75, Large: 1.25 } },
  {
    name: 'Milk',
    required: 0,
    max: 1,
    options: { 'Whole Milk': 0, 'Skimmed Milk': 0, 'Oat Milk': 0.8, 'Almond Milk': 0.8, 'Soy Milk': 0.6 },
  },
  {
    name: 'Extras',
    required: 0,
    max: 4,
    options: { 'Extra Shot': 1, Vanilla: 0.7, Caramel: 0.7, 'Whipped Cream': 0.9, Decaf: 0 },
  },
  { name: 'Bread', required: 1, max: 1, popUp: true, options: { Sourdough: 0, Rye: 0, 'Gluten-free': 1.5 } },
  {
    name: 'Add to the plate',
    required: 0,
    max: 3,
    options: { Egg: 2, Bacon: 3, Avocado: 2.5, 'Side Salad': 3.5 },
  },
  { name: 'Grind', required: 1, max: 1, popUp: true, options: { 'Whole Beans': 0, Filter: 0, Espresso: 0 } },
];
