import { resources } from '../../engine';

/** What the steps of the start wait for, in their order. */
const NEEDED = `atlas_pack_bin skel_pack_bin fnt_pack_bin skins_lang_json texts_lang_json config_bin config_lang_bin`;

/** Begins to load what the next steps need, so that none waits for its file alone. A step whose file failed asks again. */
export function loadAhead(): void {
  for (const name of NEEDED.split(' ')) if (resources.has(name)) resources.load(name).catch(() => {});
}
