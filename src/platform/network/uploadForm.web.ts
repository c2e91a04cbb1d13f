import { type FormFile, type FormOf } from './uploadForm.types';

export { type FormFile, type FormPart } from './uploadForm.types';

async function fileOf({ uri, name, type }: FormFile): Promise<File> {
  const content = await (await fetch(uri)).blob(); // the page's own memory, not a server
  // As phones send it: a name in Russian travels percent-encoded, and whoever shows it decodes it.
  return new File([content], encodeURIComponent(name.replaceAll('/', '_')), { type });
}

export const formOf: FormOf = async (parts) => {
  const form = new FormData();
  for (const [field, value] of parts) {
    form.append(field, typeof value === 'string' ? value : await fileOf(value));
  }
  return form;
};
