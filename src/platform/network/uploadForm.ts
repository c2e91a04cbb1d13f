import { type FormOf } from './uploadForm.types';

export { type FormFile, type FormPart } from './uploadForm.types';

/** The phone reads each file while it is sent: a video never lies in memory. */
export const formOf: FormOf = async (parts) => {
  const form = new FormData();
  // A file by its address is React Native's own kind of value: the types know only the browser's.
  for (const [field, value] of parts) form.append(field, value as string);
  return form;
};
