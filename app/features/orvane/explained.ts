/*
 * Turns refusals of the organization requests into sentences for people. A request passes through
 * explained, which hands it on with the table of reasons; whileThere builds on that for pages
 * whose subject may vanish while they are open.
 */
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { inWords } from '@/foundation/logs/inWords';
import { hasReference } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneRefused } from '@/foundation/texts/orvanes/orvaneRefused';

const texts = textsOf(orvaneRefused);

/**
 * Keyed by the reference of a failure. Each entry is a function, so its text is looked up only
 * when it is called.
 */
const reasons = {
  [ErrorReferences.NOT_FOUND]: () => texts.orvane_refused_gone,
  [ErrorReferences.AUTH_FORBIDDEN]: () => texts.orvane_refused_manager,
  [ErrorReferences.GENERAL_RECORD_NOT_FOUND]: () => texts.orvane_refused_code,
  'organization/left': () => texts.orvane_refused_left,
  'membership/known': () => texts.orvane_refused_known,
  'membership/only_manager': () => texts.orvane_refused_only_manager,
  'node/parent': () => texts.orvane_refused_target,
  'node/below_itself': () => texts.orvane_refused_below_itself,
  'broadcast/nobody': () => texts.orvane_refused_nobody,
  'broadcast/target': () => texts.orvane_refused_target,
  'broadcast/published': () => texts.orvane_refused_published,
};

/** What people ask of an organization. */
export const explained = <Answer>(asked: Promise<Answer>): Promise<Answer> => inWords(asked, reasons);

/** A page about something that a colleague takes away closes, as it does for whoever takes it away here. */
export async function whileThere<Shown>(asked: Promise<Shown>, shown: Shown | null, leave: () => void): Promise<Shown> {
  try {
    return await explained(asked);
  } catch (failure) {
    // With nothing shown yet there is no page content to fall back on, so even a NOT_FOUND goes on
    // to the caller, as does every other failure.
    if (!shown || !hasReference(failure, ErrorReferences.NOT_FOUND)) throw failure;
    // The page is left first, and the caller then gets what was shown before instead of an error.
    leave();
    return shown;
  }
}
