import { Event, EventDispatcher } from '../events';

/** An HTTP request. Sends either `Event.COMPLETE` or `IO_ERROR` at its end. */
export class HttpRequest extends EventDispatcher {
  static readonly IO_ERROR = 'ioError';

  responseType: 'text' | 'arraybuffer' = 'text';
  /** Time limit in ms; 0 means none. */
  timeout = 0;
  /** Time limit in ms for the beginning of the answer; 0 means none. The rest may take longer. */
  answerTimeout = 0;
  status = 0;
  response: string | ArrayBuffer | null = null;
  private method = 'GET';
  private url = '';
  private headers: [string, string][] = [];
  private control: AbortController | undefined;

  open(url: string, method = 'GET'): void {
    this.abort();
    this.url = url;
    this.method = method;
    this.headers = [];
  }

  setRequestHeader(name: string, value: string): void {
    this.headers.push([name, value]);
  }

  async send(body?: string | Uint8Array | ArrayBuffer): Promise<void> {
    this.abort();
    const control = new AbortController();
    this.control = control;
    this.status = 0;
    const cancelAfter = (ms: number) => (ms ? setTimeout(() => control.abort(), ms) : undefined);
    const [timer, answerTimer] = [cancelAfter(this.timeout), cancelAfter(this.answerTimeout)];
    let type = HttpRequest.IO_ERROR;
    try {
      const answer = await HttpRequest.fetch(this.url, {
        method: this.method,
        headers: this.headers,
        body: body as BodyInit | undefined,
        signal: control.signal,
      });
      clearTimeout(answerTimer);
      this.status = answer.status;
      this.response = this.responseType === 'text' ? await answer.text() : await answer.arrayBuffer();
      if (answer.ok) type = Event.COMPLETE;
    } catch {
      this.response = null;
    }
    clearTimeout(timer);
    clearTimeout(answerTimer);
    if (this.control === control) this.dispatchEventWith(type);
  }

  /** Cancels the request. No further events are sent. */
  abort(): void {
    const control = this.control;
    this.control = undefined;
    control?.abort();
  }

  /** Sends the requests. Tests can replace it with their own server. */
  static fetch: typeof fetch = (...args) => globalThis.fetch(...args);
}
