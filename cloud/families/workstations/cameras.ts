import { Camera } from '@/models/workstations/Camera';
import type { Vault } from '../../identity/Vault';
import type { Resource } from '../../rest/resources';

/** A camera as it is stored: devices need its password to sign in there, the database does not. */
export const withLockedPassword = (vault: Vault, { password, ...camera }: Record<string, any>) =>
  password === undefined
    ? camera
    : { ...camera, lockedPassword: password && vault.lock(String(password)).toString('base64') };

export const cameras: Resource = {
  model: Camera,
  list: 'cameras',
  secret: true,
  fields: 'name ip port username password channel',
  prepare: ({ vault }, camera) => withLockedPassword(vault, camera),
  compose:
    ({ vault }) =>
    ({ lockedPassword, ...camera }) => ({
      ...camera,
      password: lockedPassword ? String(vault.open(Buffer.from(lockedPassword, 'base64'))) : null,
    }),
};
