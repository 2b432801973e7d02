/*
 * Puts three bad answers and a good one through the logo download, with a cache held in memory and
 * a fetch that hands out its answers in order. Only a readable bitmap may be kept, and a kept one
 * must spare the next fetch.
 */
import { fileCache } from '@/platform/fileCache';
import { openCafe } from '../documents/testing';
import { bytes, join, toUtf8 } from './bytes';
import { PrinterCommand } from './commands';
import { buildReceiptImageHeader } from './receiptImage';

/** Nine dots wide and two high; only the first dot of the top row is black. */
function bitmap() {
  const head = new DataView(new ArrayBuffer(62));
  head.setUint16(0, 0x424d);
  head.setUint32(10, 62, true);
  head.setInt32(18, 9, true);
  head.setInt32(22, 2, true);
  head.setUint16(28, 1, true);
  // Rows are padded to four bytes and the bottom one comes first. A clear bit is black, so 127
  // blackens the first dot of the top row.
  return join([new Uint8Array(head.buffer), bytes(255, 255, 0, 0), bytes(127, 255, 0, 0)]);
}

test('the logo is fetched once, and nothing is kept that is no picture for printers', async () => {
  const { business } = await openCafe();
  Object.assign(business.businessDetail!, { receiptResourceId: 5, receiptResourceUrl: '/v1/resource/logo' });
  const kept = new Map<string, Uint8Array<ArrayBuffer>>();
  jest.spyOn(fileCache, 'read').mockImplementation(async name => kept.get(name) ?? null);
  jest.spyOn(fileCache, 'write').mockImplementation(async (name, file) => void kept.set(name, file));
  const answers = [
    [404, bitmap()],
    [200, toUtf8('<html>Sign in</html>')],
    [200, bitmap().slice(0, 66)],
    [200, bitmap()],
  ] as const;
  const fetch = jest.fn();
  for (const [status, { buffer }] of answers) fetch.mockResolvedValueOnce({ status, arrayBuffer: async () => buffer });
  Object.assign(globalThis, { fetch });

  const build = () => buildReceiptImageHeader(null, business.id, 32, false);
  // The slice only sets the number of rounds: 404, web page and cut bitmap each give no logo.
  for (const _ of answers.slice(1)) expect([await build(), kept.size]).toEqual([[], 0]);
  // Nine dots need two bytes a row, hence 2, 0 before the height 2, 0.
  const picture = bytes(29, 118, 48, 0, 2, 0, 2, 0, 128, 0, 0, 0);
  for (const _ of ['fetched', 'kept'])
    expect(await build()).toEqual([PrinterCommand.ALIGN.CENTER, picture, PrinterCommand.LINE_FEED]);
  expect(fetch).toHaveBeenCalledTimes(answers.length);
});
