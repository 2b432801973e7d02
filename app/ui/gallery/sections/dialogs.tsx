import { createRef } from 'react';
import { Text, View } from 'react-native';
import { themeColors } from '@/foundation/palette';
import { FontFamily } from '@/ui/base/FontFamily';
import { theme } from '@/ui/base/theme';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import ContainerLoadingComponent, { LoadingStatus } from '@/ui/dialogs/ContainerLoadingComponent';
import DialogComponent, { type DialogOptions } from '@/ui/dialogs/DialogComponent';
import ErrorDialogComponent from '@/ui/dialogs/ErrorDialogComponent';
import Specimen from '../Specimen';

const dialog = createRef<InstanceType<typeof DialogComponent>>();
const failure = createRef<InstanceType<typeof ErrorDialogComponent>>();
const loading = createRef<InstanceType<typeof ContainerLoadingComponent>>();
const column = { gap: 12 } as const;

const messages = (): Record<string, DialogOptions> => ({
  message: { title: 'The order needs at least one item.' },
  question: {
    title: 'Delete this customer? Orders and invoices keep the name.',
    buttonPositiveTitle: 'Delete',
    buttonPositiveStyle: theme(themeColors).background_destructive,
    buttonNegativeTitle: 'Cancel',
    buttonPositiveOnPress: () => dialog.current?.present({ title: 'The customer was deleted.' }),
  },
  decision: {
    title: 'Two payments are waiting for their result.\nAsk the terminal now?',
    buttonPositiveTitle: 'Ask the terminal',
    buttonNegativeTitle: 'Continue without it',
    enablePanDownToClose: false,
  },
});

export const dialogs = () => (
  <>
    <DialogComponent ref={dialog} />
    <ErrorDialogComponent ref={failure} />
    <Specimen name="DialogComponent: a message, a question that opens the next, one that must be answered">
      <View style={column}>
        {Object.entries(messages()).map(([name, options]) => (
          <ButtonComponent
            key={name}
            title={name}
            onPress={() => dialog.current?.present(options)}
            testID={`gallery-${name}`}
          />
        ))}
      </View>
    </Specimen>
    <Specimen name="ErrorDialogComponent: with retry, and alone">
      <View style={column}>
        <ButtonComponent
          title="failed load"
          onPress={() => failure.current?.present({ buttonPositiveTitle: 'Try again', buttonNegativeTitle: 'Close' })}
          testID="gallery-failed-load"
        />
        <ButtonComponent
          title="failed action"
          onPress={() => failure.current?.present({})}
          testID="gallery-failed-action"
        />
      </View>
    </Specimen>
    <Specimen name="ContainerLoadingComponent, loading from the start">
      <View style={{ height: 120 }}>
        <ContainerLoadingComponent ref={loading} initialStatus={LoadingStatus.LOADING}>
          <Text style={{ fontFamily: FontFamily.regular, color: themeColors.primaryText }}>
            The content stays where it is, and cannot be pressed.
          </Text>
        </ContainerLoadingComponent>
      </View>
      <ButtonComponent
        title="loaded"
        onPress={() => loading.current?.setStatus(LoadingStatus.NONE)}
        testID="gallery-loaded"
      />
    </Specimen>
  </>
);
