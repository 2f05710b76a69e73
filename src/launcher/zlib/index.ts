export { crc32Helper } from './crc32Helper';
export { ZLibWASMAdapter, type ZlibModule } from './ZLibWASMAdapter';
export { Deflate, deflate, Inflate, inflate, inflateToBuffer } from './zlib';
