/*
 * Checks that readAnswer brings loose input into one fixed shape, and that isEmpty judges the
 * result.
 */
import { isEmpty, readAnswer } from './answer';

test('an answer is read whatever a service sends, and what says nothing is told', () => {
  expect(readAnswer('**Yes**')).toMatchObject({ markdown: '**Yes**', steps: [] });
  const sent = {
    title: 'Sales',
    figures: [{ label: 'today', value: 12 }, null],
    table: { rows: [['a', 1], 'b'] },
    status: 'odd',
  };
  // The null figure stays as an empty pair, the row 'b' becomes an empty row, and the unknown
  // status turns into null.
  expect(readAnswer(sent)).toEqual({
    title: 'Sales',
    markdown: null,
    steps: [],
    figures: [
      { label: 'today', value: '12' },
      { label: '', value: '' },
    ],
    table: { header: [], rows: [['a', '1'], []] },
    status: null,
    text: null,
  });
  // A title alone still counts as empty.
  expect([null, {}, { title: 'Only that' }, { text: 'No' }].map(one => isEmpty(readAnswer(one)))).toEqual([
    true,
    true,
    true,
    false,
  ]);
});
