/*
 * Offers the payment module's callbacks on top of the simulated terminal in the local cloud. Each
 * operation goes through `perform`, which sends the request with a script and hands the reply to
 * `done`. Payments use up the chosen answer, while looking up transactions and cancelling leave it
 * for the next payment.
 */
import { device } from '@/platform/device';
import type { Done, PaymentModule } from '../contract';
import { cloudTerminal } from './cloudTerminal';
import { readScript, takeScript } from './keptScript';
import { HONEST } from './script';

const SLOW_START_MS = 20_000;

/**
 * The default is evaluated at each call without a script, and taking it resets the stored answer.
 */
function perform(operation: string, text: string, done: Done<any>, script = takeScript()) {
  // An `answer` of null still reaches `done`; without the field, `done` is never called.
  cloudTerminal.perform(operation, JSON.parse(text), script).then(
    reply => 'answer' in reply && done(reply.answer),
    // A terminal that is not there says nothing.
    () => {},
  );
  // Thrown after the request has been sent, so the terminal may carry out what the caller sees
  // fail.
  if (script.answer === 'throws') throw new Error('The connection to the terminal was lost');
}

/** The module as the application's Android builds have it, with the simulated terminal behind it. */
export function simulatedModule(): PaymentModule | null {
  const { platform, brand, serialNumber } = device.profile();
  if (platform !== 'android' || !serialNumber) return null;
  return {
    initializeService: (_kind, _options, done) => {
      const { service } = readScript();
      if (service !== 'never') setTimeout(() => done({ resultCode: '00' }), service === 'late' ? SLOW_START_MS : 0);
    },
    sale: (request, done) => perform('sale', request, done),
    voidTransaction: (request, done) => perform('voidTransaction', request, done),
    refund: (request, done) => perform('refund', request, done),
    independentRefund: (request, done) => perform('independentRefund', request, done),
    tipAdjustment: (request, done) => perform('tipAdjustment', request, done),
    closeBatch: done => perform('closeBatch', '{}', done),
    transactions: (query, done) => perform('transactions', query, done, { ...readScript(), answer: HONEST.answer }),
    ...(brand === 'SUNMI' && {
      cancelTransaction: (done: Done<unknown>) =>
        perform('cancelTransaction', '{}', done, { ...readScript(), answer: HONEST.answer }),
    }),
  };
}
