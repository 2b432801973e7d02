import { Model, type OneOf } from '../Model';

export const MessageSettingStatus = {
  ACTIVE: 'active',
  INACTIVE: 'inactive',
} as const;
export type MessageSettingStatus = OneOf<typeof MessageSettingStatus>;

/** The channels on which a user receives one type of message. */
export class MessageSetting extends Model {
  type: string | null = null;
  email: MessageSettingStatus | null = null;
  sms: MessageSettingStatus | null = null;
  push: MessageSettingStatus | null = null;
}
