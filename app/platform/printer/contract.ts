/** The printer built into the device. */
export interface PrinterModule {
  initializeService(type: 'sunmi' | 'zentrova' | 'iposq'): Promise<void>;
  /** Base64 of a document's bytes, or rows as JSON, whichever its maker reads. */
  print(text: string): Promise<void>;
  releaseService(): Promise<void>;
}

export interface PrinterHardware {
  /** Null on devices without a printer of their own. */
  printerModule(): PrinterModule | null;
}
