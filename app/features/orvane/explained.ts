import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { ServerError } from '@/foundation/logs/ServerError';
import { textsOf } from '@/foundation/texts/Localization';
import { orvaneRefused } from '@/foundation/texts/orvanes/orvaneRefused';

const texts = textsOf(orvaneRefused);

const reasons: Record<string, keyof typeof orvaneRefused> = {
  [ErrorReferences.GENERAL_RECORD_NOT_FOUND]: 'orvane_refused_code',
  'organization/left': 'orvane_refused_left',
  'membership/known': 'orvane_refused_known',
  'membership/only_manager': 'orvane_refused_only_manager',
  'broadcast/nobody': 'orvane_refused_nobody',
  'broadcast/target': 'orvane_refused_target',
};

/** What people ask of an organization. A refusal that they may meet says why in their language. */
export const explained = <Answer>(asked: Promise<Answer>): Promise<Answer> =>
  asked.catch(failure => {
    const reason = failure instanceof ServerError && reasons[failure.reference];
    throw reason ? new ServerError(failure.code, failure.reference, texts[reason], failure.details) : failure;
  });
