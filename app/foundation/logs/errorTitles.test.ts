/*
 * Runs one failure of each kind through connectionErrorTitle and compares the sentence that comes
 * out. The order of the checks there decides the result: a refusal by the server comes first, then
 * a failure of the local database, then the lack of an answer, and what remains gets the general
 * title. A last test sends a refusal through inWords first and shows that the words of a screen
 * win over the shared ones.
 */
import { DatabaseError } from '@/platform/sqlite/contract';
import { isRefused } from '../attempts';
import { refusals } from '../texts/refusals';
import { ErrorReferences } from './ErrorReferences';
import { connectionErrorTitle, provideRefusals } from './errorTitles';
import { inWords } from './inWords';
import { ServerError } from './ServerError';

// The lookup finds nothing until it is given the texts. Without this line the gift card row would
// read "Used already", the message of the server itself.
provideRefusals(refusals);

/**
 * A status outweighs the message: both rows made with this start with "AxiosError", yet 502 counts
 * as no answer and 500 does not.
 */
const answered = (message: string, status: number) => Object.assign(new Error(message), { status });

// A message without any space, such as "api_session_token", is taken for a code and left out,
// while "The card was removed" is added to the title.
it.each([
  [
    'there was no answer',
    new Error('AxiosError: Network Error'),
    'That did not work. Check the connection and try again.',
  ],
  [
    'the server refuses for a rare reason',
    new ServerError('order/rare', 'order/rare', 'This is rare. {"orderId":7}'),
    'This is rare.',
  ],
  [
    'a gift card was used',
    new ServerError('409', ErrorReferences.GIFT_CARD_USED, 'Used already'),
    'A gift card or coupon from this order has been used, so its money cannot be given back.',
  ],
  [
    'a number was given already',
    new ServerError('409', 'tax_receipt/number_given', 'Given already', { next: 'B0100000007' }),
    'This number was given already. The next free one is B0100000007.',
  ],
  [
    'something on the way answers that the server is away',
    answered('AxiosError: Request failed with status code 502', 502),
    'That did not work. Check the connection and try again.',
  ],
  [
    'something on the way breaks',
    answered('AxiosError: Request failed with status code 500', 500),
    'Something went wrong',
  ],
  [
    'the device has no room left',
    new DatabaseError('Error finalizing statement'),
    'This device could not store that. Free some space and try again.',
  ],
  ['a program is wrong', new TypeError('x is not a function'), 'Something went wrong'],
  ['nobody is signed in', new Error('api_session_token'), 'Something went wrong'],
  ['a terminal says why', new Error('The card was removed'), 'Something went wrong. The card was removed'],
])('when %s, people read why', (_, failure, title) => {
  expect(connectionErrorTitle(failure)).toBe(title);
});

it('says a refusal in the words of its screen where that has some, and it stays a refusal', async () => {
  const refused = new ServerError('409', 'payment/amount_exceeds_due', 'That is not what is due');
  // inWords builds a new error and copies the status over, so it has to be set before the call.
  refused.status = 409;
  const failure = await inWords(Promise.reject(refused), { [refused.reference]: () => 'Too much' }).catch(one => one);
  expect(connectionErrorTitle(failure)).toBe('Too much');
  expect(isRefused(failure)).toBe(true);
});
