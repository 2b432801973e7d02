/*
 * Mounts one of each sheet and a toast, with a list of buttons that open them. A button runs its
 * entry in openers, which presents the sheet through a ref, and most answers return through say to
 * the shared toast. The refs are filled only while sheets is mounted; before that the optional
 * calls do nothing.
 */
import { createRef } from 'react';
import { View } from 'react-native';
import ActionSheet from '@/ui/archetypes/ActionSheet';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import ToastComponent from '@/ui/dialogs/ToastComponent';
import ComboSelectorComponent from '@/ui/sheets/ComboSelectorComponent';
import DeleteSelectorComponent from '@/ui/sheets/DeleteSelectorComponent';
import PickerSelectorComponent from '@/ui/sheets/PickerSelectorComponent/PickerSelectorComponent';
import { DemoAmountSheet, DemoCustomerPicker, DemoSeveralPicker } from '../DemoSheets';
import Specimen from '../Specimen';

/**
 * The refs belong to the module because openers and orderActions are built outside the component.
 * They read current at the time of a press, so it does not matter that it is still null when the
 * module loads.
 */
const toast = createRef<ToastComponent>();
const actions = createRef<InstanceType<typeof ActionSheet>>();
const combo = createRef<ComboSelectorComponent>();
const deletion = createRef<DeleteSelectorComponent>();
const amount = createRef<InstanceType<typeof DemoAmountSheet>>();
const picker = createRef<InstanceType<typeof DemoCustomerPicker>>();
const several = createRef<InstanceType<typeof DemoSeveralPicker>>();
const file = createRef<InstanceType<typeof PickerSelectorComponent>>();

/**
 * The value is the position in the list: Bar is 0, Terrace 1, Counter 2 and Delivery 3. A new
 * place belongs at the end if the others are to keep their values.
 */
const places = ['Bar', 'Terrace', 'Counter', 'Delivery'].map((title, value) => ({ title, value }));
const say = (text: string) => toast.current?.present(text, 'positive');
/**
 * The second action opens another sheet from within this one, which shows how one follows the
 * other. The last has no onPress, so no toast of ours follows it.
 */
const orderActions = () => [
  { title: 'Print the receipt', icon: 'printer-outline', onPress: () => say('Printing') },
  { title: 'Change the customer', icon: 'account-edit-outline', onPress: () => picker.current?.present() },
  { title: 'Cancel the order', icon: 'close-circle-outline', destructive: true },
];

/**
 * The key is the title of the button, and its position makes the testID: the action sheet is
 * gallery-sheet-0 and the negative toast gallery-sheet-8. An entry put in between shifts the ids
 * of those after it.
 */
const openers: Record<string, () => void> = {
  'action sheet, which opens the next': () =>
    actions.current?.present({ title: 'Order 1042', actions: orderActions() }),
  'value list': () => combo.current?.present(places[1]),
  deletion: () => deletion.current?.present({ id: 7 }),
  'sheet with a field and two heights': () => amount.current?.present({ max: 20 }, value => say(`Amount ${value}`)),
  'picker over 10,000 records': () => picker.current?.present([], ([{ name }]) => say(name)),
  'picker of several': () => several.current?.present([], chosen => say(`${chosen.length} customers`)),
  'picture, video or document': () => file.current?.present(),
  'toast, positive': () => say('The order was saved'),
  'toast, negative': () => toast.current?.present('The switch was not saved. It is back as it was.', 'negative'),
  'toast, normal': () => toast.current?.present('Waiting for the terminal'),
};

export const sheets = () => (
  <Specimen name="ActionSheet, ComboSelector, DeleteSelector, AnswerSheet, PickerSheet, Toast">
    <ToastComponent ref={toast} />
    <ActionSheet ref={actions} />
    <ComboSelectorComponent ref={combo} title="Revenue centre" options={places} onPress={({ title }) => say(title)} />
    <DeleteSelectorComponent ref={deletion} onPress={({ id }) => say(`Deleted ${id}`)} />
    <DemoAmountSheet ref={amount} />
    <DemoCustomerPicker ref={picker} />
    <DemoSeveralPicker ref={several} />
    <PickerSelectorComponent
      ref={file}
      title="Portrait of the customer"
      allowVideo
      allowDocuments
      showRemove
      cropperCircleOverlay
      onPickerResolved={({ name, width, height }) => say(`${name}, ${width} × ${height}`)}
      onPickerDismissed={() => say('Nothing chosen')}
      onRemove={() => say('Removed')}
    />
    <View style={{ gap: 12 }}>
      {Object.entries(openers).map(([title, open], place) => (
        <ButtonComponent key={title} title={title} onPress={open} testID={`gallery-sheet-${place}`} />
      ))}
    </View>
  </Specimen>
);
