/*
 * Contains the two popups of the garden event: the rewards of one plot by level, and the tasks.
 * The preview turns table rows into list entries that carry the plot's level and a claim function,
 * so the item renderer needs no access to the window. The task popup hands its list a function
 * that picks one task per group.
 */
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import { TaskStatus } from '../../ui/tasks/rules';
import { eventWindow } from '../base/eventWindow';
import { taskListOf } from '../base/tables';
import { ActivityPlantRewardData } from './ActivityPlantRewardData';
import { GARDEN, type LandLevel, Step } from './rows';
import { tasksToShow } from './rules';

const TASKS = 30033952; // 本期任务
const TITLE = 20073204; // 田里的收获
const GROWN = 20073205; // 长到第{0}截
const TAKE = 30030503; // 领取
const NOT_YET = 30099207; // 未长成
const [REACHED, AHEAD] = ['#2aec47', '#ffffff'];

/**
 * The level in cfg belongs to the row, landBlockLv to the plot; the renderer compares the two.
 */
interface LevelRow {
  cfg: LandLevel;
  landBlockLv: number;
  isReceived: boolean;
  claim(): void;
}

export interface PlantRewardActivityLandBlockPreviewItem extends PlantRewardActivityLandBlockPreviewItemSkin {}
/** A level of a plot with its reward. */
export class PlantRewardActivityLandBlockPreviewItem extends ItemRenderer<LevelRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The data are read at the click, so a renderer reused for another row claims for that row.
    this.takeBtn.addClickEvent(() => this.data.claim());
  }

  protected override dataChanged(): void {
    const { cfg, landBlockLv, isReceived } = this.data;
    const isReached = landBlockLv >= cfg.level;
    // Received comes first because a received level is also reached. With the plot at 3 and level
    // 2 claimed, levels 1 and 2 are received, 3 is reached and 4 is ahead.
    this.currentState = isReceived ? 'received' : isReached ? 'reached' : 'ahead';
    this.levelImg.source = ActivityPlantRewardData.getBaseConfig()?.stage[cfg.level] ?? '';
    this.descLab.textFlow = parseMarkup(text(GROWN, `<font color=${isReached ? REACHED : AHEAD}>${cfg.level}</font>`));
    // The panel lists only levels with a reward, so there is one here.
    this.itemIcon.data = cfg.reward!;
    this.takeBtn.label = text(isReached ? TAKE : NOT_YET);
    this.takeBtn.enabled = isReached;
    UIUtils.ShowRedPoint(this.takeBtn, isReached && !isReceived);
  }
}

export interface PlantRewardActivityLandBlockPreviewPanel extends PlantRewardActivityLandBlockPreviewPanelSkin {}
/** Rewards of a plot by level. */
export class PlantRewardActivityLandBlockPreviewPanel extends eventWindow<ActivityPlantRewardData>({ type: GARDEN }) {
  private land = 1;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
  }

  protected override OnOpen(land = 1): void {
    // Stored before the base class opens the window, because draw reads it.
    this.land = land;
    super.OnOpen(land);
  }

  protected draw(data: ActivityPlantRewardData): void {
    const { land } = this;
    const level = data.getLandBlockLv(land);
    // Without level 0 the number of rows equals the highest level, so a plot at 3 of 5 fills three
    // fifths of the bar. Levels without a reward count here too, although the list omits them.
    const rows = data.getLandBlockConfigByType(land).filter((cfg) => cfg.level > 0);
    this.nameLab.text = text(ActivityPlantRewardData.getBaseConfig()?.name[land] ?? 0);
    this.bar.maximum = rows.length;
    this.bar.value = level;
    this.list.updateData(
      rows
        .filter(({ reward }) => reward)
        .map(
          (cfg): LevelRow => ({
            cfg,
            landBlockLv: level,
            isReceived: data.checkLandBlockReceived(land, cfg.level),
            // A claim covers the whole plot, so each button of the list sends the same request.
            claim: () => this.claimOne(Step.Levels, land),
          }),
        ),
    );
  }
}

export interface PlantRewardActivityTaskPanel extends PlantRewardActivityTaskPanelSkin {}
/** Shows one task per group. */
export class PlantRewardActivityTaskPanel extends eventWindow<ActivityPlantRewardData>({ type: GARDEN }) {
  private shownId = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TASKS);
  }

  protected draw(data: ActivityPlantRewardData): void {
    // The list is set up once per event; later draws for the same id leave it alone.
    if (data.id === this.shownId) return;
    this.shownId = data.id;
    const rows = data.getTaskConfig();
    // A task that is done but not yet rewarded still counts as unfinished, so it stays visible
    // until its reward is claimed.
    this.tasks.show(taskListOf(data.id), { pick: (tasks) => tasksToShow(rows, tasks, TaskStatus.Rewarded) });
  }
}
