import { registerSimulatorSection } from '@/platform/simulator';
import { PrinterSection } from './PrinterSection';

export { selectFirstPrinter } from './selectSimulatedPrinter';

export const showPrinters = () => registerSimulatorSection('Printers', PrinterSection);
