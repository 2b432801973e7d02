/*
 * Shows one movement of an account as a form, to enter a new one or to change a saved one. The
 * route brings the account and perhaps the movement, from which begin makes the record that the
 * form starts with. Edits live in the draft, which is checked by problem and sent by save, while
 * the saved record decides what is locked. Accounts that can receive a transfer are loaded apart
 * from the record, and the choice of a transfer waits for them.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { FinanceApi } from '@/api/finance';
import { EventManager, EventType } from '@/foundation/EventManager';
import { type Owner, session } from '@/foundation/session';
import { financial } from '@/foundation/texts/financial';
import { textsOf } from '@/foundation/texts/Localization';
import type { FinancialAccount, FinancialAccountSerialized } from '@/models/finance/FinancialAccount';
import { FinancialMovement, type FinancialMovementSerialized, MovementKind } from '@/models/finance/FinancialMovement';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import AmountField from '@/ui/controls/AmountField';
import ChoiceField from '@/ui/controls/ChoiceField';
import DateField from '@/ui/controls/DateField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import SwitchRowComponent from '@/ui/lists/SwitchRowComponent';
import NoticeStrip from '@/ui/parts/NoticeStrip';
import Section from '@/ui/parts/Section';
import { describeMovement } from './FinancialMovementComponent';

const texts = textsOf(financial);

/**
 * Both arrive serialized and are turned into models here. Without a line the form begins with an
 * empty movement dated now.
 */
interface Params {
  accountSerialized: FinancialAccountSerialized;
  lineSerialized?: FinancialMovementSerialized;
}

/** Money that moved, new or saved. What follows from a payment is only read here. */
class FinancialMovementDetailView extends RecordForm<
  FinancialMovement,
  ScreenProps<Params>,
  { peers: FinancialAccount[] }
> {
  about() {
    return {
      name: 'FinancialMovementDetailView',
      title: this.isNew ? texts.financial_movement_save : texts.financial_movement,
      testID: 'financial-movement-detail',
    };
  }

  /**
   * Deserialized anew at each access, so two reads give separate objects. Compare accounts by id,
   * as loadPeers does, and not by reference.
   */
  private get account() {
    return this.props.route.params!.accountSerialized.deserialize();
  }

  /**
   * The kind is written into type, because the chips, the checks and the transfer field read type
   * directly rather than ask getKind.
   */
  begin() {
    const known = this.props.route.params?.lineSerialized?.deserialize();
    return (
      known?.copyWith({ type: known.getKind() }) ?? new FinancialMovement().copyWith({ transactionDate: new Date() })
    );
  }
  /**
   * Starts empty, so a transfer is not on offer until loadPeers has found somewhere to send it.
   */
  protected override extra() {
    return { peers: [] };
  }

  /**
   * Saved movements skip this request, since the field for the other account appears on new ones
   * alone.
   */
  override componentDidMount() {
    super.componentDidMount();
    if (this.isNew) this.loadPeers();
  }

  /** Where a transfer can go. */
  private loadPeers = () => {
    // With no owner there is nobody to ask for, so peers stays empty and the transfer stays
    // hidden.
    const owner = session().getOwner();
    // These two narrow the answer: an account can't transfer to itself, and the other side must
    // have the same currency. Closed accounts drop out too.
    const { id, currency } = this.account;
    if (!owner) return;
    this.load(
      'FinancialMovementDetailView/loadPeers',
      () => ConnectionManager.getInstance(FinanceApi).listFinancialAccounts(owner.userId, owner.businessId),
      accounts =>
        this.setState({
          peers: accounts.filter(one => one.id !== id && one.currency === currency && !one.isClosed()),
        }),
    );
  };

  /**
   * Asks the saved record and not the draft, so no edit in the form can unlock a booked movement.
   */
  protected override canSave() {
    return !this.record.isBooked();
  }

  /**
   * Returns the text of the first problem, or null when the draft may be saved. An amount of zero
   * is refused like a missing one. A new transfer of 50 without a counter account fails on the
   * second check, but a saved transfer passes, as the form gives no field to fill that in.
   */
  protected override problem({ type, amount, counterAccountId }: FinancialMovement) {
    if (!amount) return texts.word_wrong_value;
    const needsAccount = this.isNew && type === MovementKind.TRANSFER && !counterAccountId;
    return needsAccount ? texts.financial_movement_no_account : null;
  }

  /**
   * Both calls go to the account from the route, so an edit doesn't move the line to another
   * account.
   */
  save({ userId, businessId }: Owner, draft: FinancialMovement) {
    const api = ConnectionManager.getInstance(FinanceApi);
    const { id } = this.account;
    return this.isNew
      ? api.createFinancialTransaction(userId, businessId, id, draft)
      : api.updateFinancialTransaction(userId, businessId, id, draft);
  }
  protected override remove({ userId, businessId }: Owner, { id }: FinancialMovement) {
    return ConnectionManager.getInstance(FinanceApi).deleteFinancialTransaction(
      userId,
      businessId,
      this.account.id,
      id,
    );
  }

  /**
   * Tells the listeners of this event that figures or lists may be out of date. The bank activity
   * list names the same event.
   */
  protected override announce() {
    EventManager.getInstance().dispatchEvent(EventType.FINANCIAL_CHANGED);
  }

  /**
   * Kinds the movement may take. A saved expense can become income and the reverse, but a saved
   * transfer leaves one entry, and with a single entry fields draws no chips.
   */
  private get kinds() {
    const kinds = [
      { value: MovementKind.EXPENSE as string, text: texts.financial_kind_expense },
      { value: MovementKind.INCOME as string, text: texts.financial_kind_income },
      { value: MovementKind.TRANSFER as string, text: texts.financial_kind_transfer },
    ];
    const isTransfer = (value: string) => value === MovementKind.TRANSFER;
    // A transfer stands at two accounts, and stays one.
    if (!this.isNew) return kinds.filter(({ value }) => isTransfer(value) === isTransfer(this.record.type!));
    // A new movement offers a transfer once at least one peer is known. Before that, or if loading
    // fails, income and expense remain.
    return this.state.peers.length ? kinds : kinds.filter(({ value }) => !isTransfer(value));
  }

  fields() {
    const { draft, peers } = this.state;
    const { currency } = this.account;
    // Booked movements lose the chips and the pending switch and gain a notice. Their description
    // field shows the derived wording instead of the draft's text, which works because that value
    // is spread after the binding.
    const isBooked = this.record.isBooked();
    return (
      <>
        {isBooked && <NoticeStrip icon="information-outline" text={texts.financial_movement_booked} />}
        {!isBooked && this.kinds.length > 1 && (
          <ChoiceChips choices={this.kinds} {...this.bindChoice('type')} value={draft.type!} />
        )}
        <Section fields>
          <AmountField {...this.bindValue('amount')} placeholder={texts.word_amount} currency={currency} required />
          {this.isNew && draft.type === MovementKind.TRANSFER && (
            <ChoiceField
              {...this.bindValue('counterAccountId')}
              placeholder={texts.financial_movement_to}
              options={peers.map(({ id, name }) => ({ value: id, title: name ?? '' }))}
            />
          )}
          <TextInputComponent
            {...this.bind('description')}
            {...(isBooked && { value: describeMovement(this.record) })}
            placeholder={texts.financial_movement_what}
          />
          <DateField {...this.bindDay('transactionDate')} placeholder={texts.word_date} required />
        </Section>
        {!isBooked && (
          <Section>
            <SwitchRowComponent
              title={texts.financial_movement_pending}
              active={draft.status === 'pending'}
              onChange={isPending => this.change({ status: isPending ? 'pending' : 'posted' })}
              testID="financial-movement-detail-pending"
            />
          </Section>
        )}
      </>
    );
  }
}

export default withAppearance(FinancialMovementDetailView);
