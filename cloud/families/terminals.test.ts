/*
 * Follows a bought card reader from being added, through the refusals on the way, to its removal,
 * and checks that a terminal from the processor can only be renamed. The steps depend on each
 * other: the reader added first supplies the serial number that is taken later, the batch that
 * blocks removal, and the name that outlives it.
 */
import { openTestRest } from '../rest/testing';

test('managers add, name and remove the readers they have bought, and nothing that the processor has set up', async () => {
  const { ask, send, member, records, owner } = await openTestRest();
  const [elena, aisha] = [member('Elena'), member('Aisha')];
  const at = `v1/${owner}/terminals`;
  const [merchant] = records.list('merchants', owner);
  const reader = { name: 'Terrace', type: 'magtek-dynaprox', serialNumber: ' C9 ', merchantId: merchant.id };
  expect(await send(aisha, 'POST', at, reader)).toMatchObject({ status: 403 });
  const added = await ask(elena, 'POST', at, { ...reader, tid: '99', reference: 'mine' });
  expect(added).toMatchObject({ name: 'Terrace', serialNumber: 'C9', batchMode: 'emulated' });
  // Neither is among the fields that a request may write, so both are dropped without an error.
  expect([added.tid, added.reference]).toEqual([undefined, undefined]);

  const other = records.insert('merchants', 'businesses/1', {}).id;
  for (const [change, status] of [
    [{ serialNumber: 'C9' }, 409],
    [{ serialNumber: '' }, 400],
    [{ serialNumber: 'D1', type: 'sunmi-p3-mix' }, 400],
    [{ serialNumber: 'D1', merchantId: other }, 404],
    [{ serialNumber: 'D1', merchantId: null }, 409],
  ] as const)
    expect([change, (await send(elena, 'POST', at, { ...reader, ...change })).status]).toEqual([change, status]);

  const [counter] = records.list('terminals', owner, { name: 'Counter' });
  await ask(elena, 'PUT', `${at}/${counter.id}`, {
    ...counter,
    name: 'Bar',
    serialNumber: 'X',
    type: 'azul-standalone',
  });
  // All but the name comes from the stored record, so the serial number and type sent along have
  // no effect.
  expect(records.get('terminals', counter.id)).toEqual({ ...counter, name: 'Bar' });
  expect(await send(elena, 'DELETE', `${at}/${counter.id}`)).toMatchObject({ status: 409 });

  const batch = records.insert('batches', owner, { terminalId: added.id, status: 'open' });
  expect(await send(elena, 'DELETE', `${at}/${added.id}`)).toMatchObject({ status: 409 });
  records.update(batch, { status: 'closed' });
  const [online] = records.list('payment-collectors', owner, { mode: 'online' });
  records.update(online, { terminalId: added.id });
  await ask(elena, 'DELETE', `${at}/${added.id}`);
  // Removal also frees the payment collector that pointed to the reader.
  expect(records.get('payment-collectors', online.id)!.terminalId).toBeNull();
  const { batches } = await ask(elena, 'GET', `v1/${owner}/batches?terminalId=${added.id}`);
  // The reader is gone by now, so this name comes from the record kept among the former terminals.
  expect(batches).toMatchObject([{ processorTerminal: { name: 'Terrace' } }]);
});
