/*
 * Checks how uploads are recognised and stored, which ads a screen gets, how views are counted and
 * what a display is told about changes. Each test opens its own store and closes it afterwards, so
 * no counts carry over from one test to the next. The ad tests upload a photo first, because an ad
 * refers to a stored media.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { openTestRest } from '../rest/testing';

let rest: Awaited<ReturnType<typeof openTestRest>>;
beforeEach(async () => {
  rest = await openTestRest();
});
afterEach(() => rest.store.close());

const photo = readFileSync(join(__dirname, '../demo/harborCafe/window.jpg'));
/** The first box of an MP4, which says what kind of film follows. */
const film = (kind: string) => Buffer.concat([Buffer.from([0, 0, 0, 20]), Buffer.from(`ftyp${kind}`), Buffer.alloc(8)]);
const upload = (content: Buffer, name: string) => {
  const form = new FormData();
  // The declared type is image/png for every upload, films and scripts included, so a correct
  // answer can only come from reading the content.
  form.append('file', new File([new Uint8Array(content)], name, { type: 'image/png' }));
  form.append('type', 'user');
  return form;
};
const add = (content: Buffer, name = 'a.png') =>
  rest.send(rest.member('Elena'), 'POST', `v1/${rest.owner}/medias`, upload(content, name));

test('what was sent is known by its content, whatever it is called', async () => {
  // Gives the recognised type of an accepted upload and the status code of a refused one, so both
  // can be compared in one line.
  const typed = async (content: Buffer) => {
    const { status, text } = await add(content);
    return status === 200 ? JSON.parse(text).resource.mimeType : status;
  };
  expect(await typed(photo)).toBe('image/jpeg');
  expect(await typed(film('isom'))).toBe('video/mp4');
  // The box is built like the one before and differs only in its four-letter brand, so being an
  // MP4-like container is not enough.
  expect(await typed(film('qt  '))).toBe(415);
  expect(await typed(Buffer.from('<script>alert(1)</script>'))).toBe(415);
  // The first 900 bytes still begin like a JPEG, but the picture is cut off. A matching start
  // alone does not get a file accepted.
  expect(await typed(photo.subarray(0, 900))).toBe(415);
  const kept = rest.records.list('medias', rest.owner).find(({ thumbnailResourceId }) => thumbnailResourceId)!;
  const [whole, small] = [kept.resourceId, kept.thumbnailResourceId].map(id => rest.records.get('resources', id)!.size);
  expect(small).toBeLessThan(whole);
});

const DAY_MS = 24 * 60 * 60 * 1000;
/**
 * A negative number gives a moment in the past.
 */
const inDays = (days: number) => new Date(Date.now() + days * DAY_MS).toISOString();

test('a screen gets the ads that are meant for it today', async () => {
  const { ask, member, owner, records } = rest;
  const elena = member('Elena');
  for (const { id } of records.list('media-ads', owner)) records.remove(id); // the café's own
  const { id: mediaId } = JSON.parse((await add(photo)).text);
  const create = async (name: string, fields: object) => {
    const ad = await ask(elena, 'POST', `v1/${owner}/media-ads`, { mediaId, mediaTargetType: 'landscape', ...fields });
    return [ad.id, name] as const;
  };
  // The ads are made one after another because the rail lists the newest first, and the expected
  // lists depend on that order. An end 0.9 days ago still counts as running while one 1.1 days ago
  // is over, even though that ad is sent as active. A limit of 0 views is reached from the start.
  const names = new Map([
    await create('always', {}),
    await create('last day', { endAt: inDays(-0.9) }),
    await create('over', { endAt: inDays(-1.1), status: 'active' }),
    await create('tomorrow', { startAt: inDays(1) }),
    await create('seen enough', { maxViews: 0 }),
    await create('upright', { mediaTargetType: 'portrait' }),
    await create('at the counter', {
      filtered: true,
      deviceIds: [{ id: '7', type: 'customer-display', name: 'Counter' }],
    }),
    await create('nowhere', { filtered: true, deviceIds: [] }),
  ]);
  const shown = async (query: string) => {
    const { mediaAds } = await ask(elena, 'GET', `v1/${owner}/media-ads/rail?${query}`);
    // An ad whose media does not come along as a JPEG turns into false instead of its name, so the
    // comparisons below check the embedded media too.
    return mediaAds.map(({ id, media }: any) => media.resource.mimeType === 'image/jpeg' && names.get(id));
  };
  // A filtered ad appears only for a device on its list, so device 8 gets the same ads without the
  // one at the counter. The filtered ad with an empty list appears for nobody.
  expect(await shown('targetType=landscape&deviceId=7')).toEqual(['at the counter', 'last day', 'always']);
  expect(await shown('targetType=landscape&deviceId=8')).toEqual(['last day', 'always']);
  expect(await shown('targetType=portrait')).toEqual(['upright']);
});

test('views are counted once, also when the answer was lost or an ad is gone, and nobody else writes them', async () => {
  const { ask, send, member, owner, records } = rest;
  const elena = member('Elena');
  const pictures = () => records.list('resources', owner).length;
  // Counted before the upload, so that the last line can tell whether the photo and its thumbnail
  // are both gone again.
  const before = pictures();
  const { id: mediaId } = JSON.parse((await add(photo)).text);
  // Both ads are sent with 50 views. The count of 2 further down shows that this number is ignored
  // and counting starts at 0.
  const [kept, gone] = await Promise.all(
    [1, 2].map(() =>
      ask(elena, 'POST', `v1/${owner}/media-ads`, { mediaId, mediaTargetType: 'portrait', maxViews: 3, views: 50 }),
    ),
  );
  await ask(elena, 'DELETE', `v1/${owner}/media-ads/${gone.id}`);
  const views = (...ids: number[]) => ({ items: ids.map(mediaAdId => ({ mediaAdId, type: 'view' })) });
  const key = { 'x-tandrel-idempotency-key': 'b0b6a4ac-4a30-4d0a-9f6a-0d3f2f9f2d11' };
  // The same batch goes out twice under one key, as after a lost answer. It holds two views of the
  // kept ad, which must end at 2 and not 4, and one view of the deleted ad, which must not make
  // the batch fail.
  for (let time = 0; time < 2; time++)
    await ask(elena, 'POST', `v1/${owner}/media-ads/batch`, views(kept.id, gone.id, kept.id), key);
  expect(await ask(elena, 'GET', `v1/${owner}/media-ads/${kept.id}`)).toMatchObject({ views: 2, status: 'active' });
  // This request has no key and counts as new. The third view reaches maxViews, and the status
  // turns from active to completed without anybody setting it.
  await ask(elena, 'POST', `v1/${owner}/media-ads/batch`, views(kept.id));
  expect(await ask(elena, 'GET', `v1/${owner}/media-ads/${kept.id}`)).toMatchObject({ views: 3, status: 'completed' });

  const remove = (path: string) => send(elena, 'DELETE', `v1/${owner}/${path}`);
  // The media cannot be removed while the remaining ad refers to it. Once that ad is gone the same
  // request succeeds, and the files go with it.
  expect((await remove(`medias/${mediaId}`)).status).toBe(409);
  await remove(`media-ads/${kept.id}`);
  await remove(`medias/${mediaId}`);
  expect(pictures()).toBe(before);
});

test('a display hears that its ads have changed, and still knows how to reach its till', async () => {
  const { ask, member, owner, documents } = rest;
  const elena = member('Elena');
  const { id } = await ask(elena, 'POST', `v1/${owner}/customer-displays`, { name: 'Counter' });
  // Read before the ad is made and compared afterwards: the notice has to be added to the
  // display's document without replacing what is already there.
  const { linkKey } = documents.get(`customerDisplays/${id}`).document.data!;
  const { id: mediaId } = JSON.parse((await add(photo)).text);
  await ask(elena, 'POST', `v1/${owner}/media-ads`, { mediaId, mediaTargetType: 'landscape' });
  const told = documents.get(`customerDisplays/${id}`).document.data!;
  expect(told).toMatchObject({ linkKey, adsChangedAt: expect.any(String) });
});
