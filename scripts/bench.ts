import { readdirSync } from 'node:fs';

interface Figure {
  name: string;
  value: number;
  unit: string;
  limit?: number;
}

const write = (value: number) => value.toLocaleString('en-US', { maximumFractionDigits: value < 10 ? 1 : 0 });

function show({ name, value, unit, limit = Number.POSITIVE_INFINITY }: Figure) {
  const verdict = value > limit ? `✖ over its limit of ${write(limit)}` : '';
  console.log(`${name.padEnd(60)}${write(value).padStart(8)} ${unit.padEnd(4)}${verdict}`.trimEnd());
}

/**
 * Each file of `scripts/bench` measures one thing; they run one after the other, so that none disturbs another. Together they
 * take many minutes: words after `npm run bench --` choose the files whose name holds one of them.
 */
async function main() {
  const words = process.argv.slice(2);
  const files = readdirSync('scripts/bench').filter(file => !words.length || words.some(word => file.includes(word)));
  for (const file of files.sort()) {
    const { bench }: { bench: () => Promise<Figure[]> } = await import(`./bench/${file}`);
    for (const figure of await bench()) show(figure);
  }
}

main();
