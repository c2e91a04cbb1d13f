import { type IgnoreClickAfterDrag } from './dragClick.types';

export const ignoreClickAfterDrag: IgnoreClickAfterDrag = () => {
  const end = () => {
    window.removeEventListener('click', stop, true);
    window.removeEventListener('pointerdown', end, true); // the drag of a finger ends without a click
  };
  const stop = (event: Event) => {
    event.stopPropagation();
    event.preventDefault();
    end();
  };
  window.addEventListener('click', stop, true);
  window.addEventListener('pointerdown', end, true);
};
