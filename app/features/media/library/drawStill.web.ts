/*
 * Loads the film into a video element that is not put on the page, seeks to a moment near its
 * start and paints that frame onto a canvas. A film that cannot be loaded or sought rejects the
 * promise; null comes only when the canvas yields no data.
 */
import { STILL_AT_S, STILL_WIDTH } from './still';

const until = (film: HTMLVideoElement, event: 'loadeddata' | 'seeked') =>
  new Promise<unknown>((resolve, reject) => {
    film.addEventListener(event, resolve, { once: true });
    film.addEventListener('error', () => reject(film.error), { once: true });
  });

/** A picture of the film at this address on the device, as JPEG in base 64. */
export async function drawStill(uri: string): Promise<string | null> {
  const film = document.createElement('video');
  film.muted = true;
  film.preload = 'auto';
  film.src = uri;
  await until(film, 'loadeddata');
  // The listener stands before the seek begins, so its end cannot be missed.
  const shown = until(film, 'seeked');
  // A film of 10 s is drawn at 1, one of 1.2 s at 0.6, and one whose length is not a number at 0.
  film.currentTime = Math.min(STILL_AT_S, film.duration / 2 || 0);
  await shown;
  const canvas = document.createElement('canvas');
  canvas.width = Math.min(STILL_WIDTH, film.videoWidth);
  canvas.height = Math.round((canvas.width * film.videoHeight) / film.videoWidth);
  canvas.getContext('2d')?.drawImage(film, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL('image/jpeg', 0.8).split(',')[1] ?? null;
}
