import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import { facesCustomer } from '../session/station';

/** The second tap of a double one comes within this time. */
const SLIP_MS = 400;

interface SlipGuardProps {
  navigation: NavigationProp<ParamListBase>;
  children: ReactNode;
}

/**
 * Where customers answer questions, one often lies where the one before it lay. What they press while a screen has only
 * just come was meant for the other one.
 */
export function SlipGuard({ navigation, children }: SlipGuardProps) {
  const [isNew, setNew] = useState(facesCustomer);
  useEffect(() => {
    if (!facesCustomer()) return;
    let timer: ReturnType<typeof setTimeout>;
    const begin = () => {
      clearTimeout(timer);
      setNew(true);
      timer = setTimeout(() => setNew(false), SLIP_MS);
    };
    begin();
    const stop = navigation.addListener('focus', begin);
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [navigation]);
  return (
    <View style={{ flex: 1 }} pointerEvents={isNew ? 'none' : 'auto'}>
      {children}
    </View>
  );
}
