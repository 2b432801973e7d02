/*
 * Draws a button for each value of Permissions that requests it and tells the result in a toast.
 * Each permission has its own request component, reached through the ref paired with it, while all
 * of them share one toast.
 */
import { createRef } from 'react';
import { View } from 'react-native';
import ButtonComponent from '@/ui/controls/ButtonComponent';
import PermissionRequestComponent, { Permissions } from '@/ui/dialogs/PermissionRequestComponent';
import ToastComponent from '@/ui/dialogs/ToastComponent';
import Specimen from '../Specimen';

const toast = createRef<ToastComponent>();
/**
 * Built once with the module, because refs created inside permissions would be new ones on each
 * call.
 */
const requests = Object.values(Permissions).map(permission => ({
  permission,
  ref: createRef<InstanceType<typeof PermissionRequestComponent>>(),
}));

export const permissions = () => (
  <Specimen name="PermissionRequestComponent of each kind">
    <ToastComponent ref={toast} />
    <View style={{ gap: 12 }}>
      {requests.map(({ permission, ref }) => (
        <View key={permission}>
          <PermissionRequestComponent ref={ref} permission={permission} />
          <ButtonComponent
            title={permission}
            onPress={async () => {
              // Asked before the request, since the request can change the answer. The toast then
              // shows both, for example "Was missing; granted".
              const missing = ref.current?.needPermission();
              const granted = await ref.current?.request();
              toast.current?.present(
                `${missing ? 'Was missing' : 'Was there'}; ${granted ? 'granted' : 'not granted'}`,
              );
            }}
            testID={`gallery-${permission}`}
          />
        </View>
      ))}
    </View>
  </Specimen>
);
