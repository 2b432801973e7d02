/*
 * Lists reports a page at a time and hands a finished one on as a link to share. The paging base
 * asks for pages through retrieveReports and turns each report into a row. A report counts as
 * finished once it has a resourceUrl, which decides both what its row says and whether it can be
 * pressed. The share sheet is mounted beside the list and reached through a ref, so opening a
 * report changes no state here.
 */
import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import { ReportsApi } from '@/api/reports';
import ShareLinkQRComponent from '@/features/documents/ShareLinkQRComponent';
import { getPrettyReportName } from '@/foundation/captions/documentAttributes';
import { getPrettyDateForTitle } from '@/foundation/format/dates';
import { formatShopDays, inShop } from '@/foundation/format/shopDays';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { report as reportTexts } from '@/foundation/texts/report';
import type { Report } from '@/models/documents/Report';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { PagedList } from '@/ui/archetypes/PagedList';
import { withAppearance } from '@/ui/base/BaseComponent';
import PersonRow from '@/ui/lists/PersonRow';

const texts = textsOf(reportTexts);

/** The tables that somebody has had made, to be opened or sent again. */
class ReportListView extends PagedList<Report> {
  private share = React.createRef<InstanceType<typeof ShareLinkQRComponent>>();

  about() {
    return {
      name: 'ReportListView',
      title: texts.report_title,
      testID: 'report-history',
      empty: texts.report_none,
      emptyText: texts.report_none_text,
      icon: 'file-chart-outline',
      add: texts.report_new,
      lineFrom: 82,
    } as const;
  }

  /** One may have been made or finished in the meantime. */
  override componentDidMount() {
    super.componentDidMount();
    // Coming back into focus renews the pages only once there are items, so a focus event before
    // that starts no second read. The function that removes the listener goes to releases.
    this.releases.add(this.props.navigation.addListener('focus', () => this.pages.items && this.pages.renew()));
  }

  protected override hasSearch() {
    return false;
  }

  page({ businessId }: Owner, from: number, limit: number) {
    // Without a signed-in user the request carries null for the user, not undefined.
    const userId = session().getUser()?.id ?? null;
    return ConnectionManager.getInstance(ReportsApi).retrieveReports(userId, { businessId, from, limit });
  }

  protected override day({ createdAt }: Report) {
    return getPrettyDateForTitle(inShop(createdAt));
  }

  row(report: Report) {
    const { id, type, dateFrom, dateTo, resourceUrl } = report;
    // The days are shown only when both ends are known; with one of them missing the line stays
    // empty.
    const days = dateFrom && dateTo ? formatShopDays({ from: dateFrom, to: dateTo }) : '';
    return new PersonRow({
      id,
      name: getPrettyReportName(type),
      text: resourceUrl ? days : texts.report_in_making,
      placeholderIcon: 'file-chart-outline',
      onPress: resourceUrl ? () => this.press(report) : undefined,
      testID: 'report-history-report',
    });
  }

  open(report: Report | null) {
    // A null report means a new one is wanted. The link may be asserted as present because rows
    // without resourceUrl get no onPress.
    if (!report) navigate(this.props.navigation, Screens.REPORT_GENERATE, {});
    else this.share.current?.present({ title: getPrettyReportName(report.type), link: report.resourceUrl! });
  }

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <ShareLinkQRComponent ref={this.share} testIDPrefix="report-history-share" />
      </>
    );
  }
}

export default withAppearance(ReportListView);
