/*
 * Edits a draft of the simulated device's profile, which is stored only when the last button is
 * pressed; the page then reloads so that the application starts with it. Choosing a kind replaces
 * the whole draft, while the platform and the text fields change parts of it. The network switch
 * stands apart from the draft and takes effect at once.
 */
import { useState } from 'react';
import { Text, TextInput, View } from 'react-native';
import { device } from '../device';
import { Choice } from './Choice';
import { kinds } from './kinds';
import { isNetworkOn, switchNetwork } from './network';
import { readProfile, type SimulatedProfile, writeProfile } from './profile';
import { styles } from './styles';

const PLATFORMS = ['android', 'ios', 'web'] as const;
/**
 * Pairs of a profile key and its label. `as const` keeps the keys literal, so that `shown[field]`
 * is checked against the profile's type.
 */
const FIELDS = [
  ['applicationId', 'Application identifier'],
  ['buildNumber', 'Build number'],
  ['manufacturer', 'Maker'],
  ['model', 'Model'],
  ['serialNumber', 'Serial number'],
] as const;

/** Which device the application believes to run on. A change starts it anew, as another device would. */
export function DeviceSection() {
  // `online` is split off the draft, because `isOn` decides about it when the draft is applied.
  const [{ online, ...profile }, setProfile] = useState<SimulatedProfile>(readProfile);
  const [isOn, setIsOn] = useState(isNetworkOn);
  // The draft lies over what the device reports now, so a field that the draft leaves out shows
  // the present value instead of an empty one.
  const shown = { ...device.profile(), ...profile };

  const change = (fields: SimulatedProfile) => setProfile({ ...profile, ...fields });
  // `switchNetwork` rewrites the stored profile, not this draft, so edits that are not applied yet
  // stay on the screen and out of the storage.
  const toggleNetwork = () => {
    switchNetwork(!isOn);
    setIsOn(!isOn);
  };
  // The draft has no `online`, so it is put back while the switch is off; otherwise the
  // application would come back connected. Storing has to precede the reload, which discards this
  // state.
  const apply = () => {
    writeProfile(isOn ? profile : { ...profile, online: false });
    location.reload();
  };

  return (
    <>
      <Choice role="switch" title="Network" state={isOn ? 'on' : 'off'} isChosen={isOn} onPress={toggleNetwork} />
      <View role="radiogroup" aria-label="Device" style={styles.choices}>
        {kinds.map(({ title, profile: kind }) => (
          <Choice
            key={title}
            role="radio"
            title={title}
            isChosen={profile.model === kind.model && profile.applicationId === kind.applicationId}
            onPress={() => setProfile(kind)}
          />
        ))}
      </View>
      <View role="radiogroup" aria-label="Platform" style={styles.choices}>
        {PLATFORMS.map(platform => (
          <Choice
            key={platform}
            role="radio"
            title={platform}
            isChosen={shown.platform === platform}
            onPress={() => change({ platform })}
          />
        ))}
      </View>
      {FIELDS.map(([field, title]) => (
        <View key={field}>
          <Text style={styles.label}>{title}</Text>
          <TextInput
            aria-label={title}
            style={styles.input}
            value={shown[field] ?? ''}
            onChangeText={text => change(field === 'manufacturer' ? { [field]: text, brand: text } : { [field]: text })}
          />
        </View>
      ))}
      <Choice role="button" title="Use this device" isChosen onPress={apply} />
    </>
  );
}
