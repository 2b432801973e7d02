import { validate as isRnc } from 'stdnum/lib/esm/do/rnc';
import { validate as isNif } from 'stdnum/lib/esm/es/nif';
import { validate as isEin } from 'stdnum/lib/esm/us/ein';

const checks: Record<string, (number: string) => { isValid: boolean }> = { es: isNif, do: isRnc, us: isEin };

/** Some numbers that are in force break their own rules: a form may only wonder. */
export const looksWrong = (country: string | null | undefined, number: string | null) =>
  !!number?.trim() && checks[country?.toLowerCase() ?? '']?.(number.trim()).isValid === false;

/** Where the number itself decides: no Spanish register takes one that breaks the rules. */
export const isSpanishNif = (number: string) => !!number.trim() && isNif(number.trim()).isValid;

/** A number of somebody who sells in her own name, and of no company. */
export const isNifOfPerson = (number: string) => isSpanishNif(number) && /^[\dXYZ]/i.test(number.trim());
