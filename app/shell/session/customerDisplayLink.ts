/** What the session asks of the payments between a till and the display that faces its customer. */
interface CustomerDisplayLink {
  publishCustomerDisplayTerminalReferences(): Promise<unknown>;
  /** Whether the till has bound tips to its operator. */
  isCustomerDisplaySaleTipBindLoggedUser(): boolean;
  /** On a display, the operator of the till to whom all tips go; else null. */
  tippedUser(): object | null;
}

let link: CustomerDisplayLink | null = null;

export const provideCustomerDisplayLink = (provided: CustomerDisplayLink | null) => {
  link = provided;
};
export const customerDisplayLink = () => link;
