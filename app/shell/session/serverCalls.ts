/*
 * Joins the server interfaces that deal with a business into one client, in a module of its own
 * that server.ts imports at the first call.
 */
import { BusinessApi } from '@/api/business';
import { ConnectionManager } from '@/api/ConnectionManager';
import { EntityOptionsApi } from '@/api/entityOptions';
import { FiscalApi } from '@/api/fiscal';
import { PaymentsApi } from '@/api/payments';
import { TeamApi } from '@/api/team';
import { TerminalsApi } from '@/api/terminals';

export const serverCalls = () =>
  ConnectionManager.getInstance(BusinessApi, EntityOptionsApi, FiscalApi, PaymentsApi, TeamApi, TerminalsApi);
