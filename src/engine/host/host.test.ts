import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  APP_PAUSE,
  APP_RESUME,
  APP_SLEPT,
  app,
  Event,
  frame,
  HttpRequest,
  launchOption,
  launchSource,
  Socket,
  storage,
  type Wire,
} from '..';
import { driveFrames } from './driveFrames';

let log: string[];
beforeEach(() => {
  log = [];
});
/**
 * These are static properties, so a replacement would stay in place for the following tests if it
 * were not put back.
 */
const original = { fetch: HttpRequest.fetch, dial: Socket.dial };
afterEach(() => {
  HttpRequest.fetch = original.fetch;
  Socket.dial = original.dial;
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

function newRequest(): HttpRequest {
  const request = new HttpRequest();
  for (const type of [Event.COMPLETE, HttpRequest.IO_ERROR])
    request.addEventListener(type, () => log.push(`${type} ${request.status}`));
  return request;
}

test('a request ends with exactly one event, whatever the response', async () => {
  const sent: unknown[] = [];
  // One entry is used per request. The last two differ in form only: `fetch` below is async, so a
  // thrown error also becomes a rejected promise.
  const answers: (() => Response | Promise<Response>)[] = [
    () => new Response('好'),
    () => new Response(new Uint8Array([1, 2])),
    () => new Response('not there', { status: 404 }),
    () => Promise.reject(new TypeError('offline')),
    () => {
      throw new Error('no such host');
    },
  ];
  HttpRequest.fetch = async (url, init) => {
    sent.push([url, init!.method, init!.headers, init!.body]);
    return answers.shift()!();
  };
  const request = newRequest();
  request.open('/a');
  await request.send();
  expect(request.response).toBe('好');
  request.responseType = 'arraybuffer';
  request.open('/b', 'POST');
  request.setRequestHeader('X', '1');
  await request.send('body');
  expect(new Uint8Array(request.response as ArrayBuffer)).toEqual(new Uint8Array([1, 2]));
  // `open` also empties the headers and returns to GET, which the third entry of `sent` proves.
  request.open('/c');
  // The 404 has a status but is not ok. The two failures log 0 because `send` resets the status
  // before it fetches.
  for (let i = 0; i < 3; i++) await request.send();
  expect(log).toEqual(['complete 200', 'complete 200', 'ioError 404', 'ioError 0', 'ioError 0']);
  expect(request.response).toBeNull();
  expect(sent.slice(0, 3)).toEqual([
    ['/a', 'GET', [], undefined],
    ['/b', 'POST', [['X', '1']], 'body'],
    ['/c', 'GET', [], undefined],
  ]);
});

test('a request without a response times out, and a cancelled one sends no event', async () => {
  vi.useFakeTimers();
  // Never answers, and rejects only when the signal aborts, so the time limit alone can end the
  // request.
  HttpRequest.fetch = (_url, init) =>
    new Promise((_, reject) => init!.signal!.addEventListener('abort', () => reject(new Error('aborted'))));
  const request = newRequest();
  request.timeout = 5000;
  request.open('/slow');
  const slow = request.send();
  await vi.advanceTimersByTimeAsync(4999);
  expect(log).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  await slow;
  expect(log).toEqual(['ioError 0']);
  const given = request.send();
  // `abort` forgets the controller before aborting it. `send` then finds that it is no longer the
  // current request and ends without an event, so `given` still resolves.
  request.abort();
  await given;
  expect(log).toHaveLength(1);
});

test('a socket sends events only for its latest connection, and only for binary packets', async () => {
  const wires: (Wire & { sent: Uint8Array[] })[] = [];
  Socket.dial = (url) => {
    if (!url.startsWith('ws')) throw new SyntaxError('bad address');
    const wire = { sent: [] as Uint8Array[], close: () => log.push(`closed ${url}`) } as unknown as (typeof wires)[0];
    wire.send = (data) => wire.sent.push(data);
    wires.push(wire);
    return wire;
  };
  const socket = new Socket();
  for (const type of [Socket.OPEN, Socket.CLOSE, Socket.IO_ERROR]) socket.addEventListener(type, () => log.push(type));
  socket.addEventListener(Socket.DATA, ({ data }: Event) => log.push(`data ${data}`));
  socket.connectByUrl('ws://a');
  // Dropped, because the connection is not open yet. Only the packet `[2]` reaches the wire.
  socket.send(new Uint8Array([1]));
  wires[0].onopen!();
  socket.send(new Uint8Array([2]));
  wires[0].onmessage!({ data: new Uint8Array([7, 8]).buffer });
  wires[0].onmessage!({ data: 'hello' });
  expect(wires[0].sent).toEqual([new Uint8Array([2])]);
  // Closes the first wire before dialling. Its later message and close event must leave no trace
  // in the log.
  socket.connectByUrl('ws://b');
  wires[0].onmessage!({ data: new ArrayBuffer(1) });
  wires[0].onclose!();
  wires[1].onopen!();
  wires[1].onerror!();
  wires[1].onclose!();
  expect(log).toEqual(['open', 'data 7,8', 'closed ws://a', 'open', 'ioError', 'close']);
  expect(socket.connected).toBe(false);

  log.length = 0;
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  socket.connectByUrl('no address');
  // The events of a failed dial follow in a microtask, after `connectByUrl` has returned.
  expect(log).toEqual([]);
  await Promise.resolve();
  expect(log).toEqual(['ioError', 'close']);
  warn.mockRestore();
});

test("stored values can be read again, also if the host's storage is missing or full", () => {
  storage.setItem('a', '1');
  expect([storage.getItem('a'), storage.getItem('b')]).toEqual(['1', null]);
  storage.removeItem('a');
  expect(storage.getItem('a')).toBeNull();

  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const full = { getItem: () => 'old', setItem: () => expect.fail('no room') };
  vi.stubGlobal('localStorage', full);
  expect([storage.setItem('a', '2'), storage.getItem('a')]).toEqual([false, 'old']);
  expect(warn).toHaveBeenCalledOnce();
  warn.mockRestore();
});

test('launch options are read from the page address or the host', () => {
  vi.stubGlobal('location', { search: '?channel=5&name=%E5%B0%8F&empty=' });
  launchSource.read = () => ({ channel: '6', clue: 'c', count: 3 });
  // The page address wins over the host: `channel` is 5, not 6. The number 3 becomes a string, and
  // an unknown name gives an empty string.
  expect(['channel', 'name', 'empty', 'clue', 'count', 'none'].map(launchOption)).toEqual([
    '5',
    '小',
    '',
    'c',
    '3',
    '',
  ]);
});

test('pausing and resuming the app sends one event each', () => {
  for (const type of [APP_PAUSE, APP_RESUME]) app.addEventListener(type, () => log.push(type));
  // The app starts unpaused, so the first `false` and the second `true` change nothing.
  for (const paused of [false, true, true, false]) app.setPaused(paused);
  expect(log).toEqual([APP_PAUSE, APP_RESUME]);
});

test('a sleep of the device is reported, but only the game can tell how long it was', () => {
  let [time, timer] = [1e12, 500];
  vi.spyOn(Date, 'now').mockImplementation(() => time);
  vi.spyOn(performance, 'now').mockImplementation(() => timer);
  // Creating a worker now throws, so the hidden page falls back to `setInterval`.
  vi.stubGlobal('Worker', undefined);
  vi.stubGlobal('requestAnimationFrame', () => 0);
  const page = Object.assign(new EventTarget(), { hidden: false });
  vi.stubGlobal('document', page);
  const setHidden = (hidden: boolean): void => {
    page.hidden = hidden;
    page.dispatchEvent(new globalThis.Event('visibilitychange'));
  };
  driveFrames();
  app.addEventListener(APP_SLEPT, () => log.push(APP_SLEPT));
  const before = frame.now();
  // The first round moves both clocks by 1000 ms, so their difference stays the same. In the
  // second, the device's clock gains 1,800,000 ms on the timer, far above the limit of 1000.
  for (const ahead of [0, 1_800_000]) {
    setHidden(true);
    time += 1000 + ahead;
    timer += 1000;
    setHidden(false);
  }
  // The half hour is not added to the game's clock: that takes a call of `frame.skip`, which no
  // listener makes here.
  expect(frame.now() - before).toBeLessThan(5000);
  expect(log).toEqual([APP_PAUSE, APP_RESUME, APP_PAUSE, APP_SLEPT, APP_RESUME]);
  // The spies on the clocks are not globals stubbed by `stubGlobal`, so `afterEach` does not
  // remove them.
  vi.restoreAllMocks();
});
