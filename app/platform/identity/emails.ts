/** The e-mail that stands in the token of a provider, if she has agreed to that. */
export function emailIn(token: string): string | null {
  const { email = null } = JSON.parse(atob(token.split('.')[1].replaceAll('-', '+').replaceAll('_', '/')));
  return email;
}

export async function emailAtFacebook(accessToken: string): Promise<string | null> {
  const headers = { authorization: `Bearer ${accessToken}` };
  const answer = await fetch('https://graph.facebook.com/me?fields=email', { headers });
  if (!answer.ok) throw new Error(`Facebook answers ${answer.status}`);
  return (await answer.json()).email ?? null;
}
