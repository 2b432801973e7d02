/*
 * Opens the app, crashes it, and expects its name on screen again.
 */
import { flow } from './harness';

flow('Tandrel opens, and opens again after it has crashed', async ({ open }) => {
  const phone = await open();
  await phone.sees('Tandrel');
  await phone.crash();
  await phone.sees('Tandrel');
});
