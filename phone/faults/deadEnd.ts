import { screen, isHiddenFromAccessibility } from '@testing-library/react-native';
import { ActivityIndicator } from 'react-native';

const WAY_BACK = /^(Назад|Закрыть|Отмена|Свернуть|На главную|Выйти из подготовки)/;
const A_WORD = /[\p{L}\d]/u; // an icon is a text, too

/** Whether the screen on top is blank or spins, and offers no way to leave it. */
export function isDeadEnd(): boolean {
  const exits = [
    screen.queryAllByLabelText(WAY_BACK),
    screen.queryAllByText(WAY_BACK),
    screen.queryAllByRole('tab'),
  ];
  if (exits.flat().length) return false;
  const spins = screen
    .UNSAFE_queryAllByType(ActivityIndicator)
    .some((view) => !isHiddenFromAccessibility(view));
  return spins || !screen.queryAllByText(A_WORD).length;
}
