import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { ApplicationMode } from '@/models/accounts/ApplicationMode';
import { User } from '@/models/accounts/User';
import { ApplicationManager } from '@/shell/session/ApplicationManager';
import { state } from '@/shell/session/state';
import AppearanceProvider from '@/ui/base/AppearanceContext';
import { SheetHost } from '@/ui/sheets/SheetHost';
import ServiceTypeSelectorComponent from './ServiceTypeSelectorComponent';

const [local, onsite] = [{ allowedServiceTypeLocal: true }, { allowedServiceTypeOnsite: true }];
const member = (userId: number) => ({ userId, businessId: 3, status: 'active', role: 'manager', provider: true });
const person = (id: number, firstName: string, entityMeta: object) =>
  new User().deserialize({ id, firstName, entityMeta, businessUsers: [member(id)] });

/** Opens the sheet for Ana, who books for her colleagues too. */
async function open(colleagues: User[][]) {
  const user = person(7, 'Ana', local);
  const business = { id: 3, businessUsers: [member(7), member(8)] };
  user.deserialize({ ...user, businesses: [business] });
  Object.assign(state, { user, businessId: 3, mode: ApplicationMode.PROFESSIONAL });
  const load = jest.spyOn(ApplicationManager.getInstance(), 'loadProfessionalUsers');
  for (const answer of colleagues) load.mockResolvedValueOnce(answer);
  const sheet = React.createRef<InstanceType<typeof ServiceTypeSelectorComponent>>();
  const page = render(
    <AppearanceProvider>
      <SheetHost>
        <ServiceTypeSelectorComponent ref={sheet} />
      </SheetHost>
    </AppearanceProvider>,
  );
  const onAnswer = jest.fn();
  await act(async () => sheet.current!.present(null, onAnswer));
  return { page, onAnswer };
}

it('offers the places of whoever is chosen, and answers with both', async () => {
  const { page, onAnswer } = await open([[person(7, 'Ana', local), person(8, 'Berta', onsite)]]);
  fireEvent.click(page.getByText('Berta'));
  expect(page.queryByTestId('service-type-local')).toBeNull();
  fireEvent.click(page.getByText('Ana'));
  fireEvent.click(page.getByTestId('service-type-local'));
  await act(async () => {});
  expect(onAnswer.mock.calls).toEqual([[{ professional: expect.objectContaining({ id: 7 }), type: 'local' }]]);
});

it('offers to load a team that did not come', async () => {
  const { page } = await open([[], [person(8, 'Berta', onsite)]]);
  await act(async () => fireEvent.click(page.getByTestId('service-type-retry')));
  expect(page.queryByText('Berta')).not.toBeNull();
  expect(page.queryByTestId('service-type-retry')).toBeNull();
});
