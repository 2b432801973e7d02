import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { ServerError } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneRefused } from '@/foundation/texts/orvanes/orvaneRefused';

const texts = textsOf(orvaneRefused);

const GONE = 'request/not_found';

const reasons: Record<string, keyof typeof orvaneRefused> = {
  [GONE]: 'orvane_refused_gone',
  [ErrorReferences.AUTH_FORBIDDEN]: 'orvane_refused_manager',
  [ErrorReferences.GENERAL_RECORD_NOT_FOUND]: 'orvane_refused_code',
  'organization/left': 'orvane_refused_left',
  'membership/known': 'orvane_refused_known',
  'membership/only_manager': 'orvane_refused_only_manager',
  'node/parent': 'orvane_refused_target',
  'node/below_itself': 'orvane_refused_below_itself',
  'broadcast/nobody': 'orvane_refused_nobody',
  'broadcast/target': 'orvane_refused_target',
  'broadcast/published': 'orvane_refused_published',
};

const hasReference = (failure: unknown, reference: string): failure is ServerError =>
  failure instanceof ServerError && failure.reference === reference;

/** What people ask of an organization. A refusal that they may meet says why in their language. */
export const explained = <Answer>(asked: Promise<Answer>): Promise<Answer> =>
  asked.catch(failure => {
    const reason = failure instanceof ServerError && reasons[failure.reference];
    throw reason ? new ServerError(failure.code, failure.reference, texts[reason], failure.details) : failure;
  });

/** A page about something that a colleague takes away closes, as it does for whoever takes it away here. */
export async function whileThere<Shown>(asked: Promise<Shown>, shown: Shown | null, leave: () => void): Promise<Shown> {
  try {
    return await explained(asked);
  } catch (failure) {
    if (!shown || !hasReference(failure, GONE)) throw failure;
    leave();
    return shown;
  }
}
