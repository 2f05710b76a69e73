import { type Kind, useKinds } from './activity/Kind';
import { collect } from './core/collect';
import type { Feature } from './core/Feature';

const here = new URL('.', import.meta.url);

/** All features of the local server. Each is a folder whose `index.ts` exports it under the folder's name. */
export const features = await collect<Feature>(here, 'folders');

// Kinds of activities use other features, so they are loaded last.
useKinds(await collect<Kind>(new URL('activity/kinds/', here), 'files'));
