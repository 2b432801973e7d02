import { resolve } from 'node:path';
import { isDiskFull } from './http';
import { startCloud } from './startCloud';

const { PORT = '4100', HOST = '127.0.0.1', DATA_DIR = 'data', WEB_DIR = 'dist', TANDREL_DEMO_PASSWORD } = process.env;

async function main() {
  const cloud = await startCloud({
    host: HOST,
    port: Number(PORT),
    dataDirectory: resolve(DATA_DIR),
    webDirectory: resolve(WEB_DIR),
    demoPassword: TANDREL_DEMO_PASSWORD,
    hasPast: true,
  });
  const name = HOST === '127.0.0.1' ? 'localhost' : HOST;
  console.log(`\nTandrel runs at http://${name}:${cloud.port}`);
  let lastShop = '';
  for (const { shop, email, role, pin } of cloud.signIns) {
    if (shop !== lastShop) console.log(`\nSign in to ${shop} as`);
    console.log(`  ${email.padEnd(28)}${role.padEnd(15)}${pin && `PIN ${pin}`}`);
    lastShop = shop;
  }
  const kept = TANDREL_DEMO_PASSWORD
    ? 'the one in TANDREL_DEMO_PASSWORD'
    : 'that of the first start; TANDREL_DEMO_PASSWORD sets another';
  const password = cloud.newPassword ? `${cloud.newPassword} (it is not shown again)` : kept;
  console.log(
    `\nThe password is ${password}.\nPINs work on a device once somebody has signed in there and made it a till: Settings, Devices, What this device is for.\n`,
  );
  if (cloud.isClockLate)
    console.log(
      'The clock of this machine is slow: something was sold later than it says. Set its date and time, or sales are put down at the wrong time.\n',
    );
  console.log(`Mail and messages to phones stand at http://localhost:${cloud.port}/messages\n`);
  const stop = () => cloud.close().then(() => process.exit(0));
  process.on('SIGINT', stop).on('SIGTERM', stop);
}

// Timers write, too. While the disk is full, tills go on without the cloud; they need it when there is room again.
process.on('uncaughtException', failure => {
  console.error('cloud:', failure);
  if (!isDiskFull(failure)) process.exit(1);
});

main().catch(({ code, message }: NodeJS.ErrnoException) => {
  console.error(
    code === 'EADDRINUSE' ? `Port ${PORT} is in use: stop what runs there or set PORT to another.` : message,
  );
  process.exit(1);
});
