import { resources } from '../../engine';

/** The resources needed during the start, in order. */
const NEEDED = `atlas_pack_bin skel_pack_bin fnt_pack_bin skins_lang_json texts_lang_json config_bin config_lang_bin`;

/** Preloads the resources of the next steps in parallel. A step whose resource has failed loads it again. */
export function loadAhead(): void {
  for (const name of NEEDED.split(' ')) if (resources.has(name)) resources.load(name).catch(() => {});
}
