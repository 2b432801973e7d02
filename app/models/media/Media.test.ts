/*
 * Checks how a medium is told to be a film and which picture stands for it, and the form in which
 * an ad keeps its devices.
 */
import { Media } from './Media';
import { MediaAd } from './MediaAd';

const file = 'https://files.example/a';

// A MIME type decides where there is one. Otherwise the ending counts, in either case of letters
// and only before the "?", so `from=b.mp4` makes no film.
test.each([
  ['a film that says so', { resource: { url: file, mimeType: 'video/quicktime' } }, true, null],
  ['a film by its name', { resourceUrl: `${file}.MP4?key=1` }, true, null],
  ['a picture whose address mentions a film', { resourceUrl: `${file}?from=b.mp4` }, false, `${file}?from=b.mp4`],
  ['a picture', { resource: { url: file, mimeType: 'image/png' }, resourceUrl: '' }, false, file],
  ['a film with a thumbnail', { resourceUrl: `${file}.m4v`, thumbnailResource: { url: 'still' } }, true, 'still'],
  ['nothing', {}, false, null],
])('%s', (_, json, isVideo, picture) => {
  const media = new Media().deserialize(json);
  expect([media.isVideo(), media.getImageUrl()]).toEqual([isVideo, picture]);
});

test('an ad knows its devices by text, whatever the server sends', () => {
  const devices = (deviceIds: unknown) => new MediaAd().deserialize({ deviceIds }).deviceIds;
  expect(devices([{ id: 7, type: 'kiosk-display' }])).toEqual([{ id: '7', type: 'kiosk-display', name: '' }]);
  // Anything but a list gives null, even a single device.
  expect([devices({ id: 7 }), devices(null)]).toEqual([null, null]);
});
