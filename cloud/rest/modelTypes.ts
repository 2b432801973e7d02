import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Kind } from '@/models/Model';

/** What a field holds. A `scalar` may be any of the first four, and `data` is whatever JSON can say. */
export type FieldType =
  'number' | 'text' | 'switch' | 'date' | 'scalar' | 'numbers' | 'texts' | 'record' | 'records' | 'data';

export interface Field {
  type: FieldType;
  /** The fields of the record, or of each one in a list, where the models know them. */
  parts?: ModelFields;
}
export type ModelFields = Map<string, Field>;

/** How the models write it; the names of enumerations stand for texts. */
const WRITTEN: Record<string, FieldType> = {
  number: 'number',
  string: 'text',
  boolean: 'switch',
  Date: 'date',
  Json: 'record',
  'number[]': 'numbers',
  'string[]': 'texts',
  'number | string': 'scalar',
};
const FIRST_VALUES: [look: RegExp, type: FieldType][] = [
  [/^-?\d/, 'number'],
  [/^'/, 'text'],
  [/^(true|false)\b/, 'switch'],
];

const DECLARED =
  /^(?:export )?(?:abstract )?(?:class|interface) (\w+)(?:<[^>]+>)?(?: extends (\w+))?[^{]*\{\n(.*?)^\}/gms;
/** Classes give each field a first value, `name: string | null = null;`, and interfaces none: `name?: string | null;`. */
const FIELD = /^ {2}(?:(\w+)(?:: (.+?))? = (.+)|(\w+)\??: (.+);)$/gm;

/**
 * The fields of all records by the names of their classes and interfaces. `app/models` tells their types to the compiler
 * alone, so they are read where they are written: nobody has to say them a second time, or can forget it.
 */
function readModels(): Map<string, ModelFields> {
  const folder = join(__dirname, '../../app/models');
  const text = (readdirSync(folder, { recursive: true }) as string[])
    .filter(name => name.endsWith('.ts') && !name.includes('.test.'))
    .map(name => readFileSync(join(folder, name), 'utf8'))
    .join('\n');
  const enumerations = new Set([...text.matchAll(/^(?:export )?type (\w+) = OneOf</gm)].map(([, name]) => name));
  const declared = [...text.matchAll(DECLARED)];
  const models = new Map<string, ModelFields>(declared.map(([, name]) => [name, new Map()]));
  const read = (written = '', value = ''): Field => {
    const name = written.replace(/ \| null$/, '');
    const parts = models.get(name.replace('[]', ''));
    if (enumerations.has(name)) return { type: 'text' };
    if (parts || name.endsWith('[]'))
      return { type: WRITTEN[name] ?? (name.endsWith('[]') ? 'records' : 'record'), parts };
    return { type: WRITTEN[name] ?? FIRST_VALUES.find(([look]) => !name && look.test(value))?.[1] ?? 'data' };
  };
  for (const [, name, , body] of declared)
    for (const [, field, written, value, named, type] of body.matchAll(FIELD))
      models.get(name)!.set(field ?? named, read(written ?? type, value));
  for (const [, name, base] of declared)
    for (let from = base; from; from = declared.find(([, one]) => one === from)?.[2] ?? '')
      for (const [field, type] of models.get(from) ?? [])
        if (!models.get(name)!.has(field)) models.get(name)!.set(field, type);
  return models;
}

const models = readModels();

/** The fields of a record, which is named by its class, or by the name of its interface. */
export function fieldsOf(model: Kind | string): ModelFields {
  if (typeof model === 'string') {
    const fields = models.get(model);
    if (!fields) throw new Error(`No model is called ${model}`);
    return fields;
  }
  // A class without fields of its own is its base under another name.
  return models.get(model.name) ?? fieldsOf(Object.getPrototypeOf(model));
}
