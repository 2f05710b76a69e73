export { crc32Helper } from './crc32Helper';
export { ZLibWASMAdapter, type ZlibModule } from './ZLibWASMAdapter';
export { Deflate, deflate, Inflate, inflate, inflateAtMost, inflateToBuffer } from './zlib';
