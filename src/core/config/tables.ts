/*
 * Installs configuration tables as members that cost nothing until read. The first read inflates
 * and parses the bytes, completes the rows and swaps the getter for the result; a table that fails
 * to unpack is reported and completed from an empty object.
 */
import { resources } from '../../engine';
import { bin2json } from '../../launcher/json';
import { inflate } from '../../launcher/zlib';
import { completeTable } from '../forms/complete';
import { withoutNulls } from './packed';

function unpack(name: string, body: Uint8Array): unknown {
  try {
    return withoutNulls(bin2json(inflate(body)));
  } catch (error) {
    resources.report(name, error);
    return {};
  }
}

/** Defines a table as a read-only member that is unpacked on first access. A damaged table becomes empty. */
export function defineTable(target: object, name: string, body: Uint8Array): void {
  Object.defineProperty(target, name, {
    enumerable: true,
    configurable: true,
    get() {
      const start = performance.now();
      const value = completeTable(name, unpack(name, body));
      // Works only because the getter is configurable; later reads return this same object without
      // unpacking again.
      Object.defineProperty(target, name, { value, writable: true, enumerable: true, configurable: true });
      console.log(`${name} 解析完成 耗时：${Math.round(performance.now() - start)}ms`);
      return value;
    },
    set() {
      throw new Error('非法Config操作');
    },
  });
}
