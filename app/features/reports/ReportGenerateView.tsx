/*
 * Offers kinds of report for a range of days, requests the one that is tapped, and then presents a
 * link to it or goes back. The range in state is shared by the date picker, the chips and the
 * request, so a report covers whatever is chosen at the moment of the tap. The country of the
 * business or user sets the starting range and adds rows for Spain and the Dominican Republic,
 * while permissions decide which of the rows appear.
 */
import React from 'react';
import { ScrollView, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ReportsApi } from '@/api/reports';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { getPrettyReportName } from '@/foundation/captions/documentAttributes';
import { type DateRange, getLastMonth, getLastQuarter } from '@/foundation/format/periods';
import { monthSoFar, todayInShop } from '@/foundation/format/shopDays';
import { inWords } from '@/foundation/logs/inWords';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { ops } from '@/foundation/texts/ops';
import { report } from '@/foundation/texts/report';
import { stats } from '@/foundation/texts/stats';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { EntityType } from '@/shell/session/entity';
import { withAppearance } from '@/ui/base/BaseComponent';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import type { Range } from '@/ui/controls/DateRange';
import { ChoiceChips } from '@/ui/lists/ChoiceChips';
import ListTools from '@/ui/lists/ListTools';
import OptionRowComponent from '@/ui/lists/OptionRowComponent';
import PeriodTools from '@/ui/lists/PeriodTools';
import Section from '@/ui/parts/Section';

const texts = textsOf(report, ops, stats);

/**
 * The first word of each pair serves as list key, caption key, test id and, with its underscore
 * replaced, as the type sent to the server. A new kind therefore also needs a text under
 * report_text_ and its name.
 */
const KINDS = [
  ['payments', 'credit-card-outline'],
  ['orders', 'receipt-text-outline'],
  ['items', 'tag-outline'],
  ['taxes', 'percent-outline'],
  ['earnings', 'hand-coin-outline'],
  ['expenses', 'cart-outline'],
  ['hours', 'clock-outline'],
] as const;

/**
 * Kept apart from the other kinds because it is shown only for Spain, and only to those who may
 * read the books.
 */
const SPANISH_KIND = ['issued', 'file-document-outline'] as const;

const DGII_KINDS = [
  ['dgii_606', 'cart-outline'],
  ['dgii_607', 'cash-register'],
  ['dgii_608', 'file-cancel-outline'],
] as const;

/** Whoever works for a business is judged by where that is, all others by where they live. */
function countryOfBooks() {
  // Gives a lower-case code such as 'es', or undefined when a part of the address is missing.
  // Callers have to cope with undefined.
  const application = ApplicationManager.getInstance();
  const isForBusiness = application.resolveEntity()?.entity === EntityType.BUSINESS;
  const detail = isForBusiness ? application.getBusiness()?.businessDetail : application.getUser()?.userDetail;
  return detail?.address?.country?.isoCode2?.toLowerCase();
}

/**
 * The period helpers and the date picker name the two ends differently; this translates from the
 * first to the second.
 */
const rangeOf = ({ dateFrom: from, dateTo: to }: DateRange): Range => ({ from, to });

/** The last ones are what bookkeepers ask for. */
const periods = {
  this: monthSoFar,
  // Periods are functions rather than fixed values, so the days are worked out anew at each call
  // and follow the calendar while the app stays open.
  last: () => rangeOf(getLastMonth()),
  quarter: () => rangeOf(getLastQuarter()),
};
type Period = keyof typeof periods;

/** By then the tax office wants to know of the last month. */
const DUE_DAY = 15;

/** What somebody has most likely come for. */
function firstChoice(): Range {
  // Months count from 0, so the remainder is 0 in January, April, July and October, the months
  // that follow a quarter. In Spain that test comes first and holds for the whole month, whatever
  // the day.
  const today = todayInShop();
  // An unknown country becomes an empty text, which matches neither code and so leads to the
  // current month.
  const country = countryOfBooks() ?? '';
  // Small businesses in Spain declare each quarter in the month after it.
  if (country === 'es' && today.getMonth() % 3 === 0) return periods.quarter();
  // On the 15th a Dominican business still starts with last month, on the 16th with this one.
  // Spain follows the same rule in the months that do not open a quarter, such as February.
  return ['do', 'es'].includes(country) && today.getDate() <= DUE_DAY ? periods.last() : periods.this();
}

/**
 * The plus turns each end into a number, so two dates made separately for the same moment are
 * equal; comparing the objects themselves would fail, and no chip would light up for its period.
 */
const isSame = (one: Range, other: Range) => +one.from === +other.from && +one.to === +other.to;

/** Makes a table of the days that were chosen. */
class ReportGenerateView extends ScreenComponent<ScreenProps, { range: Range }> {
  /**
   * Worked out once, when the screen is created. A country that becomes known later changes the
   * rows but not the range already chosen.
   */
  override state = { range: firstChoice() };
  private share = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();

  /**
   * Takes the type as the server spells it, with a hyphen. Owner ids fall back to null when the
   * session has no owner, and two known refusals get their own words. An answer with a link opens
   * the share dialog over this screen; one without a link leaves the screen.
   */
  handleOnGenerate = (reportType: string) => {
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    const { from: dateFrom, to: dateTo } = this.state.range;
    this.act(
      'ReportGenerateView/handleOnGenerate',
      () =>
        inWords(
          ConnectionManager.getInstance(ReportsApi).requestReportGeneration(userId, businessId, {
            dateFrom,
            dateTo,
            reportType,
          }),
          {
            'report/no_tax_id': () => texts.report_no_tax_id,
            'report/not_registered': () => texts.report_not_registered,
          },
        ),
      ({ resourceUrl }) => {
        const title = getPrettyReportName(reportType);
        // One that takes longer appears among the others.
        if (resourceUrl) this.share.current?.present({ title, link: resourceUrl });
        else this.props.navigation.goBack();
      },
    );
  };

  /**
   * An arrow property, so that it keeps its this when handed straight to map. Replacing the first
   * underscore is enough, as no kind has more than one: 'dgii_606' is sent as 'dgii-606', and
   * 'orders' stays as it is.
   */
  private renderKind = ([kind, icon]: (typeof KINDS | typeof DGII_KINDS)[number] | typeof SPANISH_KIND) => (
    <OptionRowComponent
      key={kind}
      icon={icon}
      title={getPrettyReportName(kind)}
      subtitle={texts[`report_text_${kind}`]}
      onPress={() => this.handleOnGenerate(kind.replace('_', '-'))}
      testID={`report-generate-${kind}`}
    />
  );

  override render() {
    const { range } = this.state;
    // Read again at each render. When it is undefined, the quarter chip, the Spanish row and the
    // DGII section all stay away, and the general kinds remain.
    const country = countryOfBooks();
    const application = ApplicationManager.getInstance();
    // The books speak for the whole business.
    const mayReadBooks = application.hasProfessionalPermission();
    // Governs only the expenses row; the other general kinds are listed for everybody, under a
    // title that depends on mayReadBooks.
    const mayReadExpenses = application.hasProfessionalPermission(Permission.LAUNCHER_EXPENSES);
    // The chips hold no choice of their own: the first period equal to the range is marked, and
    // days picked by hand that fit none give null. The share dialog stands beside the frame and is
    // always mounted, so its ref is there when a link arrives.
    return (
      <>
        {this.frame(
          { title: texts.report_new, back: true, testIDPrefix: 'report-generate', backTestID: 'report-generate-back' },
          <>
            <ListTools>
              <PeriodTools
                value={range}
                onChange={days => this.setState({ range: days })}
                testID="report-generate-dates"
              >
                <ChoiceChips<Period | null>
                  choices={[
                    { value: 'this', text: texts.stats_month },
                    { value: 'last', text: texts.ops_insights_period_last_month },
                    ...(country === 'es' ? [{ value: 'quarter' as const, text: texts.report_last_quarter }] : []),
                  ]}
                  value={(Object.keys(periods) as Period[]).find(name => isSame(range, periods[name]())) ?? null}
                  onChange={name => name && this.setState({ range: periods[name]() })}
                  testID="report-generate-month"
                />
              </PeriodTools>
            </ListTools>
            <ScrollView style={this.theme.flex_1}>
              <View style={this.theme.tablet_center}>
                <Section title={mayReadBooks ? texts.report_choose : texts.report_choose_own}>
                  {country === 'es' && mayReadBooks && this.renderKind(SPANISH_KIND)}
                  {KINDS.filter(([kind]) => kind !== 'expenses' || mayReadExpenses).map(this.renderKind)}
                </Section>
                {country === 'do' && mayReadBooks && (
                  <Section title={texts.report_dgii}>{DGII_KINDS.map(this.renderKind)}</Section>
                )}
              </View>
            </ScrollView>
          </>,
        )}
        <ShareLinkQRComponent ref={this.share} testIDPrefix="report-generate-share" />
      </>
    );
  }
}

export default withAppearance(ReportGenerateView);
