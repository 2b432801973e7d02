/*
 * Keeps who performs which item, and on what terms. Managers work from either side: addToItem adds
 * people to one item, setOfMember fixes the whole set of one person. Both check membership before
 * they write and leave the inserting to addProfessionals, which skips pairs that exist, so terms
 * agreed earlier survive. changeTerms then edits a single assignation.
 */
import { BusinessRolePermissionsEnum } from '@/models/team/BusinessRole';
import { publicPerson } from '../../identity/people';
import { type Call, missing, ownRecord, requireManager } from '../../rest/call';
import type { Rules } from '../../rest/family';
import type { Row } from '../../rest/records';
import { type Answer, byManager, byStaff } from '../../rest/who';
import { addProfessionals } from './editing';

const permission = BusinessRolePermissionsEnum.ALLOW_CATALOG_MANAGEMENT;

/**
 * Takes the call first, so that the result can be passed straight to map.
 */
export const withPerson =
  ({ records }: Call) =>
  (row: Row): Row => ({ ...row, user: publicPerson(records.get('users', row.userId)) });

/** Only those who work here can perform anything. */
function requireMember({ records, owner }: Call, userId: number) {
  // A former member whose entry is no longer active is refused just like a stranger.
  if (!records.list('business-users', owner, { userId }).some(({ status }) => status === 'active')) throw missing();
}

/** Adds people to those who perform the item. */
const addToItem: Answer = call => {
  const { records, owner, params, body } = call;
  const item = ownRecord(call, 'items', params.itemId);
  const userIds: number[] = body.userIds ?? [];
  // Everybody is checked before anybody is added, so one wrong id doesn't leave half the list
  // stored.
  for (const userId of userIds) requireMember(call, userId);
  addProfessionals(call, item, userIds);
  return { itemAssignations: records.list('item-assignations', owner, { itemId: item.id }).map(withPerson(call)) };
};

/** The member performs exactly these items afterwards. */
const setOfMember: Answer = call => {
  const { records, owner, params, body } = call;
  const userId = Number(params.userId);
  requireMember(call, userId);
  // Looked up before the removals below. A missing list counts as empty and takes all items from
  // the member.
  const items = (body.itemIds ?? []).map((id: number) => ownRecord(call, 'items', id));
  // With items 1 and 2 before and [2, 3] sent, 1 is removed, 2 keeps its row and terms, and 3 is
  // added.
  for (const old of records.list('item-assignations', owner, { userId }))
    if (!items.some((item: Row) => item.id === old.itemId)) records.remove(old.id);
  for (const item of items) addProfessionals(call, item, [userId]);
};

const TERMS = [
  'price',
  'duration',
  'lastMinuteBuffer',
  'allowedServiceTypeLocal',
  'allowedServiceTypeOnSite',
  'status',
];

/** Managers set everybody's terms; professionals their own, where the item allows it. */
const changeTerms: Answer = call => {
  const { records, caller, params, body } = call;
  const assignation = ownRecord(call, 'item-assignations', params.itemAssignationId);
  const { allowedCustomization } = ownRecord(call, 'items', assignation.itemId);
  // Both must hold to go on without the manager's permission: the assignation is the caller's own,
  // and the item has allowedCustomization set to exactly true.
  if (assignation.userId !== caller.user.id || allowedCustomization !== true) requireManager(call, permission);
  // Asking for the name rather than the value lets null or false through, while a term that wasn't
  // sent stays as it is.
  const terms = Object.fromEntries(TERMS.filter(name => name in body).map(name => [name, body[name]]));
  return withPerson(call)(records.update(assignation, terms));
};

export const assignationRules: Rules = {
  'POST ITEM_BUSINESS_ASSIGNATION_BATCH': byManager(permission, addToItem),
  'POST ITEM_USER_ASSIGNATIONS': byManager(permission, setOfMember),
  'PUT ITEM_BUSINESS_ASSIGNATION_UPDATE': byStaff(changeTerms),
};
