/** What a form asks of whatever people fill in. */
export interface Field {
  /** Answers whether the input can be accepted, and marks the field when not. */
  isValid(): boolean;
  focus(): void;
  /** The focus opens a sheet or a page, which would lie over whatever is being said. */
  readonly opens?: true;
  /** Something was typed that nobody can read, and that is gone once the field is. */
  isMistyped?(): boolean;
}
