/*
 * Runs the code reader with a faked camera and a faked lookup, while the events and the sheets are
 * the real ones. Each test opens the screen with a prepared finding, feeds it readings through the
 * camera callback or the scanner event, and compares what was announced and how often the screen
 * went back. The subscription made on opening has to be stopped at the end of each test, or it
 * would go on collecting answers of the next.
 */
import { act, fireEvent, render } from '@testing-library/react';
import { EventManager, type EventPayload, EventType } from '@/foundation/EventManager';
import { PlatformCard } from '@/models/loyalty/PlatformCard';
import { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { CodeVerifierMode } from '@/shell/navigation/CodeVerifierMode';
import { SheetHost } from '@/ui/sheets/SheetHost';
import { type Finding, lookUp } from '../lookUp';
import CodeVerifierView from './CodeVerifierView';

/**
 * Holds the callback of the latest rendered camera, so that a test can hand in texts as if they
 * had been seen. It is set once the screen shows its camera, hence after open().
 */
let camera: (texts: string[]) => void;
jest.mock('./CodeCamera', () => ({
  CodeCamera: ({ onCodeScanned }: { onCodeScanned: typeof camera }) => {
    camera = onCodeScanned;
    return null;
  },
}));
jest.mock('../lookUp', () => ({ lookUp: jest.fn() }));
// With a camera present and no permission needed the screen goes straight to reading by camera.
jest.mock('@/foundation/device', () => ({ ...jest.requireActual('@/foundation/device'), hasCamera: async () => true }));
jest.mock('@/platform/permissions', () => ({ permissions: { needed: () => [] } }));

const CODE = '6f9619ff-8b86-d011-b42d-00c04fc964ff';
const customerPlatformCard = new PlatformCard().deserialize({ id: 3 });
const memberships = ['Gold', 'Silver'].map((name, id) =>
  new SubscriptionSubscriber().deserialize({ id, subscription: { name } }),
);
/**
 * Waits in real time inside act, so that the permission check and the opening or closing of sheets
 * have ended before the next step.
 */
const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 300)));
const scan = (code: string) => EventManager.getInstance().dispatchEvent(EventType.SCANNER_RECEIVE_CHANGED, { code });

/**
 * The lookup is reset here, so calls counted in one test do not include those of an earlier one.
 */
async function open(mode: CodeVerifierMode, finding: Finding) {
  jest.mocked(lookUp).mockReset().mockResolvedValue(finding);
  const told: EventPayload<'CODE_VERIFIER_CHANGED'>[] = [];
  const subscriber = EventManager.getInstance().subscribeEvent(EventType.CODE_VERIFIER_CHANGED, answer =>
    told.push(answer),
  );
  const navigation = { goBack: jest.fn(), isFocused: () => true, addListener: () => () => {} };
  const view = render(
    <SheetHost>
      <CodeVerifierView navigation={navigation as never} route={{ params: { mode } }} />
    </SheetHost>,
  );
  await settle();
  return { ...view, told, goBack: navigation.goBack, stop: () => subscriber.unsubscribe() };
}

it('answers once, however often the scanner is triggered', async () => {
  const finding = { answer: { platformCard: customerPlatformCard } };
  const { told, goBack, stop } = await open(CodeVerifierMode.MEMBER_CARD_VERIFIER, finding);
  // The second scan comes while the first is still being looked up and is dropped as busy. The
  // third, after the lookup has ended, is dropped because the answer has been given.
  await act(async () => {
    scan('123');
    scan('123');
  });
  await act(async () => scan('123'));
  expect([goBack.mock.calls.length, told.length]).toEqual([1, 1]);
  stop();
});

it('lets the camera read codes only, and a refused one again after a while', async () => {
  const { told, stop } = await open(CodeVerifierMode.SUBSCRIPTION_VERIFIER, null);
  // Each text gets its own act, so the lookup for one has ended before the next arrives. '123' is
  // no UUID and is never looked up; the first CODE is refused, and the two that follow fall within
  // the waiting time.
  for (const text of ['123', CODE, CODE, CODE]) await act(async () => camera([text]));
  expect(jest.mocked(lookUp).mock.calls).toEqual([
    [CodeVerifierMode.SUBSCRIPTION_VERIFIER, { code: CODE, barcode: '' }],
  ]);
  expect(told).toEqual([]);
  stop();
});

it('reads a printed card by camera, also where its code leads to a page', async () => {
  const { stop } = await open(CodeVerifierMode.CUSTOMER_SALE_VERIFIER, null);
  const page = `https://shop.test/cards/${CODE}`;
  await act(async () => camera([page]));
  // The whole address goes to the lookup, not just the UUID found in it.
  expect(lookUp).toHaveBeenCalledWith(CodeVerifierMode.CUSTOMER_SALE_VERIFIER, { code: page, barcode: '' });
  stop();
});

it.each([
  ['Silver', { subscriptionSubscriber: memberships[1], customerPlatformCard }],
  ['Without a membership', { customerPlatformCard }],
])('at the sale a customer with several memberships comes with %s', async (choice, answer) => {
  const finding = { memberships, customerPlatformCard };
  const { told, goBack, getByText, stop } = await open(CodeVerifierMode.CUSTOMER_SALE_VERIFIER, finding);
  // Two memberships leave the choice open, so nothing may be announced until a row is pressed.
  await act(async () => camera([CODE]));
  await settle();
  // What else is in view meanwhile changes nothing.
  await act(async () => camera([CODE.replace('6', '7')]));
  fireEvent.click(getByText(choice));
  await settle();
  expect(told).toEqual([{ mode: CodeVerifierMode.CUSTOMER_SALE_VERIFIER, ...answer }]);
  expect(goBack).toHaveBeenCalledTimes(1);
  stop();
});
