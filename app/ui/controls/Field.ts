/** What a form asks of whatever people fill in. */
export interface Field {
  /** Answers whether the input can be accepted, and marks the field when not. */
  isValid(): boolean;
  focus(): void;
}
