import { CameraView } from 'expo-camera';
import type { CodeCameraProps } from './CodeCameraProps';

/** The camera's picture, read for codes. */
export const CodeCamera = ({ onCodeScanned }: CodeCameraProps) => (
  <CameraView
    style={{ flex: 1 }}
    barcodeScannerSettings={{ barcodeTypes: ['qr', 'code128', 'ean13', 'ean8', 'upc_a', 'upc_e'] }}
    onBarcodeScanned={({ data }) => onCodeScanned([data])}
  />
);
