import { ANSWER_TIMEOUT_MS, Event, HttpRequest, ResourceError } from '../../engine';

/** Downloads a file. An empty answer is an error too. */
export function fetchArrayBuffer(url: string): Promise<ArrayBuffer> {
  const request = new HttpRequest();
  request.responseType = 'arraybuffer';
  request.answerTimeout = ANSWER_TIMEOUT_MS;
  request.open(url, 'GET');
  return new Promise((resolve, reject) => {
    const fail = (why: string): void => {
      console.log(url, why);
      reject(new ResourceError(url));
    };
    // Without a complete answer, the cause is a `TypeError`, as with `fetch`.
    request.once(HttpRequest.IO_ERROR, () =>
      reject(new ResourceError(url, request.response ? undefined : new TypeError('no answer'))),
    );
    request.once(Event.COMPLETE, () => {
      const bytes = request.response as ArrayBuffer | null;
      if (!bytes) fail('请求结果为null');
      else if (!bytes.byteLength) fail('请求结果length=0');
      else resolve(bytes);
    });
    void request.send();
  });
}
