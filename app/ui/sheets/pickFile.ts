import type { Upload } from '@/api/core/forms';

/** A file of this kind, or of any for those whose kind devices do not know. */
export async function pickFile(type = '*/*'): Promise<Upload | null> {
  const { getDocumentAsync } = await import('expo-document-picker');
  const [file] = (await getDocumentAsync({ type })).assets ?? [];
  return file ? { uri: file.uri, type: file.mimeType ?? '', name: file.name ?? '', width: 0, height: 0 } : null;
}
