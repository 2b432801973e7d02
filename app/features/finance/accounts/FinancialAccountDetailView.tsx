/*
 * Edits a financial account as a draft, and creates or updates it depending on whether it is new.
 * The draft begins as a copy read from the route, or as a fresh account with a currency and
 * today's date. The fields bind straight to that draft, so a change of type or currency shows at
 * once in the fields that depend on it. After saving, an event tells the other finance screens to
 * load again.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { FinanceApi } from '@/api/finance';
import { EventManager, EventType } from '@/foundation/EventManager';
import { todayInShop } from '@/foundation/format/shopDays';
import { type Owner, session } from '@/foundation/session';
import { financial } from '@/foundation/texts/financial';
import { textsOf } from '@/foundation/texts/Localization';
import {
  FinancialAccount,
  type FinancialAccountSerialized,
  FinancialAccountUse,
} from '@/models/finance/FinancialAccount';
import { Currency } from '@/models/places/Currency';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ChoiceField from '@/ui/controls/ChoiceField';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Pair from '@/ui/parts/Pair';
import Section from '@/ui/parts/Section';
import { accountTypes } from './describeAccount';

const texts = textsOf(financial);

/**
 * The lists here carry text, whereas the choice fields read title.
 */
const option = ({ value, text }: { value: string; text: string }) => ({ value, title: text });

/** An account, new or saved. In which currency it is and how it began stays as it was entered. */
class FinancialAccountDetailView extends RecordForm<
  FinancialAccount,
  ScreenProps<{ accountSerialized?: FinancialAccountSerialized }>
> {
  about() {
    return {
      name: 'FinancialAccountDetailView',
      title: this.isNew ? texts.financial_account_add : texts.financial_account_edit,
      testID: 'financial-account-detail',
    };
  }

  begin() {
    const known = this.props.route.params?.accountSerialized?.deserialize();
    // A new account takes the session's currency, or US dollars if the session has none. It is a
    // starting value that can be changed while the account is new.
    const currency = (session().getCurrency() ?? Currency.USD) as Currency;
    // Today is the shop's day, which can differ from the day on the device.
    return known ?? new FinancialAccount().copyWith({ currency, openingDate: todayInShop() });
  }

  save({ userId, businessId }: Owner, draft: FinancialAccount) {
    const api = ConnectionManager.getInstance(FinanceApi);
    // A new draft has no saved id to address, so it is created; a saved one is updated under its
    // own id.
    return this.isNew
      ? api.createFinancialAccount(userId, businessId, draft)
      : api.updateFinancialAccount(userId, businessId, draft.id, draft);
  }

  protected override announce() {
    // The account list, the account page and the finance page go by this event. Without it they
    // would keep showing the former name or balance.
    EventManager.getInstance().dispatchEvent(EventType.FINANCIAL_CHANGED);
  }

  private renderOpening() {
    const { currency } = this.state.draft;
    // Asked of the draft on each rendering: once a card type is chosen, the same openingBalance
    // field asks for a debt instead of a balance.
    const isCard = this.state.draft.isCard();
    return (
      <Section title={texts.financial_account_opening} fields>
        <Pair>
          <AmountField
            {...this.bindValue('openingBalance')}
            placeholder={isCard ? texts.financial_account_opening_debt : texts.financial_account_opening_balance}
            currency={currency}
            required
          />
          <DateField {...this.bindValue('openingDate')} placeholder={texts.financial_account_opening_date} required />
        </Pair>
      </Section>
    );
  }

  fields() {
    const { draft } = this.state;
    const uses = [
      { value: FinancialAccountUse.BUSINESS, text: texts.financial_account_business },
      { value: FinancialAccountUse.PERSONAL, text: texts.financial_account_personal },
    ];
    // Offers each value of Currency. The stored value stays as it is, and upper case is for
    // display.
    const currencies = Object.values(Currency).map(value => ({ value, text: value.toUpperCase() }));
    // Type, currency and the opening section are rendered for a new account alone, which is what
    // keeps them fixed later. Name and use can be changed at any time. The credit limit appears as
    // long as the draft is a card, also on a saved account, and its amount follows the draft's
    // currency.
    return (
      <>
        <Section fields>
          <TextInputComponent
            {...this.bind('name')}
            placeholder={texts.financial_account_name}
            autoFocus={this.isNew}
            required
          />
          {this.isNew && (
            <Pair>
              <ChoiceField
                {...this.bindValue('type')}
                placeholder={texts.financial_account_type}
                options={accountTypes().map(option)}
              />
              <ChoiceField
                {...this.bindValue('currency')}
                placeholder={texts.financial_account_currency}
                options={currencies.map(option)}
              />
            </Pair>
          )}
          <ChoiceField
            {...this.bindValue('use')}
            placeholder={texts.financial_account_use}
            options={uses.map(option)}
          />
          {draft.isCard() && (
            <AmountField
              {...this.bindValue('creditLimit')}
              placeholder={texts.financial_account_limit}
              currency={draft.currency}
            />
          )}
        </Section>
        {this.isNew && this.renderOpening()}
      </>
    );
  }
}

export default withAppearance(FinancialAccountDetailView);
