/*
 * Lays out one payment in three exported pieces that all take the same Transaction: a head with
 * its amount, badge and date, a section of labelled facts, and a section of what people received.
 * Plain functions first turn the transaction into rows or shares, which is where missing values
 * are mostly settled, and the components then draw the result. The head and the shares get their
 * styles through withAppearance from one factory, while the facts section needs none and stays a
 * plain function. Nothing is loaded or kept in state here.
 */
import { Text, View } from 'react-native';
import {
  getTransactionStateAttributes,
  getTransactionTenderAttributes,
  getTransactionTypeAttributes,
} from '@/foundation/captions/paymentAttributes';
import { formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { terminal } from '@/foundation/texts/terminals/terminal';
import { transactionActs } from '@/foundation/texts/transactions/transactionActs';
import type { User } from '@/models/accounts/User';
import { sumOf, toAmount } from '@/models/amounts';
import { Transaction, TransactionStatus } from '@/models/payments/Transaction';
import { type TransactionTender, TransactionTenderType } from '@/models/payments/TransactionTender';
import { type TransactionTransfer, TransferType } from '@/models/payments/TransactionTransfer';
import type { Currency } from '@/models/places/Currency';
import { BasePureComponent, withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { isLiteFocus, LitePalette } from '@/ui/base/LitePalette';
import FactRow from '@/ui/lists/FactRow';
import PersonRow from '@/ui/lists/PersonRow';
import Section from '@/ui/parts/Section';
import StatusBadge from '@/ui/parts/StatusBadge';

const texts = textsOf(terminal, transactionActs);

/**
 * Order matters where the head stacks these on its amount, because later entries win: lite
 * replaces the font and colour of amount, and undone comes last, so a payment that was undone
 * keeps the secondary colour even in lite focus.
 */
const styles = (colors: Palette) => ({
  container: { gap: 8, paddingHorizontal: 24, paddingVertical: 16 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  amount: { fontFamily: FontFamily.bold, fontSize: 28, color: colors.primaryText },
  undone: { color: colors.secondaryText, textDecorationLine: 'line-through' },
  share: { fontFamily: FontFamily.special_bold, fontSize: 16, color: colors.primaryText },
  date: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText },
  lite: { fontFamily: LitePalette.fontBlack, color: LitePalette.title },
});

/** How much, of what kind, and how it stands. */
class Head extends BasePureComponent<{ transaction: Transaction }> {
  override render() {
    const { transaction } = this.props;
    const { currency, amount, type, status, state, createdAt } = transaction;
    // An empty text here makes the badge use the kind's text, and the colour is chosen by the same
    // test, so text and colour come from the same source.
    const { text, color } = getTransactionStateAttributes(state);
    // A failed payment is looked up with null instead of its type, so neither the badge nor the
    // date line names it as the sale or refund it was meant to be.
    const kind = getTransactionTypeAttributes(status === TransactionStatus.FAILED ? null : type);
    return (
      <View style={this.styles.container}>
        <View style={this.styles.line}>
          <Text
            style={[
              this.styles.amount,
              isLiteFocus() && this.styles.lite,
              transaction.isUndone() && this.styles.undone,
            ]}
            testID="transaction-detail-amount"
          >
            {formatAmount(currency, amount)}
          </Text>
          <StatusBadge text={text || kind.text} color={text ? color : kind.color} />
        </View>
        <Text style={this.styles.date}>
          {[kind.text, formatOrderDateWithHour(inShop(createdAt))].filter(Boolean).join(' · ')}
        </Text>
      </View>
    );
  }
}
export const TransactionHead = withAppearance(Head, styles);

/** A card by the phone that held it, everything else by its kind. */
function nameTender(tender: TransactionTender) {
  const { PRESENT, ONLINE, CUSTOM } = TransactionTenderType;
  // The wallet is asked before the type is looked at; otherwise a card held in a phone could end
  // up under the plain word for a card.
  const wallet = tender.getWalletType();
  if (wallet) return Transaction.walletLabel(wallet);
  const { text } = getTransactionTenderAttributes(tender.type, tender.ebtAccountType, tender.cardExternalTerminal);
  // Cards taken on an external terminal are kept out of this shortcut and go by the text of their
  // attributes.
  if (!tender.cardExternalTerminal && (tender.type === PRESENT || tender.type === ONLINE)) return texts.word_card;
  // A custom tender whose name is null or empty falls through to the general text.
  return (tender.type === CUSTOM && tender.customTypeName) || text;
}

/** Only what is known; an empty line would say nothing. */
function factsOf(transaction: Transaction): [label: string, value: string | null][] {
  const { id, currency, refundedAmount, surcharge, principalUser, order, customer } = transaction;
  const { approvalCode, reference, transactionId, cardName } = transaction.getProcessingInformation();
  // Zero and negative amounts become null, which removes their row: a surcharge of 0 shows no line
  // at all, not a formatted zero.
  const money = (amount: unknown) => (toAmount(amount) > 0 ? formatAmount(currency, toAmount(amount)) : null);
  // The first tender with digits wins, so null, 4242, 1881 gives 4242. The payment method's digits
  // only stand in when no tender has any.
  const read = transaction.tenders.map(tender => tender.getTerminalTransactionLast4()).find(Boolean);
  const last4 = read ?? transaction.paymentMethod?.last4;
  // The order here is the order on screen. Facts can be listed unconditionally, since
  // DetailsSection drops those with a null or empty value.
  return [
    [texts.transaction_method, transaction.describeTenders(nameTender)],
    [texts.word_tips, money(transaction.getTipsAmount())],
    [texts.transaction_surcharge, money(surcharge)],
    [texts.transaction_refunded_amount, money(refundedAmount)],
    [texts.word_customer, customer?.getFullName() || order?.requestCustomer?.getFullName() || null],
    [
      transaction.isMoneyBack() ? texts.transaction_done_by : texts.transaction_taken_by,
      principalUser?.getDisplayName() ?? null,
    ],
    [texts.transaction_id, id === null ? null : `#${id}`],
    [texts.terminal_receipt_card_name, cardName ?? null],
    [texts.terminal_receipt_card_number, last4 ? `•••• ${last4}` : null],
    [texts.transaction_auth, approvalCode],
    [texts.terminal_receipt_transaction_id, transactionId],
    [texts.terminal_receipt_retrieval_reference, reference],
  ];
}

/**
 * The label is also the React key, so two facts shown together must not share one.
 */
export const DetailsSection = ({ transaction }: { transaction: Transaction }) => (
  <Section title={texts.transaction_details}>
    {factsOf(transaction).map(([label, value]) => !!value && <FactRow key={label} label={label} value={value} />)}
  </Section>
);

/** What one person got of a payment. */
interface Share {
  /**
   * The first user found on this person's transfers. It is null when none carries one, and the row
   * then has an empty name.
   */
  user: User | null;
  userId: number;
  /**
   * Sum over all transfers in the group, whatever their type.
   */
  amount: number;
  currency: Currency;
  /**
   * A number of transfers, not money. The row only asks whether it is above zero, so two tips
   * still show the word once.
   */
  tips: number;
  commissions: number;
}

/**
 * Gathers transfers by receiver, leaving out sales and transfers without a user. A tip of 5 and a
 * commission of 3 for user 7 become one share with amount 8, tips 1 and commissions 1. People
 * appear in the order of their first transfer, because a Map keeps insertion order.
 */
function sharesOf({ transfers, currency }: Transaction): Share[] {
  const groups = new Map<number, TransactionTransfer[]>();
  for (const transfer of transfers)
    if (transfer.userId !== null && transfer.type !== TransferType.SALE)
      groups.set(transfer.userId, [...(groups.get(transfer.userId) ?? []), transfer]);
  return [...groups].flatMap(([userId, own]) => {
    // A group is created together with its first transfer, so own[0] is always there to lend its
    // currency when the payment has none.
    const known = currency ?? own[0].currency;
    const count = (type: TransferType) => own.filter(transfer => transfer.type === type).length;
    // Without any currency the amount could not be formatted, so the person is left out: flatMap
    // dissolves the empty array.
    return known
      ? [
          {
            userId,
            user: own.find(({ user }) => user)?.user ?? null,
            amount: sumOf(own, transfer => transfer.amount),
            currency: known,
            tips: count(TransferType.TIP),
            commissions: count(TransferType.COMMISSION),
          },
        ]
      : [];
  });
}

/** Who got how much of it. */
class Shares extends BasePureComponent<{ transaction: Transaction }> {
  /**
   * An arrow property, so that this.styles still resolves when the function is handed to map on
   * its own.
   */
  private renderShare = ({ userId, user, amount, currency, tips, commissions }: Share) => (
    <PersonRow
      key={userId}
      id={userId}
      height={60}
      name={user?.getDisplayName() ?? ''}
      picture={user?.getDisplayImage()}
      initials={user?.getInitials()}
      text={[tips > 0 && texts.word_tip, commissions > 0 && texts.transaction_commission].filter(Boolean).join(' · ')}
    >
      <Text style={this.styles.share}>{formatAmount(currency, amount)}</Text>
    </PersonRow>
  );

  override render() {
    const shares = sharesOf(this.props.transaction);
    // With no shares this yields false, which React skips, so no title stands above an empty
    // section.
    return (
      shares.length > 0 && (
        <Section title={texts.transaction_tips_and_commissions}>{shares.map(this.renderShare)}</Section>
      )
    );
  }
}
export const SharesSection = withAppearance(Shares, styles);
