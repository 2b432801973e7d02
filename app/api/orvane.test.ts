/*
 * Pins down how normalizeError turns a failed call into a code, a reference and a message, given
 * an answer from the server, a foreign answer or no answer at all.
 */
import { AxiosError, type AxiosResponse } from 'axios';
import { normalizeError } from './orvane';

/**
 * The response holds nothing but `data`, the one part of it that normalizeError reads, hence the
 * cast.
 */
const answered = (data: unknown) =>
  new AxiosError('Request failed', 'ERR_BAD_REQUEST', undefined, null, { data } as AxiosResponse);

it.each<[string, unknown, [code: string, reference: string, message: string]]>([
  ['an answer with a code alone', answered({ code: 'a/b' }), ['a/b', 'general/server_error', 'Something went wrong']],
  [
    'an answer that says what is wrong',
    answered({ reference: 'node/parent', message: 'No such group' }),
    ['general/server_error', 'node/parent', 'No such group'],
  ],
  [
    'an answer of somebody on the way',
    answered('<html>'),
    ['general/network_error', 'general/network_error', 'Request failed'],
  ],
  ['no answer', new AxiosError(), ['general/network_error', 'general/network_error', 'Network error']],
])('%s fails in the one form', (_, failure, expected) => {
  const { code, reference, message } = normalizeError(failure);
  expect([code, reference, message]).toEqual(expected);
});
