import { fileURLToPath } from 'node:url';
import { installPackages } from './packages.mjs';
import { buildWeb, holdBuild } from './web.mjs';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
try {
  await installPackages();
  process.env.WEB_DIR = await buildWeb();
  holdBuild(process.env.WEB_DIR);
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
// The cloud runs in this very process: nothing to hand signals to, nothing to leave behind.
await import('tsx');
await import('../cloud/main.ts');
