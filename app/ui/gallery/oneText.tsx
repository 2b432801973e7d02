import { AppRegistry, Text } from 'react-native';

// The least that a page drawn by the same libraries can be: `npm run bench` compares the start with it.
AppRegistry.registerComponent('text', () => () => <Text testID="text">Tandrel</Text>);
AppRegistry.runApplication('text', { rootTag: document.getElementById('root') });
