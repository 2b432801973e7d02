import { strFromU8, unzipSync } from 'fflate';

/** For tests: the filled cells as a spreadsheet reads them, with numbers for amounts and dates. */
export function readTable(file: Uint8Array): (string | number | null)[][] {
  const parts = unzipSync(file);
  const textOf = (name: string) => strFromU8(parts[name] ?? new Uint8Array());
  const plain = (text: string) => text.replace(/<[^>]*>/g, '').replace(/&#?\w+;/g, '?');
  const shared = [...textOf('xl/sharedStrings.xml').matchAll(/<si>(.*?)<\/si>/gs)].map(([, text]) => plain(text));
  return [...textOf('xl/worksheets/sheet1.xml').matchAll(/<row.*?<\/row>/gs)].map(([row]) =>
    [...row.matchAll(/<c ([^>]*?)(?:\/>|>(.*?)<\/c>)/gs)].map(([, about, value]) => {
      if (!value) return null;
      if (value.includes('<f')) throw new Error('A formula');
      if (about.includes('t="s"')) return shared[Number(plain(value))];
      return about.includes('t="') ? plain(value) : Number(plain(value));
    }),
  );
}
