/*
 * Drives two devices at once through the founding of an organization. Elena creates it with one
 * group and invites Tom by the e-mail he logs in with; he accepts, and she then sends a message
 * that he opens. What one of them does is awaited on the other's screen, so the order of the steps
 * matters: the invitation must be accepted before the message can count him as a reader.
 */
import { flow } from './harness';

const COMPANION = { platform: 'android', applicationId: 'app.tandrel.orvane' };

flow('a manager founds her organization, a colleague is invited, and reads what she tells him', async house => {
  // Hands the e-mail back along with the device: Tom's is typed into the invitation later, so that
  // it reaches the very account he is logged in with.
  const open = async (name: string) => {
    const device = await house.open({ device: COMPANION });
    const { email, password } = house.keysOf(name);
    await device.type('login-email', email);
    await device.type('login-password', password);
    await device.page.keyboard.press('Enter');
    return { device, email };
  };
  const { device: elena } = await open('Elena');
  await elena.press('orvane-org-create');
  await elena.type('orvane-org-name', 'Harbor Houses');
  await elena.press('orvane-org-save');
  await elena.press('orvane-home-empty-add');
  await elena.type('orvane-node-form-name', 'Old Port');
  await elena.press('orvane-node-form-save');
  await elena.at('orvane-home-group').filter({ hasText: 'Old Port' }).waitFor();

  // He waits with the application open, and sees the invitation as it comes.
  const { device: tom, email } = await open('Tom');
  await tom.at('orvane-join-organization').waitFor();
  await elena.press('tab-orvane_members_list');
  await elena.press('orvane-members-add');
  await elena.type('orvane-invite-email', email);
  await elena.press('orvane-invite-groups');
  await elena.at('orvane-node-selector-node').filter({ hasText: 'Old Port' }).click();
  await elena.role('button', /^Confirm/).click();
  await elena.press('orvane-invite-save');
  await tom.press('orvane-invitation-accept');
  await tom.at('orvane-home-group').filter({ hasText: '1' }).waitFor();
  await elena.at('orvane-members-member').filter({ hasText: 'Tom' }).waitFor();

  await elena.press('tab-orvane_messages_inbox');
  await elena.press('orvane-inbox-empty-add');
  await elena.type('orvane-composer-title', 'Closed on Monday');
  await elena.press('orvane-composer-save');
  // One person, because Tom is the only other member. The sender is not counted among the readers,
  // so the counter starts at 0 of 1 and not at 0 of 2.
  await elena.sees('Send this message to one person?');
  await elena.role('button', 'Send').last().click();
  await elena.at('orvane-inbox-message').filter({ hasText: 'Read by 0 of 1' }).waitFor();
  await tom.press('tab-orvane_messages_inbox');
  await tom.at('orvane-inbox-message').filter({ hasText: 'Closed on Monday' }).click();
  // Elena's inbox has stayed open and nothing reloads it: the count has to go from 0 to 1 there
  // because Tom opened the message.
  await elena.at('orvane-inbox-message').filter({ hasText: 'Read by 1 of 1' }).waitFor();

  // A member looks after nothing.
  await tom.press('orvane-broadcast-back');
  if (await tom.at('orvane-inbox-add').count()) throw new Error('He may not write to all.');
});
