/*
 * Follows bank lines from a practice bank into the books of a business. One flow prepares two paid
 * bills through the cloud, links the bank and then rejects one suggested match and confirms the
 * other, after which a new scan may not suggest anything again. The other links by a typed code,
 * makes an expense out of a bank line that has no bill, and reads the result from the balance of
 * the account. Both set up their data by house.ask before the phone opens.
 */
import { flow } from './harness';

flow(
  'an owner links her bank, says which bill a line has paid, and is not asked again what it was not',
  async house => {
    const { businessId } = await house.membershipOf('Elena');
    // Makes a supplier, an open bill of one item and its payment, each needing the id that came
    // before. The payment takes the total that the cloud returned and not the amount passed in, so
    // the bill is settled in full.
    const buy = async (name: string, amount: number) => {
      const { id: supplierId } = await house.ask('Elena', 'POST', 'SUPPLIER_BUSINESS_CREATE', { businessId }, { name });
      const items = [{ title: 'Beans', quantity: 1, amount, type: 'product' }];
      const bill = { supplierId, type: 'supplies', expenseStatus: 'open', currency: 'usd', items };
      const { id: expenseId, total } = await house.ask(
        'Elena',
        'POST',
        'EXPENSE_BUSINESS_CREATE',
        { businessId },
        bill,
      );
      const payment = { amount: total, paymentType: 'bank-transfer' };
      await house.ask('Elena', 'POST', 'EXPENSE_BUSINESS_PAYMENT', { businessId, expenseId }, payment);
    };
    await buy('Harbor Roasters', 84);
    await buy('Wharf Bakery', 31);

    const phone = await house.open({ as: 'Elena' });
    await phone.show('dizizov_connection');
    await phone.press('dizizov-practice-link');
    await phone.press('dialog-positive');
    await phone.sees('Linked: Practice Checking');
    await phone.role('button', 'OK').click();
    await phone.sees('Practice bank: no money moves');
    await phone.press('dizizov-overview-reconciliation');
    // The pattern ends in digits, so it finds the rows themselves and not their reject and confirm
    // buttons, whose ids begin alike.
    const lineOf = (name: string) => phone.at(/^dizizov-reconciliation-\d+$/).filter({ hasText: name });
    await lineOf('Harbor Roasters').filter({ hasText: 'Expense' }).waitFor();
    // The newest stands above.
    await phone
      .at(/^dizizov-reconciliation-reject-/)
      .first()
      .click();
    // Of the two suggestions one is left when there is no second reject button. Waiting for that
    // keeps the next press off the line that was just rejected.
    await phone
      .at(/^dizizov-reconciliation-reject-/)
      .nth(1)
      .waitFor({ state: 'detached' });
    await phone
      .at(/^dizizov-reconciliation-confirm-/)
      .first()
      .click();
    await phone
      .at(/^dizizov-reconciliation-confirm-/)
      .first()
      .waitFor({ state: 'detached' });
    await phone.press('dizizov-reconciliation-rescan');
    await phone
      .at(/^dizizov-reconciliation-\d+$/)
      .filter({ hasText: 'Unmatched' })
      .first()
      .waitFor();
    // One suggestion was rejected and the other confirmed, so after the scan no reject button may
    // remain.
    if (await phone.at(/^dizizov-reconciliation-reject-/).count()) throw new Error('It was suggested again.');
  },
);

flow('an owner writes down a bill that only the bank knows of, and it has left her account', async house => {
  const { businessId } = await house.membershipOf('Elena');
  const checking = {
    ...{ name: 'Checking', type: 'checking', use: 'business', currency: 'usd', openingBalance: 500 },
    openingDate: new Date(Date.now() - 90 * 86_400_000).toISOString().slice(0, 10),
  };
  await house.ask('Elena', 'POST', 'FINANCE_BUSINESS_ACCOUNTS_CREATE', { businessId }, checking);
  // The connection is removed first, so that the phone has to link by the code.
  await house.ask('Elena', 'DELETE', 'DIZIZOV_BUSINESS_CONNECTION', { businessId });
  const { link } = await house.ask('Elena', 'GET', 'DIZIZOV_BUSINESS_PRACTICE_LINK', { businessId });

  const phone = await house.open({ as: 'Elena' });
  await phone.show('dizizov_connection');
  await phone.press('dizizov-wow-scan-button');
  // The practice link is typed as JSON in place of a scan by the camera.
  await phone.type('code-verifier-barcode', JSON.stringify(link));
  await phone.press('code-verifier-continue');
  await phone.press('dialog-positive');
  await phone.sees('Linked: Practice Checking');
  await phone.role('button', 'OK').click();
  await phone.press('dizizov-overview-reconciliation');
  const parking = phone.at(/^dizizov-reconciliation-\d+$/).filter({ hasText: 'City Parking' });
  await parking.first().click();
  await phone.press('dizizov-expense-candidates-close');
  await phone.press('dizizov-transaction-create-expense');
  await phone.press('dialog-positive');
  await phone.press('supplier-detail-save');
  // Nothing was typed into supplier or total: both have come from the bank line.
  await phone.at('expense-sale-supplier-choose').filter({ hasText: 'City Parking' }).waitFor();
  await phone.at('expense-sale-total').filter({ hasText: '$38.50' }).waitFor();
  await phone.press('expense-sale-submit');
  await phone.at('expense-detail-states').filter({ hasText: 'Paid' }).waitFor();
  await phone.show('financial_account_manager');
  // The opening 500.00 less the 38.50 for parking, taken off once.
  await phone.sees('$461.50');
});
