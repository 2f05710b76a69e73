import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { LayerManager } from '../../core/view/LayerManager';
import { ArrayCollection } from '../../engine';
import { openWindow, type Stack } from '../../ui/neighbours';
import { GameUtil } from '../../ui/values/GameUtil';

interface LevelRow {
  id: number;
  name: string;
  reward: Stack[];
  monsterId: number;
}

interface ChapterRow {
  id: number;
  /** The levels in their order; the last one closes the chapter. */
  levelList: number[];
  reward: Stack[];
}

interface Tables {
  LevelConfig?: Record<number, LevelRow>;
  ChapterConfig?: Record<number, ChapterRow>;
  MonsterConfig?: Record<number, { monsterName: number; monsterShow: string; monsterAttrs?: Record<string, number> }>;
}

const tables = (): Tables => GameModules.Config as Tables;
const text = (id: number): string => Util.ConvertLanguageToText(id);
const [LEVEL, ALL_PASSED, CHALLENGE] = [30020143, 30020176, 30030402];
const [REWARDS, PASS_UNTIL, GET, NOT_PASSED] = [30030501, 30030502, 30020141, 30030504];

const progress = () => GameModules.RaidInfoModel.getChapterInfo();
const isPassed = ({ levelList }: ChapterRow): boolean => (progress().id || 1) > levelList[levelList.length - 1];
const isClaimed = ({ id }: ChapterRow): boolean => (progress().rewardChapter ?? 0) >= id;

export interface LevelChallengePanel extends LevelChallengePanelSkin {}
/** The boss of the level that comes next. */
export class LevelChallengePanel extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  /** Whether a chapter's reward waits. */
  static checkShowRedPoint = (): boolean =>
    Object.values(tables().ChapterConfig ?? {}).some((chapter) => isPassed(chapter) && !isClaimed(chapter));

  private _nowMonsterAttr: Record<string, number> | undefined;

  protected override initUI(): void {
    this._AddClick(this.challengeBtn, () => {
      this.CloseSelf();
      GameModules.RaidInfoModel.sendChapterBattle();
    });
    this._AddClick(this.rewardBtn, () => openWindow('LevelChapterReward'));
    this._AddClick(this.infoBtn, () => this._nowMonsterAttr && openWindow('ShowTotalAttrView', this._nowMonsterAttr));
  }

  protected override OnOpen(): void {
    this.commonWin.OnAdded(this);
    this.commonWin.Title = '闯关';
    this.observe('CHAPTER_INFO_UPDATE', this.refresh);
    this.refresh();
  }

  private refresh(): void {
    const levels = tables().LevelConfig ?? {};
    const next = levels[progress().id || 1];
    const row = next ?? Object.values(levels).at(-1);
    if (!row) return;
    this.challengeBtn.label = text(next ? CHALLENGE : ALL_PASSED);
    this.challengeBtn.enabled = !!next;
    this.titleLabel.text = `${text(LEVEL)}${row.name}`;
    this.list.dataProvider = new ArrayCollection(row.reward);
    const monster = tables().MonsterConfig?.[row.monsterId];
    this._nowMonsterAttr = monster?.monsterAttrs;
    this.nameLabel.text = monster ? text(monster.monsterName) : '';
    this.powerLabel.text = `战力 ${CommonUtils.overLength(GameUtil.calPowerByAttr(monster?.monsterAttrs ?? {}))}`;
    this.boss.removeChildren();
    const figure = monster && registry.get('SpineHelper')?.createAsyncSpine(monster.monsterShow);
    if (figure) {
      figure.scaleX = -1;
      this.boss.addChild(figure);
      figure.setAnimation(0, 'm_stand_1', true);
    }
    UIUtils.ShowRedPoint(this.rewardBtn, LevelChallengePanel.checkShowRedPoint());
  }
}

export interface LevelChapterRewardItem extends LevelChapterRewardItemSkin {}
export class LevelChapterRewardItem extends ItemRenderer<ChapterRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.getBtn.addClickEvent(() => GameModules.RaidInfoModel.sendClaimChapterReward(this.data.id));
  }

  protected override dataChanged(): void {
    const { levelList, reward } = this.data;
    const last = tables().LevelConfig?.[levelList[levelList.length - 1]];
    const [passed, claimed] = [isPassed(this.data), isClaimed(this.data)];
    this.titleLabel.text = text(PASS_UNTIL) + text(LEVEL) + (last?.name ?? '');
    this.list.dataProvider = new ArrayCollection(reward);
    this.doneImage.visible = claimed;
    this.getBtn.visible = !claimed;
    this.getBtn.enabled = passed;
    this.getBtn.label = text(passed ? GET : NOT_PASSED);
  }
}

export interface LevelChapterReward extends LevelChapterRewardSkin {}
/** What each chapter brings when all its levels are passed. */
export class LevelChapterReward extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;

  protected override OnOpen(): void {
    this.commonWin.OnAdded(this);
    this.commonWin.Title = text(REWARDS);
    this.observe('CHAPTER_INFO_UPDATE', this.refresh);
    this.refresh();
  }

  private refresh(): void {
    const chapters = Object.values(tables().ChapterConfig ?? {});
    this.list.dataProvider = new ArrayCollection(chapters);
    const current = chapters.findIndex((chapter) => !isPassed(chapter) && !isClaimed(chapter));
    this.validateNow();
    if (current >= 0) UIUtils.ScrollToIndex(this.list, current, this.scroller.height);
  }
}
