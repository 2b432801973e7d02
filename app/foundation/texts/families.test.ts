/*
 * Loads the text files in this folder and below, and collects each repeated key and each missing
 * language into one list, so that a single run names them all.
 */
import { readdirSync } from 'node:fs';
import type { Texts } from './Texts';

/**
 * Only the first export of a file is looked at, so a second family in the same file would go
 * unchecked.
 */
const families = (readdirSync(__dirname, { recursive: true }) as string[])
  .filter(file => file.endsWith('.ts') && !/^(Localization|Texts)|\.test\./.test(file))
  .map(file => [file, Object.values<Texts>(require(`./${file}`))[0]] as const);

it('gives each key to one family, and each text its four languages', () => {
  const owners = new Map<string, string>();
  const faults = families.flatMap(([file, family]) =>
    Object.entries(family).flatMap(([key, { es, en, zh, ca }]) => {
      // Read before the set below, or each key would seem to clash with its own file.
      const owner = owners.get(key);
      owners.set(key, file);
      // An empty text counts as a missing language.
      return [owner && `${key} stands in ${owner} and ${file}`, !(es && en && zh && ca) && `${key} lacks a language`];
    }),
  );
  // Without a known key, a scan that found no files would pass with an empty list.
  expect(owners.has('word_ok')).toBe(true);
  expect(faults.filter(Boolean)).toEqual([]);
});
