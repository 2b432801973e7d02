/*
 * Asks for a name in a sheet and creates a customer from it. The button and the keyboard's done
 * key both lead to handlePressContinue, which checks the name, has CustomerManager create the
 * record and answers the sheet with the result. A failure leaves the sheet unanswered and shows
 * its reason below the name.
 */
import type React from 'react';
import { CustomerManager } from '@/features/draft/caches/CustomerManager/CustomerManager';
import { error } from '@/foundation/logs/errors';
import { connectionErrorReason } from '@/foundation/logs/errorTitles';
import { customer } from '@/foundation/texts/customers/customer';
import { textsOf } from '@/foundation/texts/Localization';
import { Customer, CustomerType } from '@/models/customers/Customer';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { TextSheetContent } from '@/ui/sheets/TextSheetContent';

const texts = textsOf(customer);

interface State {
  name: string;
  isSaving: boolean;
  problem: string | null;
}

const EMPTY: State = { name: '', isSaving: false, problem: null };

/** Adds a customer in the middle of a sale, with nothing but a name. */
class CustomerQuickAddComponent extends AnswerSheet<object, void, Customer, State> {
  override state = EMPTY;

  /**
   * The component stays mounted between uses, so the state is put back here; otherwise the name
   * and the problem of the last time would still be there.
   */
  protected override opened() {
    this.setState(EMPTY);
  }

  handlePressContinue = async () => {
    const fullName = this.state.name.trim();
    // A press while the first one is still being saved is dropped, as it would create a second
    // customer with the same name.
    if (this.state.isSaving) return;
    // The name is trimmed before this check, so one made of blanks counts as missing too.
    if (!fullName) return this.setState({ problem: texts.customer_quick_missing });
    this.setState({ isSaving: true, problem: null });
    try {
      // A name is no sign of the same person.
      const added = new Customer().copyWith({ fullName, type: CustomerType.PERSON, default: false });
      // Awaited inside the try, so that a failed creation reaches the catch and the sheet is
      // answered only with a customer who was really created.
      this.answer(await CustomerManager.getInstance().createCustomer(added, null, true));
    } catch (failure) {
      error('CustomerQuickAddComponent/handlePressContinue', failure);
      this.setState({ problem: connectionErrorReason(failure) });
    }
    // Reached after success and failure alike; without it the guard above would refuse another
    // try.
    this.setState({ isSaving: false });
  };

  protected override look() {
    return { snapPoints: [230], label: texts.customer_quick_title, testID: 'customer-quick' };
  }

  protected override content(): React.ReactNode {
    const { name, isSaving, problem } = this.state;
    return (
      <TextSheetContent
        title={texts.customer_quick_title}
        placeholder={texts.customer_quick_name}
        value={name}
        onChangeText={text => this.setState({ name: text, problem: null })}
        onSubmitEditing={this.handlePressContinue}
        autoCapitalize="words"
        autoComplete="name"
        autoCorrect={false}
        returnKeyType="done"
        onConfirm={this.handlePressContinue}
        confirmTitle={texts.customer_add}
        loading={isSaving}
        problem={problem}
        testIDPrefix="customer-quick"
      />
    );
  }
}

export default withAppearance(CustomerQuickAddComponent);
