import { device } from '@/platform/device';

/** A file as the pickers hand it over. */
export interface Upload {
  uri: string;
  type: string;
  name: string;
  width?: number;
  height?: number;
  size?: number;
}
type FieldValue = Upload | string | number | boolean | object | null | undefined;
export type FormFields = Record<string, FieldValue>;

const isUpload = (value: FieldValue): value is Upload => typeof value === 'object' && value !== null && 'uri' in value;

/** Fields without a value are left out; the file goes first, since servers read forms in order. */
export async function toForm(fields: FormFields): Promise<FormData> {
  const form = new FormData();
  const entries = Object.entries(fields).filter(([, value]) => value !== undefined && value !== null);
  for (const [name, value] of entries.sort(([, a], [, b]) => Number(isUpload(b)) - Number(isUpload(a)))) {
    if (!isUpload(value)) form.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value));
    // A browser sends what the address holds, a device reads the file itself.
    else if (device.profile().platform === 'web') form.append(name, await (await fetch(value.uri)).blob(), value.name);
    else form.append(name, value as unknown as Blob);
  }
  return form;
}
