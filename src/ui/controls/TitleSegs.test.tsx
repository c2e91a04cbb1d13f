/*
 * Renders two title tabs and checks the shortened badge, the spoken labels and the switch at
 * touch.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { TitleSegs } from './TitleSegs';

test('tabs tell how many requests wait, and switch when they are touched', () => {
  const onChange = jest.fn();
  const items = [
    { key: 'chats', label: 'Чаты', badge: 12 },
    { key: 'friends', label: 'Друзья', badge: 0 },
  ];
  render(<TitleSegs items={items} value="chats" onChange={onChange} />);
  screen.getByText('9+');
  fireEvent(screen.getByLabelText('Чаты, заявок: 12'), 'pressIn');
  // The touched tab is already the selected one, so nothing is reported.
  expect(onChange).not.toHaveBeenCalled();
  fireEvent(screen.getByLabelText('Друзья'), 'pressIn');
  expect(onChange).toHaveBeenCalledWith('friends');
});
