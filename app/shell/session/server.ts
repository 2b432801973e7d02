/** What the session asks the server about a business. Its records are many, and nobody needs them to sign in. */
export const server = async () => (await import('./serverCalls')).serverCalls();
