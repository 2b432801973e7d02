export interface KeyHolder {
  onBack: () => void;
  /** Where there is a keyboard: Enter was pressed while no control had the focus. */
  onEnter?: () => void;
}
