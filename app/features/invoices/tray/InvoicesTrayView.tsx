import React from 'react';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { once } from '@/api/core/once';
import { InvoicesApi } from '@/api/invoices';
import { EventManager, EventType } from '@/foundation/EventManager';
import { error } from '@/foundation/logs/errors';
import { session } from '@/foundation/session';
import { invoice } from '@/foundation/texts/invoice';
import { textsOf } from '@/foundation/texts/Localization';
import { quotation } from '@/foundation/texts/quotation';
import { sequence } from '@/foundation/texts/sequence';
import { navigate } from '@/shell/navigation/navigate';
import { Screens } from '@/shell/navigation/Screens';
import { canOpen } from '@/shell/navigation/screenFiles';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import { InvoiceBoard } from './InvoiceBoard';

const texts = textsOf(invoice, quotation, sequence);

/** Everything that was billed, and what is still to be done with it. */
class InvoicesTrayView extends InvoiceBoard {
  private paper = React.createRef<InstanceType<typeof PickerSelectorComponent>>();

  about() {
    return this.aboutInvoices('InvoicesTrayView', 'invoices-tray');
  }

  /** What else belongs to billing. */
  protected override menu() {
    const ways = [
      { title: texts.quotation_tray_title, icon: 'file-sign', screen: Screens.QUOTATION_TRAY },
      { title: texts.sequence_numbers, icon: 'numeric', screen: Screens.INVOICE_SETTINGS },
    ];
    const read = {
      title: texts.invoice_from_image,
      icon: 'camera-outline',
      onPress: () => this.paper.current?.present(),
    };
    return [
      ...(ApplicationManager.getInstance().hasProfessionalPermission() ? [read] : []),
      ...ways
        .filter(({ screen }) => canOpen(screen))
        .map(({ screen, ...way }) => ({ ...way, onPress: () => navigate(this.props.navigation, screen, {}) })),
    ];
  }

  /** What was written by hand at a customer's. Whoever takes the picture again after a lost answer means the same. */
  private handleOnPickerResolved = (file: Upload) => {
    const { userId = null, businessId = null } = session().getOwner() ?? {};
    const client = ConnectionManager.getInstance(InvoicesApi);
    this.act(
      'InvoicesTrayView/handleOnPickerResolved',
      async () => {
        const { answer } = await once(client, 'invoice from a paper', null, keyed =>
          keyed.generateInvoiceFromFile(userId, businessId, file),
        );
        // Without its picture it is worth as much.
        await client
          .createInvoiceAttachment(userId, businessId, answer.id, file)
          .catch(failure => error('InvoicesTrayView/handleOnPickerResolved.attach', failure));
        return answer;
      },
      drafted => {
        EventManager.getInstance().dispatchEvent(EventType.INVOICE_CHANGED, drafted);
        this.open(drafted);
      },
    );
  };

  override renderBoard() {
    return (
      <>
        {super.renderBoard()}
        <PickerSelectorComponent
          ref={this.paper}
          title={texts.invoice_from_image}
          allowDocuments
          keepOriginalMedia
          onPickerResolved={this.handleOnPickerResolved}
          testID="invoices-tray-picker"
        />
      </>
    );
  }
}

export default withAppearance(InvoicesTrayView);
