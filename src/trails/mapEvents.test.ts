import { act, renderHook } from '@testing-library/react-native';

import { api } from '@/core/api/client';

import { useMapEvents } from './mapEvents';

const answers = (swr: () => Promise<unknown>) => jest.spyOn(api, 'swr').mockImplementation(swr);

test('a layer whose events could not be read asks for them again, by itself at the next switch-on', async () => {
  const event = { id: 1, locationLat: '55', locationLng: '60' };
  const layer = renderHook<ReturnType<typeof useMapEvents>, { isOn: boolean }>(
    ({ isOn }) => useMapEvents(isOn),
    { initialProps: { isOn: false } },
  );
  const turn = (isOn: boolean) => act(async () => layer.rerender({ isOn }));

  answers(() => Promise.reject(new Error('нет связи')));
  await turn(true);
  expect(layer.result.current).toMatchObject({ layer: null, loading: false });
  answers(async () => ({ events: [event, { id: 2 }] }));
  await turn(false);
  await turn(true);
  expect(layer.result.current.layer?.events).toEqual([event]);

  answers(async () => ({ events: [] }));
  await act(layer.result.current.reload);
  expect(layer.result.current.layer?.events).toEqual([]);
});
