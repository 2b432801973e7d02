/*
 * Has people write to each other from separate devices and checks that each text arrives in the
 * right chat, also after a lost network. One device sends and another waits for the text, so the
 * waits are both the checks and what keeps the devices in step. Where a flow needs an appointment,
 * it books one through the house first and then works with the ids that come back.
 */
import { flow } from './harness';

flow('two colleagues write to each other, also while one of them has no network', async house => {
  const elena = await house.open({ as: 'Elena' });
  const aisha = await house.open({ as: 'Aisha' });
  await elena.press('tab-settings_professional');
  await elena.press('settings-messages');
  await elena.press('messages-manager-empty-add');
  await elena.at('user-chat-selector-user').filter({ hasText: 'Aisha' }).click();
  await elena.type('chat-input', 'Are you there?');
  await elena.press('chat-control-3');

  // Whoever looks at something else is told, and gets there by a tap.
  await aisha.at('notification').filter({ hasText: 'Are you there?' }).click();
  await aisha.at('chat-received').filter({ hasText: 'Are you there?' }).waitFor();
  // Comes after Aisha has the message on her screen, because her reading it is what changes the
  // mark on Elena's side.
  await elena.role('img', 'Read').waitFor();

  await aisha.network(false);
  for (const text of ['One moment', 'I am on my way']) {
    await aisha.type('chat-input', text);
    await aisha.press('chat-control-3');
  }
  // Waits until the failure shows, so that she leaves the chat with messages unsent and not merely
  // on their way.
  await aisha.at('chat-again').first().waitFor();
  // Whoever goes on to something else has sent it all the same.
  await aisha.press('chat-control-1');
  // What comes while Elena looks at the chat is read, and counts for nothing.
  await elena.press('chat-control-1');
  await elena.at('messages-manager-chat').waitFor();
  await aisha.network(true);
  await elena.at('messages-manager-chat').filter({ hasText: 'I am on my way' }).filter({ hasText: '2' }).click();
  // The second message has to be there first, because `allInnerTexts` takes what is on the page
  // without waiting.
  await elena.at('chat-received').nth(1).waitFor();
  const texts = await elena.at('chat-received').allInnerTexts();
  // Keeps the last line of each message and joins them with commas. This checks order and number
  // at once: a message delivered twice would add a third part.
  const said = texts.map(text => text.split('\n').at(-1)).join();
  if (said !== 'One moment,I am on my way') throw new Error(`She reads: ${said}`);

  // Somebody else writes while she reads this: what she answers goes there.
  const tom = await house.open({ as: 'Tom' });
  await tom.show('messages_manager');
  await tom.press('messages-manager-empty-add');
  await tom.at('user-chat-selector-user').filter({ hasText: 'Elena' }).click();
  await tom.type('chat-input', 'Is the key with you?');
  await tom.press('chat-control-3');
  await elena.at('notification').filter({ hasText: 'Is the key' }).click();
  await elena.at('chat-received').filter({ hasText: 'Is the key' }).waitFor();
  await elena.type('chat-input', 'In the drawer');
  await elena.press('chat-control-3');
  await tom.at('chat-received').filter({ hasText: 'In the drawer' }).waitFor();
});

flow('a professional hears of an appointment and goes there from her notifications', async house => {
  const aisha = await house.open({ as: 'Aisha' });
  const at = new Date();
  at.setDate(at.getDate() + 3);
  const order = await house.book('Aisha', 'Coffee Tasting', at);
  const [{ id: serviceId }] = order.services;
  // Changes the same Date, so it has to come after the booking, which needs the earlier time.
  // Elena does the moving, and Aisha is the one who is told.
  at.setHours(at.getHours() + 2);
  await house.ask('Elena', 'PUT', 'ORDER_SERVICE_RESCHEDULE', { userId: 'me', serviceId }, { reservationDate: at });
  await aisha.role('button', 'Notifications: 1').click();
  await aisha.at('notifications-message').filter({ hasText: 'Appointment moved' }).click();
  await aisha.at('service-detail-back').waitFor();
  await aisha.press('service-detail-back');
  await aisha.press('notifications-back');
  await aisha.role('button', 'Notifications').waitFor();
});

flow('somebody asks the support, and finds the answer where she has asked', async house => {
  const tom = await house.open({ as: 'Tom' });
  await tom.openSetting('help', 'support');
  await tom.type('support-chat-input', 'How do I close the day?');
  await tom.press('support-chat-control-3');
  // The agent looks for this question next, so it has to be sent before the flow goes on.
  await tom.role('img', 'Sent').waitFor();
  await tom.press('support-chat-back');

  const agent = await house.open({ as: 'admin' });
  await agent.openSetting('administrator', 'requests');
  await agent.at('support-messages-manager-chat').filter({ hasText: 'How do I close the day?' }).click();
  await agent.type('chat-input', 'Press Cash and count the drawer.');
  await agent.press('chat-control-3');
  await agent.role('img', 'Sent').waitFor();

  await tom.press('settings-support');
  await tom.at('chat-received').filter({ hasText: 'count the drawer' }).waitFor();
  await tom.at('chat-own').filter({ hasText: 'How do I close the day?' }).waitFor();
});

flow('a customer writes to whoever looks after her, and finds the answer', async house => {
  const at = new Date();
  at.setHours(11, 0, 0, 0);
  // The café rests on Mondays.
  do at.setDate(at.getDate() + 1);
  while (at.getDay() === 1);
  // The loop above adds at least one day: run on a Sunday, it passes over Monday and gives Tuesday
  // at 11:00. Clara is the customer here, and Tom the one who looks after her.
  const order = await house.book('Tom', 'Latte Art Class', at, 'Clara');
  const clara = await house.open({ as: 'Clara' });
  const tom = await house.open({ as: 'Tom' });
  await tom.show('service_detail', { serviceId: order.services[0].id });
  await tom.role('button', 'Send a message').click();
  await tom.type('chat-input', 'Milk or oat milk?');
  await tom.press('chat-control-3');

  await clara.at('notification').filter({ hasText: 'Milk or oat milk?' }).click();
  await clara.type('chat-input', 'Oat milk, please');
  await clara.press('chat-control-3');
  await tom.at('chat-received').filter({ hasText: 'Oat milk, please' }).waitFor();
  await clara.press('chat-control-1');
  await clara.show('messages_manager');
  await clara.at('messages-manager-chat').filter({ hasText: 'Tom' }).waitFor();
});
