/*
 * Shows the bank lines of a business with a count for each reconciliation state, and puts reject
 * and confirm buttons under a line whose link is still a suggestion. One summary from the server
 * feeds both the tiles and the rows. A rescan puts the summary it gets back straight on the
 * screen, while an answer to a suggestion stores nothing and announces FINANCIAL_CHANGED, the
 * event that about() names. Pressing a row hands the line to the detail screen, together with the
 * wish to begin with the expense candidates.
 */
import { View } from 'react-native';
import { BankingApi } from '@/api/banking';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EventManager, EventType } from '@/foundation/EventManager';
import { getPrettyDateSmallDayMonth } from '@/foundation/format/dates';
import { dizizov } from '@/foundation/texts/dizizov';
import { textsOf } from '@/foundation/texts/Localization';
import type {
  DizizovBankTransaction,
  DizizovReconciliationItem,
  DizizovReconciliationSummary,
} from '@/models/finance/bankRecords';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { Overview } from '@/ui/archetypes/Overview';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import IconButton from '@/ui/controls/IconButton';
import AmountRow from '@/ui/lists/AmountRow';
import FigureTiles from '@/ui/lists/FigureTiles';
import EmptySectionComponent from '@/ui/parts/EmptySectionComponent';
import Section from '@/ui/parts/Section';
import { describeLink, formatDizizovMoney, nameOfLine, presentDizizovApiError, signedMoney } from './describeBank';

const texts = textsOf(dizizov);

const styles = () => ({ buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 24, paddingBottom: 16 } });

/** All lines of the bank of which nobody has said yet what they have paid. */
class DizizovReconciliationView extends Overview<DizizovReconciliationSummary, ScreenProps<{ businessId: number }>> {
  /**
   * The event here is the one that update dispatches after an answer. Since update keeps no data
   * itself, the two have to stay the same.
   */
  about() {
    return {
      name: 'DizizovReconciliationView',
      title: texts.dizizov_reconciliation_title,
      testID: 'dizizov-reconciliation',
      event: EventType.FINANCIAL_CHANGED,
    };
  }

  /**
   * The route has to bring its params: the assertion does nothing at run time, so a missing object
   * throws on this read.
   */
  private get businessId() {
    return this.props.route.params!.businessId;
  }

  /**
   * Counts and items come in one answer, so a single request fills the whole screen.
   */
  fetch() {
    return ConnectionManager.getInstance(BankingApi).getDizizovReconciliation(this.businessId);
  }

  /**
   * The reply is a whole summary and is kept as the new data without a second request. Unlike
   * update, this dispatches no event.
   */
  private rescan = () =>
    this.act(
      'DizizovReconciliationView/rescan',
      () => ConnectionManager.getInstance(BankingApi).rescanDizizovReconciliation(this.businessId),
      data => this.keep({ data }),
    );
  /** One answer at a time: confirmed and rejected is nothing. */
  private update = (linkId: number, action: 'confirm' | 'reject') =>
    this.act(
      'DizizovReconciliationView/update',
      () => ConnectionManager.getInstance(BankingApi).updateDizizovReconciliation(this.businessId, linkId, action),
      () => EventManager.getInstance().dispatchEvent(EventType.FINANCIAL_CHANGED),
    );
  /**
   * The dialog has room for one title, so the failure is put into words first. Without a mounted
   * dialog the optional call shows nothing.
   */
  protected override presentFailure(failure: unknown) {
    this.dialogComponent.current?.present({ title: presentDizizovApiError(failure) });
  }

  protected override buttons() {
    return (
      <IconButton
        icon="magnify-scan"
        label={texts.dizizov_reconciliation_rescan}
        accent
        onPress={this.rescan}
        testID="dizizov-reconciliation-rescan"
      />
    );
  }

  /** What nothing fits by itself, somebody looks for among the bills. */
  private open = (transaction: DizizovBankTransaction, startCandidates: boolean) =>
    navigate(this.props.navigation, Screens.DIZIZOV_TRANSACTION_DETAIL, {
      businessId: this.businessId,
      transaction,
      startCandidates,
    });

  /**
   * An arrow function, because sections hands it to map unbound and it needs this. The row passes
   * !link when pressed: a line without a link asks for the candidates at once, a linked one just
   * opens.
   */
  private renderItem = ({ transaction, link, state }: DizizovReconciliationItem) => {
    // A state that is not among these four would give undefined, which the filter in the row's
    // text drops.
    const states = {
      matched: texts.dizizov_reconciliation_matched,
      possible_match: texts.dizizov_reconciliation_possible,
      discrepancy: texts.dizizov_reconciliation_discrepancy,
      unmatched: texts.dizizov_reconciliation_unmatched,
    };
    // No link, no difference and a difference of 0 all end as a falsy value and leave the text. A
    // difference of 5 adds the label, a colon and the formatted 5.
    const difference =
      !!link?.amountDifference &&
      `${texts.dizizov_reconciliation_difference}: ${formatDizizovMoney(link.amountDifference, transaction.currency)}`;
    // Any link, whatever its status, is described by its record, so the wording of the state
    // appears only on lines without one. An unmatched line thus reads as its state, a dot and the
    // day.
    const about = [link ? describeLink(link) : states[state], getPrettyDateSmallDayMonth(transaction.transactionDate)];
    return (
      <View key={transaction.id}>
        <AmountRow
          id={transaction.id}
          icon={transaction.direction === 'credit' ? 'arrow-bottom-left' : 'arrow-top-right'}
          name={nameOfLine(transaction)}
          text={[...about, difference].filter(Boolean).join(' · ')}
          amount={signedMoney(transaction)}
          onPress={() => this.open(transaction, !link)}
          testID={`dizizov-reconciliation-${transaction.id}`}
        />
        {link?.status === 'suggested' && (
          <View style={this.styles.buttons}>
            {(['reject', 'confirm'] as const).map(action => (
              <ButtonComponent
                key={action}
                inverse
                title={texts[`dizizov_reconciliation_${action}`]}
                onPress={() => this.update(link.id, action)}
                style={this.theme.flex_1}
                testID={`dizizov-reconciliation-${action}-${link.id}`}
              />
            ))}
          </View>
        )}
      </View>
    );
  };

  /**
   * The counts are taken as the server sent them and are not added up from the items. Whether the
   * empty note appears depends on the items alone, even if a count is above zero.
   */
  sections({ counts, items }: DizizovReconciliationSummary) {
    const { positive, gold, launcherOrange, destructive } = this.colors;
    // The number becomes text here, so a count of 0 arrives as "0", which is not falsy.
    const figure = (label: string, value: number, icon: string, color: string) => ({
      ...{ label, value: String(value), icon, color },
    });
    return [
      {
        across: true,
        body: (
          <View style={this.theme.mt16}>
            <FigureTiles
              figures={[
                figure(texts.dizizov_reconciliation_possible, counts.possibleMatch, 'help-circle-outline', gold),
                figure(
                  texts.dizizov_reconciliation_unmatched,
                  counts.unmatched,
                  'alert-circle-outline',
                  launcherOrange,
                ),
                figure(texts.dizizov_reconciliation_discrepancy, counts.discrepancy, 'scale-unbalanced', destructive),
                figure(texts.dizizov_reconciliation_matched, counts.matched, 'check-circle-outline', positive),
              ]}
              testID="dizizov-count"
            />
          </View>
        ),
      },
      {
        across: true,
        body: items.length ? (
          <Section>{items.map(this.renderItem)}</Section>
        ) : (
          <EmptySectionComponent title={texts.dizizov_reconciliation_empty} icon="check-circle-outline" />
        ),
      },
    ];
  }
}

/**
 * The styles function is handed over here, and renderItem reads its result as this.styles.buttons.
 */
export default withAppearance(DizizovReconciliationView, styles);
