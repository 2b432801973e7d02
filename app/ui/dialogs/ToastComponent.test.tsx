import { act, fireEvent, render } from '@testing-library/react';
import React from 'react';
import { Text } from 'react-native';
import AppearanceProvider from '../base/AppearanceContext';
import { SheetHost } from '../sheets/SheetHost';
import ToastComponent from './ToastComponent';

it('makes room for whoever goes on after good news, and stays where something went wrong', () => {
  const toast = React.createRef<ToastComponent>();
  const { getByText, queryByText } = render(
    <AppearanceProvider>
      <SheetHost>
        <Text>Split the bill</Text>
        <ToastComponent ref={toast} />
      </SheetHost>
    </AppearanceProvider>,
  );
  const touch = () => fireEvent.mouseDown(getByText('Split the bill'), { button: 0, buttons: 1 });
  act(() => toast.current!.present('Order 1 saved', 'positive'));
  expect(getByText('Order 1 saved')).toBeTruthy();
  touch();
  expect(queryByText('Order 1 saved')).toBeNull();
  act(() => toast.current!.present('No answer', 'negative'));
  touch();
  expect(getByText('No answer')).toBeTruthy();
});
