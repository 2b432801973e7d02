import type { ToGo } from '../Shop';

/** An evening's orders that nobody eats here. */
export const deliveries: ToGo[] = [
  {
    customer: 'Ruth Feldman',
    street: '64 Tradd Street',
    place: { latitude: 32.7739, longitude: -79.9327 },
    due: 25,
    by: 'Joel',
    items: { 'Roast Chicken': 1, 'Corn Soup': 2 },
    status: 'out-for-delivery',
    notes: 'The gate is open, please knock',
  },
  {
    customer: 'Samir Haddad',
    street: '180 Ashley Avenue',
    place: { latitude: 32.7852, longitude: -79.9472 },
    due: 50,
    by: 'Priya',
    items: { 'Mushroom Pasta': 2, 'Garden Salad': 1, 'Peach Pie': 2 },
  },
  {
    customer: 'Nina Castell',
    street: '9 Anson Street',
    place: { latitude: 32.7822, longitude: -79.9292 },
    due: 70,
    by: 'Joel',
    items: { 'Shrimp and Grits': 3, 'Iced Tea': 3 },
    notes: 'Third floor, no lift',
  },
  {
    customer: 'Carl Beaumont',
    due: 15,
    by: 'Omar',
    status: 'ready',
    items: { 'Half a Dozen Oysters': 2, 'Bread and Butter': 1 },
  },
  { customer: 'Alma Rivers', due: 40, by: 'Omar', items: { 'Shrimp Cocktail': 2, 'Strawberry Cake': 4 } },
];
