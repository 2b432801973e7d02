/** What the session asks of the payments between a till and the display that faces its customer. */
export interface CustomerDisplayLink {
  /** The display's own record was read: it may carry a payment that waits for the customer. */
  rememberCustomerDisplayPaymentRequest(display: object): void;
  publishCustomerDisplayTerminalReferences(): Promise<unknown>;
  /** Whether the till has bound tips to its operator. */
  isCustomerDisplaySaleTipBindLoggedUser(): boolean;
}

let link: CustomerDisplayLink | null = null;

export const provideCustomerDisplayLink = (provided: CustomerDisplayLink | null) => {
  link = provided;
};
export const customerDisplayLink = () => link;
