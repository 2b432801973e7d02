import { Model, type OneOf, twinOf } from '../Model';

export const BusinessRoleType = {
  PROFESSIONAL: 'professional',
  MANAGER: 'manager',
} as const;
export type BusinessRoleType = OneOf<typeof BusinessRoleType>;

/** Permission ids. The two that begin with LIMIT restrict instead of allowing. */
export enum BusinessRolePermissionsEnum {
  ALLOW_CATALOG_MANAGEMENT = 1, // assumed
  LIMIT_CUSTOMER_INFORMATION = 2, // assumed
  LIMIT_STATS_VIEW = 3, // assumed
  ORDER_CANCEL = 4, // assumed
  ORDER_REOPEN = 5, // assumed
  VIEW_ALL_ORDERS = 6, // assumed
  VIEW_ALL_APPOINTMENTS = 7, // assumed
  CUSTOMER_CHATS = 8, // assumed
  ALLOW_DEVICE_MANAGEMENT = 9, // assumed
  ALLOW_MANUAL_DRAWER_OPEN = 10, // assumed
  LAUNCHER_ORDERS = 11, // assumed
  LAUNCHER_APPOINTMENTS = 12, // assumed
  LAUNCHER_FULFILLMENT = 13, // assumed
  LAUNCHER_PLACE_ORDER = 14, // assumed
  LAUNCHER_SETTINGS = 15, // assumed
  LAUNCHER_FINE_DINING = 16, // assumed
  LAUNCHER_BATCHES = 17, // assumed
  LAUNCHER_TRANSACTIONS_TENDER = 18, // assumed
  LAUNCHER_ANALYTICS = 19, // assumed
  LAUNCHER_FINANCIAL_ACCOUNTS = 20, // assumed
  LAUNCHER_CUSTOMERS = 21, // assumed
  LAUNCHER_CATALOG = 22, // assumed
  LAUNCHER_INVENTORY = 23, // assumed
  LAUNCHER_INVOICES = 24, // assumed
  LAUNCHER_EXPENSES = 25, // assumed
  LAUNCHER_TEAM = 26, // assumed
}

/** The server names the permission in `permissionId`; an entry made by the role editor in `id` alone. */
export class BusinessRolePermission extends Model {
  id: number | null = null;
  permissionId: number | null = null;
  permission: { id: number | null; [key: string]: unknown } | null = null;
}

/** A role that a business made for its members. */
export class BusinessRole extends Model {
  static override nested = { rolePermissions: () => BusinessRolePermission };

  id: number | null = null;
  businessId: number | null = null;
  name: string | null = null;
  roleType: BusinessRoleType | null = null;
  createdAt: string | null = null;
  rolePermissions: BusinessRolePermission[] | null = [];

  getPermissionIds(): BusinessRolePermissionsEnum[] {
    return (this.rolePermissions ?? []).flatMap(entry => entry.permissionId ?? entry.permission?.id ?? []);
  }

  getSerialized() {
    return new BusinessRoleSerialized(JSON.stringify(this));
  }
}
export class BusinessRoleSerialized extends twinOf(() => BusinessRole) {}
