import { phone } from '../phone';

// React Native's own XMLHttpRequest, which uploads go by, and its forms: a file by its address is one of their values.

type PickedFile = { uri: string; name: string; type: string };

const NodeForm = globalThis.FormData;

class PhoneForm {
  readonly parts: [field: string, value: string | PickedFile][] = [];
  append(field: string, value: string | PickedFile): void {
    this.parts.push([field, value]);
  }
}

function formOf({ parts }: PhoneForm): FormData {
  const form = new NodeForm();
  for (const [field, value] of parts) {
    const file =
      typeof value !== 'string' && new Blob([new Uint8Array(phone.files.get(value.uri) ?? [1])], value);
    if (file) (form as unknown as { append: (...part: unknown[]) => void }).append(field, file, value.name);
    else form.append(field, value as string);
  }
  return form;
}

class PhoneRequest {
  status = 0;
  responseText = '';
  upload: { onprogress?: (sent: { loaded: number; total: number }) => void } = {};
  onload?: () => void;
  onerror?: () => void;
  onloadend?: () => void;
  private url = '';
  private readonly headers: Record<string, string> = {};
  private readonly stop = new AbortController();

  open(_: 'POST', url: string): void {
    this.url = url;
  }
  setRequestHeader(name: string, value: string): void {
    this.headers[name] = value;
  }
  abort(): void {
    this.stop.abort();
  }
  async send(content: string | PhoneForm): Promise<void> {
    const body = typeof content === 'string' ? content : formOf(content);
    try {
      const { headers, stop } = this;
      const response = await fetch(this.url, { method: 'POST', headers, body, signal: stop.signal });
      this.responseText = await response.text();
      this.status = response.status;
      this.upload.onprogress?.({ loaded: 1, total: 1 });
      this.onload?.();
    } catch {
      this.onerror?.();
    }
    this.onloadend?.();
  }
}

Object.assign(globalThis, { FormData: PhoneForm, XMLHttpRequest: PhoneRequest });
