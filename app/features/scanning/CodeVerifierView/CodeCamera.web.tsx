import { prepareZXingModule } from 'barcode-detector';
import { CameraView } from 'expo-camera';
import reader from 'zxing-wasm/reader/zxing_reader.wasm';
import type { CodeCameraProps } from './CodeCameraProps';

// Left to itself it would fetch its reader from a foreign server.
prepareZXingModule({ overrides: { locateFile: () => reader } });

/** The camera's picture, read for codes. */
export const CodeCamera = ({ onCodeScanned }: CodeCameraProps) => (
  <CameraView
    style={{ flex: 1 }}
    barcodeScannerSettings={{ barcodeTypes: ['qr', 'code128', 'ean13', 'ean8', 'upc_a', 'upc_e'] }}
    onBarcodeScanned={({ data }) => onCodeScanned([data])}
  />
);
