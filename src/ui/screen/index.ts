export { FormScreen } from './FormScreen';
export { Loaded } from './Loaded';
export { Screen } from './Screen';
export { ScreenList } from './ScreenList';
export { ScreenScroll } from './ScreenScroll';
