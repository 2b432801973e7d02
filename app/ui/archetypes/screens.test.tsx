/*
 * Renders small screens built on the record and settings base classes and checks what they do when
 * answers are late, refused, lost or overtaken. Each test supplies its own fetch, save, write or
 * remove, often a promise that the test settles by hand, so that it decides what happens in
 * between. Navigation is a stub: going back is counted but removes nothing, and a test that needs
 * the screen gone rerenders the same providers with null inside. The session is provided again
 * before each test with an acting business.
 */
import { act, fireEvent, render, waitFor } from '@testing-library/react';
import type { ReactElement } from 'react';
import { Text } from 'react-native';
import { EventManager } from '@/foundation/EventManager';
import { provideSession, session } from '@/foundation/session';
import { Business } from '@/models/business/Business';
import { Tag } from '@/models/catalog/Tag';
import { CreditProfile } from '@/models/customers/CreditProfile';
import AppearanceProvider from '../base/AppearanceContext';
import { withAppearance } from '../base/BaseComponent';
import type { ScreenProps } from '../base/ScreenComponent';
import DateField from '../controls/DateField';
import TextInputComponent from '../controls/TextInputComponent';
import OptionRowComponent from '../lists/OptionRowComponent';
import { SheetHost } from '../sheets/SheetHost';
import { RecordForm } from './RecordForm';
import { RecordList } from './RecordList';
import { RecordSummary } from './RecordSummary';
import { SettingsPage } from './SettingsPage';

// Several tests make a save fail on purpose; the stub keeps those failures from reaching the real
// reporter.
jest.mock('@/foundation/logs/errors', () => ({ error: jest.fn() }));
/**
 * Holds the name given to the latest write. It is set before the write runs, so a save mock can
 * read it. Jest lifts the mock factory above the declarations and lets it refer to outside
 * variables only if their names begin with "mock".
 */
let mockName = '';
jest.mock('@/api/core/nameWrite', () => ({
  takeName: () => null,
  nameWrite: (name: string, run: () => unknown) => {
    mockName = name;
    return run();
  },
}));

const tag = (id: number | null, name: string) => new Tag().deserialize({ id, name });
/**
 * As goBack only counts, the screen stays mounted after a save, which lets a test press the button
 * again on the same form.
 */
const navigation = { goBack: jest.fn(), canGoBack: () => true, addListener: () => () => {} };
/**
 * The providers keep their place in the tree when the screen is null, so React unmounts the screen
 * alone and whatever the host shows stays visible.
 */
const inApp = (screen: ReactElement | null) => (
  <AppearanceProvider>
    <SheetHost>{screen}</SheetHost>
  </AppearanceProvider>
);
const open = (screen: ReactElement) => render(inApp(screen));
/**
 * Wrapped in act so that the redraws caused by subscribers are finished before the next
 * expectation.
 */
const say = (action: string, changed: Tag) =>
  act(() => EventManager.getInstance().dispatchEvent('TAG_CHANGED', { action, tag: changed } as never));

beforeEach(() => {
  // Clears the counted calls only, so each test counts from zero.
  navigation.goBack.mockClear();
  // Only the owner is replaced, the rest of the session is kept. Without an owner, saving a
  // setting returns before it writes anything.
  provideSession({ ...session(), getOwner: () => ({ userId: null, businessId: 7 }) });
});
afterEach(() => provideSession(null));

describe('RecordList', () => {
  // Shared by the tests of this block and not cleared between them; the count of one below holds
  // because that test is the first to render this list.
  const fetch = jest.fn(async () => [tag(1, 'Bar'), tag(2, 'Kitchen')]);
  const Tags = withAppearance(
    class extends RecordList<Tag> {
      about() {
        // The key names the field of the event that carries the record, here the tag that say()
        // dispatches.
        const event = { event: 'TAG_CHANGED', key: 'tag' } as const;
        return { name: 'Tags', title: 'Tags', testID: 'tags', empty: 'No tags', ...event };
      }
      fetch = fetch;
      row({ name }: Tag) {
        return new OptionRowComponent({ title: name! });
      }
      open() {}
    },
  );

  it('follows what is saved and deleted elsewhere, without asking again', async () => {
    const view = open(<Tags navigation={navigation as never} route={{}} />);
    // Matches the row names alone, in the order in which they are drawn, so the title of the
    // screen does not get in.
    const shown = () => view.getAllByText(/^(Bar|Kitchen|Grill|Oven)$/).map(one => one.textContent);
    await waitFor(() => expect(shown()).toEqual(['Bar', 'Kitchen']));
    say('create', tag(3, 'Grill'));
    say('update', tag(2, 'Oven'));
    // Kitchen has id 2, so the update renames it in its place, while the unknown id 3 goes to the
    // end.
    expect(shown()).toEqual(['Bar', 'Oven', 'Grill']);
    say('delete', tag(1, 'Bar'));
    expect(shown()).toEqual(['Oven', 'Grill']);
    // Still the one call from opening: the three events alone brought the list up to date.
    expect(fetch).toHaveBeenCalledTimes(1);
  });

  it.each([true, false])('invites to add the first record only whoever may: %s', async may => {
    const Empty = withAppearance(
      class extends RecordList<Tag> {
        about() {
          const words = { empty: 'No tags', emptyText: 'Write the first one.', add: 'New tag' };
          return { name: 'Tags', title: 'Tags', testID: 'tags', ...words };
        }
        async fetch() {
          return [];
        }
        protected override canAdd() {
          return may;
        }
        /**
         * Required by the base class but without effect here, since fetch gives no records to
         * draw.
         */
        row = () => new OptionRowComponent({ title: '' });
        open() {}
      },
    );
    const view = open(<Empty navigation={navigation as never} route={{}} />);
    await view.findByText('No tags');
    // The plain statement that there are no tags is awaited in both runs; only the invitation and
    // its button depend on the permission.
    const invited = ['Write the first one.', 'New tag'].map(text => !!view.queryByText(text));
    expect(invited).toEqual([may, may]);
  });

  it('leads back where nobody is signed in', () => {
    provideSession(null);
    open(<Tags navigation={navigation as never} route={{}} />);
    // Checked without waiting, so the screen has to turn back as it mounts and not after a
    // request.
    expect(navigation.goBack).toHaveBeenCalled();
  });
});

describe('RecordForm', () => {
  // Answers with a copy that has an id, as a server would, so a test can tell the returned record
  // from the typed one. The tests of this block share it, so those that count calls clear it
  // first.
  const save = jest.fn(async (_: unknown, record: Tag) => record.copyWith({ id: 9 }));
  const TagForm = withAppearance(
    class extends RecordForm<Tag> {
      about() {
        return { name: 'TagForm', title: 'Tag', testID: 'tag', event: 'TAG_CHANGED', key: 'tag' } as const;
      }
      begin() {
        return new Tag();
      }
      save = save;
      fields() {
        // The field is found below as tag-name: the testID of the form, then the name of the bound
        // property.
        return <TextInputComponent {...this.bind('name')} placeholder="Name" required />;
      }
    },
  );

  it('sends nothing while a field is wrong, then tells everybody and leaves', async () => {
    const heard = jest.fn();
    const subscriber = EventManager.getInstance().subscribeEvent('TAG_CHANGED', heard);
    const view = open(<TagForm navigation={navigation as never} route={{}} />);
    fireEvent.click(view.getByTestId('tag-save'));
    expect(view.getByText('Required')).toBeTruthy();
    expect(save).not.toHaveBeenCalled();
    fireEvent.change(view.getByTestId('tag-name'), { target: { value: 'Bar' } });
    // The button takes a second press so soon for a slip.
    await act(() => new Promise(resolve => setTimeout(resolve, 450)));
    fireEvent.click(view.getByTestId('tag-save'));
    await waitFor(() => expect(navigation.goBack).toHaveBeenCalled());
    expect(save.mock.calls[0][1].name).toBe('Bar');
    // The new Tag had no id, so the action is create. The event carries the record that save
    // returned, which is why it has id 9.
    expect(heard).toHaveBeenCalledWith({ action: 'create', tag: expect.objectContaining({ id: 9, name: 'Bar' }) });
    subscriber.unsubscribe();
  });

  it('keeps a day as the moment at which it begins in the shop', async () => {
    // Tokyo is nine hours ahead of UTC all year, so a day there begins at 15:00 UTC on the day
    // before.
    const business = new Business().copyWith({ timezone: 'Asia/Tokyo' });
    provideSession({ ...session(), getBusiness: () => business });
    const keep = jest.fn(async (_: unknown, record: CreditProfile) => record);
    const ProfileForm = withAppearance(
      class extends RecordForm<CreditProfile> {
        about() {
          return { name: 'ProfileForm', title: 'Profile', testID: 'profile' };
        }
        begin() {
          // This moment is midnight on 7 March in Tokyo, although its UTC date is still the 6th;
          // the field has to show the 7th.
          return new CreditProfile().copyWith({ periodEnd: new Date('2026-03-06T15:00:00.000Z') });
        }
        save = keep;
        fields() {
          return <DateField {...this.bindDay('periodEnd')} placeholder="End" />;
        }
      },
    );
    const view = open(<ProfileForm navigation={navigation as never} route={{}} />);
    const field = view.getByTestId('profile-periodEnd') as HTMLInputElement;
    expect(field.value).toBe('03 / 07 / 2026');
    fireEvent.change(field, { target: { value: '03 / 08 / 2026' } });
    fireEvent.click(view.getByTestId('profile-save'));
    await waitFor(() => expect(keep).toHaveBeenCalled());
    // 8 March in Tokyo begins on 7 March at 15:00 UTC. Taking midnight in UTC or in the zone of
    // the test machine would give another moment.
    expect(keep.mock.calls[0][1].periodEnd).toEqual(new Date('2026-03-07T15:00:00.000Z'));
  });

  it('creates a record once, also when the way on takes its time, and keeps what is typed meanwhile', async () => {
    // Forgets the calls of earlier tests but keeps the implementation, so the indexes into
    // mock.calls below start at this test.
    save.mockClear();
    const view = open(<TagForm navigation={navigation as never} route={{}} />);
    fireEvent.change(view.getByTestId('tag-name'), { target: { value: 'Bar' } });
    fireEvent.click(view.getByTestId('tag-save'));
    await waitFor(() => expect(navigation.goBack).toHaveBeenCalledTimes(1));
    // Waits until the button takes a press again; an earlier one would be ignored and the test
    // would prove nothing.
    await act(() => new Promise(resolve => setTimeout(resolve, 450)));
    fireEvent.click(view.getByTestId('tag-save'));
    // Nothing was typed since the save, so the second press leaves at once without saving, and no
    // wait is needed here.
    expect(navigation.goBack).toHaveBeenCalledTimes(2);
    expect(save).toHaveBeenCalledTimes(1);
    fireEvent.change(view.getByTestId('tag-name'), { target: { value: 'Bar 2' } });
    await act(() => new Promise(resolve => setTimeout(resolve, 450)));
    fireEvent.click(view.getByTestId('tag-save'));
    await waitFor(() => expect(navigation.goBack).toHaveBeenCalledTimes(3));
    // The form has taken over id 9 from the first answer, so the new name goes out as a change to
    // that record and not as a second creation.
    expect(save.mock.calls[1][1]).toMatchObject({ id: 9, name: 'Bar 2' });
  });

  it('makes one record of two tries when the first answer is lost, with what was typed last', async () => {
    // Plays the memory of the server: what was created, by the name of the write that created it.
    const kept = new Map<string, Tag>();
    save.mockClear();
    // This implementation stays on save after the test; the next test overrides it for a single
    // call.
    save.mockImplementation(async (_, record) => {
      if (record.id) return record;
      // A repeated creation under a known name gets the first record back, with its old content,
      // whatever is sent this time.
      const earlier = kept.get(mockName);
      if (earlier) return earlier;
      kept.set(mockName, record.copyWith({ id: kept.size + 1 }));
      // Thrown after the record was kept: the creation succeeded, and only its answer is lost.
      throw new Error('AxiosError: Network Error');
    });
    const view = open(<TagForm navigation={navigation as never} route={{}} />);
    fireEvent.change(view.getByTestId('tag-name'), { target: { value: 'Bar' } });
    fireEvent.click(view.getByTestId('tag-save'));
    fireEvent.click(await view.findByText('OK'));
    fireEvent.change(view.getByTestId('tag-name'), { target: { value: 'Grill' } });
    await act(() => new Promise(resolve => setTimeout(resolve, 450)));
    fireEvent.click(view.getByTestId('tag-save'));
    await waitFor(() => expect(navigation.goBack).toHaveBeenCalled());
    // One entry means that both tries used the same name, although the typed text had changed in
    // between.
    expect(kept.size).toBe(1);
    // The first try keeps Bar as id 1 and fails. The second sends Grill and gets Bar with id 1
    // back, so the form has to save once more, now with id 1 and Grill.
    expect(save.mock.calls.at(-1)![1]).toMatchObject({ id: 1, name: 'Grill' });
  });

  it.each(['saved', 'refused'])('tells whoever has gone back that the record was %s', async outcome => {
    const heard = jest.fn();
    const subscriber = EventManager.getInstance().subscribeEvent('TAG_CHANGED', heard);
    let answer = () => {};
    save.mockImplementationOnce(
      (_, record) =>
        new Promise((resolve, reject) => {
          // Assigned when save is called; the answer then waits until the test gives it, after the
          // form has gone.
          answer = () => (outcome === 'saved' ? resolve(record.copyWith({ id: 9 })) : reject(new Error('offline')));
        }),
    );
    const view = open(<TagForm navigation={navigation as never} route={{}} />);
    fireEvent.change(view.getByTestId('tag-name'), { target: { value: 'Bar' } });
    fireEvent.click(view.getByTestId('tag-save'));
    // Takes the form away while its request is still open.
    view.rerender(inApp(null));
    await act(async () => answer());
    // Lists must hear of a saved record even when its form is gone, and must not hear of a refused
    // one.
    expect(heard).toHaveBeenCalledTimes(outcome === 'saved' ? 1 : 0);
    expect(!!view.queryByText('Not saved. Try again.')).toBe(outcome === 'refused');
    // The user has already left, so going back once more would take them off the screen they are
    // on now.
    expect(navigation.goBack).not.toHaveBeenCalled();
    subscriber.unsubscribe();
  });

  it('tells the lists what was deleted, also if somebody has gone back meanwhile', async () => {
    const heard = jest.fn();
    const subscriber = EventManager.getInstance().subscribeEvent('TAG_CHANGED', heard);
    let answer = () => {};
    const SavedForm = withAppearance(
      class extends RecordForm<Tag> {
        about() {
          return { name: 'SavedForm', title: 'Tag', testID: 'tag', event: 'TAG_CHANGED', key: 'tag' } as const;
        }
        begin() {
          // Begins with an id, as a record that already exists, so that there is something to
          // delete.
          return new Tag().copyWith({ id: 9 });
        }
        save = save;
        fields() {
          return null;
        }
        protected override remove() {
          // Keeps the deletion pending until answer() is called, which leaves time to remove the
          // form first.
          return new Promise<void>(resolve => (answer = resolve));
        }
      },
    );
    const view = open(<SavedForm navigation={navigation as never} route={{}} />);
    fireEvent.click(view.getByTestId('tag-menu'));
    fireEvent.click(await view.findByText('Delete'));
    await view.findByText('Delete it? This cannot be undone.');
    // The menu entry and the button of the question can both read Delete; the last one in the tree
    // is pressed.
    fireEvent.click(view.getAllByText('Delete').at(-1)!);
    view.rerender(inApp(null));
    await act(async () => answer());
    expect(heard).toHaveBeenCalledWith({ action: 'delete', tag: expect.objectContaining({ id: 9 }) });
    subscriber.unsubscribe();
  });
});

it('shows a change, and not the answer that was asked for before it', async () => {
  // One resolver for each request, in the order of asking, so the test can answer them separately.
  const answers: ((record: Tag) => void)[] = [];
  const TagSummary = withAppearance(
    class extends RecordSummary<Tag> {
      about() {
        return { name: 'TagSummary', title: 'Tag', testID: 'tag', event: 'TAG_CHANGED', key: 'tag' } as const;
      }
      protected override begin() {
        // Gives the screen a record to show before the first answer arrives.
        return tag(1, 'Bar');
      }
      fetch() {
        return new Promise<Tag>(resolve => answers.push(resolve));
      }
      sections({ name }: Tag) {
        return [{ body: <Text>{name}</Text> }];
      }
    },
  );
  const view = open(<TagSummary navigation={navigation as never} route={{}} />);
  // Arrives while the first request is open. It shows Grill at once and makes the screen ask
  // again, which adds the second resolver.
  say('update', tag(1, 'Grill'));
  // This answer was asked for before the change, so its Bar is older than the Grill on screen and
  // must be dropped.
  await act(async () => answers[0](tag(1, 'Bar')));
  expect(view.getByText('Grill')).toBeTruthy();
  // Asked for after the change, so this answer counts and replaces Grill.
  await act(async () => answers[1](tag(1, 'Oven')));
  expect(view.getByText('Oven')).toBeTruthy();
});

it('forgets one record when it is opened again for another', async () => {
  const TagSummary = withAppearance(
    class extends RecordSummary<Tag, ScreenProps<{ id: number }>, { note: string | null }> {
      about() {
        return { name: 'TagSummary', title: 'Tag', testID: 'tag', event: 'TAG_CHANGED', key: 'tag' } as const;
      }
      protected override extra() {
        return { note: null };
      }
      protected override wantedId() {
        return this.props.route.params!.id;
      }
      async fetch() {
        return tag(this.wantedId(), `Tag ${this.wantedId()}`);
      }
      protected override async related(_: unknown, { id }: Tag) {
        // Only the first record sets a note. For the second nothing overwrites it, so it
        // disappears only if the screen resets its own state.
        if (id === 1) this.setState({ note: 'Only of the first' });
      }
      sections({ name }: Tag) {
        return [{ body: <Text>{name}</Text> }, { body: <Text>{this.state.note}</Text> }];
      }
    },
  );
  // No key is given, so React keeps the same instance and merely hands it the new id as props.
  const page = (id: number) => <TagSummary navigation={navigation as never} route={{ params: { id } }} />;
  const view = open(page(1));
  await view.findByText('Only of the first');
  view.rerender(inApp(page(2)));
  await view.findByText('Tag 2');
  expect(view.queryByText('Only of the first')).toBeNull();
});

it('turns a switch back that the server has refused', async () => {
  // Stands for the value on the server; the page reads it anew each time it draws.
  let held = false;
  // Taken one by one by write: the first press is refused, the second accepted.
  const answers = [false, true];
  const Page = withAppearance(
    class extends SettingsPage<'TIPS'> {
      about() {
        return { name: 'Page', title: 'Sales', testID: 'sales' };
      }
      protected override read() {
        return held;
      }
      protected override async write(_: unknown, __: unknown, active: boolean) {
        if (!answers.shift()) throw new Error('Not allowed');
        held = active;
      }
      sections() {
        return [{ rows: [{ option: 'TIPS' as const, title: 'Ask for a tip' }] }];
      }
    },
  );
  const view = open(<Page navigation={navigation as never} route={{}} />);
  // Made of the testID of the page and the option in lower case.
  const row = view.getByTestId('sales-tips');
  const press = async () => {
    fireEvent.click(row);
    // Checked right after the click: the option is marked as saving before the write is awaited.
    expect(row.getAttribute('aria-busy')).toBe('true');
    await waitFor(() => expect(row.getAttribute('aria-busy')).not.toBe('true'));
    return row.getAttribute('aria-checked');
  };
  // The refused write left the held value alone, so the redraw that ends the waiting shows the
  // switch off again.
  expect(await press()).toBe('false');
  expect(view.getByText('Not saved. Try again.')).toBeTruthy();
  // The value changes before the waiting ends, so that same redraw already reads it as on.
  expect(await press()).toBe('true');
});

it('says that a setting was not saved also to whoever has gone back meanwhile', async () => {
  let refuse = () => {};
  const Page = withAppearance(
    class extends SettingsPage<'TIPS'> {
      about() {
        return { name: 'Page', title: 'Sales', testID: 'sales' };
      }
      protected override read() {
        return false;
      }
      protected override write() {
        // Stays open until refuse() is called, which happens after the page has been removed.
        return new Promise((_, reject) => (refuse = () => reject(new Error('offline'))));
      }
      sections() {
        return [{ rows: [{ option: 'TIPS' as const, title: 'Ask for a tip' }] }];
      }
    },
  );
  const view = open(<Page navigation={navigation as never} route={{}} />);
  fireEvent.click(view.getByTestId('sales-tips'));
  view.rerender(
    <AppearanceProvider>
      <SheetHost>{null}</SheetHost>
    </AppearanceProvider>,
  );
  await act(async () => refuse());
  // The page takes hold of the toast before it awaits the write, so it can still speak after it is
  // unmounted.
  expect(view.getByText('Not saved. Try again.')).toBeTruthy();
});
