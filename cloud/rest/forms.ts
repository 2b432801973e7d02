import { type Exchange, Refusal } from '../http';

const isNumber = (name: string) => /Id$/.test(name) && name !== 'taxId';

/**
 * Forms hold texts: switches, records and ids among them are told by their look, other numbers by whoever needs them. A
 * password is what it is.
 */
const readText = ([name, text]: [string, string]): [string, unknown] => {
  if (name === 'password') return [name, text];
  const isValue = /^(true|false|null|[{[].*[\]}])$/s.test(text) || (isNumber(name) && /^\d+$/.test(text));
  try {
    return [name, isValue ? JSON.parse(text) : text];
  } catch {
    return [name, text];
  }
};

/** What a form calls the one file that it brings. */
const UPLOADS = ['file', 'certificate'];

export async function readForm({ body, headers }: Exchange) {
  const type = headers['content-type'] ?? '';
  try {
    const form = await new Response(new Uint8Array(body), { headers: { 'content-type': type } }).formData();
    // The compiler knows the form of devices, which cannot be read.
    const parts = [...(form as unknown as Iterable<[string, string | File]>)];
    const texts = parts.filter((part): part is [string, string] => typeof part[1] === 'string');
    const file = parts.find(([name, value]) => UPLOADS.includes(name) && value instanceof File)?.[1] as
      | File
      | undefined;
    return { body: Object.fromEntries(texts.map(readText)), file: file ?? null };
  } catch {
    throw new Refusal(400, 'request/invalid_form', 'The form cannot be read');
  }
}
