import { featureWith } from '../../core/modules/feature';
import type { ClassName } from '../../core/modules/registry';
import { type ChatData, Show } from './ChatData';
import { recordIn } from './rules';

/**
 * A kind of thing that players show each other. Its feature says it in `shares`, under the number by which it is shared.
 * What the server has put together for it comes as `content`.
 */
// biome-ignore lint/suspicious/noExplicitAny: each kind has its own content
export interface ShareKind<Content = any> {
  /** A text that stands for it where there is room for a line only. */
  news: number;
  /** The picture of its card. */
  banner?: string;
  /** What the card says, as markup. Nothing for content that means nothing here: then there is no card. */
  describe(content: Content, line: ChatData): string | undefined;
  /** What stands on its button, in place of a word that fits most. */
  label?(): string;
  open(content: Content, line: ChatData): void;
  /** The content where it is no record. */
  read?(content: string): Content;
  /** A card of its own. It takes a `SharedThing`. */
  card?: ClassName;
}

/** What a card shows. */
export interface SharedThing {
  kind: ShareKind;
  // biome-ignore lint/suspicious/noExplicitAny: each kind has its own content
  content: any;
  words: string;
  line: ChatData;
}

const BEFORE = Show.Card - 1;

/** The kind of thing that a line shows. */
export const kindOf = (show: number): ShareKind | undefined =>
  featureWith('shares', show - BEFORE)?.shares?.[show - BEFORE];

/** Reads what a line shows. Nothing for what is broken, or of a kind that is not there. */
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
