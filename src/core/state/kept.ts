import { documents } from '@/platform/storage/files';

import { getOwnerId } from '../api/token';
import { swallow } from '../swallow';
import { readJson, writeJson } from './jsonFile';
import { newestWriter, serial } from './serial';

export type Kept<Text> = {
  /** What was left there when the app ended, if anything. */
  read(): Promise<Text | null>;
  /** null forgets it. */
  write(text: Text | null): void;
};

/** One file that held all these texts in an earlier version of the app. */
type Earlier<Text> = {
  file: string;
  textsOf(stored: any): [owner: string, name: string, text: Text][];
};

const ROOT = 'unsent/';
/** Where earlier versions kept the texts that may name a file. They are moved when they are next asked for. */
const EARLIER = ['chat-unsent.json', 'typed-forms.json'];

const inOrder = serial();
const quietly = (error: unknown) => swallow(error, 'kept texts');

/** Names come from outside: whatever is neither a letter nor a digit is written as its number. */
const asFileName = (name: string) =>
  name.replace(/[^A-Za-z\d]/g, (sign) => `_${sign.charCodeAt(0).toString(16).padStart(4, '0')}`);

/**
 * Texts that the rider has typed and the server does not have yet, and what he must find again where there is no
 * network: they outlive the app. Each lies in a file of its own, and only its own rider finds it.
 * `const forms = keptTexts<Form>('forms'); const kept = forms('vehicle 5');`
 */
export function keptTexts<Text>(folder: string, earlier?: Earlier<Text>): (name: string) => Kept<Text> {
  const pathOf = (owner: string, name: string) =>
    `${ROOT}${folder}/${asFileName(owner)}/${asFileName(name)}.json`;
  let hasMoved = !earlier;

  async function moveEarlier({ file, textsOf }: Earlier<Text>): Promise<void> {
    const stored = await readJson(documents, file);
    if (!stored) return;
    for (const [owner, name, text] of textsOf(stored)) {
      const path = pathOf(owner, name);
      // One that is there already was moved at an earlier start, and may be newer by now.
      if ((await documents.read(path)) === null) await writeJson(documents, path, text);
    }
    await documents.remove(file);
  }

  return (name) => {
    if (!hasMoved) inOrder(() => moveEarlier(earlier!)).catch(quietly);
    hasMoved = true;
    const path = getOwnerId().then((owner) => owner && pathOf(owner, name));
    let known: string | undefined;
    const write = newestWriter((text: Text | null) =>
      inOrder(async () => {
        const file = await path;
        if (file) await (text === null ? documents.remove(file) : writeJson(documents, file, text));
      }),
    );
    return {
      read: () =>
        inOrder(async () => {
          const file = await path;
          const text = file ? await readJson<Text>(documents, file) : null;
          known ??= JSON.stringify(text);
          return text;
        }).catch((error) => {
          quietly(error);
          return null; // an unreadable one is written anew
        }),
      write(text) {
        const said = JSON.stringify(text);
        if (said === known) return;
        known = said;
        write(text).catch(quietly);
      },
    };
  };
}

async function textsAt(path: string): Promise<string> {
  if (!path.endsWith('/')) return (await documents.read(path)) ?? '';
  let texts = '';
  for (const name of await documents.list(path)) {
    texts += await textsAt(path + name + (name.includes('.json') ? '' : '/'));
  }
  return texts;
}

/** All that waits for any rider, as it was written: whoever clears the cache looks there for the files' names. */
export const allKept = async (): Promise<string> =>
  (await Promise.all([ROOT, ...EARLIER].map(textsAt))).join('');
