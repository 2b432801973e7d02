/**
 * Holds the chat push path, which is addressed by :userId.
 */
export const url = {
  NOTIFICATION_CHAT_PUSH: 'v1/users/:userId/chat-push',
} as const;
