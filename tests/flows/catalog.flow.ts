import { flow } from './harness';

flow('an owner writes down a menu, adds an item, and a till that is open sells at the new price', async house => {
  const till = await house.open({ as: 'Marcus', on: 'tablet' });
  await till.show('order_sale');
  await till.sees('Espresso');

  const phone = await house.open({ as: 'Elena' });
  await phone.show('item_service_categories');
  await phone.press('item-service-categories-add');
  await phone.press('item-service-categories-ways-option-1');
  await phone.type(
    'item-service-categories-text-input',
    'Ice cream\nVanilla 3.50\nPistachio 4\n\nCoffee\nEspresso 3.60',
  );
  await phone.press('item-service-categories-text-confirm');
  await phone.press('item-service-categories-Ice cream');
  await phone.role('button', 'Vanilla, $3.50').waitFor();

  await phone.press('item-services-add');
  await phone.press('item-services-ways-option-0');
  await phone.press('item-service-detail-save');
  await phone.sees('Check the marked fields.');
  await phone.role('button', 'OK').click();
  await phone.type('item-service-detail-name', 'Lemon');
  await phone.type('item-service-detail-price', '3');
  await phone.press('item-service-detail-another');
  await phone.type('item-service-detail-name', 'Stracciatella');
  await phone.type('item-service-detail-price', '4.25');
  await phone.press('item-service-detail-save');
  await phone.at('item-service-summary-price').filter({ hasText: '$4.25' }).waitFor();

  await phone.press('item-service-summary-edit-service');
  await phone.type('item-service-detail-price', '4.5');
  await phone.press('item-service-detail-save');
  await phone.at('item-service-summary-price').filter({ hasText: '$4.50' }).waitFor();
  await phone.press('item-service-summary-back');
  await phone.role('button', 'Stracciatella, $4.50').waitFor();
  await phone.role('button', 'Lemon, $3.00').waitFor();
});
