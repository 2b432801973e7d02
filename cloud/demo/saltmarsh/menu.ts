/*
 * Holds the restaurant's menu as plain data: sections with their items, the choices a guest makes
 * for a dish, and an emoji for each item. Names tie the parts together: an item's `groups` point
 * to entries of `choices`, and `pictures` lists items by name. The tags and the tax of a section
 * are names too, which the shop's own file defines. The seated parties and the deliveries order by
 * these same item names, so a dish has to be renamed in all of these places at once.
 */
import type { Choice, Section } from '../Shop';

/**
 * For what is handed over as it is. Only the mineral water carries it, through `more`, while the
 * other drinks leave preparation unmentioned.
 */
const packed = { requiresPreparation: false };

/** What the kitchen and the bar of the restaurant make. */
export const sections: Section[] = [
  {
    name: 'Starters',
    color: '#C97B63',
    tag: 'Kitchen',
    tax: 'Meals tax',
    items: [
      { name: 'Half a Dozen Oysters', price: 21, description: 'From the creek, with lemon', allergens: ['molluscs'] },
      { name: 'Shrimp Cocktail', price: 16, allergens: ['crustaceans', 'eggs'] },
      { name: 'Corn Soup', price: 11, description: 'With chive oil', allergens: ['dairy'] },
      { name: 'Garden Salad', price: 12.5, description: 'Leaves, radish and seeds' },
      { name: 'Bread and Butter', price: 5, allergens: ['gluten', 'dairy'] },
    ],
  },
  {
    name: 'Mains',
    color: '#6B8E4E',
    tag: 'Kitchen',
    tax: 'Meals tax',
    items: [
      { name: 'Sirloin Steak', price: 34, description: 'With fries', groups: ['Cooked', 'Side'] },
      { name: 'Roast Chicken', price: 26, description: 'Half a bird with its juices', groups: ['Side'] },
      { name: 'Shrimp and Grits', price: 28, allergens: ['crustaceans', 'dairy'] },
      { name: 'Catch of the Day', price: 31, description: 'Ask what came in', groups: ['Side'], allergens: ['fish'] },
      { name: 'Mushroom Pasta', price: 22, allergens: ['gluten', 'dairy'] },
      { name: 'Marsh Burger', price: 19.5, groups: ['Cooked', 'Side'], allergens: ['gluten', 'dairy', 'eggs'] },
    ],
  },
  {
    name: 'Desserts',
    color: '#B56576',
    tag: 'Kitchen',
    tax: 'Meals tax',
    items: [
      { name: 'Strawberry Cake', price: 9.5, allergens: ['gluten', 'eggs', 'dairy'] },
      { name: 'Peach Pie', price: 9, allergens: ['gluten', 'dairy'] },
      { name: 'Crème Caramel', price: 8.5, allergens: ['eggs', 'dairy'] },
      { name: 'Two Scoops', price: 7, description: 'Ask for today’s flavors', allergens: ['dairy'] },
    ],
  },
  {
    name: 'Drinks',
    color: '#3E8EAF',
    tag: 'Bar',
    tax: 'Meals tax',
    items: [
      { name: 'Iced Tea', price: 4 },
      { name: 'Fresh Lemonade', price: 4.5 },
      { name: 'Draft Lager', price: 7, allergens: ['gluten'] },
      { name: 'Gin and Tonic', price: 13 },
      { name: 'Marsh Spritz', price: 12 },
      { name: 'White Wine, Glass', price: 11 },
      { name: 'Red Wine, Bottle', price: 46 },
      { name: 'Coffee', price: 3.5 },
      { name: 'Mineral Water', price: 5, more: packed },
    ],
  },
];

/**
 * With `required` and `max` both 1, exactly one way of cooking is picked, while a side may be left
 * out or taken twice over. The number beside an option is what it adds to the price: a Marsh
 * Burger at 19.5 with Side Salad (2) and Mac and Cheese (3) comes to 24.5. The group names must
 * match those in the items' `groups`.
 */
export const choices: Choice[] = [
  { name: 'Cooked', required: 1, max: 1, popUp: true, options: { Rare: 0, Medium: 0, 'Well Done': 0 } },
  {
    name: 'Side',
    required: 0,
    max: 2,
    options: { Fries: 0, 'Collard Greens': 0, 'Side Salad': 2, 'Mac and Cheese': 3 },
  },
];

/**
 * The emoji is the key and the names that use it are the value, so two items with the same picture
 * belong in one list; a repeated key would replace the earlier entry. The shop spreads this object
 * between its own picture and those of the team, which is why the emojis must differ from theirs
 * as well.
 */
export const pictures = {
  '🦪': ['Half a Dozen Oysters'],
  '🍤': ['Shrimp Cocktail'],
  '🌽': ['Corn Soup'],
  '🥗': ['Garden Salad'],
  '🧈': ['Bread and Butter'],
  '🥩': ['Sirloin Steak'],
  '🍗': ['Roast Chicken'],
  '🦐': ['Shrimp and Grits'],
  '🐟': ['Catch of the Day'],
  '🍝': ['Mushroom Pasta'],
  '🍔': ['Marsh Burger'],
  '🍰': ['Strawberry Cake'],
  '🥧': ['Peach Pie'],
  '🍮': ['Crème Caramel'],
  '🍨': ['Two Scoops'],
  '🧋': ['Iced Tea'],
  '🍋': ['Fresh Lemonade'],
  '🍺': ['Draft Lager'],
  '🍸': ['Gin and Tonic'],
  '🍹': ['Marsh Spritz'],
  '🥂': ['White Wine, Glass'],
  '🍷': ['Red Wine, Bottle'],
  '☕': ['Coffee'],
  '💧': ['Mineral Water'],
};
