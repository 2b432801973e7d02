/*
 * Lets a person set, replace or remove the picture printed at the top of receipts, and print a
 * test of it. The picture is not kept in the state: `stored` reads it from the session at each
 * render. Upload and removal both go through `change`, which sends the request, reloads the user
 * and then sets the state, so that the next render finds the new picture. The test button needs
 * both a printer and a stored picture.
 */
import React from 'react';
import { ScrollView, Text, View } from 'react-native';
import { AccountsApi } from '@/api/accounts';
import { ConnectionManager } from '@/api/ConnectionManager';
import type { Upload } from '@/api/core/forms';
import { error } from '@/foundation/logs/errors';
import type { Palette } from '@/foundation/palette';
import { textsOf } from '@/foundation/texts/Localization';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { withAppearance } from '@/ui/base/BaseComponent';
import { FontFamily } from '@/ui/base/FontFamily';
import { ScreenComponent, type ScreenProps } from '@/ui/base/ScreenComponent';
import ActionBar from '@/ui/controls/ActionBar';
import ResourceImageComponent from '@/ui/parts/ResourceImageComponent';
import { ResourceResizeType } from '@/ui/parts/ResourceResizeType';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import { type AnyPrinter, getBluetoothDevice } from './printers';
import { explainTry, REST_MS } from './queue/explainTry';
import { printTestReceiptImage } from './testPages';

const texts = textsOf(printerSettings);

interface State {
  /**
   * Null until the device's printer has been read, and also if there is none; the test button is
   * disabled meanwhile.
   */
  printer: AnyPrinter | null;
  uploading: boolean;
  disablePrintButton: boolean;
}

const CROP_HEIGHT = 640;

const styles = (colors: Palette) => ({
  image: { width: 250, height: 100, alignSelf: 'center', marginTop: 32 },
  // As on paper, under both palettes.
  paper: { backgroundColor: '#ffffff', borderWidth: 1, borderColor: colors.borderContent },
  edit: { right: -10, top: -10 },
  message_text: {
    margin: 24,
    textAlign: 'center',
    fontFamily: FontFamily.regular,
    fontSize: 15,
    color: colors.secondaryText,
  },
});

/**
 * A function, so that the connection is looked up at each use and not when the module loads.
 */
const api = () => ConnectionManager.getInstance(AccountsApi);

/** The picture at the top of receipts, shown as it comes out: in black and white. */
class PrinterReceiptUploadView extends ScreenComponent<ScreenProps, State> {
  override state: State = { printer: null, uploading: false, disablePrintButton: false };
  private picker = React.createRef<InstanceType<typeof PickerSelectorComponent>>();

  override async componentDidMount() {
    this.setState({ printer: await getBluetoothDevice() });
  }

  /**
   * The business comes before the person: with a businessId its detail counts, even if the user
   * has a picture too. The id decides whether there is a picture; without it the result is null,
   * whatever the URL says.
   */
  private get stored() {
    const session = ApplicationManager.getInstance();
    const detail = session.getOwner()?.businessId
      ? session.getBusiness()?.businessDetail
      : session.getUser()?.userDetail;
    return detail?.receiptResourceId ? detail.receiptResourceUrl : null;
  }

  handleOnPressImage = () => this.picker.current?.present();

  /**
   * Shared by upload and removal; `send` picks the request from the ids. The catch covers the
   * reload too and does not throw again, so the last line runs after success and failure alike and
   * the picture does not stay in its loading state. `tag` names the caller in the log.
   */
  private async change(tag: string, send: (businessId: number | null, userId: number | null) => Promise<unknown>) {
    const session = ApplicationManager.getInstance();
    const { businessId = null, userId = null } = session.getOwner() ?? {};
    // Shows the picture as loading and disables the test button, so that no test is started while
    // the picture is being changed.
    this.setState({ uploading: true });
    try {
      await send(businessId, userId);
      // Receipts find the picture with whoever is signed in.
      await session.loadUser();
    } catch (failure) {
      error(tag, failure);
      this.presentFailure(failure);
    }
    // A new device may have found its printer only meanwhile.
    this.setState({ uploading: false, printer: await getBluetoothDevice() });
  }

  /**
   * Chooses by businessId just as `stored` does, so the picture replaced is the one on view. An
   * owner with businessId 12 and userId 7 uploads to business 12; without a business it goes to
   * user 7.
   */
  handleOnPickerResolved = (file: Upload) =>
    this.change('PrinterReceiptUploadView/handleOnPickerResolved', (businessId, userId) =>
      businessId
        ? api().uploadBusinessReceiptResource(businessId, file)
        : api().uploadUserReceiptResource(userId, file),
    );

  /**
   * Must follow the same choice as the upload, or it would remove a picture other than the one
   * shown.
   */
  handleOnPickerRemoved = () =>
    this.change('PrinterReceiptUploadView/handleOnPickerRemoved', (businessId, userId) =>
      businessId ? api().deleteBusinessReceiptResource(businessId) : api().deleteUserReceiptResource(userId),
    );

  handleOnPressTestPrint = async () => {
    const { printer } = this.state;
    if (!printer) return;
    this.setState({ disablePrintButton: true });
    // `explainTry` calls the print function itself and gives back a text if something went wrong,
    // which becomes the title of the dialog.
    const problem = await explainTry(printer, printTestReceiptImage);
    if (problem) this.dialogComponent.current?.present({ title: problem });
    // A failed try frees the button at once, a successful one only after REST_MS, so quick presses
    // do not each print a page.
    this.later(problem ? 0 : REST_MS, () => this.setState({ disablePrintButton: false }));
  };

  override render() {
    const { printer, uploading, disablePrintButton } = this.state;
    // Read once per render, so that the image, its edit mark, the test button and the picker's
    // remove option agree on whether there is a picture.
    const { stored } = this;
    return this.frame(
      {
        title: texts.printer_receipt_upload_title,
        back: this.props.navigation.canGoBack(),
        testIDPrefix: 'printer-receipt-upload-control-1',
        backTestID: 'printer-receipt-upload-back',
      },
      <>
        <ScrollView style={this.theme.flex_1}>
          <View style={this.theme.tablet_center}>
            <ResourceImageComponent
              source={stored}
              placeholderIcon="image-plus"
              resourceSizeType={ResourceResizeType.MEDIUM}
              resizeMode="contain"
              loading={uploading}
              edit={!!stored}
              editStyle={this.styles.edit}
              contentStyle={this.styles.paper}
              style={this.styles.image}
              onPress={this.handleOnPressImage}
              testID="printer-receipt-upload-image"
            />
            <Text style={this.styles.message_text}>{texts.printer_receipt_upload_message}</Text>
          </View>
        </ScrollView>
        <ActionBar
          main={{
            title: texts.printer_test_print,
            disabled: !printer || !stored || uploading || disablePrintButton,
            onPress: this.handleOnPressTestPrint,
            testID: 'printer-receipt-upload-test-print',
          }}
        />
        <PickerSelectorComponent
          ref={this.picker}
          title={texts.printer_receipt_upload_title}
          onlyImage
          showRemove={!!stored}
          cropHeight={CROP_HEIGHT}
          cropWhole
          onPickerResolved={this.handleOnPickerResolved}
          onRemove={this.handleOnPickerRemoved}
          testID="printer-receipt-upload-picker"
        />
      </>,
    );
  }
}

export default withAppearance(PrinterReceiptUploadView, styles);
