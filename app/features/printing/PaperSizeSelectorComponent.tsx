/*
 * Lets somebody choose the paper size of one printer in a sheet. A parent calls `present` with the
 * printer, which is remembered while the sheet opens at its current size; a choice then hands the
 * printer with its new size to `onChange`. Nothing is stored here, so keeping the result is up to
 * the parent.
 */
import React from 'react';
import { getPrettyPaperSize } from '@/foundation/format/labels';
import { textsOf } from '@/foundation/texts/Localization';
import { printerSettings } from '@/foundation/texts/printers/printerSettings';
import { BluetoothDevice } from '@/models/devices/BluetoothDevice';
import { PrinterSize } from '@/models/devices/Printer';
import ComboSelectorComponent from '@/ui/sheets/ComboSelectorComponent';
import type { AnyPrinter } from './printers';

const texts = textsOf(printerSettings);

/**
 * A numeric enum lists its names among its values as well as its numbers; the filter leaves the
 * numbers.
 */
export const getPaperSizes = () =>
  Object.values(PrinterSize)
    .filter(size => typeof size === 'number')
    .map(size => ({ title: getPrettyPaperSize(size) ?? '', value: size }));

/**
 * A Bluetooth printer carries its size inside `descriptor`, the others directly.
 */
const withPaperSize = (printer: AnyPrinter, size: PrinterSize): AnyPrinter =>
  printer instanceof BluetoothDevice ? printer.copyWith({ descriptor: { size } }) : printer.copyWith({ size });

interface PaperSizeSelectorProps {
  /** Receives the printer with its new paper. */
  onChange: (printer: AnyPrinter) => void;
  testID?: string;
}

/** Asks how wide the paper of a printer is: a line that is too long breaks in the middle of a word. */
export default class PaperSizeSelectorComponent extends React.PureComponent<PaperSizeSelectorProps> {
  private sheet = React.createRef<ComboSelectorComponent<PrinterSize>>();
  /**
   * Not part of the state, since nothing drawn depends on it: only a choice reads it, and before
   * `present` a choice does nothing.
   */
  private printer: AnyPrinter | null = null;

  present(printer: AnyPrinter) {
    this.printer = printer;
    this.sheet.current?.present(getPaperSizes().find(({ value }) => value === printer.getPrinterSize()));
  }

  override render() {
    const { onChange, testID } = this.props;
    return (
      <ComboSelectorComponent<PrinterSize>
        ref={this.sheet}
        title={texts.printer_paper_size}
        options={getPaperSizes()}
        onPress={({ value }) => this.printer && onChange(withPaperSize(this.printer, value))}
        testID={testID}
      />
    );
  }
}
