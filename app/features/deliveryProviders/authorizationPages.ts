/** Where a platform leads to once somebody has allowed or refused the connection. */
type AuthorizationPage = { kind: 'callback' } | { kind: 'error'; details: string[] } | null;

const decode = (text: string) => {
  try {
    return decodeURIComponent(text.replace(/\+/g, ' '));
  } catch {
    return text;
  }
};

function valueIn(query: string, name: string) {
  const found = query.split('&').find(part => part.startsWith(`${name}=`));
  return found ? decode(found.slice(name.length + 1)) : null;
}

/** Told by the path alone: a page of the sign-in may carry the address of the callback in its query. */
export function readAuthorizationPage(url: string): AuthorizationPage {
  const [, path = '', query = ''] = /^https?:\/\/[^/?#]+([^?#]*)(?:\?([^#]*))?/i.exec(url) ?? [];
  if (path.includes('/uber-eats/oauth/callback')) return { kind: 'callback' };
  if (!path.includes('/oauth/errors')) return null;
  const [error, description] = [valueIn(query, 'error'), valueIn(query, 'error_description')];
  const details = [error && `Error: ${error}`, description && `Error Description: ${description}`];
  return { kind: 'error', details: details.filter(line => line !== null && line !== '') as string[] };
}
