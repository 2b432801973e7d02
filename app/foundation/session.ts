import type { User } from '@/models/accounts/User';
import type { Business } from '@/models/business/Business';
import type { ProcessorTerminal } from '@/models/payments/ProcessorTerminal';

/** On whose account the server is asked: one of the two is set. */
export interface Owner {
  userId: number | null;
  businessId: number | null;
}

/** What the lower storeys ask of the session; the shell's ApplicationManager fills it at start. */
interface SessionPort {
  getUser(): User | null;
  getBusiness(): Business | null;
  /** The acting business or person; none while nobody is signed in. */
  getOwner(): Owner | null;
  getTerminal(): ProcessorTerminal | null;
  getApplicationMode(): string;
  getApplicationFocus(): string;
  getSerialNumber(): string | null;
  getLanguage(): string;
  /** Of the acting user or business: what fields without a record of their own are written in. */
  getCurrency(): string | null;
}

const nobody: SessionPort = {
  getUser: () => null,
  getBusiness: () => null,
  getOwner: () => null,
  getTerminal: () => null,
  getApplicationMode: () => '',
  getApplicationFocus: () => 'none',
  getSerialNumber: () => null,
  getLanguage: () => 'en',
  getCurrency: () => null,
};

let current = nobody;

export const provideSession = (port: SessionPort | null) => {
  current = port ?? nobody;
};
export const session = () => current;
