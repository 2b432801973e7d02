import { sumOf } from './amounts';

test('hundreds of lines come to what they say, and what takes them off leaves nothing', () => {
  const lines = Array.from({ length: 900 }, (_, at) => [1150.1, 385.55, 0.07][at % 3]);
  expect(sumOf(lines, amount => amount)).toBe(460_716);
  expect(sumOf([...lines, -460_716], amount => amount)).toBe(0);
});
