/*
 * Shows the invoice of an order: its number, who issued it and a QR code of its address. Without
 * that address nothing is drawn, not even the title. An address of the practice environment adds a
 * row that says so.
 */
import { View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { textsOf } from '@/foundation/texts/Localization';
import { liteTicket } from '@/foundation/texts/lites/liteTicket';
import { tax } from '@/foundation/texts/tax';
import type { OwnInvoice } from '@/models/fiscal/OwnInvoice';
import { isPracticeAddress } from '@/models/fiscal/practice';
import FactRow from '@/ui/lists/FactRow';
import Section from '@/ui/parts/Section';

/**
 * One object answers for both sets of texts, so titles, labels and the practice note are read in
 * the same way.
 */
const texts = textsOf(liteTicket, tax);

/** The invoice that a customer has got by the link of her order, with the code that the law wants on it. */
export const InvoiceSection = ({ invoice }: { invoice: OwnInvoice | null }) =>
  invoice?.qrUrl ? (
    <Section title={invoice.invoiceType === 'F2' ? texts.lite_ticket_invoice : texts.lite_ticket_full_invoice}>
      <FactRow label={texts.lite_ticket_number} value={invoice.invoiceNumber ?? ''} strong />
      <FactRow label="NIF" value={[invoice.taxId, invoice.legalName].filter(Boolean).join(', ')} />
      {isPracticeAddress(invoice.qrUrl) && <FactRow label="VERI*FACTU" value={texts.tax_practice} />}
      <View style={{ alignItems: 'center', paddingVertical: 16 }} testID="order-invoice-code">
        <QRCode value={invoice.qrUrl} size={180} quietZone={16} ecl="M" />
      </View>
    </Section>
  ) : null;
