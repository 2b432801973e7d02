/*
 * Draws a transaction in a list, with a person or business, what the payment was for, its date and
 * its amount. Render works out name, kind and date once, then places them either in two lines or
 * in the columns of a wide layout; both share the same picture and amount. Whether the application
 * runs in professional mode decides whose name is shown and how the amount is colored.
 */
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import {
  getTransactionStateAttributes,
  getTransactionStatusAttributes,
  getTransactionTypeAttributes,
} from '@/foundation/captions/paymentAttributes';
import { lettersOn } from '@/foundation/format/colors';
import { formatDateHour, formatOrderDateWithHour } from '@/foundation/format/dates';
import { formatAmount } from '@/foundation/format/money';
import { formatOrderDisplayLabel, getInitialsFromName } from '@/foundation/format/names';
import { inShop } from '@/foundation/format/shopDays';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { paymentLists } from '@/foundation/texts/payments/paymentLists';
import { toAmount } from '@/models/amounts';
import { type Transaction, TransactionState, TransactionStatus } from '@/models/payments/Transaction';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { isTabletHorizontal } from '@/shell/session/screen';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { Touchable } from '@/ui/controls/Touchable';
import { RowComponent } from '@/ui/lists/RowComponent';
import AvatarComponent from '@/ui/parts/AvatarComponent';
import { Icon } from '@/ui/parts/Icon';
import { ResourceResizeType, type ResourceSource } from '@/ui/parts/ResourceResizeType';
import TransactionProtectionBadgeComponent from './TransactionProtectionBadgeComponent';

const texts = textsOf(paymentLists);

interface TransactionCellProps {
  transaction: Transaction;
  onPress?: (transaction: Transaction) => void;
  /** Only what professionals got of it. */
  showTransferAmount?: boolean;
  /** Its day stands above it. */
  underDay?: boolean;
  /** Every other line of a table is tinted. */
  zebra?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * Both heights serve the styles as well as getSize, so the reported size and the drawn one change
 * together.
 */
const HEIGHT = 80;
const WIDE_HEIGHT = 50;

/**
 * The wide columns share the width left by picture, gaps and padding in the ratio 2 : 3 : 2 : 1.5.
 * With 850 left they get 200, 300, 200 and 150 whatever their texts hold, which is what keeps them
 * aligned from row to row.
 */
const styles = (colors: Palette) => ({
  container: {
    height: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 24,
    borderBottomWidth: 1,
    borderBottomColor: colors.borderContent,
  },
  texts: { flex: 1, gap: 2 },
  name: { fontFamily: FontFamily.regular, fontSize: 16, color: colors.primaryText },
  text: { fontFamily: FontFamily.regular, fontSize: 13, color: colors.secondaryText },
  end: { alignItems: 'flex-end', gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  amount: { fontFamily: FontFamily.special_bold, fontSize: 16, color: colors.primaryText },
  affected: { color: colors.secondaryText },
  // One line, in columns that stand exactly below each other.
  wide: { height: WIDE_HEIGHT },
  zebra: { backgroundColor: colors.secondaryContent },
  wide_name: { flex: 2 },
  wide_kind: { flex: 3, flexDirection: 'row', alignItems: 'center', gap: 8 },
  wide_text: { flexShrink: 1, fontSize: 15 },
  wide_date: { flex: 2, fontSize: 15 },
  wide_end: { flex: 1.5, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 6 },
});

/**
 * The list below is typed to admit null, so a transaction without a state can be looked up too and
 * simply is not found.
 */
const { DECLINED, PARTIAL_REFUNDED, REFUNDED, REVERSED, VOIDED } = TransactionState;
/** Something happened to these later, which an icon tells before the amount. */
const AFFECTED: readonly (string | null)[] = [DECLINED, PARTIAL_REFUNDED, REFUNDED, REVERSED, VOIDED];

/** Whoever sells sees who has paid, whoever buys sees where. */
function personOf({ user, customer, business, principalUser }: Transaction) {
  // A buyer sees the business if it has a name, else the principal user; a seller sees the user,
  // else the full name of the customer. When nobody is found the name is empty or undefined, and
  // render puts a general word in its place.
  const isCustomer = !ApplicationManager.getInstance().isApplicationModeProfessional();
  if (isCustomer && business?.name) return { name: business.name, picture: business.getImage() };
  const person = isCustomer ? principalUser : user;
  if (person) return { name: person.getDisplayName(), picture: person.getDisplayImage() };
  return { name: isCustomer ? '' : customer?.getFullName(), picture: null };
}

/** Each payment has a number of its own, beside that of what it pays, which the team and the customer know. */
function nameKind({ id, type, order, orderId, invoiceNumber }: Transaction) {
  // When the order itself is absent, its bare id is labelled instead.
  const label = formatOrderDisplayLabel(order ?? { id: orderId });
  const { text } = getTransactionTypeAttributes(type);
  // An invoice number takes precedence over the order. With a type text of 'Sale', id 12 and
  // invoice 7 the result is 'Sale #12 · Invoice 7'; with neither invoice nor order label the
  // second part is filtered out and 'Sale #12' remains. The trim matters when the type has no
  // text, which would otherwise leave a leading space.
  const paid = invoiceNumber ? `${texts.payments_invoice} ${invoiceNumber}` : label && `${texts.word_order} ${label}`;
  return [`${text} #${id}`.trim(), paid].filter(Boolean).join(' · ');
}

/** A payment in a list: two lines on phones, one line of columns on sideways tablets. */
class TransactionCellComponent extends RowComponent<TransactionCellProps> {
  /**
   * Has to agree with the wide flag by which render picks the layout, or rows would be drawn in
   * another height than the one reported.
   */
  getSize() {
    return isTabletHorizontal() ? WIDE_HEIGHT : HEIGHT;
  }

  renderPicture(size: number, name: string, picture: ResourceSource) {
    // The general word is no one's name, so no initials are made from it. The comparison works
    // because render falls back to this very text.
    const initials = name === texts.word_general ? undefined : getInitialsFromName(name);
    return (
      <AvatarComponent size={size} source={picture} initials={initials} resourceSizeType={ResourceResizeType.SMALL} />
    );
  }

  renderAmount() {
    const { transaction, showTransferAmount } = this.props;
    const { currency, amount, state, status } = transaction;
    // The sign is not part of this value; it is added when the amount is formatted.
    const shown = showTransferAmount ? transaction.getTransferProfessionalAmount() : toAmount(amount);
    const isAffected = AFFECTED.includes(state);
    const { icon, text } = getTransactionStateAttributes(state);
    const isBuyer = !ApplicationManager.getInstance().isApplicationModeProfessional();
    // Green is money that came in: not what a customer has paid, nor what went back, which its sign tells.
    const isPlain = transaction.isMoneyBack() || (isBuyer && status === TransactionStatus.COMPLETED);
    // Without a color of its own the amount keeps the primary text color. For an affected payment
    // the result does not show, because that style stands last in the array and its secondary
    // color wins.
    const color = isPlain
      ? undefined
      : lettersOn(this.colors.secondaryContent, getTransactionStatusAttributes(status).color);
    // Money that went back is negated on display, so 25 is formatted as -25. The state icon
    // carries its text as a label, since a screen reader could not tell its meaning otherwise.
    return (
      <View style={this.styles.line}>
        {transaction.isCancellationProtected() && <TransactionProtectionBadgeComponent />}
        {isAffected && (
          <View role="img" aria-label={text}>
            <Icon name={icon ?? 'undo'} size={22} color={this.colors.iconSecondary} />
          </View>
        )}
        <Text style={[this.styles.amount, !!color && { color }, isAffected && this.styles.affected]} numberOfLines={1}>
          {formatAmount(currency, transaction.isMoneyBack() ? -shown : shown)}
        </Text>
      </View>
    );
  }

  /**
   * At most two tenders are shown beside the kind, because they share one column and one line with
   * it.
   */
  renderWide(name: string, kind: string, date: string) {
    return (
      <>
        <Text style={[this.styles.name, this.styles.wide_name]} numberOfLines={1}>
          {name}
        </Text>
        <View style={this.styles.wide_kind}>
          <Text style={this.styles.name} numberOfLines={1}>
            {kind}
          </Text>
          {this.props.transaction
            .getTendersAttributes()
            .slice(0, 2)
            .map(({ text, icon, color }) => (
              <View key={text} style={this.styles.line}>
                <Icon name={icon ?? 'cash'} size={22} color={color} />
                <Text style={[this.styles.text, this.styles.wide_text]} numberOfLines={1}>
                  {text}
                </Text>
              </View>
            ))}
        </View>
        <Text style={[this.styles.text, this.styles.wide_date]} numberOfLines={1}>
          {date}
        </Text>
        <View style={this.styles.wide_end}>{this.renderAmount()}</View>
      </>
    );
  }

  override render() {
    const { transaction, onPress, underDay, zebra, style, testID } = this.props;
    const person = personOf(transaction);
    // A name of nothing but spaces trims to an empty string, which is why this falls back on any
    // falsy value and not just on null.
    const name = person.name?.trim() || texts.word_general;
    const kind = nameKind(transaction);
    // Both formatters get the moment already converted by inShop, so the choice between them
    // affects only how it is written.
    const date = (underDay ? formatDateHour : formatOrderDateWithHour)(inShop(transaction.createdAt));
    // The zebra tint takes effect only in the wide layout. The caller's style comes last and can
    // override all the others.
    return (
      <Touchable
        style={[this.styles.container, this.wide && this.styles.wide, this.wide && zebra && this.styles.zebra, style]}
        disabled={!onPress}
        onPress={() => onPress?.(transaction)}
        testID={testID}
      >
        {this.renderPicture(this.wide ? 32 : 50, name, person.picture)}
        {this.wide ? (
          this.renderWide(name, kind, date)
        ) : (
          <>
            <View style={this.styles.texts}>
              <Text style={this.styles.name} numberOfLines={1}>
                {name}
              </Text>
              <Text style={this.styles.text} numberOfLines={1}>
                {kind}
              </Text>
            </View>
            <View style={this.styles.end}>
              {this.renderAmount()}
              <Text style={this.styles.text}>{date}</Text>
            </View>
          </>
        )}
      </Touchable>
    );
  }
}

export default withAppearance(TransactionCellComponent, styles);
