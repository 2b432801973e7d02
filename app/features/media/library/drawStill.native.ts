import { createVideoPlayer } from 'expo-video';
import { STILL_AT_S, STILL_WIDTH } from './still';

/** A picture of the film at this address on the device, as JPEG in base 64. */
export async function drawStill(uri: string): Promise<string | null> {
  const { ImageManipulator, SaveFormat } = await import('expo-image-manipulator');
  const player = createVideoPlayer(uri);
  try {
    const [still] = await player.generateThumbnailsAsync(STILL_AT_S, { maxWidth: STILL_WIDTH });
    const picture = await ImageManipulator.manipulate(still).renderAsync();
    const saved = await picture.saveAsync({ format: SaveFormat.JPEG, compress: 0.8, base64: true });
    return saved.base64 ?? null;
  } finally {
    player.release();
  }
}
