import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import CustomerPicker, { type CustomerPickerProps } from '@/features/customers/CustomerPicker';
import { explained } from '@/features/customers/taxReceiptRefusals';
import { error } from '@/foundation/logs/errors';
import { connectionErrorReason } from '@/foundation/logs/errorTitles';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { orderRecords } from '@/foundation/texts/orders/orderRecords';
import type { Customer } from '@/models/customers/Customer';
import type { Invoice } from '@/models/documents/Invoice';
import { Order } from '@/models/orders/Order';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { AnswerSheet } from '@/ui/archetypes/AnswerSheet';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme, warningColor } from '@/ui/base/theme';
import ActionBar from '@/ui/controls/ActionBar';
import PersonRow from '@/ui/lists/PersonRow';
import Panel from '@/ui/parts/Panel';

const texts = textsOf(orderRecords);

/** An order, or the invoice that stands for several. */
type Receipted = Order | Invoice;

type Props = Required<Pick<CustomerPickerProps, 'navigation'>>;

interface Params {
  document: Receipted;
  /** Who has bought, if that is known. */
  customer: Customer | null;
}

interface State {
  customer: Customer | null;
  isIssuing: boolean;
  problem: string | null;
}

const styles = (colors: Palette) => ({
  container: { ...theme(colors).tablet_center, flex: 1, gap: 16 },
  title: { fontFamily: FontFamily.special_bold, fontSize: 18, color: colors.primaryText, paddingHorizontal: 24 },
  text: { fontFamily: FontFamily.regular, fontSize: 15, color: colors.secondaryText, paddingHorizontal: 24 },
  problem: { fontFamily: FontFamily.regular, fontSize: 15, color: warningColor(colors), paddingHorizontal: 24 },
});

/** Gives a paid document the tax receipt that somebody asks for afterwards, and answers with the document as it is then. */
class GenerateTaxReceiptSelectorComponent extends AnswerSheet<Props, Params, Receipted, State> {
  override state: State = { customer: null, isIssuing: false, problem: null };
  private people = React.createRef<InstanceType<typeof CustomerPicker>>();

  protected override opened({ customer }: Params) {
    this.setState({ customer: customer?.default ? null : customer, isIssuing: false, problem: null });
  }

  protected override look() {
    return { snapPoints: [380], label: texts.order_tax_receipt_issue, testID: 'tax-receipt' };
  }

  handleOnPressCustomer = () =>
    this.people.current?.present(undefined, ([chosen]) => this.setState({ customer: chosen.customer, problem: null }));

  private async issue(document: Receipted, customerId: number | null) {
    const userId = ApplicationManager.getInstance().getUser()?.id ?? null;
    const businessId = ApplicationManager.getInstance().getBusiness()?.id ?? null;
    const client = ConnectionManager.getInstance(FiscalRecordsApi);
    return document instanceof Order
      ? client.generateOrderTaxReceipt(userId, businessId, document.id, customerId)
      : client.generateInvoiceTaxReceipt(userId, businessId, document.id, customerId);
  }

  handleOnPressContinue = async (document: Receipted) => {
    const { customer, isIssuing } = this.state;
    if (!customer?.id || isIssuing) return;
    this.setState({ isIssuing: true, problem: null });
    try {
      this.answer(await explained(this.issue(document, customer.id)));
    } catch (failure) {
      error('GenerateTaxReceiptSelectorComponent/issue', failure);
      this.setState({ problem: connectionErrorReason(failure) });
    }
    this.setState({ isIssuing: false });
  };

  protected override content({ document }: Params) {
    const { customer, isIssuing, problem } = this.state;
    return (
      <>
        <View style={this.styles.container}>
          <Text style={this.styles.title} accessibilityRole="header">
            {texts.order_tax_receipt_issue}
          </Text>
          <Panel>
            <PersonRow
              name={customer?.getFullName() ?? texts.order_tax_receipt_for}
              text={customer?.taxId ?? undefined}
              placeholderIcon="account-search-outline"
              onPress={this.handleOnPressCustomer}
              testID="tax-receipt-customer"
            />
          </Panel>
          {customer && (
            <Text style={this.styles.text}>
              {customer.taxId ? texts.order_tax_receipt_named : texts.order_tax_receipt_unnamed}
            </Text>
          )}
          {problem && (
            <Text style={this.styles.problem} role="alert">
              {problem}
            </Text>
          )}
        </View>
        <ActionBar
          main={{
            title: texts.order_tax_receipt_issue,
            onPress: () => this.handleOnPressContinue(document),
            disabled: !customer?.id,
            loading: isIssuing,
            testID: 'tax-receipt-issue',
          }}
        />
      </>
    );
  }

  override render() {
    return (
      <>
        {super.render()}
        <CustomerPicker
          ref={this.people}
          navigation={this.props.navigation}
          stepAside={goOn => this.stepAside(this.props.navigation, goOn)}
        />
      </>
    );
  }
}

export default withAppearance(GenerateTaxReceiptSelectorComponent, styles);
