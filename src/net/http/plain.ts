/*
 * Sends a single request without the queue or the message format of HttpBaseClient, from which it
 * takes only the timeout. requestPlain() derives the content type from the kind of body and
 * returns a promise that rejects if the request fails.
 */
import { Event, HttpRequest, ResourceError } from '../../engine';
import { HttpBaseClient } from './HttpBaseClient';

/**
 * `func` is appended to `domain` without a separator, so one of the two must supply the slash.
 * `query` goes without its question mark and must already be encoded.
 */
export interface ThirdApi {
  domain?: string;
  func: string;
  method?: string;
  resType?: 'json' | 'text' | 'arraybuffer';
  query?: string;
  body?: Uint8Array<ArrayBuffer> | object | string;
}

/** Sends a request to an address that does not use numbered messages. */
export function requestPlain({
  domain = '',
  func,
  method = 'GET',
  resType = 'json',
  query,
  body,
  // biome-ignore lint/suspicious/noExplicitAny: each address has its own answer
}: ThirdApi): Promise<any> {
  const url = domain + func + (query ? `?${query}` : '');
  const request = new HttpRequest();
  request.timeout = HttpBaseClient.TIMEOUT_MS;
  // JSON is fetched as text and parsed by parse(), so a malformed answer can be told apart from a
  // failed request.
  request.responseType = resType === 'arraybuffer' ? 'arraybuffer' : 'text';
  request.open(url, method);
  // Binary data has to be recognised first, because `typeof` also calls it an object and it would
  // then be sent as JSON.
  const bytes = ArrayBuffer.isView(body) || body instanceof ArrayBuffer;
  // `{ a: 1 }` is sent as the JSON text '{"a":1}'. A string, or no body at all, is sent unchanged
  // with the form type. Since `typeof null` is 'object', a null body becomes the JSON text 'null'.
  const record = !bytes && typeof body === 'object';
  const type = bytes ? 'application/octet-stream' : record ? 'application/json' : 'application/x-www-form-urlencoded';
  request.setRequestHeader('Content-Type', `${type};charset=utf-8`);
  return new Promise((resolve, reject) => {
    request.once(Event.COMPLETE, () =>
      resolve(resType === 'json' ? parse(request.response as string) : request.response),
    );
    request.once(HttpRequest.IO_ERROR, () => reject(new ResourceError(url)));
    void request.send(record ? JSON.stringify(body) : (body as string | undefined));
  });
}

function parse(text: string): unknown {
  try {
    // Text that is not valid JSON, including an empty answer, resolves the promise with null
    // instead of rejecting it.
    return JSON.parse(text);
  } catch (error) {
    console.error(error);
    return null;
  }
}
