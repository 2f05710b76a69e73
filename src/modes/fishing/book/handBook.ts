/*
 * Builds the album of fish sets and the window that holds it beside the ship's logs.
 * FishIllusPanel joins each config row with the player's catches through setOf and hands the
 * entries to the list, whose FishIllusCell rows draw only from them. A claim just sends a request;
 * FISH_ILLUS_UPDATE then rebuilds all entries, so neither the cells nor the panel change an entry
 * themselves.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { AttrItem } from '../../../ui/popups/cells/AttrItem';
import { type SystemPage, SystemWindow } from '../../../ui/window';
import { FishHelp } from '../model/FishHelp';
import type { FishIconData } from '../screen/icons';
import type { FishSetRow } from '../tables';
import { FishShipLogView } from './FishShipLogView';

const NAME = 30035820; // 图鉴
const [GREEN, RED, ORANGE] = [0x0ca53b, 0xd75656, 0xdc6200];

interface SetEntry {
  config: FishSetRow;
  isReceive: boolean;
  picFishListData: FishIconData[];
  unlockCount: number;
}

/** Album entry of a fish, with the player's record weight. */
function entryOf(id: number): FishIconData {
  const best = GameModules.FishingModel.getUnlockFish(id);
  // A fish without a record gets weight 0 and is locked, and its attributes are calculated for
  // that weight.
  const value = best?.multi ?? 0;
  const { type } = GameModules.Config.FishConfig?.[id] ?? {};
  return { id, value, isLock: !best, type, attr: FishHelp.calFishAttrByFishWeight(id, value) };
}

/**
 * Takes a snapshot of one set. unlockCount is derived from the fish entries, so the count and the
 * icons in a cell agree.
 */
function setOf(config: FishSetRow): SetEntry {
  const picFishListData = config.fishes.map(entryOf);
  return {
    config,
    isReceive: GameModules.FishingModel.getFishInfo().fetters?.includes(config.id) ?? false,
    picFishListData,
    unlockCount: picFishListData.filter(({ isLock }) => !isLock).length,
  };
}

/**
 * A set waits when it is complete but not yet claimed. FishIllusPanel.checkShowRedPoint tests the
 * same rule directly on the models, so both must change together.
 */
const isWaiting = ({ isReceive, unlockCount, config }: SetEntry): boolean =>
  !isReceive && unlockCount === config.fishes.length;

/** An attribute of a set. */
export class FishIllusAttrInfo extends AttrItem {}

export interface FishIllusCell extends FishIllusCellSkin {}
/** A set of fish with the attributes that it gives when all of them have been caught. */
export class FishIllusCell extends ItemRenderer<SetEntry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The server tells the player if fish are missing.
    this.claimBtn.addClickEvent(() => GameModules.FishingModel.sendActiveIllue(this.data.config.id));
  }

  protected override dataChanged(): void {
    const { config, isReceive, picFishListData, unlockCount } = this.data;
    const { attrs = {}, rewards } = config;
    // For a set of five with three caught, the label reads (3/5) in red and the claim button is
    // grey; with five caught it turns green.
    const isComplete = unlockCount === config.fishes.length;
    this.fishList.updateData(picFishListData);
    this.bannerImg.source = config.banner;
    this.nameLab.text = text(config.name);
    this.progressLab.text = `(${unlockCount}/${config.fishes.length})`;
    this.progressLab.textColor = isComplete ? GREEN : RED;
    // Object keys are strings, so the attribute ids are turned back into numbers.
    const lines = Object.entries(attrs).map(([id, val]) => {
      return { id: Number(id), val, nameColor: ORANGE, numColor: ORANGE, size: 20, isAdd: true };
    });
    Util.setIncludeInLayoutVisible(this.attrGroup, lines.length > 0);
    this.attrList.updateData(lines);
    Util.setIncludeInLayoutVisible(this.rewardList, !!rewards);
    this.rewardList.updateData(rewards ?? []);
    // The button and the "got" image exclude each other. An incomplete set keeps its button, only
    // greyed.
    this.claimBtn.visible = !isReceive;
    this.gotImg.visible = isReceive;
    Util.setGray(this.claimBtn, !isComplete);
    UIUtils.ShowRedPoint(this.claimBtn, isWaiting(this.data));
  }
}

export interface FishIllusPanel extends FishIllusPanelSkin {}
/** All sets of fish. */
export class FishIllusPanel extends BaseView {
  static override NAME = NAME;

  static checkShowRedPoint(): boolean {
    if (!GameModules.UnlockSystem.isSystemUnlock(System.Fishing)) return false;
    const { FishingModel: model, Config } = GameModules;
    // Without any claimed set the list may be absent, which counts as nothing taken.
    const taken = model.getFishInfo().fetters ?? [];
    return records(Config.FishFetterConfig).some(
      ({ id, fishes }) => !taken.includes(id) && fishes.every((fish) => model.checkFishIdIsUnlock(fish)),
    );
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.FISH_ILLUS_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    // map creates a new array, so the sort by priority doesn't reorder the config rows.
    const sets = records(GameModules.Config.FishFetterConfig)
      .map(setOf)
      .sort((a, b) => a.config.priority - b.config.priority);
    this.setList.updateData(sets);
    // The index refers to the sorted list, so it has to be searched after the sort.
    const waiting = sets.findIndex(isWaiting);
    if (waiting < 0) return;
    // Lays the list out now, because the new rows need their positions before it can scroll to one
    // of them.
    this.setList.validateNow();
    this.scrollOnce(this.setList, waiting, () => this.setList.moveToIndex(waiting));
  }
}

/** Hand-book window with the tabs for ship's logs and fish sets. */
export class FishHandBookMainView extends SystemWindow {
  static override SYSTEM = System.Fishing;

  protected override pages(): SystemPage[] {
    // Only the logs have a separate system id here; the sets rely on the window's own SYSTEM.
    return [
      { page: FishShipLogView, system: System.ShipLog, red: 'fishShipLog' },
      { page: FishIllusPanel, red: 'fishIllus' },
    ];
  }
}
