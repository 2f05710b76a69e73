import { featureWith } from '../../core/modules/feature';
import type { ClassName } from '../../core/modules/registry';
import { type ChatData, Show } from './ChatData';
import { recordIn } from './rules';

/** Kind of thing that players can share. Features declare it under `shares` by its share id. `content` is the data from the server. */
// biome-ignore lint/suspicious/noExplicitAny: each kind has its own content
export interface ShareKind<Content = any> {
  /** Text id for single-line previews. */
  news: number;
  /** Picture of the card. */
  banner?: string;
  /** True if the `id` of the content is an item, whose picture the card shows. */
  isItem?: true;
  /** Text of the card as markup. Return undefined for invalid content, which gets no card. */
  describe(content: Content, line: ChatData): string | undefined;
  /** Caption of the button. Default: a general text. */
  label?(): string;
  open(content: Content, line: ChatData): void;
  /** The content where it is no record. */
  read?(content: string): Content;
  /** The class of a special card, which receives a `SharedThing`. */
  card?: ClassName;
}

/** Display data of a card. */
export interface SharedThing {
  kind: ShareKind;
  // biome-ignore lint/suspicious/noExplicitAny: each kind has its own content
  content: any;
  words: string;
  line: ChatData;
}

const BEFORE = Show.Card - 1;

/** Returns the kind of the shared object in a message. */
export const kindOf = (show: number): ShareKind | undefined =>
  featureWith('shares', show - BEFORE)?.shares?.[show - BEFORE];

/** Reads the shared object of a message. Returns undefined if it is invalid or of an unknown kind. */
export function sharedThing(line: ChatData): SharedThing | undefined {
  const kind = kindOf(line.type ?? 0);
  if (!kind) return undefined;
  try {
    const content = kind.read ? kind.read(line.content) : recordIn(line.content);
    const words = content && kind.describe(content, line);
    return words === undefined ? undefined : { kind, content, words, line };
  } catch (error) {
    console.warn('A shared thing cannot be read:', error);
    return undefined;
  }
}
