import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { GrowthModel } from '../../../growth/base/GrowthModel';
import { putRecord, recordOf } from '../../../growth/base/records';
import { RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { Attributes } from '../../../ui/values/attributes';
import { GameUtil } from '../../../ui/values/GameUtil';
import {
  bestAttributes,
  cardAttributes,
  elementOf,
  type Hero,
  type HeroRow,
  LEGEND,
  qualityOf,
  type ValhallaInfo,
  valuesOf,
} from './rules';

const tables = () => GameModules.Config;

/** The player's hero cards, and the kinds of heroes that he has collected. */
export abstract class ValhallaCards extends GrowthModel {
  protected info: ValhallaInfo | null = null;
  /** Kinds collected since the last summon was requested. Its result marks them as new, even if a push has brought them before the reply. */
  protected readonly isNewValhallaMap = new Map<number, boolean>();
  /** Cards are immutable, so they can be used as cache keys. */
  protected powers = new WeakMap<Hero, number>();

  getBaseInfo(): ValhallaInfo | null {
    return this.info;
  }

  getValhallaList(): Hero[] {
    return this.info?.valhalla ?? [];
  }

  GetAllHero = (): Hero[] => this.getValhallaList();

  GetValhallaData(uid: number): Hero | null {
    return recordOf(this.getValhallaList(), uid) ?? null;
  }

  isHaveById = (id: number): boolean => this.getValhallaList().some((hero) => hero.id === id);

  /** The uid of the highest card of a kind; 0 if there is none. */
  getMaxLvCardUIdByHeroId(id: number): number {
    const own = this.getValhallaList().filter((hero) => hero.id === id);
    return (
      own.reduce<Hero | undefined>((best, hero) => (best && best.level >= hero.level ? best : hero), undefined)?.uid ??
      0
    );
  }

  private powerOf(hero: Hero): number {
    const known = this.powers.get(hero) ?? GameUtil.calPowerByAttr(cardAttributes(tables(), hero));
    this.powers.set(hero, known);
    return known;
  }

  /** Strongest first. */
  GetSortAllHero(): Hero[] {
    const quality = (hero: Hero): number => qualityOf(tables(), hero.id);
    return this.getValhallaList().sort(
      (a, b) =>
        this.powerOf(b) - this.powerOf(a) ||
        quality(b) - quality(a) ||
        b.star - a.star ||
        b.level - a.level ||
        a.id - b.id,
    );
  }

  /** The cards of an element, the strongest first; 0 for all. */
  GetSiftUidList(element: number): number[] {
    return this.GetSortAllHero().flatMap(({ uid, id }) =>
      !element || elementOf(tables(), id) === element ? [uid] : [],
    );
  }

  CreateCardAttrMap(uid: number): Attributes {
    const hero = this.GetValhallaData(uid);
    return hero ? cardAttributes(tables(), hero) : {};
  }

  CreateCardMaxAttrMap = (id: number, star: number): Attributes => bestAttributes(tables(), id, star);

  /** Legendary heroes show an animated figure on their card. */
  IsCardFaceShowSpine(id: number, _star?: number): boolean {
    return qualityOf(tables(), id) >= LEGEND;
  }

  /** Number of heroes for which there is still room. */
  get freePlaces(): number {
    return (tables().ValhallaBaseConfig?.countLimit ?? 0) - this.getValhallaList().length;
  }

  /** Whether there is no room for `count` more heroes. */
  checkBagIsFull(count: number): boolean {
    return count > this.freePlaces;
  }

  protected updateValhallaData(hero: Hero): void {
    if (this.info) putRecord(this.info.valhalla, hero);
    this.UnlockHero(hero.id);
  }

  protected heroesChanged(): void {
    this.changed(MessageDef.VALHALLA_INFO_UPDATE, MessageDef.VALHALLA_DETAIL_UPDATE);
  }

  // ---- collection

  GetValidListId(): number[] {
    return valuesOf<HeroRow>(tables().ValhallaConfig).map(({ id }) => id);
  }

  CheckHeroUnlock = (id: number): boolean => !!this.info?.unlockedIds.includes(id);
  CheckHeroRewarded = (id: number): boolean => !!this.info?.rewardedIds.includes(id);

  UnlockHero(id: number): void {
    if (!this.info || this.CheckHeroUnlock(id)) return;
    this.info.unlockedIds.push(id);
    this.isNewValhallaMap.set(id, true);
  }

  sendAtlasReward(id: number): void {
    this.askOnce(RequestId.valhallaBook, { id }, {}, ({ rewardedIds, rewardInfo }) => {
      this.info?.rewardedIds.push(...rewardedIds);
      dispatch(MessageDef.VALHALLA_HANDBOOK_UPDATE);
      GetRewardView.Open(rewardInfo);
    });
  }
}
