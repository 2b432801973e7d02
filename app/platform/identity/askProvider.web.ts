/** Time that an answer may take after the person has come back to the application. */
const PATIENCE = 1500;

const random = () => Array.from(crypto.getRandomValues(new Uint8Array(16)), byte => byte.toString(16)).join('');

/**
 * Opens the provider's sign-in in a window of its own and answers what it sends back. That window cannot be watched: if
 * the person returns and nothing comes, she has closed it.
 */
export function askProvider(address: string, parameters: Record<string, string>): Promise<URLSearchParams> {
  const state = random();
  const redirect = parameters.redirect_uri || `${location.origin}/signed-in.html`;
  const query = new URLSearchParams({ ...parameters, redirect_uri: redirect, state });
  const channel = new BroadcastChannel('tandrel.signed-in');
  return new Promise<URLSearchParams>((resolve, reject) => {
    channel.onmessage = ({ data }) => {
      const answer = new URLSearchParams(data);
      if (answer.get('state') !== state) return; // of another tab, or of nobody who was asked
      if (answer.has('error')) reject(new Error(answer.get('error')!));
      else resolve(answer);
    };
    window.open(`${address}?${query}`, '_blank', 'popup,width=480,height=680');
    window.addEventListener('focus', () => setTimeout(() => reject(new Error('The window was closed')), PATIENCE), {
      once: true,
    });
  }).finally(() => channel.close());
}
