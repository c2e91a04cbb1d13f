// eslint-disable-next-line no-restricted-imports -- the one system dialog of the app
import { Alert } from 'react-native';

import { type AskBySystem } from './systemQuestion.types';

export const askBySystem: AskBySystem = ({ title, message, no, yes, onYes }) =>
  Alert.alert(title, message, [
    { text: no, style: 'cancel' },
    { text: yes, onPress: onYes },
  ]);
