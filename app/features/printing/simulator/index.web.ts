/*
 * Adds the sections for printers and connections to the simulator once showPrinters is called, and
 * passes selectFirstPrinter on.
 */
import { ConnectionSection } from '@/platform/printer/simulated/ConnectionSection';
import { registerSimulatorSection } from '@/platform/simulator';
import { PrinterSection } from './PrinterSection';

export { selectFirstPrinter } from './selectSimulatedPrinter';

export const showPrinters = () => {
  registerSimulatorSection('Printers', PrinterSection);
  registerSimulatorSection('Connections', ConnectionSection);
};
