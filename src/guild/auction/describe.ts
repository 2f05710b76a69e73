import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { escapeMarkup } from '../../engine';
import { forgerOf } from '../../growth/artifacts/forgers';
import type { Artifact } from '../../growth/artifacts/rules';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { type Auction, type AuctionRecord, type Goods, Outcome } from './rules';

/** Texts about auctions and goods. */

const STARS = 30038131; // {0}星
const UNNAMED = 30038140; // 神秘人
const ARTIFACT = 30038157; // 法宝
const THING = 30038158; // 宝物
const DEAL = 30038139; // {2}以{0}{3}拍得{4}{1}
const OUTBID = 30038133; // {1}已超过你对{0}的出价，{2}{3}已退回
const BOUGHT = 30038132; // 你以{0}{2}拍得{3}{1}
const UNSOLD = 30038134; // {0}无人竞拍，请取回
const SOLD = 30038135; // {0}已经售出，得灵玉{1}
const KEPT = 30038145; // 行囊已满，宝物暂存于此
/** The event of links to artifacts. */
export const ARTIFACT_LINK = 'Artifact';

interface Named {
  id: number;
  skillLv?: number;
}

/** Returns the name of an item in the colour of its quality, for a light background. */
export function coloured({ id, skillLv = 0 }: Named, withStars: boolean): string {
  const stars = withStars && skillLv > 0 ? `·${text(STARS, skillLv)}` : '';
  return QualityUtil.getQualityFlowStr(
    ResDataPath.GetItemNameById(id) + stars,
    QualityUtil.getItemQualityById(id),
    true,
  );
}

export const namedOf = ({ item, detail }: Goods): Named => detail?.artifact ?? item;

/** Name of the goods as a link. For artifacts it opens the details. */
const linkOf = (goods: Goods): string =>
  `<a href='event:${goods.detail?.artifact ? ARTIFACT_LINK : ''}'>${coloured(namedOf(goods), true)}</a>`;

const kindOf = ({ detail }: Goods): string => (detail ? (detail.artifact ? text(ARTIFACT) : '') : text(THING));

/** Escapes a player's name, so that it cannot contain markup. */
const personOf = (name: string | undefined): string => (name ? escapeMarkup(name) : text(UNNAMED));

export function tokenId(): number {
  const { RechargeModel } = GameModules;
  return RechargeModel.getTokenId(RechargeModel.getRechargeArea());
}

interface Paid {
  payId?: number;
}

export const currencyIdOf = ({ payId }: Paid): number => payId || tokenId();
export const currencyOf = (paid: Paid): string => ResDataPath.GetItemNameById(currencyIdOf(paid));

export const dealWords = (deal: Auction): string =>
  text(DEAL, deal.price, linkOf(deal), personOf(deal.bidderName), currencyOf(deal), kindOf(deal));

/** Description of an auction's result for the player. */
export function recordWords(record: AuctionRecord, income: number): string {
  const { type, price, name } = record;
  const link = linkOf(record);
  switch (type) {
    case Outcome.Outbid:
      return text(OUTBID, link, personOf(name), price, currencyOf(record));
    case Outcome.Bought:
      return text(BOUGHT, price, link, currencyOf(record), kindOf(record));
    case Outcome.Unsold:
      return text(UNSOLD, link);
    case Outcome.Sold:
      return text(SOLD, link, income);
    default:
      return text(KEPT);
  }
}

/** Converts an artifact for its window. Fields missing in old records are added. */
export const artifactOf = (artifact: Artifact): Artifact => ({
  ...artifact,
  forgeName: forgerOf(artifact.forgeName),
  lock: 0,
  quenchLv: artifact.quenchLv ?? 0,
  element: artifact.element ?? 0,
  eSkillGroup: artifact.eSkillGroup ?? 0,
  refreshCache: artifact.refreshCache ?? null,
});
