/*
 * Supplies a code-entry sheet with its wording and with the request that answers an entered code.
 * The request carries the current user's id next to the code, and its SubscriptionShare goes back
 * to the CodeSheet base class.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { SubscriptionCodesApi } from '@/api/subscriptionCodes';
import { textsOf } from '@/foundation/texts/Localization';
import { sharing } from '@/foundation/texts/sharing';
import type { SubscriptionShare } from '@/models/subscriptions/SubscriptionShare';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { CodeSheet } from '@/ui/sheets/CodeSheet';

const texts = textsOf(sharing);

/** Takes the code with which a member lets somebody use her membership, too. */
class SharedMembershipSheet extends CodeSheet<object, SubscriptionShare> {
  about() {
    return {
      title: texts.sharing_join,
      placeholder: texts.sharing_code,
      confirmTitle: texts.word_add,
      unknown: texts.sharing_unknown,
      testID: 'membership-share',
    };
  }

  /**
   * With nobody signed in the id is null and the request is still made. Nothing is caught here, so
   * a failed request reaches whoever called find.
   */
  protected find(code: string) {
    const me = ApplicationManager.getInstance().getUser()?.id ?? null;
    return ConnectionManager.getInstance(SubscriptionCodesApi).subscriptionShareConfirmCode(me, code);
  }
}

export default withAppearance(SharedMembershipSheet);
