/*
 * Turns a world chat push into a speech bubble or an emoji over the speaker's entity; content of
 * another type is dropped silently.
 */
import type { MapEntity } from '../../battle/entity/MapEntity';
import { GameModules } from '../../core/modules/GameModules';
import { type Class, registry } from '../../core/modules/registry';

/** A message of the world chat from the server. */
export interface ChatPush {
  channel: number;
  data?: { summary?: { dbid?: string } };
}

interface ChatLine {
  type: number;
  content: string;
  contentData?: { emoji?: number };
  disposeWorldChatData(data: object, type: number): boolean;
}

const TEXT = 1;
const EMOJI = 3;
const LINE_SKIN = 'DialogBubble2SkinSkin';
const LINE_TIME = 2000;

/** Shows a chat message above the speaker's head. */
export function showLine(speaker: MapEntity, { channel, data }: ChatPush): void {
  // Looked up on each call, so a chat class registered later is still found. Without one, nothing
  // is shown.
  const Line = registry.get('ChatData') as unknown as (Class & (new () => ChatLine)) | undefined;
  if (!Line || !data) return;
  const line = new Line();
  // Must run before type and content are read, because the new line gets them from this call.
  if (!line.disposeWorldChatData(data, GameModules.ChatModel.getTypeByChannel(channel))) return;
  if (line.type === TEXT) speaker.ShowDialog(line.content, LINE_TIME, LINE_SKIN);
  else if (line.type === EMOJI && line.contentData?.emoji) speaker.ShowEmoji(line.contentData.emoji);
}
