/*
 * Checks how the member details treat a chosen role when fresh data arrives. The reads are
 * answered by hand, so the test decides whether the choice or the answer comes first. A choice
 * made during a read must survive it, while a later return to the screen shows what was read.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { TeamApi } from '@/api/team';
import { BusinessRole } from '@/models/team/BusinessRole';
import { BusinessUser, BusinessUserRole, BusinessUserSerialized } from '@/models/team/BusinessUser';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import BusinessMemberDetailView from './BusinessMemberDetailView';

/**
 * Jest lifts its mocks above other code and lets their factories refer to outer variables only if
 * the name starts with mock. This one is read on a click, when it has long been set.
 */
const mockRole = new BusinessRole().copyWith({ id: 5, name: 'Barista' });

// Grants the right to manage the member, and makes her someone other than the viewer.
jest.mock('./memberRights', () => ({
  isOwnMembership: () => false,
  managesMember: () => true,
  seesResultsOf: () => false,
}));
jest.mock('./BusinessRoleOptionComponent', () => ({
  __esModule: true,
  // Stands in for the real picker: its text is the current role, and a click chooses the mock
  // role.
  default: ({
    businessRole,
    onChange,
  }: {
    businessRole: BusinessRole | null;
    onChange: (role: BusinessRole) => void;
  }) => (
    <button type="button" data-testid="role" onClick={() => onChange(mockRole)}>
      {businessRole?.name}
    </button>
  ),
}));

it('keeps a role that was chosen while the member was still being read', async () => {
  // Holds the resolver of the latest read. Until it is called, that read stays pending.
  let answer = (_: BusinessUser[]) => {};
  jest.spyOn(TeamApi.prototype, 'retrieveBusinessShifts').mockResolvedValue([]);
  jest.spyOn(TeamApi.prototype, 'retrieveBusinessUsers').mockImplementation(
    () =>
      new Promise(resolve => {
        answer = resolve;
      }),
  );
  let comeToFront = () => {};
  // Keeps the last listener registered, whatever the event, so the test can call it as if the
  // screen had come to the front.
  const addListener = (_: string, listener: () => void) => {
    comeToFront = listener;
    return () => {};
  };
  const member = new BusinessUser().copyWith({ id: 3, userId: 4, businessId: 7, role: BusinessUserRole.PROFESSIONAL });
  const route = { params: { businessUserSerialized: new BusinessUserSerialized(JSON.stringify(member)) } };
  const view = render(
    <AppearanceProvider>
      <SheetHost>
        <BusinessMemberDetailView navigation={{ addListener, canGoBack: () => true } as never} route={route} />
      </SheetHost>
    </AppearanceProvider>,
  );

  // Coming to the front precedes the click, so the role is chosen while the read is pending.
  comeToFront();
  fireEvent.click(view.getByTestId('role'));
  // With an account of her own she is another user, and the same member.
  await act(async () => answer([member.copyWith({ userId: 9, hasOperationPin: true })]));
  // The answer also sets hasOperationPin, which proves that it was taken in. The role next to it
  // must still be the chosen one, though the answer has none.
  expect(view.getByTestId('business-member-detail-operation-pin').textContent).toContain('Has a PIN');
  expect(view.getByTestId('role').textContent).toBe('Barista');

  // Back from elsewhere, she finds what counts.
  comeToFront();
  // Nothing was chosen during this second read, so its member without a role replaces the earlier
  // choice.
  await act(async () => answer([member]));
  expect(view.getByTestId('role').textContent).toBe('');
});
