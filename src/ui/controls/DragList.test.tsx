/*
 * Checks the way to reorder without dragging: the accessibility actions on a row's handle.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { DragList } from './DragList';

// An undefined order stands for a move past either end, after which `onReorder` must not have been
// called.
test.each([
  ['a', 'up', undefined],
  ['a', 'down', ['b', 'a', 'c']],
  ['c', 'up', ['a', 'c', 'b']],
  ['c', 'down', undefined],
])('a screen reader moves the row "%s" %s by one place, if there is one', (key, actionName, order) => {
  const onReorder = jest.fn();
  render(
    <DragList
      items={['a', 'b', 'c']}
      keyOf={(item) => item}
      rowHeight={68}
      renderRow={(_, { handle }) => handle}
      renderHandle={() => <Text>≡</Text>}
      onReorder={onReorder}
    />,
  );
  // The handles share one label, so the row is picked by its position.
  const handle = screen.getAllByLabelText('Переместить')['abc'.indexOf(key)]!;
  fireEvent(handle, 'accessibilityAction', { nativeEvent: { actionName } });
  expect(onReorder.mock.calls).toEqual(order ? [[order]] : []);
});
