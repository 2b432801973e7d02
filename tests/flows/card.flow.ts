/*
 * Tries a card payment at the points where it can break: the application ends, the terminal
 * declines or falls silent, the cloud cannot be reached, the cashier cancels, the customer signs
 * or does not. Nearly all flows open a till on an emptied terminal, sell, tell the simulator how
 * to treat the next card, pay, and compare the books with expectPaid. The sale comes to 9.18, and
 * what matters is that terminal and cloud agree on it with no charge made twice. Scripts, holds
 * and routes have to be in place before the press that starts the payment.
 */
import assert from 'node:assert/strict';
import { setTimeout as sleep } from 'node:timers/promises';
import { askTerminal, hold, script, TILL, untilTerminal } from './cardTill';
import type { Device } from './Device';
import type { House } from './House';
import { flow } from './harness';
import { paymentsOf, sell } from './sell';

const PAY_BY_CARD = 'service-payment-action-card';
const card = (name: string) => `service-payment-action-set-tender-card-${name}`;

/** With a terminal that has taken nothing yet. */
async function openTill(house: House) {
  // The empty object matters: askTerminal sends a POST only when it is given a body. Without this,
  // charges of an earlier flow would still stand in the ledger.
  await askTerminal(house, 'clear', {});
  // TILL carries the serial number of the simulated terminal, the same one that askTerminal speaks
  // to.
  return house.open({ as: 'Elena', on: 'tablet', device: TILL });
}

/** The terminal has charged so much, and the cloud has the same payments; what was paid in cash besides comes last. */
async function expectPaid(house: House, orderId: number, charges: number[], cash: number[] = []) {
  const { ledger, overlaps } = await askTerminal(house, 'state');
  // Attempts that charged nothing have no amount and drop out, so a declined card does not count.
  const charged = ledger.map((entry: { approvedAmount: number }) => entry.approvedAmount).filter(Boolean);
  // Compared in one go, so that a failure shows terminal, cloud and overlaps together. With 4.59
  // by card and 4.59 in cash, the terminal must have [4.59] and the cloud [4.59, 4.59]. The
  // overlaps must be empty.
  assert.deepEqual([charged, await paymentsOf(house, orderId), overlaps], [charges, [...charges, ...cash], []]);
}

const SALE = '**/simulator/terminals/*/sale';
const REPORT = '**/pay-card?**';

/** Resolves when the application has come to the moment at which it is to end. */
const stops: Record<string, (till: Device) => Promise<unknown>> = {
  'before the terminal is asked': till => hold(till.context, SALE),
  'before the terminal has answered': till => hold(till.context, SALE, true),
  'before the answer is written down': async till => {
    // Swallows the message that would write down the terminal's answer and passes on all others,
    // so the page goes on but the worker never hears of the result. The \W+ spans quotes, colon
    // and backslashes, so the pair is found even in JSON that is nested as text.
    await till.page.evaluate(() => {
      const { postMessage } = Worker.prototype;
      Worker.prototype.postMessage = function (...sent: any[]) {
        if (/state\W+resolved/.test(JSON.stringify(sent[0]))) Object.assign(globalThis, { isStopped: true });
        else postMessage.apply(this, sent as any);
      };
    });
    return till.page.waitForFunction(() => 'isStopped' in globalThis);
  },
  'before the cloud hears of it': till => hold(till.context, REPORT),
  'before the cloud has answered': till => hold(till.context, REPORT, true),
};

for (const [moment, stop] of Object.entries(stops))
  flow(`An application that ends ${moment} charges the card once, and says so when it is back`, async house => {
    const till = await openTill(house);
    const orderId = await sell(till);
    // Started but not awaited, since it ends only once the payment has come to that moment. The
    // watch must be there before the press below.
    const stopped = stop(till);
    await till.press(PAY_BY_CARD);
    await stopped;
    await till.crash();
    const isMissing = moment === 'before the terminal is asked';
    // Only here has the request never reached the terminal. The till cannot tell that from a lost
    // answer, so it asks the cashier, who denies the charge and pays anew. At the other moments it
    // finds out by itself, without a press.
    if (isMissing) {
      await till.sees('Was the card charged?');
      await till.press(card('not-charged'));
      await till.press(card('leave'));
      await till.press(PAY_BY_CARD);
    }
    await till.sees('Payment received');
    await expectPaid(house, orderId, [9.18]);
  });

flow('A card that is presented while the application is away is found once the terminal has it', async house => {
  const till = await openTill(house);
  const orderId = await sell(till);
  await script(till, { answer: 'by-hand' });
  await till.press(PAY_BY_CARD);
  await untilTerminal(house, 'begun');
  // Listens before the crash, so that the first question after the return is not missed. That one
  // is answered while no card has been presented, so the till has to ask again to find the charge.
  const asked = till.context.waitForEvent('response', one => one.url().endsWith('/transactions'));
  await till.crash();
  await asked;
  await askTerminal(house, 'press', { key: 'card' });
  await till.sees('Payment received');
  await expectPaid(house, orderId, [9.18]);
});

flow('A declined card is followed by one that pays', async house => {
  const till = await openTill(house);
  const orderId = await sell(till);
  await script(till, { answer: 'declined' });
  await till.press(PAY_BY_CARD);
  await till.sees(/Declined by the issuer/);
  // The script held for one card only, so the second try is approved.
  await till.press(card('retry'));
  await till.sees('Payment received');
  await expectPaid(house, orderId, [9.18]);
});

flow('Whoever cancels a card payment is told whether that was in time', async house => {
  const till = await openTill(house);
  const orderId = await sell(till);
  await script(till, { answer: 'by-hand' });
  await till.press(PAY_BY_CARD);
  await till.press(card('stop'));
  await till.sees('The card was not charged.');
  // A cancel in time leaves nothing behind, neither a charge nor a payment.
  await expectPaid(house, orderId, []);

  await script(till, { answer: 'by-hand', cancel: 'too-late' });
  await till.press(card('retry'));
  await till.press(card('stop'));
  await till.sees('The terminal did not stop');
  // The card comes after the failed stop: the terminal is still waiting, charges it, and the till
  // must own up to that instead of reporting a cancel.
  await askTerminal(house, 'press', { key: 'card' });
  await till.sees('It was too late to cancel');
  await till.press(card('continue'));
  await till.sees('Payment received');
  await expectPaid(house, orderId, [9.18]);
});

flow('What a card cannot pay is paid in cash', async house => {
  const till = await openTill(house);
  const orderId = await sell(till);
  await script(till, { answer: 'partial' });
  await till.press(PAY_BY_CARD);
  await till.sees(/only .*\$4\.59/);
  await till.press(card('continue'));
  // The card gave 4.59 of the 9.18, so the exact cash amount is the other 4.59.
  await till.press('service-payment-action-cash-exact');
  await till.sees('Payment received');
  await expectPaid(house, orderId, [4.59], [4.59]);
});

flow('A terminal that falls silent is asked until it tells of its charge', async house => {
  const till = await openTill(house);
  // The clock is replaced before the payment starts, as runFor moves only timers that were set on
  // it.
  await till.page.clock.install();
  const orderId = await sell(till);
  // Neither the sale nor the list of transactions gives an answer, so the till can learn of the
  // charge from nowhere.
  await script(till, { answer: 'silent', history: 'failing' });
  await till.press(PAY_BY_CARD);
  // The charge must exist before time is moved, or there would be nothing to find later.
  await untilTerminal(house, 'charged');
  // Two minutes of patience, and ten seconds for the terminal to stop.
  await till.page.clock.runFor(125_000);
  await till.page.clock.runFor(12_000);
  await till.sees('We cannot tell yet if the card was charged');
  // An empty script lets the terminal answer normally again.
  await script(till, {});
  // The till asks by itself; the cashier, who cannot know, asks while the terminal still thinks about it.
  const thinking = till.context.waitForEvent('request', one => one.url().endsWith('/transactions'));
  let answer = () => {};
  const thought = new Promise<void>(resolve => {
    answer = resolve;
  });
  // Holds each question until answer() is called, so that the till's own and the cashier's are
  // under way together. Both then learn of the same charge, and it must be counted once.
  await till.context.route('**/terminals/*/transactions', route => thought.then(() => route.continue()));
  await till.page.clock.runFor(5_000);
  await thinking;
  await till.press(card('ask'));
  answer();
  await till.sees('The card was already charged');
  await till.press(card('continue'));
  await till.sees('Payment received');
  await expectPaid(house, orderId, [9.18]);
});

flow('A charge that the cloud does not hear of is kept, and saved later', async house => {
  const till = await openTill(house);
  const orderId = await sell(till);
  // The terminal charges, but each report to the cloud fails on the way.
  await till.context.route(REPORT, route => route.abort());
  await till.press(PAY_BY_CARD);
  await till.sees('The card was charged, but the payment is not saved yet');
  await till.press(card('later'));
  // With the way open again, the next press must save the charge that was kept and not ask for the
  // card a second time.
  await till.context.unrouteAll();
  await till.press(PAY_BY_CARD);
  await till.sees('The card was already charged');
  await expectPaid(house, orderId, [9.18]);
});

flow('Two friends pay equal halves by card', async house => {
  const till = await openTill(house);
  const orderId = await sell(till);
  const half = { cardAmount: 4.59, cashAmount: 4.59, ebtAccountType: null };
  const split = { orderId, amounts: [half] };
  await house.ask('Elena', 'POST', 'ORDER_SPLIT_PAYMENT_AMOUNT', { userId: 'me' }, split);
  const order = await house.ask('Elena', 'GET', 'ORDER_RETRIEVE', { userId: 'me', orderId });
  await till.press('service-payment-action-back');
  // The split was made in the cloud behind the till's back, so the payment screen is left and
  // opened again with the order as it is now.
  await till.show('service_payment_action', { orderSerialized: { payload: JSON.stringify(order) } });
  await till.press(PAY_BY_CARD);
  // The way to the second half goes on by itself.
  await till.at('action-result').waitFor();
  // The result of the first half has to be gone before the second press, or that would land on the
  // sheet still lying over the button.
  await till.at('action-result').waitFor({ state: 'hidden' });
  await till.press(PAY_BY_CARD);
  await till.sees('Payment received');
  await expectPaid(house, orderId, [4.59, 4.59]);
});

async function draw({ page }: Device) {
  const pad = page.getByTestId('signature-pad');
  await pad.hover({ position: { x: 60, y: 80 } }); // as soon as the sheet has risen
  // Measured after the hover, when the sheet has stopped moving; the moves below are counted from
  // this corner.
  const area = (await pad.boundingBox())!;
  await page.mouse.down();
  await page.mouse.move(area.x + 160, area.y + 140, { steps: 5 });
  // Past the edge, where the stroke stays on it.
  await page.mouse.move(area.x + 160, area.y + 900, { steps: 5 });
  await page.mouse.up();
}

/** What the customer does when she is to sign, and what the cloud gets of it. */
const signatures: Record<string, [sign: (till: Device) => Promise<void>, signature: RegExp]> = {
  'signed for': [
    async till => {
      await draw(till);
      await till.press('signature-clear');
      await till.at('signature-clear').waitFor({ state: 'hidden' });
      // A pad that was wiped cannot be sent, so a stroke has to be drawn again before it is done.
      assert(await till.at('signature-done').isDisabled());
      await draw(till);
      await till.press('signature-done');
    },
    /^<\?xml.* height="\d{3}".*<path d="M16\.0,16\.0L/,
  ],
  'left without a signature': [till => till.press('signature-skip'), /^$/],
  'not signed for because the sheet was closed': [till => till.page.keyboard.press('Escape'), /^$/],
};

for (const [how, [sign, expected]] of Object.entries(signatures))
  flow(`A card payment counts when it is ${how}`, async house => {
    // Chosen before the till opens, and taken back at the end so that other flows pay without the
    // sheet.
    house.choose({ transactionSignature: true });
    const till = await openTill(house);
    const orderId = await sell(till);
    // Waited for from before the press, since the report leaves as soon as the signing is over.
    const report = till.page.waitForRequest(REPORT);
    await till.press(PAY_BY_CARD);
    await till.at('signature-pad').waitFor();
    await sign(till);
    const { signatureBase64 } = (await report).postDataJSON();
    // A signature that is missing counts as empty text and fits /^$/, as does one that was
    // skipped. A drawn one must decode to an SVG with a path.
    assert.match(Buffer.from(signatureBase64 ?? '', 'base64').toString(), expected);
    await till.sees('Payment received');
    await expectPaid(house, orderId, [9.18]);
    house.choose({ transactionSignature: false });
  });

flow('No log that leaves the device tells of the card', async house => {
  const till = await openTill(house);
  const sent: string[] = [];
  till.context.on('request', request => {
    // Only the bodies of these calls are kept, from before the sale until after the new sign-in.
    if (request.url().endsWith('/functions/call')) sent.push(request.postData() ?? '');
  });
  await sell(till);
  await till.press(PAY_BY_CARD);
  await till.sees('Payment received');
  await till.start();
  await till.openSetting('account', 'logout');
  await till.press('dialog-positive');
  // Whoever signs in sends what was logged before.
  await till.signIn(house.keysOf('Elena'));
  // Waits for the log of this very payment, or the search below could pass because nothing had
  // been sent yet.
  while (!sent.some(log => log.includes('CardSale/approved'))) await sleep(50);
  const { ledger } = await askTerminal(house, 'state');
  const { maskedPan, cardName } = ledger[0];
  // The last four digits are looked for by themselves, as they would give the card away even where
  // the masked number is not written out.
  for (const secret of [maskedPan, cardName, maskedPan.slice(-4)]) assert(!sent.join().includes(secret), secret);
});
