/*
 * Creates and removes the objects on the square and walks the player to those he touches. begin
 * ties messages to update methods and draws the present state; the update methods clear their
 * objects first and rebuild them from the configuration if the model says that they are due, so
 * repeated messages leave no duplicates. Both kinds of fireworks run through the same methods,
 * which get a Kind with the box class, the window and the boxes. Doors and lights are created once
 * in begin. Maps and sets keep hold of the objects, and end relies on them to take everything
 * down.
 */
import { GameMap } from '../../../battle/map/GameMap';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { TemplePart } from '../messages';
import { partOf } from '../parts/lookup';
import type { TempleFestivalGIftPartData } from '../parts/TempleFestivalGIftPartData';
import {
  TempleAutoFireWorksBox,
  TempleDoorBox,
  TempleFestivalCelebrateFireWorksBox,
  TempleFireSnakeBox,
  TempleFireWorksBox,
} from './boxes';
import type { TempleMapRaid } from './TempleMapRaid';

/** Distance in px at which the player stops in front of a firework, and of a gift. */
const [AT_FIREWORK, AT_GIFT] = [50, 100];
/** Distance in px between the two fireworks of a stand. */
const ASIDE = 84;
/** Time in ms until a stand gets a new firework. */
const RELOADS = 30_000;
/**
 * Counted for each kind separately, so up to three of each kind can run at the same time.
 */
const MOST_OF_OTHERS = 3;

const temple = () => GameModules.TempleModel;
const view = () => GameMap.GetMap().mMapEntityView;

/**
 * Bundles what differs between the two kinds of fireworks. boxes holds the ones on the stands by
 * stand id, while ofOthers holds extra ones that exist for a single run.
 */
interface Kind {
  Box: new () => TempleFireWorksBox;
  window: 'TempleFireworkPanel' | 'TempleFireworkFestivalCelebratePanel';
  boxes: Map<number, TempleFireWorksBox>;
  /** Running fireworks of other players. */
  ofOthers: Set<TempleFireWorksBox>;
}

const kindOf = (Box: Kind['Box'], window: Kind['window']): Kind => ({
  Box,
  window,
  boxes: new Map(),
  ofOthers: new Set(),
});

/** Fireworks, red packets, doors of the mini games, and lights in the air. All of it disappears with the scene. */
export class SquareThings {
  private readonly weekly = kindOf(TempleFireWorksBox, 'TempleFireworkPanel');
  private readonly festival = kindOf(TempleFestivalCelebrateFireWorksBox, 'TempleFireworkFestivalCelebratePanel');
  private readonly autoFestivalCelebrateFireWorks = new Map<number, TempleAutoFireWorksBox>();
  private readonly festivalCelebrateSnake = new Map<number, TempleFireSnakeBox>();
  private readonly sceneEffSpine = new Map<number, SkeletonAnimation>();
  private readonly doors = new Set<TempleDoorBox>();

  constructor(private readonly scene: TempleMapRaid) {}

  begin(): void {
    // The loop below registers these functions under this object, so that removeAll in end finds
    // them.
    const changes: [string, (id: number) => void][] = [
      [MessageDef.TEMPLE_FIRE_WORKS_STATUS_UPDATE, () => this.updateFireWorks()],
      [MessageDef.TEMPLE_Festival_Status_UPDATE, () => this.updateFestivalCelebrateFireWorks()],
      [MessageDef.TEMPLE_SELF_FIRE_WORKS, (id) => this.fire(this.weekly, id)],
      [MessageDef.TEMPLE_FRSTIVAL_FIRE_WORKS, (id) => this.fire(this.festival, id)],
      [MessageDef.TEMPLE_OTHER_PLAYER_FIREWORKS, (id) => this.fireOfOther(this.weekly, id)],
      [MessageDef.TEMPLE_OTHER_PLAYER_FESTIVAL_FIREWORKS, (id) => this.fireOfOther(this.festival, id)],
      [MessageDef.TEMPLE_FRSTIVAL_GIFT_STATUS_UPDATE, () => this.updateSnakeGift()],
      [MessageDef.TEMPLE_FESTVIAL_GIFT_NUM_UPDATE, (id) => this.removeSnake(id)],
    ];
    for (const [event, change] of changes) MessageCenter.ins().addListener(event, change, this);
    this.updateFireWorks();
    this.updateFestivalCelebrateFireWorks();
    this.updateSnakeGift();
    this.InitBuilding();
    this.InitSceneSpine();
  }

  end(): void {
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
    for (const kind of [this.weekly, this.festival]) {
      this.clearFireWorks(kind);
      for (const box of kind.ofOthers) box.DisPose();
      kind.ofOthers.clear();
    }
    this.clearAutoFestivalCelebrateFireWorks();
    this.clearFestivalCelebrateSnake();
    for (const door of this.doors) door.removeFromParent();
    this.doors.clear();
    for (const effect of this.sceneEffSpine.values()) effect.removeFromParent();
    this.sceneEffSpine.clear();
  }

  /** Hides objects far from the player. */
  update(isNear: (place: XY) => boolean): void {
    // Distance affects just the automatic fireworks and the lights; stands, red packets and doors
    // are left alone here.
    for (const firework of this.autoFestivalCelebrateFireWorks.values()) firework.setVisible(isNear(firework.place));
    for (const effect of this.sceneEffSpine.values()) effect.visible = isNear(effect);
  }

  // ---- fireworks

  private updateFireWorks(): void {
    this.clearFireWorks(this.weekly);
    if (temple().isFireWorkShow()) this.CreateFireWorks(this.weekly);
    // The shift to the side depends on isFireWorkShow, so golden boxes that already stand have to
    // be placed again when it may have changed.
    for (const [id, box] of this.festival.boxes) this.place(this.festival, box, id);
  }

  private updateFestivalCelebrateFireWorks(): void {
    // Clears before the test, so that nothing remains once the festival fireworks are over.
    this.clearFireWorks(this.festival);
    this.clearAutoFestivalCelebrateFireWorks();
    if (!temple().isFestivalFireWorkShow()) return;
    this.CreateFireWorks(this.festival);
    this.initAutoFestivalCelebrateFireWorks();
  }

  /** Places a firework on its stand. At weekends both kinds use the same stands, so the golden ones move aside while the others are there. */
  private place(kind: Kind, box: TempleFireWorksBox, id: number): void {
    // Needs an existing row: CreateFireWorks takes its ids from this table, and fireOfOther checks
    // the id beforehand. With x = 300, a golden box stands at 384 while the other kind is shown
    // and at 300 otherwise.
    const { x, y } = GameModules.Config.TempleFireWorkPointConfig![id]!.point;
    box.setPosition({ x: x + (kind === this.festival && temple().isFireWorkShow() ? ASIDE : 0), y });
  }

  private CreateFireWorks(kind: Kind): void {
    const { Box, boxes } = kind;
    for (const { id } of records(GameModules.Config.TempleFireWorkPointConfig)) {
      const box = new Box();
      this.place(kind, box, id);
      box.Init(id);
      box.setClickFun(() => this.goToFirework(kind, box));
      boxes.set(id, box);
    }
  }

  /** Moves the player to a firework. */
  seekFirework(): void {
    // The weekly kind comes first; festival fireworks count if there are no weekly ones on the
    // stands.
    const kind = [this.weekly, this.festival].find(({ boxes }) => boxes.size);
    const role = this.scene.getMainRole();
    if (!kind || !role) {
      tip(() => say('每个整点和晚上八点有烟花'));
      return;
    }
    const far = ({ x, y }: XY): number => Math.hypot(x - role.x, y - role.y);
    // Boxes with a hidden button are left out. The map keeps its order, because the sorting is
    // done on a new array. If no box is left, the player stays where he is.
    const [nearest] = [...kind.boxes.values()].filter(({ openBtn }) => openBtn.visible).sort((a, b) => far(a) - far(b));
    if (nearest) this.goToFirework(kind, nearest);
  }

  private goToFirework({ window }: Kind, { id, x, y }: TempleFireWorksBox): void {
    this.scene.approach({ x, y }, AT_FIREWORK, () => openWindow(window, id));
  }

  private clearFireWorks({ boxes }: Kind): void {
    for (const box of boxes.values()) box.DisPose();
    boxes.clear();
  }

  /** Lights the player's own firework. The stand gets a new one after a while. */
  private fire({ boxes }: Kind, id: number): void {
    const box = boxes.get(id);
    // The pause starts when FireWork calls back, not when the firework is lit. An id without a
    // box, for example after the stands were cleared, does nothing.
    void box?.FireWork(() => TimerManager.ins().doTimer(RELOADS, 1, box.fireWkokShow, box));
  }

  private fireOfOther(kind: Kind, id: number): void {
    const { Box, ofOthers } = kind;
    // Above the limit, or for an unknown stand, the message is dropped rather than queued.
    if (!GameModules.Config.TempleFireWorkPointConfig?.[id] || ofOthers.size >= MOST_OF_OTHERS) return;
    const box = new Box();
    // Counted at once, before it runs, so a burst of messages cannot exceed the limit. It stays
    // out of boxes, because the stand keeps its own firework.
    ofOthers.add(box);
    this.place(kind, box, id);
    box.Init(id);
    // Leaving the set frees a place for the next firework of another player.
    const end = () => {
      ofOthers.delete(box);
      box.DisPose();
    };
    TimerManager.ins().doNext(() => void box.FireWork(end), box);
  }

  private initAutoFestivalCelebrateFireWorks(): void {
    for (const { id, point } of records(GameModules.Config.TempleAutoFireWorkPointConfig)) {
      const firework = new TempleAutoFireWorksBox();
      view().AddToTopLayer(firework);
      firework.Init(point);
      this.autoFestivalCelebrateFireWorks.set(id, firework);
    }
  }

  private clearAutoFestivalCelebrateFireWorks(): void {
    for (const firework of this.autoFestivalCelebrateFireWorks.values()) firework.Dispose();
    this.autoFestivalCelebrateFireWorks.clear();
  }

  // ---- red packets

  private updateSnakeGift(): void {
    this.clearFestivalCelebrateSnake();
    if (temple().isFestivalGiftShow()) this.initFestivalCelebrateFSnake();
  }

  private initFestivalCelebrateFSnake(): void {
    const part = partOf<TempleFestivalGIftPartData>(TemplePart.FestivalGift);
    const { festivalGiftNum = 0, festivalGiftPoint = [] } = GameModules.Config.TempleBaseConfig ?? {};
    const taken = part?.getGifts() ?? [];
    // The number of a gift is its position in festivalGiftPoint, and slicing from 0 keeps these
    // positions. With festivalGiftNum 3 and gift 1 taken, packets 0 and 2 appear.
    for (const [gift, place] of festivalGiftPoint.slice(0, festivalGiftNum).entries()) {
      if (taken.includes(gift)) continue;
      const snake = new TempleFireSnakeBox();
      snake.Init(gift, place.type === 1 ? -1 : 1);
      snake.setPosition(place);
      // Touching the packet just sends the request on arrival. The packet stays until a message
      // leads to removeSnake or a rebuild.
      snake.setClickFun(() => this.scene.approach(place, AT_GIFT, () => part?.sendRewardRequest(gift)));
      view().AddEntity(snake);
      this.festivalCelebrateSnake.set(gift, snake);
    }
  }

  private removeSnake(gift: number): void {
    // An unknown number changes nothing, so a second message about the same gift has no effect.
    this.festivalCelebrateSnake.get(gift)?.Dispose();
    this.festivalCelebrateSnake.delete(gift);
  }

  private clearFestivalCelebrateSnake(): void {
    // The keys are copied first, because removeSnake deletes from the same map.
    for (const gift of [...this.festivalCelebrateSnake.keys()]) this.removeSnake(gift);
  }

  // ---- doors and lights

  private InitBuilding(): void {
    for (const { id, conditions = [], gameEnterEffect, roomPoint, isEffectMirror } of temple().getRooms()) {
      // Conditions are tested once per begin, so a room unlocked later gets its door the next time
      // begin runs.
      if (!GameModules.UnlockSystem.checkConditions(conditions)) continue;
      const door = new TempleDoorBox();
      door.Init(id, gameEnterEffect);
      door.setPosition(roomPoint);
      // The feedback for a touch changes the scale.
      if (isEffectMirror) door.spine.flipX = true;
      door.setClickFun(() => {
        // Cancels the walk to another thing, whose window would otherwise open after the game.
        this.scene.StopMyMove();
        temple().enterMiniGame(id);
      });
      this.doors.add(door);
    }
  }

  private InitSceneSpine(): void {
    for (const { id, effect, point } of records(GameModules.Config.TempleEffectPointConfig)) {
      const spine = SpineHelper.createAsyncSpine(effect);
      // An effect without a spine is skipped and gets no entry in the map.
      if (!spine) continue;
      spine.setPosition(point);
      spine.setAnimation(0, 'a_1', true);
      view().AddDrop(spine);
      this.sceneEffSpine.set(id, spine);
    }
  }
}
