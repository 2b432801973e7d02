type Ask = () => Promise<boolean>;

let ask: Ask = async () => false;

/** Push messages have a service of their own, which asks for them; whoever runs it registers here. */
export const provideNotificationPermission = (provided: Ask) => {
  ask = provided;
};
export const askForNotifications = () => ask();
