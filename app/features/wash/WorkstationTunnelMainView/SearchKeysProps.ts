export interface SearchKeysProps {
  value: string;
  onChangeText: (text: string) => void;
  onSubmitEditing: () => void;
  /** Goes on in the field that people see. */
  onFocus: () => void;
}
