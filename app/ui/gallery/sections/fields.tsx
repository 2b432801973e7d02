import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { isLiteFocus } from '@/ui/base/LitePalette';
import SwitchTabComponent from '@/ui/controls/SwitchTabComponent';
import TextInputComponent from '@/ui/controls/TextInputComponent';
import SearchHeaderComponent from '@/ui/headers/SearchHeaderComponent';
import { Kept } from '../Kept';
import Specimen from '../Specimen';

const digits = (text: string) => text.replace(/\D/g, '').replace(/^(\d{2})(?=\d)/, '$1 / ');
const month = (text: string) => ({
  value: !/^(0\d|1[0-2]) \/ \d{2}$/.test(text),
  text: 'Use a month and a year, as 04 / 27',
});

/** A field whose check has run, as after pressing save. */
const Checked = () => {
  const field = useRef<InstanceType<typeof TextInputComponent>>(null);
  useEffect(() => {
    field.current?.isValid();
  }, []);
  return <TextInputComponent ref={field} placeholder="Name" value="" required />;
};

export const fields = () => {
  const lite = isLiteFocus();
  return (
    <>
      <Specimen name="TextInputComponent">
        <View style={{ gap: 20 }}>
          <Kept initial="">
            {(value, keep) => <TextInputComponent placeholder="E-mail" value={value} onChangeText={keep} />}
          </Kept>
          <Kept initial="Panadería Sol">
            {(value, keep) => <TextInputComponent placeholder="Business" value={value} onChangeText={keep} />}
          </Kept>
          <Kept initial="Ring twice.">
            {(value, keep) => (
              <TextInputComponent placeholder="Notes" value={value} onChangeText={keep} multiline numberOfLines={3} />
            )}
          </Kept>
          <TextInputComponent placeholder="Code" value="A-1042" editable={false} />
        </View>
      </Specimen>
      <Specimen name="TextInputComponent, with a formatter and a check">
        <Kept initial="">
          {(value, keep) => (
            <TextInputComponent
              placeholder="Expires"
              value={value}
              onChangeText={keep}
              formatter={digits}
              onValidate={month}
              maxLength={7}
              keyboardType="numeric"
              testID="gallery-expires"
            />
          )}
        </Kept>
      </Specimen>
      <Specimen name="TextInputComponent, required and empty">
        <Checked />
      </Specimen>
      <Specimen name="SearchHeaderComponent" wide>
        <SearchHeaderComponent lite={lite} outlined={lite} testIDPrefix="gallery-search" />
      </Specimen>
      <Specimen name="SearchHeaderComponent, searching" wide>
        <SearchHeaderComponent searchText="coffee" loading lite={lite} outlined={lite} />
      </Specimen>
      <Specimen name="SearchHeaderComponent with a scan button, empty and filled" wide>
        <SearchHeaderComponent inlineScan lite={lite} outlined={lite} style={{ marginBottom: 12 }} />
        <SearchHeaderComponent inlineScan searchText="843700" rounded lite={lite} outlined={lite} />
      </Specimen>
      <Specimen name="SwitchTabComponent" wide>
        <Kept initial="card">
          {(value, keep) => (
            <SwitchTabComponent
              leftOption={{ label: 'Card', icon: 'credit-card-outline', value: 'card' }}
              rightOption={{ label: 'Bank account', icon: 'bank-outline', value: 'bank' }}
              value={value}
              onChange={keep}
            />
          )}
        </Kept>
      </Specimen>
    </>
  );
};
