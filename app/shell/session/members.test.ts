/*
 * Runs `loadBusinessMemberDetails` against a faked team API to check when the professionals are
 * asked for again, when they are kept, and how a person on her own comes to see colleagues. Both
 * tests write into the same shared `state`, so what the first leaves there is still present when
 * the second starts.
 */
import { ConnectionManager } from '@/api/ConnectionManager';
import { TeamApi } from '@/api/team';
import { User } from '@/models/accounts/User';
import { loadBusinessMemberDetails } from './members';
import { state } from './state';

test('professionals that could not be read are asked for again, and then kept', async () => {
  const member = (userId: number) => ({ userId, businessId: 3, status: 'active', role: 'manager', provider: true });
  const businessUsers = [member(7), member(8)];
  const user = new User().deserialize({ id: 7, businessUsers, businesses: [{ id: 3, businessUsers }] });
  Object.assign(state, { user, businessId: 3 });
  const api = ConnectionManager.getInstance(TeamApi);
  jest.spyOn(api, 'retrieveBusinessUsers').mockResolvedValue(user.businesses![0].businessUsers!);
  const people = [new User().deserialize({ id: 8 }), new User().deserialize({ id: 7 })];
  const asked = jest.spyOn(api, 'retrieveProfessionalsAvailableUsers');
  asked.mockRejectedValueOnce(new Error('No connection')).mockResolvedValue(people);

  await loadBusinessMemberDetails();
  expect(state.professionalUsers).toEqual([]);
  // These two loads run at once and share one request. The load after them finds business 3 marked
  // as loaded and sends none, so one failure and one success make the two calls expected below.
  await Promise.all([loadBusinessMemberDetails(), loadBusinessMemberDetails()]);
  await loadBusinessMemberDetails();
  // User 7 comes first although the server listed 8 before 7.
  expect(state.professionalUsers).toEqual([user, people[0]]);
  expect(asked).toHaveBeenCalledTimes(2);
});

test('whoever has worked alone has colleagues as soon as they are read', async () => {
  const member = (userId: number) => ({ userId, businessId: 3, status: 'active', role: 'manager', provider: true });
  const user = new User().deserialize({ id: 7, businessUsers: [member(7)], businesses: [{ id: 3 }] });
  Object.assign(state, { user, businessId: 3 });
  const api = ConnectionManager.getInstance(TeamApi);
  const colleague = new User().deserialize({ id: 8 });
  const team = new User().deserialize({ businessUsers: [member(7), member(8)] }).businessUsers!;
  jest.spyOn(api, 'retrieveBusinessUsers').mockResolvedValue(team);
  jest.spyOn(api, 'retrieveProfessionalsAvailableUsers').mockResolvedValue([user, colleague]);
  // Forced, because the first test leaves business 3 marked as loaded.
  await loadBusinessMemberDetails(true);
  expect(state.professionalUsers).toEqual([user, colleague]);
});
