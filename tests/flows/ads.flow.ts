/*
 * Follows pictures from the device on which they are chosen to the places where they are seen. The
 * first flow uses an office and a customer display side by side: the office uploads, makes the ad
 * and sells, while the display shows the ad, hides it during the sale and reports its views. The
 * reports are caught on their way, so that the count of the cloud can be compared with what was
 * really sent. The second flow needs just one phone and the wall of photos.
 */
import assert from 'node:assert/strict';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import type { Device } from './Device';
import { flow } from './harness';
import { openDisplay } from './openDisplay';

/**
 * The names of the files matter: the library shows them as `media-manager-window` and
 * `media-manager-latte-art`.
 */
const PHOTO = join(__dirname, '../../cloud/demo/harborCafe/window.jpg');
const FILM = join(__dirname, '../../cloud/demo/harborCafe/ads/latte-art.mp4');

/** She has one file on her device, and chooses it wherever she is asked for a picture. */
const choose = (device: Device, button: string, path = PHOTO) =>
  Promise.all([device.page.waitForEvent('filechooser').then(dialog => dialog.setFiles(path)), device.press(button)]);

/**
 * Returns once the display shows the line of the sale, so whatever is checked there next is
 * checked during a sale.
 */
const sell = async (till: Device, display: Device) => {
  await till.start();
  await till.press('home-sale');
  await till.pick('Sourdough Loaf');
  await display.at('customer-display-line').waitFor();
};

flow('A photo becomes an ad of one display, makes room for customers, and is counted once', async house => {
  const { display, till: office } = await openDisplay(house, 'Window', 'internet');
  await display.at('media-ad-rail').waitFor();
  await office.show('media_ad_manager', {});
  await office.press('media-ad-manager-library');
  await office.press('media-manager-add');
  await choose(office, 'media-manager-picker-image');
  await office.at('media-manager-window').waitFor();
  // A film shows what is in it, too.
  const sent = office.page.waitForResponse(one => /\/medias$/.test(one.url()) && one.request().method() === 'POST');
  // The wait for the answer is set up before this, as an upload may be over before anybody
  // listens.
  await office.press('media-manager-add');
  await choose(office, 'media-manager-picker-video', FILM);
  assert.ok((await (await sent).json()).thumbnailResourceUrl);
  await office.at('media-manager-latte-art').locator('img').waitFor();
  await office.press('media-manager-back');
  await office.press('media-ad-manager-add');
  await office.press('media-ad-detail-media');
  await office.press('media-selector-window');
  await office.press('media-ad-detail-filtered');
  await office.press('media-ad-detail-devices');
  await office.press('media-ad-devices-customer-display-Window');
  await office.press('media-ad-devices-confirm');
  await office.at('media-ad-detail-devices').getByText('Window').waitFor();
  const saved = office.page.waitForResponse(one => /\/media-ads$/.test(one.url()) && one.request().method() === 'POST');
  await office.press('media-ad-detail-save');
  // The number that the cloud gave the ad is what finds it on the display, in the reports and in
  // the count.
  const { id, businessId } = await (await saved).json();
  await office.at('media-ad-summary-views').getByText('0').waitFor();

  // The display need not be asked.
  await display.at(`media-ad-${id}`).waitFor();

  // The first time that it tells of its ads, the answer gets lost.
  const counted = new Map<string, number>();
  let tries = 0;
  await display.page.route('**/media-ads/batch', async route => {
    const request = route.request();
    const { items } = request.postDataJSON();
    // One report may carry several views, and those of other ads too.
    const times = items.filter(({ mediaAdId }: { mediaAdId: number }) => mediaAdId === id).length;
    // Kept by key, so a report that is sent again replaces itself: 2 views sent twice under one
    // key stay 2, not 4.
    counted.set((await request.allHeaders())['x-tandrel-idempotency-key'], times);
    // The first report finds 0 here and goes on below, where the cloud receives it but the display
    // gets no answer. Later ones pass untouched.
    if (tries++) return route.continue();
    await route.fetch();
    await route.abort();
  });
  await sell(office, display);
  // `count` does not wait, which is enough here because the sale is on the display already.
  assert.equal(await display.at('media-ad-rail').count(), 0);
  await office.press('order-sale-control-15');
  await office.press('service-payment-action-cash-exact');
  await office.role('button', 'New sale').click();
  // What it could not tell goes out again once it has time, and counts once.
  const known = () => [...counted.values()].reduce((sum, one) => sum + one, 0);
  const read = () => house.ask('Elena', 'GET', 'MEDIA_AD_BUSINESS_GET', { businessId, mediaAdId: id });
  await display.at('media-ad-rail').waitFor();
  // Two tries are needed, or the counts could agree after the first report, before the repeated
  // one has had a chance to count double. Both sides are read anew each time, as the display goes
  // on showing ads.
  while (tries < 2 || (await read()).views !== known()) await sleep(100);
});

flow('Elena puts a photo on the wall, finds it by what it shows, and sees it at home that day', async house => {
  const elena = await house.open({ as: 'Elena', on: 'phone' });
  // The wall has to be empty, as the button pressed next belongs to an empty one.
  await elena.show('social_wall', {});
  await elena.press('social-wall-empty-add');
  await choose(elena, 'social-wall-picker-image');
  await elena.type('social-wall-save-note', 'The new window');
  await elena.press('social-wall-save-access-public');
  await elena.press('social-wall-save-save');
  await elena.at('social-wall-photo').waitFor();
  // The photo was saved without a type, so this filter has to hide it and the one for none has to
  // bring it back.
  await elena.press('social-wall-type-before');
  await elena.at('social-wall-photo').waitFor({ state: 'hidden' });
  await elena.press('social-wall-type-none');
  await elena.press('social-wall-photo');
  await elena.sees('The new window');

  // After a restart the photo has to come from what was saved, by the way that leads there from
  // home.
  await elena.start();
  await elena.press('home-wall');
  await elena.at('social-wall-photo').waitFor();
});
