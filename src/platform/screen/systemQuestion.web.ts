/*
 * Asks through `window.confirm`, which blocks the page and labels its own buttons.
 */
import { type AskBySystem } from './systemQuestion.types';

export const askBySystem: AskBySystem = ({ title, message, onYes }) => {
  if (window.confirm(`${title}\n\n${message}`)) onYes();
};
