/*
 * Edits one shared printer, or makes a new one when the route brings none. The draft's type
 * governs the rest: it decides which devices are loaded into state and whether the reference is
 * picked from them or typed. Changing the type replaces the reference and loads again. Saving
 * completes the reference, sends the printer to the server and only then updates what this device
 * keeps and starts the queue for that printer. On Android, loading USB devices may also rewrite an
 * old reference through the same save.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { DisplaysApi } from '@/api/displays';
import { TerminalsApi } from '@/api/terminals';
import { error } from '@/foundation/logs/errors';
import { LogAction, opsLog } from '@/foundation/logs/opsLog';
import { type Owner, session } from '@/foundation/session';
import { textsOf } from '@/foundation/texts/Localization';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { Printer, type PrinterSerialized, PrinterType } from '@/models/devices/Printer';
import { device } from '@/platform/device';
import type { HostDevice, SerialDevice } from '@/platform/usb/contract';
import { UsbManager } from '@/platform/usb/UsbManager';
import { RecordForm } from '@/ui/archetypes/RecordForm';
import { withAppearance } from '@/ui/base/BaseComponent';
import type { ScreenProps } from '@/ui/base/ScreenComponent';
import ChoiceField from '@/ui/controls/ChoiceField';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import Section from '@/ui/parts/Section';
import { getPaperSizes } from '../PaperSizeSelectorComponent';
import { outbox } from '../queue/Outbox';
import { lineOf } from '../queue/transmit';
import { notePrinter } from '../registeredPrinters';
import { persistSelectedPrinterIfSame } from '../selectedPrinter';
import {
  completeReference,
  getDeviceComboOptions,
  getSelectedDeviceOption,
  getSelectedUsbOption,
  getUsbComboOptions,
  isValidReference,
  type ReferenceOption,
  type RemoteDevices,
  upgradeLegacyUsbHostReference,
} from './references';

const texts = textsOf(printerSettings);

interface Extra extends RemoteDevices {
  usbDevices: SerialDevice[];
  hostUsbDevices: HostDevice[];
}

const { NETWORK, PAYMENT_DEVICE, PROXY_DEVICE, SERIAL_PRINTER, SUNMI_CLOUD_PRINT, USB_PRINTER } = PrinterType;
const isRemote = (type: PrinterType | null) => type === PAYMENT_DEVICE || type === PROXY_DEVICE;
const isUsb = (type: PrinterType | null) => type === SERIAL_PRINTER || type === USB_PRINTER;
/**
 * USB devices are listed on Android only. Elsewhere renderReference falls through to a text field,
 * where the USB reference is typed by hand.
 */
const isAndroid = () => device.profile().platform === 'android';

/** A printer that the whole business can use: its name, where it is reached and how wide its paper is. */
class PrinterRemoteDetailView extends RecordForm<
  Printer,
  ScreenProps<{ printerSerialized?: PrinterSerialized }>,
  Extra
> {
  about() {
    return {
      name: 'PrinterRemoteDetailView',
      title: this.isNew ? texts.printer_new : texts.printer_edit,
      testID: 'printer-remote-detail',
      event: 'PRINTER_CHANGED',
      key: 'printer',
    } as const;
  }
  /**
   * Empty lists, so that the pickers can map over them before a load has ended or after one has
   * failed.
   */
  protected override extra(): Extra {
    return { paymentDevices: [], customerDisplays: [], proxyDevices: [], usbDevices: [], hostUsbDevices: [] };
  }
  begin() {
    const printer = this.props.route.params?.printerSerialized?.deserialize() ?? new Printer();
    printer.setPrinterDefaults();
    return printer;
  }

  override componentDidMount() {
    super.componentDidMount();
    this.loadDevices();
  }

  // What its address may name ------------------------------------------------------------------------------------------

  private loadDevices() {
    // Reads the type from state, so it must run after a change of type has been applied. Network
    // and cloud printers load nothing.
    const { type } = this.state.draft;
    if (isRemote(type)) this.loadRemoteDevices();
    if (isUsb(type) && isAndroid()) this.loadUsbDevices();
  }

  async loadRemoteDevices() {
    const businessId = session().getOwner()?.businessId;
    if (!businessId) return;
    const client = ConnectionManager.getInstance(DisplaysApi);
    try {
      // All three are asked at once. If one request fails, none of the lists is set and the picker
      // keeps what it had.
      const [paymentDevices, customerDisplays, proxyDevices] = await Promise.all([
        client.retrievePaymentDevices(businessId),
        client.retrieveCustomerDisplays(businessId),
        client.retrieveProxyDevices(businessId),
      ]);
      this.setState({ paymentDevices, customerDisplays, proxyDevices } as never);
    } catch (failure) {
      error('PrinterRemoteDetailView/loadRemoteDevices', failure);
    }
  }

  async loadUsbDevices() {
    const usb = UsbManager.getInstance();
    try {
      const usbDevices = await usb.listDevices();
      const hostUsbDevices = await usb.listHostDevicesWithEndpoints();
      this.setState({ usbDevices, hostUsbDevices } as never);
      await this.migrateUsbHostReference(hostUsbDevices);
    } catch (failure) {
      error('PrinterRemoteDetailView/loadUsbDevices', failure);
    }
  }

  /** An old reference is lost when the cable is pulled; so it is replaced while its printer is plugged in. */
  private async migrateUsbHostReference(devices: HostDevice[]) {
    const { type, reference } = this.state.draft;
    if (type !== USB_PRINTER || !reference) return;
    const upgraded = upgradeLegacyUsbHostReference(reference, devices);
    // The same string comes back when the form is not the old one, or when the device or its
    // endpoint is not found. An upgraded reference therefore stops here on the next load.
    if (upgraded === reference) return;
    this.change({ reference: upgraded });
    const owner = session().getOwner();
    // A printer not yet created is left to its first ordinary save, which takes the upgraded
    // reference from the draft.
    if (this.isNew || !owner) return;
    try {
      // The reference is put into the copy again, so that the save does not depend on the change
      // above having reached this.state.
      await this.save(owner, this.state.draft.copyWith({ reference: upgraded }));
    } catch (failure) {
      error('PrinterRemoteDetailView/migrateUsbHostReference', failure);
    }
  }

  // What people do -----------------------------------------------------------------------------------------------------

  handleOnChangeType = (type: PrinterType) => {
    // Choosing the current type again must not discard a reference that was entered but not saved.
    if (type === this.state.draft.type) return;
    // The address of one kind means nothing to another.
    this.change({ type, reference: type === this.record.type ? this.record.reference : null });
    // React runs this callback once pending state is applied, so loadDevices sees the new type.
    // Called directly, it could still read the old one and load the wrong list.
    this.setState({}, () => this.loadDevices());
  };

  /**
   * migrateUsbHostReference calls this too, without anybody pressing a button. A failed request
   * throws before anything kept on this device is touched.
   */
  async save({ userId, businessId }: Owner, draft: Printer) {
    const client = ConnectionManager.getInstance(TerminalsApi);
    const printer = draft.copyWith({ reference: completeReference(draft.type, draft.reference ?? '') });
    const saved = printer.id
      ? await client.updatePrinter(userId, businessId, printer)
      : await client.createPrinter(userId, businessId, printer);
    // The paper size is taken from the printer that was sent, not from the answer, and this must
    // happen before the selected printer is persisted.
    saved.size = printer.size;
    await persistSelectedPrinterIfSame(saved);
    opsLog(LogAction.PRINTER, 'printerdetailview_handleonpresscontinue', saved);
    notePrinter(saved);
    // What waited for the old address comes out at the new one.
    outbox.work(lineOf(saved));
    return saved;
  }

  protected override remove({ userId, businessId }: Owner, { id }: Printer) {
    return ConnectionManager.getInstance(TerminalsApi).deletePrinter(userId, businessId, id);
  }

  // What is seen -------------------------------------------------------------------------------------------------------

  private get types() {
    const all: [PrinterType, string][] = [
      [NETWORK, texts.printer_type_network],
      [USB_PRINTER, texts.printer_type_usb],
      [SERIAL_PRINTER, texts.printer_type_serial],
      [PAYMENT_DEVICE, texts.printer_type_payment_device],
      [PROXY_DEVICE, texts.printer_type_proxy_device],
    ];
    // It prints through a service that nobody can sign up for here: only those who have one already see it.
    if (this.record.type === SUNMI_CLOUD_PRINT) all.push([SUNMI_CLOUD_PRINT, texts.printer_type_cloud]);
    return all.map(([value, title]) => ({ value, title }));
  }

  /** A list of what is there, or the address itself. */
  renderReference() {
    const { draft, usbDevices, hostUsbDevices } = this.state;
    const { type } = draft;
    const reference = draft.reference ?? '';
    // The value is trimmed because the options hold references without spaces around them. The
    // missing title serves a reference whose device is not listed now; for USB it can be built
    // from the numbers in the reference.
    const choose = (placeholder: string, options: ReferenceOption[], selected: ReferenceOption | null) => (
      <ChoiceField
        {...this.bindValue('reference')}
        value={reference.trim()}
        placeholder={placeholder}
        options={options.map(option => ({ title: option.title, value: option.reference }))}
        missing={selected?.title}
        required
      />
    );
    if (isRemote(type))
      return choose(
        texts.printer_device,
        getDeviceComboOptions(type, this.state),
        getSelectedDeviceOption(reference, this.state),
      );
    if (isUsb(type) && isAndroid())
      return choose(
        texts.printer_type_usb,
        getUsbComboOptions(type, usbDevices, hostUsbDevices),
        getSelectedUsbOption(type, reference, usbDevices, hostUsbDevices),
      );
    // Types without a label here, which are the USB and serial ones off Android, get the caption
    // for a USB reference. While no type is chosen, the network caption is used.
    const labels: Partial<Record<PrinterType, string>> = {
      [NETWORK]: texts.printer_address,
      [SUNMI_CLOUD_PRINT]: texts.printer_reference,
    };
    return (
      <TextInputComponent
        {...this.bind('reference')}
        key={type}
        placeholder={labels[type ?? NETWORK] ?? texts.printer_usb_reference}
        required={type !== SUNMI_CLOUD_PRINT}
        autoCapitalize="none"
        autoCorrect={false}
        onValidate={text => ({
          value: !isValidReference(type, completeReference(type, text)),
          text: texts.printer_lan_error,
        })}
      />
    );
  }

  fields() {
    return (
      <Section fields>
        <TextInputComponent {...this.bind('name')} placeholder={texts.printer_name} required />
        <ChoiceField
          {...this.bindValue('type')}
          onChange={this.handleOnChangeType}
          placeholder={texts.printer_connection}
          options={this.types}
          required
        />
        {this.renderReference()}
        <ChoiceField
          {...this.bindValue('size')}
          placeholder={texts.printer_paper_size}
          options={getPaperSizes()}
          required
        />
      </Section>
    );
  }
}

export default withAppearance(PrinterRemoteDetailView);
