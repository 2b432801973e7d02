import type { Upload } from '@/api/core/forms';
import { pickFile } from '../pickFile';
import type { Cut } from './cropping';

export type PickerType = 'camera' | 'image' | 'video' | 'document';

interface Picked {
  uri: string;
  fileName?: string | null;
  mimeType?: string;
  width: number;
  height: number;
  fileSize?: number;
}

const upload = ({ uri, fileName, mimeType, width, height, fileSize }: Picked, type: string): Upload => ({
  uri,
  type: mimeType ?? type,
  name: fileName || uri.split('/').pop() || 'image.jpg',
  width,
  height,
  ...(fileSize && { size: fileSize }),
});

async function pickDocument(): Promise<Upload | null> {
  const file = await pickFile('application/pdf');
  return file && { ...file, type: file.type || 'application/pdf', name: file.name || 'document.pdf' };
}

/** Lets the system ask for a file. None when the person thinks better of it. */
export async function pick(type: PickerType): Promise<Upload | null> {
  if (type === 'document') return pickDocument();
  const { launchCameraAsync, launchImageLibraryAsync, UIImagePickerPreferredAssetRepresentationMode } = await import(
    'expo-image-picker'
  );
  // An iPhone keeps its photos in a form of its own, which browsers cannot show.
  const readable = { preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible };
  if (type === 'video') {
    const [video] = (await launchImageLibraryAsync({ mediaTypes: ['videos'] })).assets ?? [];
    return video ? upload(video, 'video/mp4') : null;
  }
  const launch = type === 'camera' ? launchCameraAsync : launchImageLibraryAsync;
  const [picture] = (await launch(readable)).assets ?? [];
  return picture ? upload(picture, 'image/jpeg') : null;
}

/** Photos become JPEG; a PNG stays one, since what shines through it would turn black. */
export async function cut(picture: Upload, { crop, resize }: Cut): Promise<Upload> {
  const { manipulateAsync, SaveFormat } = await import('expo-image-manipulator');
  const isPng = picture.type === 'image/png';
  const { uri, width, height } = await manipulateAsync(picture.uri, [{ crop }, { resize }], {
    format: isPng ? SaveFormat.PNG : SaveFormat.JPEG,
    compress: 0.9,
  });
  return { uri, type: isPng ? 'image/png' : 'image/jpeg', name: picture.name, width, height };
}
