/** What the assistant says: one of these under a title, or a text in Markdown. */
export interface Answer {
  title: string | null;
  markdown: string | null;
  steps: string[];
  figures: { label: string; value: string }[];
  table: { header: string[]; rows: string[][] } | null;
  /** Why there is no more than this text. */
  status: 'error' | 'refusal' | 'empty' | null;
  text: string | null;
}

const asText = (value: unknown) => (['string', 'number'].includes(typeof value) ? String(value) : '');
const asList = (value: unknown): any[] => (Array.isArray(value) ? value : []);
const STATES = ['error', 'refusal', 'empty'] as const;

/** Takes what it knows of an answer, whatever else a service sends. */
export function readAnswer(body: any): Answer {
  const sent = typeof body === 'string' ? { markdown: body } : (body ?? {});
  const { title, markdown, steps, figures, table, status, text } = sent;
  return {
    title: asText(title) || null,
    markdown: asText(markdown) || null,
    steps: asList(steps).map(asText).filter(Boolean),
    figures: asList(figures).map(one => ({ label: asText(one?.label), value: asText(one?.value) })),
    table: table?.rows
      ? { header: asList(table.header).map(asText), rows: asList(table.rows).map(row => asList(row).map(asText)) }
      : null,
    status: STATES.find(one => one === status) ?? null,
    text: asText(text) || null,
  };
}

export const isEmpty = ({ markdown, steps, figures, table, text }: Answer) =>
  !markdown && !steps.length && !figures.length && !table && !text;
