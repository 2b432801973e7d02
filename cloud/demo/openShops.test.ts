import { openTools } from '../startCloud';
import { openStore } from '../store';
import { openShops } from './openShops';
import { shops } from './shops';

test('a first start that breaks off leaves no half shop behind', async () => {
  const tools = openTools(openStore(':memory:'));
  const businesses = () => tools.records.list('businesses', 'system');
  const unfinished = { ...shops[0], sections: [{ ...shops[0].sections[0], tag: 'Nobody' }] };
  await expect(openShops(tools, [unfinished], [], { password: 'a demo password' })).rejects.toThrow(
    'no Nobody among its tags',
  );
  expect(businesses()).toEqual([]);
  await openShops(tools, shops, [], { password: 'a demo password' });
  expect(businesses()).toHaveLength(shops.length);
});
