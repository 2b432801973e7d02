import { Refusal } from '../../http';
import { type Call, type Rules, recordOf } from '../../rest/call';
import type { OwnerPath, Row } from '../../rest/records';
import { openService } from './appointments';
import { isAsked, page, searchRecords } from './search';

/** The photos and files of appointments, and those that an account shows on its wall. */
const COLLECTION = 'service-resources';

const details = ({ body }: Call) => ({
  type: body.type ?? 'none',
  access: body.access ?? 'private',
  note: body.note ?? '',
});

async function keep(call: Call, owner: OwnerPath, fields: object) {
  if (!call.file) throw new Refusal(400, 'request/file_missing', 'A file is needed');
  const { id: resourceId, url: resourceUrl } = await call.files.keep(owner, call.file);
  const createdAt = new Date().toISOString();
  return call.records.insert(COLLECTION, owner, { ...fields, ...details(call), resourceId, resourceUrl, createdAt });
}

function addToService(call: Call) {
  const { service, access } = openService(call, call.query.get('serviceId'));
  const { id: serviceId, businessId, professionalUserId, requestUserId, customerId } = service;
  return keep(call, access.owner, { serviceId, businessId, professionalUserId, requestUserId, customerId });
}

function edit(call: Call): Row {
  const row = recordOf(call, COLLECTION, call.params.serviceResourceId);
  const { type = row.type, access = row.access, note = row.note } = call.body;
  return call.records.update(row, { type, access, note });
}

function remove(call: Call) {
  const row = recordOf(call, COLLECTION, call.params.serviceResourceId);
  call.files.remove(row.resourceId);
  call.records.remove(row.id);
}

function ofService(call: Call) {
  const { service } = openService(call, call.query.get('serviceId'));
  return { resources: call.records.list(COLLECTION, null, { serviceId: service.id }) };
}

/** What was photographed at the customer's earlier appointments, newest first. */
function history(call: Call) {
  const { service, access } = openService(call, call.query.get('serviceId'));
  if (!service.customerId) return { resources: [] };
  const resources = call.records
    .list(COLLECTION, access.owner, { customerId: service.customerId })
    .filter(one => one.serviceId !== service.id);
  return { resources: page(resources.reverse(), call.query, 100) };
}

function wall({ records, owner, query }: Call) {
  const params = new URLSearchParams(query);
  params.set('orderDirection', query.get('order') ?? 'desc');
  const span = { collection: COLLECTION, owner, dateField: 'createdAt', start: null, end: null };
  const rows = searchRecords(records, params, span).filter(
    ({ type, access }) => isAsked(query, 'type', [type]) && isAsked(query, 'access', [access]),
  );
  const resources = page(rows, query, 100);
  const next = (Number(query.get('from')) || 0) + resources.length;
  return { resources, nextFrom: next < rows.length ? next : null };
}

export const serviceResourceRules: Rules = {
  'GET ORDER_SERVICE_RESOURCES': ofService,
  'POST ORDER_SERVICE_RESOURCES': addToService,
  'GET ORDER_SERVICE_RESOURCE_HISTORY': history,
  'PUT ORDER_SERVICE_RESOURCE': edit,
  'GET SERVICE_RESOURCE_WALL_BUSINESS': wall,
  'POST SERVICE_RESOURCE_WALL_BUSINESS_WRITE': call => keep(call, call.owner, {}),
  'PUT SERVICE_RESOURCE_WALL_BUSINESS_ITEM': edit,
  'DELETE SERVICE_RESOURCE_WALL_BUSINESS_ITEM': remove,
};
