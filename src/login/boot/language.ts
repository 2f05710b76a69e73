import { learnWords } from '../../core/text/say';
import { resources, type SkinData, theme } from '../../engine';

// Each language can have its own skins and texts.

export const skinsOfLanguage = async (
  name: 'start_skins_lang_json' | 'skins_lang_json',
): Promise<Record<string, SkinData>> => (resources.has(name) ? resources.load(name) : {});

/** Loads the texts of our own, and the skins that are needed before the login. */
export async function loadLanguage(): Promise<void> {
  if (resources.has('texts_lang_json')) learnWords(await resources.load('texts_lang_json'));
  theme.add(await skinsOfLanguage('start_skins_lang_json'));
}
