/*
 * Walks the code scanner without a real camera: holdUp hands a code's text straight to the camera
 * view. A foreign code is tried first, because the valid one leaves the scanner.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { CameraView } from 'expo-camera';

import { whereNow } from '../app';
import { openRoutes } from '../openRoutes';

/**
 * Returns a step, so the camera view is looked up when the walk reaches it. fireEvent turns
 * 'barcodeScanned' into a call of the onBarcodeScanned handler with { data }.
 */
const holdUp = (data: string) => () =>
  fireEvent(screen.UNSAFE_getByType(CameraView), 'barcodeScanned', { data });

openRoutes({
  '/scan': {
    steps: [
      { press: 'Включить фонарик' },
      { see: 'Выключить фонарик' },
      holdUp('WIFI:S:paddock;;'),
      { see: 'Это не код OSTRA.VELUND' },
      holdUp('ostra://passport/8?add=1'),
      () => expect(whereNow().url).toBe('/passport/8?add=1'),
    ],
  },
});
