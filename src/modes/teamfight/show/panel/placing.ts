/*
 * Lets the player move heroes between bench and board by dragging. Two CardDrag objects share most
 * callbacks and differ in what they can pick up: cards on the bench or figures on the board. A
 * drop ends in setHero, unsetHero or changeHeroPos, which keep the ready list, the figures and the
 * tile states in step and then call placementChanged on the panel.
 */
import { GameModules } from '../../../../core/modules/GameModules';
import { SoundManager } from '../../../../core/sound/SoundManager';
import { tip } from '../../../../core/text/words';
import type { DisplayObject } from '../../../../engine';
import { Container } from '../../../../engine';
import { CardDrag, cellAt } from '../../../../ui/touch';
import type { Cell } from '../../fight/steps';
import { TeamFightDataManager } from '../../fight/TeamFightDataManager';
import { placeOf } from '../board/places';
import type { TeamFightHexTileCell } from '../board/TeamFightHexTileCell';
import { TeamFightHexTileState } from '../board/TeamFightHexTileCell';
import { TeamFightReadyHero } from '../figures/TeamFightReadyHero';
import type { TeamFightBattlePanelHeroCell } from '../icons/TeamFightHeroIcon';
import type { TeamFightBattlePanel } from './TeamFightBattlePanel';

const FULL = 30094035; // 上阵的妖灵已达上限，升级商店可以多上一只
const PLACED = 'effect_tf_setHero_mp3';
const BENCH = 'bench';
/** Distance in px between the finger and the dragged figure above it. */
const OVER_FINGER = 34;
const { Noraml, Stand, Lock } = TeamFightHexTileState;

type Place = TeamFightHexTileCell | typeof BENCH;
type Card = TeamFightBattlePanelHeroCell | TeamFightReadyHero;

const data = () => TeamFightDataManager.ins();
/**
 * The limit depends on the shop level, and without a model it is 0.
 */
export const mostHeroes = (): number => {
  const { TeamFightModel: model } = GameModules;
  return model?.getSetMaxHeroCount(model.getShopLevel()) ?? 0;
};

/** Drag and drop of heroes between the bench and the board. */
export class Placing {
  private readonly drags: CardDrag<Card, Place>[];
  /** The last highlighted field. Stays selected while the finger is between two fields. */
  private chosen: TeamFightHexTileCell | undefined;

  constructor(private readonly panel: TeamFightBattlePanel) {
    const common = {
      copy: (card: Card) => this.copyOf(card),
      placeAt: (x: number, y: number) => this.placeAt(x, y),
      over: (place: Place | undefined) => this.choose(place),
      lift: (card: Card, isLifted: boolean) => this.lift(card, isLifted),
      drop: (card: Card, place: Place | undefined) => this.drop(card, place),
    };
    const benched = cellAt(() => panel.setList.children as TeamFightBattlePanelHeroCell[]);
    this.drags = [
      new CardDrag<Card, Place>(panel, {
        ...common,
        scroller: panel.setListScroller,
        // Takes only unplaced cards inside the bench. The second drag demands a point outside the
        // bench, so one touch can't start both.
        cardAt: (x, y) => {
          const cell = panel.canPlace ? benched(x, y) : undefined;
          return cell && !cell.data.isSet && panel.isOnBench(x, y) ? cell : undefined;
        },
      }),
      new CardDrag<Card, Place>(panel, {
        ...common,
        cardAt: (x, y) => (panel.canPlace && !panel.isOnBench(x, y) ? this.standingAt(x, y) : undefined),
      }),
    ];
  }

  private standingAt(x: number, y: number): TeamFightReadyHero | undefined {
    const hero = this.panel.entityMgr.heroAt(x, y);
    return hero instanceof TeamFightReadyHero ? hero : undefined;
  }

  cancel(): void {
    for (const drag of this.drags) drag.cancel();
  }

  private uidOf(card: Card): number {
    return card instanceof TeamFightReadyHero ? card.uid : card.data.uid;
  }

  private copyOf(card: Card): DisplayObject {
    const copy = new Container();
    // The cell 0, 0 is only a filler, as the copy hangs on the finger and not on the board.
    // Without a record the copy stays empty.
    const record = data().createTeamFightHeroSetData(this.uidOf(card), 0, 0);
    if (!record) return copy;
    const hero = this.panel.entityMgr.getShowHero(record, copy);
    Object.assign(hero, { x: 0, y: -OVER_FINGER, scaleX: 1.15, scaleY: 1.15 });
    hero.hideBars();
    return copy;
  }

  private placeAt(x: number, y: number): Place | undefined {
    // The bench is tested first and wins where it covers the board. Elsewhere a point without a
    // tile falls back to the last chosen one, so a drop in a gap still lands there.
    if (this.panel.isOnBench(x, y)) return BENCH;
    return this.panel.mapScene.tileAt(x, y) ?? this.chosen;
  }

  private choose(place: Place | undefined): void {
    if (this.chosen) this.chosen.isChoose = false;
    this.chosen = place === BENCH ? undefined : place;
    // A locked tile is remembered but not highlighted, and a drop on it is refused later.
    if (this.chosen && this.chosen.state !== Lock) this.chosen.isChoose = true;
  }

  private lift(card: Card, isLifted: boolean): void {
    card.showContent(!isLifted);
    // The hint gives way to the dragged hero and returns only if the board is still empty.
    this.panel.hintGr.visible = !isLifted && !data().readyRecordDataList.length;
    if (!isLifted) this.choose(undefined);
  }

  private drop(card: Card, place: Place | undefined): void {
    const uid = this.uidOf(card);
    const isStanding = card instanceof TeamFightReadyHero;
    if (place === BENCH) {
      // A card dropped back on the bench was never placed, so only a standing hero needs removing.
      if (isStanding) this.unsetHero(uid);
      return;
    }
    if (!place) return;
    if (isStanding) this.changeHeroPos(uid, place);
    else {
      this.setHero(uid, place);
      // The lesson and the countdown wait until he stands on the board.
      if (data().checkIsReady(uid)) GameModules.GuideUtil?.endDragGuide();
    }
    SoundManager.ins().PlayEffect(PLACED);
  }

  // ---- result of a drag

  setHero(uid: number, tile: TeamFightHexTileCell): void {
    if (tile.state === Lock) return;
    const { col, row } = tile.oddqCoordinate;
    const before = data().getReadyHexHeroUid(col, row);
    // Replacing a hero frees his place, so the limit matters only for an empty tile. With 5 of 5
    // placed, a drop on an occupied tile goes from 5 to 4 and back to 5, while a drop on a free
    // one shows the tip.
    if (before >= 0) {
      data().removeReady(before);
      this.panel.entityMgr.putHeroEntityByUid(before);
    } else if (data().readyRecordDataList.length >= mostHeroes()) {
      tip(FULL);
      return;
    }
    this.stand(uid, { col, row });
    tile.state = Stand;
    this.panel.placementChanged();
  }

  /** If a new hero improves a race bonus, highlights all heroes of this race. */
  private stand(uid: number, { col, row }: Cell): void {
    const { entityMgr } = this.panel;
    const race = data().getBagHeroData(uid)?.race[0] ?? 0;
    // Read before changeReady adds the hero, or there would be no difference to compare below.
    const before = data().getRaceEchoLv().get(race) ?? 0;
    const record = data().createTeamFightHeroSetData(uid, col, row);
    if (!record) return;
    this.panel.createReadyHeros([record]);
    data().changeReady(uid, col, row);
    if ((data().getRaceEchoLv().get(race) ?? 0) <= before) return;
    for (const hero of entityMgr.heroEntityMap.values()) if (hero.race.includes(race)) hero.playRaceEchoAni(race);
  }

  unsetHero(uid: number): void {
    // Read before the removal, because the tile is found through the record's position.
    const record = data().getReadyDataByUid(uid);
    if (!record) return;
    const tile = this.panel.mapScene.mgr.getTile(record.col, record.row);
    if (tile) tile.state = Noraml;
    data().removeReady(uid);
    this.panel.entityMgr.putHeroEntityByUid(uid);
    this.panel.placementChanged();
  }

  changeHeroPos(uid: number, tile: TeamFightHexTileCell): void {
    const from = data().getReadyDataByUid(uid);
    if (tile.state === Lock || !from) return;
    const { col, row } = tile.oddqCoordinate;
    const other = data().getReadyHexHeroUid(col, row);
    if (other === uid) return;
    // A copy, since move writes new positions and the old one is still needed.
    const old = { col: from.col, row: from.row };
    // On an occupied tile the two heroes swap: one dragged from 1, 2 to 3, 2 sends the other to 1,
    // 2. Both tiles stay occupied, so only a move to a free tile changes states.
    if (other >= 0) this.move(other, old);
    else {
      const left = this.panel.mapScene.mgr.getTile(old.col, old.row);
      if (left) left.state = Noraml;
      tile.state = Stand;
    }
    this.move(uid, { col, row });
    this.panel.placementChanged();
  }

  private move(uid: number, { col, row }: Cell): void {
    const hero = this.panel.entityMgr.getHeroEntity(uid);
    // Updates the figure's own position in place. Without a figure this has no effect, but the
    // ready list still changes.
    Object.assign(hero?.pos ?? {}, { col, row });
    hero?.placeAt(placeOf({ col, row }));
    data().changeReady(uid, col, row);
  }
}
