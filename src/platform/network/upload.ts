import { formOf, type FormPart } from './uploadForm';

export { type FormFile, type FormPart } from './uploadForm';

export type UploadRequest = {
  url: string;
  token: string | null;
  /** The parts of a form, or the text of a JSON body. */
  body: readonly FormPart[] | string;
  timeoutMs: number;
  /** Ends the request when it aborts. */
  signal: AbortSignal;
  /** 0 to 1: how much has left. */
  onProgress?: (fraction: number) => void;
};

/** No reply came: the connection broke, the time ran out, or the caller ended the request. */
export class NoReply extends Error {
  constructor(readonly why: 'lost' | 'late' | 'stopped') {
    super(why);
    this.name = 'NoReply';
  }
}

/**
 * Posts to the server and tells how much has left, which fetch cannot. Answers any status; fails with a NoReply.
 * On the phone as well: the file system's own upload takes one file, and gives up a server that thinks for a minute.
 */
export async function upload(asked: UploadRequest): Promise<{ status: number; text: string }> {
  const { url, token, body, timeoutMs, signal, onProgress } = asked;
  const content = typeof body === 'string' ? body : await formOf(body);
  if (signal.aborted) throw new NoReply('stopped');

  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    const end = (why: NoReply['why']) => {
      reject(new NoReply(why));
      request.abort();
    };
    const stop = () => end('stopped');
    signal.addEventListener('abort', stop);
    // The phone reports its own time limit as a broken connection.
    const timer = setTimeout(() => end('late'), timeoutMs);

    request.onload = () => resolve({ status: request.status, text: request.responseText });
    request.onerror = () => reject(new NoReply('lost'));
    request.onloadend = () => {
      clearTimeout(timer);
      signal.removeEventListener('abort', stop);
    };
    request.upload.onprogress = ({ loaded, total }) => {
      if (total > 0) onProgress?.(Math.min(1, loaded / total));
    };
    request.open('POST', url);
    if (token) request.setRequestHeader('Authorization', `Bearer ${token}`);
    // A form's type carries the boundary between its parts, which only the platform knows.
    if (typeof content === 'string') request.setRequestHeader('Content-Type', 'application/json');
    request.send(content);
  });
}
