/*
 * Queues POST requests and runs up to five of them at a time. request() wraps the data in an
 * HttpItem and puts it in m_vToLoad; _checkLoadNext() moves the oldest item into m_mapLoading and
 * sends it; finish() takes it out again, hands the bytes or null to the item's func and starts the
 * next one. The two containers are the shared state: an item waits in the first and then runs in
 * the second, where the hashCode of its loader is the key.
 */
import { Event, EventDispatcher, guard, HttpRequest } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';

type Done = (bytes: Uint8Array<ArrayBuffer> | null) => void;
type Header = readonly [name: string, value: string];

/** A running request. */
export class HttpItem extends EventDispatcher {
  headers: readonly Header[] = [];

  constructor(
    readonly url: string,
    readonly binaryData: Uint8Array<ArrayBuffer>,
    readonly func: Done | null,
    readonly msgType = 0,
  ) {
    super();
  }
}

/** Sends requests in order, several at a time. A failed request does not block the others. */
export class HttpBaseClient extends EventDispatcher {
  /**
   * The limit counts the running requests of one instance. HttpLogic creates a client of its own,
   * so its requests do not use up the slots of getInst().
   */
  static readonly MAX_DOWNLOADING = 5;
  /**
   * Time in ms after which a request fails; 0 means never. During development, the page loads its code in thousands of files, and on a slow
   * machine a request waits behind them for longer.
   */
  static readonly TIMEOUT_MS = AppInfo.LOCAL_DEBUG ? 0 : 15_000;
  private static g_pInst: HttpBaseClient | undefined;
  private m_vToLoad: HttpItem[] = [];
  private readonly m_mapLoading = new Map<number, HttpItem>();
  private m_strBaseUrl = '';

  static getInst(): HttpBaseClient {
    HttpBaseClient.g_pInst ??= new HttpBaseClient();
    return HttpBaseClient.g_pInst;
  }

  setUrl(url: string): void {
    this.m_strBaseUrl = url;
  }

  getUrl(): string {
    return this.m_strBaseUrl;
  }

  request(id: number, bytes: Uint8Array<ArrayBuffer>, headers: readonly Header[] | null, done: Done | null): void {
    // The address is copied into the item here. A later setUrl() affects new requests but not
    // those already waiting.
    const item = new HttpItem(this.m_strBaseUrl, bytes, done, id);
    if (headers) item.headers = headers;
    this.m_vToLoad.push(item);
    this._checkLoadNext();
  }

  private _checkLoadNext(): void {
    // One call starts at most one item. That is enough because request() and finish() each call it
    // once: with seven quick requests, five start and two wait, and each finish() then frees one
    // slot and fills it again.
    if (this.m_mapLoading.size >= HttpBaseClient.MAX_DOWNLOADING) return;
    const item = this.m_vToLoad.shift();
    if (!item) return;
    const loader = new HttpRequest();
    loader.responseType = 'arraybuffer';
    loader.timeout = HttpBaseClient.TIMEOUT_MS;
    loader.open(item.url, 'POST');
    loader.setRequestHeader('Content-Type', 'application/octet-stream');
    for (const [name, value] of item.headers) loader.setRequestHeader(name, value);
    loader.once(Event.COMPLETE, () => this.finish(loader, new Uint8Array(loader.response as ArrayBuffer)));
    loader.once(HttpRequest.IO_ERROR, () => {
      console.log('http_errorHandler init failed.', item.url);
      this.finish(loader, null);
    });
    // The entry must exist before send(), because finish() finds the item and its callback through
    // this key.
    this.m_mapLoading.set(loader.hashCode, item);
    console.log(`http request:${item.msgType.toString(16)}`);
    void loader.send(item.binaryData);
  }

  private finish(loader: HttpRequest, bytes: Uint8Array<ArrayBuffer> | null): void {
    const item = this.m_mapLoading.get(loader.hashCode);
    // Removed before the callback runs, so a callback that calls request() already finds a free
    // slot. If finish() ran twice for one loader, the second run would find no item and call
    // nothing.
    this.m_mapLoading.delete(loader.hashCode);
    if (item) {
      if (bytes) console.log(`complete_handler:${item.msgType.toString(16)}`);
      guard(() => item.func?.(bytes));
    }
    // Runs after failures too, which keeps the queue moving.
    this._checkLoadNext();
  }
}
