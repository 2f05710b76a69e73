/*
 * Builds the data of a share link from the configured titles, pictures and templates. A title is
 * drawn at random first, and its id then decides which picture goes with it. Both ids end up in
 * the query, next to those of the player, server and channel.
 */
import { UserInfo } from '../../core/session/UserInfo';
import { AppInfo } from '../../launcher/app/AppInfo';

/** The title, picture and parameters of a shared link. */
export interface ShareCard {
  title: string;
  imageUrl?: string;
  templateId?: string;
  query: string;
}

const pick = <T>(list: readonly T[]): T | undefined => list[Math.floor(Math.random() * list.length)];

/** Picks a picture for the title. `stablePairs` lists titles that need a certain picture. */
function chooseImage(titleId: string): { id?: string | number; file?: string } {
  const { imgList, stablePairs } = AppInfo.params.shareCfg as { imgList: string[]; stablePairs: [number, number][] };
  // Without pairs, every picture suits every title, and the part of the file name before the first
  // dot serves as id.
  if (!stablePairs.length) {
    const file = pick(imgList);
    return { id: file?.split('.')[0], file };
  }
  if (!titleId || !imgList.length) return {};
  const id = pick(stablePairs.filter(([title]) => title === Number(titleId)))?.[1];
  // The dot belongs to the prefix: id 7 finds "7.png" but not "70.png".
  return { id, file: id === undefined ? undefined : imgList.find((name) => name.startsWith(`${id}.`)) };
}

export function genShareInfo(): ShareCard {
  const { titleList, templateIds } = AppInfo.params.shareCfg as { titleList: string[]; templateIds: string[] };
  // "3#Title": only the first sign separates the id.
  const [, titleId = '', title = ''] = /^([^#]*)#?(.*)$/s.exec(String(pick(titleList) ?? ''))!;
  const { id, file } = chooseImage(titleId);
  const values: Record<string, unknown> = {
    userID: UserInfo.UserID || undefined,
    serverID: UserInfo.ServerID || undefined,
    agentID: AppInfo.ChannelID || AppInfo.AgentID,
    titleID: titleId || undefined,
    imgID: id,
    exGameAds: UserInfo.exGameAds || undefined,
  };
  // Undefined values vanish here, hence the "|| undefined" above, which also drops zero and empty
  // ids.
  const query = Object.entries(values).flatMap(([name, value]) => (value === undefined ? [] : `${name}=${value}`));
  const card: ShareCard = { title, query: query.join('&') };
  if (file) card.imageUrl = `${AppInfo.RES_URL_PREFIX}share/${file}`;
  if (templateIds.length) card.templateId = pick(templateIds);
  return card;
}
