import { resources } from '../../engine';
import { ByteArray } from '../../engine/bytes/ByteArray';
import { bin2json } from '../../launcher/json';
import { inflate } from '../../launcher/zlib';

/**
 * Splits a file of tables into the packed body of each. The bodies are copies, so the file can go. Where the file is damaged,
 * those before that place are in `bodies` all the same.
 */
export function splitTables(
  file: ArrayBuffer | Uint8Array<ArrayBuffer>,
  bodies = new Map<string, Uint8Array>(),
): Map<string, Uint8Array> {
  const bytes = new ByteArray(file);
  while (bytes.bytesLeft) {
    const name = bytes.readText(bytes.readInt8());
    bodies.set(name, bytes.readBytes(bytes.readUint32()).slice());
  }
  return bodies;
}

function unpack(name: string, body: Uint8Array): unknown {
  try {
    return bin2json(inflate(body));
  } catch (error) {
    resources.report(name, error);
    return {};
  }
}

/** Makes a table a member that is unpacked when somebody reads it. Until then it cannot be replaced. A damaged one is empty. */
export function defineTable(target: object, name: string, body: Uint8Array): void {
  Object.defineProperty(target, name, {
    enumerable: true,
    configurable: true,
    get() {
      const start = performance.now();
      const value = unpack(name, body);
      Object.defineProperty(target, name, { value, writable: true, enumerable: true, configurable: true });
      console.log(`${name} 解析完成 耗时：${Math.round(performance.now() - start)}ms`);
      return value;
    },
    set() {
      throw new Error('非法Config操作');
    },
  });
}
