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

/** A body that carries a file. */
export class Form {
  constructor(private readonly fields: FormFields) {}

  /** Fields without a value are left out; the file goes first, since servers read forms in order. */
  async write(): Promise<FormData> {
    const data = new FormData();
    const entries = Object.entries(this.fields).filter(([, value]) => value !== undefined && value !== null);
    for (const [name, value] of entries.sort(([, a], [, b]) => Number(isUpload(b)) - Number(isUpload(a)))) {
      if (!isUpload(value)) data.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value));
      // What lies in the memory of a browser is read here; a device reads its files itself.
      else if (/^(blob|data):/.test(value.uri)) data.append(name, await (await fetch(value.uri)).blob(), value.name);
      else data.append(name, value as unknown as Blob);
    }
    return data;
  }
}
export const form = (fields: FormFields) => new Form(fields);
