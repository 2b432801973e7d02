type Ask = () => Promise<boolean>;

let ask: Ask | null = null;

/** Push messages have a service of their own, which asks for them; whoever runs it registers here. */
export const provideNotificationPermission = (provided: Ask | null) => {
  ask = provided;
};
/** Nobody is asked for leave to get messages that nobody sends. */
export const sendsNotifications = () => ask !== null;
export const askForNotifications = async () => (await ask?.()) ?? false;
