/*
 * Stores, lists, edits and removes photos and files, either tied to an appointment or standing
 * alone on an account's wall. Both kinds share one collection and differ by whether serviceId is
 * set. Appointment routes first open the service, which yields the access that later checks and
 * filters use. The stored file and its row are kept in step: adding writes the file before the
 * row, and a change of access shares the file again.
 */
import { ServiceResource } from '@/models/orders/ServiceResource';
import { type Call, recordOf } from '../../rest/call';
import type { Resources, Rules } from '../../rest/family';
import type { OwnerPath, Row } from '../../rest/records';
import { type Listing, searchOf } from '../../rest/search';
import { shown } from '../../rest/shown';
import { type Answer, byCustomerToo, byStaff } from '../../rest/who';
import { readShown } from '../media/upload';
import { openService } from './appointments';
import { requireHandling } from './booking';

/** The photos and files of appointments, and those that an account shows on its wall. */
const COLLECTION = 'service-resources';

const listing: Listing = { filters: ['type', 'access'], order: ['-createdAt'], page: 30 };

const resourceFields = shown('id serviceId businessId professionalUserId type access note resourceUrl createdAt');

/**
 * Only the exact word 'public' opens a file; a missing or misspelt value counts as private.
 */
const accessOf = (access: unknown): 'public' | 'private' => (access === 'public' ? 'public' : 'private');
const details = ({ body }: Call) => ({
  type: body.type ?? 'none',
  access: accessOf(body.access),
  note: body.note ?? '',
});

/** Photos of an appointment are changed by whoever may change that. */
function requirePhotoHandling(call: Call, { serviceId }: Row) {
  // Wall photos hang on no appointment, so there is none whose handling could be checked.
  if (!serviceId) return;
  const { service, access } = openService(call, serviceId);
  requireHandling(call, access, service);
}

async function keep(call: Call, owner: OwnerPath, fields: object) {
  const shown = await readShown(call);
  // The file is stored as private first; the share call below then yields the address that fits
  // the requested access, and the row keeps both the file's id and that address.
  const { id: resourceId } = call.files.write(owner, shown.body, shown, 'private');
  const said = details(call);
  const resourceUrl = call.files.share(resourceId, said.access);
  const createdAt = new Date().toISOString();
  return call.records.insert(COLLECTION, owner, { ...fields, ...said, resourceId, resourceUrl, createdAt });
}

const addToService: Answer = call => {
  const { service, access } = openService(call, call.query.get('serviceId'));
  requireHandling(call, access, service);
  // The ids are copied onto the photo so that the history can find it by customerId without going
  // through the appointment.
  const { id: serviceId, businessId, professionalUserId, requestUserId, customerId } = service;
  return keep(call, access.owner, { serviceId, businessId, professionalUserId, requestUserId, customerId });
};

const edit: Answer = call => {
  const row = recordOf(call, COLLECTION, call.params.serviceResourceId);
  requirePhotoHandling(call, row);
  // Fields left out of the body keep their stored values.
  const { type = row.type, note = row.note } = call.body;
  const access = accessOf(call.body.access ?? row.access);
  // The file is shared anew on each edit, so that resourceUrl matches the access saved beside it.
  return call.records.update(row, { type, access, note, resourceUrl: call.files.share(row.resourceId, access) });
};

const remove: Answer = call => {
  const row = recordOf(call, COLLECTION, call.params.serviceResourceId);
  requirePhotoHandling(call, row);
  // The row holds the only link to the file seen here, so its resourceId is used before the row
  // goes.
  call.files.remove(row.resourceId);
  call.records.remove(row.id);
};

/** Customers see what is not for the team alone. */
const ofService: Answer = call => {
  const { service, access } = openService(call, call.query.get('serviceId'));
  const shown: Record<string, string> = access.byStaff ? {} : { access: 'public' };
  return { resources: call.records.list(COLLECTION, null, { serviceId: service.id, ...shown }) };
};

/** What was photographed at the customer's earlier appointments, newest first. */
const history: Answer = call => {
  const { service, access } = openService(call, call.query.get('serviceId'));
  const { id, customerId } = service;
  const where = { customerId, serviceId: { not: [id] } };
  const search = searchOf(call.query, listing);
  // An appointment without a customer has no history; the empty answer avoids searching with an
  // unset customerId.
  return { resources: customerId ? call.records.find(COLLECTION, access.owner, { ...search, where }) : [] };
};

const wall: Answer = ({ records, owner, query }) => {
  const params = new URLSearchParams(query);
  // The wall's own order parameter is translated on a copy of the query; anything but 'oldest'
  // gives newest first.
  params.set('orderDirection', query.get('order') === 'oldest' ? 'asc' : 'desc');
  const search = searchOf(params, listing);
  const [limit, from] = [search.limit!, search.from!];
  // One row more than asked shows whether another page follows. With limit 30 and from 60, 31 rows
  // found give 30 back and nextFrom 90; 30 or fewer give null.
  const found: Row[] = records.find(COLLECTION, owner, { ...search, limit: limit + 1 });
  return { resources: found.slice(0, limit), nextFrom: found.length > limit ? from + limit : null };
};

/**
 * Both PUT routes share one edit, which checks the appointment only if the photo has one. The
 * wall's POST passes no extra fields, so what it adds stays without a serviceId.
 */
export const serviceResourceRules: Rules = {
  'GET ORDER_SERVICE_RESOURCES': byCustomerToo({ resources: resourceFields }, ofService),
  'POST ORDER_SERVICE_RESOURCES': byStaff(addToService),
  'GET ORDER_SERVICE_RESOURCE_HISTORY': byStaff(history),
  'PUT ORDER_SERVICE_RESOURCE': byStaff(edit),
  'GET SERVICE_RESOURCE_WALL_BUSINESS': byStaff(wall),
  'POST SERVICE_RESOURCE_WALL_BUSINESS_WRITE': byStaff(call => keep(call, call.owner, {})),
  'PUT SERVICE_RESOURCE_WALL_BUSINESS_ITEM': byStaff(edit),
  'DELETE SERVICE_RESOURCE_WALL_BUSINESS_ITEM': byStaff(remove),
};

export const serviceResources: Resources = {
  [COLLECTION]: byStaff({
    model: ServiceResource,
    list: 'resources',
    readOnly: true,
    links: ['serviceId'],
    ...listing,
  }),
};
