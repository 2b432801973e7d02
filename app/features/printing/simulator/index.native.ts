/** A device prints on real paper. */
export const selectFirstPrinter = async () => {};
export const showPrinters = () => {};
