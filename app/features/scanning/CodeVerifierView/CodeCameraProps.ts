export interface CodeCameraProps {
  /** Called many times a second while a code is in view. */
  onCodeScanned: (texts: string[]) => void;
}
