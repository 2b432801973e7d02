import { createRef } from 'react';
import NumberPadComponent from '@/ui/controls/NumberPadComponent/NumberPadComponent';
import ToastComponent from '@/ui/dialogs/ToastComponent';
import CodeElementsComponent from '@/ui/parts/CodeElementsComponent';
import Specimen from '../Specimen';

const pinned = createRef<InstanceType<typeof CodeElementsComponent>>();
const typed = createRef<InstanceType<typeof CodeElementsComponent>>();
const field = createRef<InstanceType<typeof NumberPadComponent>>();
const toast = createRef<ToastComponent>();
const say = (code: string) => toast.current?.present(code);

export const codes = () => (
  <>
    <ToastComponent ref={toast} />
    <Specimen name="CodeElementsComponent, on the soft keyboard">
      <NumberPadComponent
        ref={field}
        type="soft-alpha-numeric"
        onValuePress={key => typed.current?.addCode(key)}
        onBackPress={() => typed.current?.removeCode()}
        testID="gallery-soft"
      />
      <CodeElementsComponent
        ref={typed}
        size={6}
        onCodeCompleted={say}
        onPressCursor={() => field.current?.requestFocus()}
        testIDPrefix="gallery-code"
      />
    </Specimen>
    <Specimen name="NumberPadComponent for a PIN">
      <CodeElementsComponent ref={pinned} size={4} onCodeCompleted={say} testIDPrefix="gallery-pin" />
      <NumberPadComponent
        type="operation-pin"
        onValuePress={key => pinned.current?.addCode(key)}
        onBackPress={() => pinned.current?.removeCode()}
        style={{ marginTop: 16 }}
        testID="gallery-pin-press"
      />
    </Specimen>
    <Specimen name="NumberPadComponent for numbers">
      <NumberPadComponent type="propietary-numeric" onValuePress={say} onDotPress={() => say('.')} decimal />
    </Specimen>
  </>
);
