/*
 * Shows the shop's ranges of receipt numbers, split into electronic and paper ones, beside the
 * option for tax receipts and the way to the certificate. `loadData` fills `taxReceipts`, from
 * which `sections` and `main` build the page. A tap on a row or on the main button presents the
 * sheet for numbers, and its answer loads the list again. The event about an updated certificate
 * does the same.
 */
import React from 'react';
import { Text, View } from 'react-native';
import { ConnectionManager } from '@/api/ConnectionManager';
import { FiscalRecordsApi } from '@/api/fiscalRecords';
import type { Palette } from '@/foundation/palette';
import { session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { ncf } from '@/foundation/texts/ncf';
import type { TaxReceipt } from '@/models/fiscal/TaxReceipt';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { SettingsPage } from '@/ui/archetypes/SettingsPage';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import HelpMessageComponent from '@/ui/parts/HelpMessageComponent';
import { Icon } from '@/ui/parts/Icon';
import { isElectronic } from './receiptNumbers';
import TaxReceiptComponent from './TaxReceiptComponent';
import UpdateTaxReceiptSequenceSelectorComponent from './UpdateTaxReceiptSequenceSelectorComponent';

const texts = textsOf(ncf);

const styles = (colors: Palette) => ({
  notice: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingHorizontal: 24, paddingVertical: 12 },
  notice_text: { flex: 1, fontFamily: FontFamily.regular, fontSize: 15, color: colors.primaryText },
});

/**
 * Null and an empty list mean different things here: null hides the main button and the message
 * about having no numbers, while an empty list shows both.
 */
interface Extra {
  /** None before the first answer. */
  taxReceipts: TaxReceipt[] | null;
}

/** The numbers that the Dominican tax office has granted, and what signs electronic receipts. */
class TaxSettingsView extends SettingsPage<'TAX_RECEIPT', ScreenProps, Extra> {
  private numbers = React.createRef<InstanceType<typeof UpdateTaxReceiptSequenceSelectorComponent>>();

  about() {
    return { name: 'TaxSettingsView', title: texts.ncf_title, testID: 'ncf' };
  }
  protected override extra(): Extra {
    return { taxReceipts: null };
  }

  override componentDidMount() {
    this.listen('TAX_RECEIPT_CERTIFICATE_UPDATED', this.loadData);
    this.loadData();
  }

  /**
   * An arrow function, because `listen` receives it bare and it still needs `this`. Without an
   * owner it does nothing, and the state stays as it was.
   */
  loadData = () => {
    const owner = session().getOwner();
    if (!owner) return;
    this.load(
      'TaxSettingsView/loadData',
      () => {
        const api = ConnectionManager.getInstance(FiscalRecordsApi);
        // The user is named only when there is no business, so the request is for one or the
        // other.
        return api.retrieveTaxReceiptSequence(owner.businessId ? null : owner.userId, owner.businessId);
      },
      taxReceipts => this.setState({ taxReceipts }),
    );
  };

  /**
   * A row passes its receipt, so the sheet replaces the numbers of that type. The main button
   * passes nothing, the type becomes null and the sheet picks one that is still free. The callback
   * runs on the sheet's answer, and the reload then brings in the new numbers.
   */
  handleOnPressTaxReceipt = (taxReceipt?: TaxReceipt) =>
    this.numbers.current?.present({ known: this.state.taxReceipts ?? [], type: taxReceipt?.type ?? null }, () => {
      this.toastComponent.current?.present(texts.ncf_saved, 'positive');
      this.loadData();
    });

  protected override main() {
    // The sheet finds a free type by looking at the known ranges. Before they have arrived, each
    // type would look free, so there is no button yet.
    if (!this.state.taxReceipts) return null;
    return { title: texts.ncf_add, onPress: () => this.handleOnPressTaxReceipt(), testID: 'ncf-add' };
  }

  private rows = (taxReceipts: readonly TaxReceipt[]) =>
    taxReceipts.map(taxReceipt => (
      <TaxReceiptComponent
        key={taxReceipt.type}
        taxReceipt={taxReceipt}
        onPress={this.handleOnPressTaxReceipt}
        testID={`ncf-${taxReceipt.type}`}
      />
    ));

  private renderPractice = () => (
    <View key="practice" style={this.styles.notice}>
      <Icon name="school-outline" size={24} color={this.colors.iconSecondary} />
      <Text style={this.styles.notice_text}>{texts.ncf_practice}</Text>
    </View>
  );

  /**
   * One practice range is enough for the notice at the top. Each range lands in exactly one of the
   * two lists, since both use `isElectronic` on its type, once as it is and once negated.
   */
  sections() {
    const { taxReceipts } = this.state;
    const known = taxReceipts ?? [];
    return [
      { rows: [known.some(one => one.isPractice) && this.renderPractice()] },
      {
        rows: [
          { option: 'TAX_RECEIPT' as const, title: texts.ncf_on, subtitle: texts.ncf_on_text },
          {
            icon: 'file-certificate-outline',
            title: texts.ncf_certificate,
            subtitle: texts.ncf_certificate_text,
            // The value is read from the first range alone. With no ranges it is undefined, and
            // the certificate screen then asks for a file.
            open: () => navigate(this.props.navigation, Screens.TAX_RECEIPT_CERTIFICATE, { ecf: known[0]?.ecf }),
          },
        ],
      },
      {
        title: texts.ncf_electronic,
        rows: this.rows(known.filter(({ type }) => isElectronic(type))),
      },
      { title: texts.ncf_paper, rows: this.rows(known.filter(({ type }) => !isElectronic(type))) },
      {
        bare: true,
        rows: [
          taxReceipts?.length === 0 && (
            <HelpMessageComponent
              key="none"
              icon="numeric"
              title={texts.ncf_none}
              subtitle={texts.ncf_none_text}
              style={[this.theme.mh24, this.theme.mt24]}
            />
          ),
        ],
      },
    ];
  }

  /**
   * The sheet sits beside the page and stays mounted with it, so `numbers` has something to
   * present whenever a row is pressed.
   */
  override render() {
    return (
      <>
        {super.render()}
        <UpdateTaxReceiptSequenceSelectorComponent ref={this.numbers} />
      </>
    );
  }
}

export default withAppearance(TaxSettingsView, styles);
