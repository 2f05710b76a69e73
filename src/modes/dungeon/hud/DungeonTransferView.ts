/*
 * Lets the player inspect the dungeon's floors and move to another one. OnOpen turns the floor
 * table into tabs and selects the current floor; tapping an unlocked tab shows that floor's
 * features and ranking. The selected index is remembered in oldIndex, and the floor number is
 * derived from it as index plus one, so the floor table has to stay in ascending order without
 * gaps. The transfer button checks the player's position and the chosen floor before it asks the
 * scene to leave.
 */
import { GameMap } from '../../../battle/map/GameMap';
import { MapCellCode } from '../../../battle/map/MapGrid';
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { RedTrees } from '../../../core/red/trees';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject, ItemTapEvent } from '../../../engine';
import type { PlayerIconData } from '../../../ui/people/PlayerIcon';
import { badgeOf } from '../../../ui/popups/cells/RankItem';
import { headOf } from '../../base/PlayerTile';
import type { DungeonMapRaid } from '../map/DungeonMapRaid';
import { dungeonScene } from '../scene';

interface Stage {
  floor: number;
  floorName: number;
  isUnlock: boolean;
  sceneid: number;
  isRed: boolean;
}

const LOCKED = 30036969; // 该楼层尚未开启
const NOT_IN_CAMP = 30036987; // 请先回到营地
const ALREADY_THERE = 30036988; // 你就在这一层
/**
 * The position in this table determines the floor number used for features and rankings. A system
 * id of 0 or less keeps a floor locked without asking the unlock system, and a name given here
 * takes precedence over the config.
 */
const floors: { floor: number; sceneid: number; system: number; name?: number }[] = [
  { floor: 1, sceneid: 20_001, system: System.Dungeon },
  { floor: 2, sceneid: 20_002, system: System.SecondDungeon },
  // Not available yet.
  { floor: 3, sceneid: 0, system: -1, name: 30036986 }, // 未知深处
];

export interface DungeonTransferStageTab extends DungeonTransferStageTabSkin {}
/** Tab of a floor. */
export class DungeonTransferStageTab extends ItemRenderer<Stage> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { floorName, isUnlock, isRed } = this.data;
    this.labelDisplay!.text = text(floorName);
    // The lock icon takes up space in the tab only while the floor is locked.
    Util.setIncludeInLayoutVisible(this.imgIcon, !isUnlock);
    this.groupAll.alpha = isUnlock ? 1 : 0.5;
    this.redPoint.visible = isRed;
  }
}

/** A player in the ranking of a floor. */
interface Ranked {
  rank: number;
  isSelf: boolean;
  playerIconData: PlayerIconData;
  power: number;
  job?: number;
  name: string;
  serverName?: string;
}

const BADGES = 3;

export interface DungeonTransferRankItem extends DungeonTransferRankItemSkin {}
/** Row of one of the strongest players on a floor. */
export class DungeonTransferRankItem extends ItemRenderer<Ranked> {
  protected override dataChanged(): void {
    const { rank, isSelf, playerIconData, power, job, name, serverName } = this.data;
    // Ranks 1 to 3 get a badge and no number, rank 4 shows "4", and a rank of 0 or less shows
    // "--".
    const hasBadge = rank > 0 && rank <= BADGES;
    this.rankImg.visible = hasBadge;
    this.rankImg.source = hasBadge ? badgeOf(rank) : null;
    this.rankLab.text = hasBadge ? '' : rank > 0 ? String(rank) : '--';
    this.ownBg.visible = isSelf;
    this.playerIcon.data = playerIconData;
    this.labScore.setValue(power);
    this.labName.data = { nameStr: name, job };
    this.labServerName.text = serverName ? `【${serverName}】` : '';
    // Also removes the label from the layout when there is no server name, so that no gap remains.
    Util.setIncludeInLayoutVisible(this.labServerName, !!serverName);
  }
}

/** A special feature of a floor. */
interface Sight {
  icon: string;
  name: number;
  desc: number;
}

export interface DungeonTransferDescItem extends DungeonTransferDescItemSkin {}
/** Cell of such a feature. */
export class DungeonTransferDescItem extends ItemRenderer<Sight> {
  protected override dataChanged(): void {
    const { icon, name, desc } = this.data;
    this.imgHead.source = icon;
    this.labName.text = text(name);
    this.labDesc.text = text(desc);
  }
}

export interface DungeonTransferView extends DungeonTransferViewSkin {}
/** Window for changing the floor, available in the camp. */
export class DungeonTransferView extends BaseEuiView {
  /**
   * Index of the last accepted tab. It can differ from the list's own selection for a moment,
   * while a tap on a locked tab is being handled.
   */
  private oldIndex = 0;

  protected override initUI(): void {
    this._AddClick(this.transferBtn, this.transfer);
    this._AddClick(this.closeBg, this.CloseSelf);
    this._AddItemClick(this.list, ({ itemIndex, item }: ItemTapEvent) => {
      if ((item as Stage).isUnlock) {
        this.oldIndex = itemIndex;
        this.showFloor();
      } else {
        // The list has already moved its selection to the tapped tab, so it is put back. The
        // transfer method relies on this, as it does not test for a lock itself.
        this.list.selectedIndex = this.oldIndex;
        tip(LOCKED);
      }
    });
  }

  protected override OnOpen(): void {
    const { DungeonRaidModel: model, UnlockSystem, RedManager, Config, GuideUtil } = GameModules;
    this.list.updateData(
      floors.map(({ floor, sceneid, system, name }) => ({
        floor,
        sceneid,
        floorName: name ?? Config.DungeonFloorConfig?.[floor]?.floorName ?? 0,
        isUnlock: system > 0 && UnlockSystem.isSystemUnlock(system),
        isRed: floor === 1 && model.getCurFloor() === 2 && !!RedManager?.getKeyRedStatu(RedTrees.RaidRedTree, 'RAID_7'),
      })),
    );
    // Floors count from 1 and tabs from 0, so floor 2 selects index 1. This precedes showFloor,
    // which reads oldIndex.
    this.list.selectedIndex = this.oldIndex = model.getCurFloor() - 1;
    this.observe(MessageDef.DUNGEON_TRANSFER_VIEW_UPDATE, this.showPeople);
    this.showFloor();
    GuideUtil?.continueGuide();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    // Step 1 points at the second floor's tab, or at the whole list while that tab has no display
    // object. Step 2 points at the transfer button.
    return { 1: this.list.getChildAt(1) ?? this.list, 2: this.transferBtn };
  }

  /** Shows features and players of the selected floor. */
  private showFloor(): void {
    const { Config } = GameModules;
    this.descList.updateData(Config.DungeonFloorConfig?.[this.oldIndex + 1]?.sights ?? []);
    this.showPeople();
  }

  /**
   * Runs separately from showFloor so that a ranking update leaves the feature list untouched.
   */
  private showPeople(): void {
    const people = GameModules.DungeonRaidModel.getFloorRank(this.oldIndex + 1);
    this.rankList.updateData(
      people.map((person, i): Ranked => {
        const { power = 0, kungfuId: job, name, dbid } = person;
        const isSelf = dbid === GameModules.ActorModel.actorID;
        // The rank is the position in the model's list, so the order delivered there is what the
        // player sees.
        return { rank: i + 1, isSelf, playerIconData: headOf(person), power, job, name };
      }),
    );
  }

  /**
   * Does nothing if the scene, the player's role or a selection is missing. Otherwise the camp is
   * checked before the floor, so someone outside the camp gets that message even when the current
   * floor is selected. The window closes only after the scene has been told to leave; after a
   * refusal it stays open.
   */
  private transfer(): void {
    const scene = dungeonScene() as DungeonMapRaid | undefined;
    const role = scene?.getMainRole();
    const stage = this.list.selectedItem as Stage | undefined;
    const { DungeonRaidModel: model } = GameModules;
    if (!scene || !role || !stage) return;
    if (GameMap.getChunkStatusUseRealPos(role.x, role.y) !== MapCellCode.safe) tip(NOT_IN_CAMP);
    else if (stage.floor === model.getCurFloor()) tip(ALREADY_THERE);
    else {
      scene.leaveFor(stage.sceneid);
      this.CloseSelf();
    }
  }
}
