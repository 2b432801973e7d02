/*
 * Makes an Error that carries a code, also its default message.
 */
import type { HostedFailure } from './contract';

export const failure = (code: string, message = code): HostedFailure => Object.assign(new Error(message), { code });
