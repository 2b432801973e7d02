/*
 * Hands a typed code, without the spaces around it, to the same entry that the scanner module
 * exports; blank input is ignored, and the text stays for another scan.
 */
import { useState } from 'react';
import { Text, TextInput, View } from 'react-native';
import { Choice } from '../simulator/Choice';
import { styles } from '../simulator/styles';
import { readCode } from '.';

/** A scanner for those who have none at hand. */
export function ScannerSection() {
  const [code, setCode] = useState('');
  return (
    <>
      <View>
        <Text style={styles.label}>Code</Text>
        <TextInput aria-label="Code" style={styles.input} value={code} onChangeText={setCode} testID="simulator-code" />
      </View>
      <Choice role="button" title="Scan" isChosen onPress={() => code.trim() && readCode(code.trim())} />
    </>
  );
}
