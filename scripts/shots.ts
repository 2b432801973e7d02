/*
 * Takes pictures of one screen in the sizes and looks named on the command line. One House serves
 * the whole run, while each pairing of size and look gets a device of its own, which is closed
 * before the next opens. For each picture it prints what the device returns.
 */
import { parseArgs } from 'node:util';
import { SIZES, type Size } from '../tests/flows/Device';
import { House } from '../tests/flows/House';

const HELP = `npm run shots -- SCREEN [--params JSON] [--phone|--tablet|--small] [--light|--dark] [--role ROLE]

SCREEN   the screen's route name; left out, the first screen after the sign-in
--role   administrator (unless told otherwise), manager, professional, or nobody for a signed-out device`;

const LOOKS = ['light', 'dark'] as const;
/** Those that were named, or all of them. */
const chosen = <T extends string>(all: readonly T[], named: Record<string, unknown>) => {
  // The values hold the flags of both lists, and each call finds its own: --phone alone gives the
  // phone in light and dark, --phone --dark a single picture.
  const some = all.filter(one => named[one]);
  return some.length ? some : all;
};

async function main() {
  const flag = { type: 'boolean' } as const;
  const { values, positionals } = parseArgs({
    allowPositionals: true,
    options: {
      ...{ phone: flag, tablet: flag, small: flag, light: flag, dark: flag, help: flag },
      role: { type: 'string', default: 'administrator' },
      params: { type: 'string', default: '{}' },
    },
  });
  if (values.help) return console.log(HELP);
  const [screen] = positionals;
  const house = await House.build();
  const as = values.role === 'nobody' ? undefined : values.role;
  try {
    for (const on of chosen(Object.keys(SIZES) as Size[], values))
      for (const look of chosen(LOOKS, values)) {
        const device = await house.open({ as, on, look });
        if (screen) await device.show(screen, JSON.parse(values.params));
        await device.page.waitForLoadState('networkidle');
        console.log(await device.picture([screen ?? values.role, on, look].join('-')));
        await device.close();
      }
  } finally {
    // Runs after a failed picture too, before the catch below ends the process.
    await house.close();
  }
}

main().catch(({ message }: Error) => {
  console.error(message.split('\n')[0]);
  process.exit(1);
});
