/** What the client says itself, without the server: the message of a plain error. */
export const ConnectionError = {
  /** Nobody is signed in, or the session has ended. */
  API_SESSION_TOKEN: 'api_session_token',
  /** The session could not be renewed. */
  API_SESSION_REFRESH: 'api_session_refresh',
} as const;
export type ConnectionError = (typeof ConnectionError)[keyof typeof ConnectionError];
