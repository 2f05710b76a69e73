/*
 * Replaces the engine's transport with reads from the local disk, then installs the loaders and
 * loads the resource lists, which must come after both.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { TextureSource } from 'pixi.js';
import { resources } from '../../src/engine';
import { transport } from '../../src/engine/resources/transport';
import { installLoaders } from '../../src/launcher/resources/loaders';
import { root } from '../../tools/files';

const LISTS = ['default.res.json', 'default.res_main.json', 'default.res_cn_main.json', 'default.res_features.json'];

/** Provides the files of the built game for a test. Pictures are only read for their size. */
export async function readBuiltFiles(): Promise<void> {
  // The copy gives the bytes a buffer of their own, since a Node buffer may be a slice of a larger
  // shared one.
  transport.bytes = async (url) => new Uint8Array(readFileSync(join(root, url))).buffer;
  transport.image = async (url) => {
    const head = readFileSync(join(root, url));
    return new TextureSource({ width: head.readUInt32BE(16), height: head.readUInt32BE(20) }) as never;
  };
  installLoaders();
  for (const list of LISTS) await resources.loadConfig(list, 'resource/');
}
