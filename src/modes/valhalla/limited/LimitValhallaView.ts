/*
 * Shows a limited draw event: the main page with prices, chosen hero and score boxes, and windows
 * for the selection, the score rewards and the chances. They read one shared activity object, and
 * `draw` fills a window from it. Taps send draws, claims or a new choice back through the same
 * object, and its updates bring the changed state to the page. Only the fighter view and the not
 * yet confirmed selection are kept in the windows themselves.
 */
import { eventWindow, Guard } from '../../../activity/base/eventWindow';
import { onBar, scoreRows } from '../../../activity/base/milestones';
import { type Pool, PoolsView } from '../../../activity/base/PoolsView';
import { MessageDef } from '../../../core/bus/MessageDef';
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { setIncludeInLayoutVisible } from '../../../core/ui/looks';
import { ShowRedPoint } from '../../../core/ui/redDots';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type ItemTapEvent, parseMarkup } from '../../../engine';
import type { CostItem } from '../../../ui/currency';
import { CostType } from '../../../ui/currency';
import { itemName } from '../../../ui/details';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import type { Stack } from '../../../ui/rows';
import { SkillDetailType } from '../../../ui/skills';
import { showStanding } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { fighterSkills } from '../growth/HeroFighterBox';
import { elementIcon, tellOf } from '../heroes/cells';
import { rowOf } from '../heroes/rules';
import { ActivityLimitValhallaData } from './ActivityLimitValhallaData';
import { DRAWS, LIMITED, ranksFor, Step, Times } from './rules';

const HELP = 55;
const CHOOSE = 30033638; // 心之所向
const SCORES = 30033771; // 星灯礼物
const AGAIN_AND_AGAIN = 30033789; // 星灯全部点亮后，每再放100只纸舟，又有一轮礼物
const FULL = 30036064; // 英灵殿快住满了，先整理一下吧？
const NOTICE = 30032726; // 提示
const ON_DARK = 0xfff4dc;
const SKILL = '#a26f1d';
/**
 * Shared by the windows built with `eventWindow` here; the main one adds the jade event to it.
 */
const look = { type: LIMITED, guard: Guard.SellingNow };

/** Shows the price in boats, or that it is free. */
export function showBoats(item: CostItem, data: ActivityLimitValhallaData, times: Times): void {
  // The `true` asks for the price to display instead of the one to be paid, as `isShown` does in
  // `costOf`: with no boats left the label still names boats, although the draw would cost jade.
  // No cost at all means a free draw.
  const cost = data.getCostData(times, true);
  item.data = cost
    ? { costType: CostType.Prop, costId: cost.id, costCount: cost.count, labelColor: ON_DARK }
    : { costType: CostType.FREE, labelColor: ON_DARK };
}

export interface LimitValhallaView extends LimitValhallaViewSkin {}
/** Main window of the event: the player sends folded boats and receives heroes. */
export class LimitValhallaView extends eventWindow<ActivityLimitValhallaData>({
  ...look,
  events: [`${MessageDef.ITEM_CHANGE}${Item.Jade}`],
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;

  /** Shows the hero's skills in the double tower. */
  private isFighter = false;

  protected override initUI(): void {
    this._AddClick(this.btnSwitch, () => {
      this.isFighter = !this.isFighter;
      if (this.activity) this.showHero(this.activity.chosen);
    });
    this._AddClick(this.btnBuyOnce, () => this.send(Times.Once));
    this._AddClick(this.btnBuyTen, () => this.send(Times.Many));
    this._AddClick(this.btnChange, () => openWindow('LimitValhallaSelectView'));
    this._AddClick(this.btnChance, () => openWindow('LimitValhallaChanceView'));
    this._AddClick(this.btnInfo, () => this.activity && tellOf(this.activity.chosen, true));
    // The chosen hero is first in the list; a tap on him opens the selection.
    this._AddItemClick(
      this.listRewards,
      ({ itemIndex }: ItemTapEvent) => itemIndex || openWindow('LimitValhallaSelectView'),
    );
    this._AddClick(this.groupPreview, () => openWindow('LimitValhallaScoreView'));
  }

  /**
   * The boat's id comes from the event's configuration, so its item event cannot be listed in the
   * class options as the one for jade is. It is observed here, once the window opens.
   */
  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    const [boat] = this.activity?.getConfig()?.cost ?? [];
    if (boat) this.observe(`${MessageDef.ITEM_CHANGE}${boat.id}`, () => this.activity && this.refresh());
  }

  /** If there is no room for more heroes, asks the player to make some. */
  private send(times: Times): void {
    // The argument is the size of the batch, 1 or 10, so the answer can differ between the two
    // buttons.
    if (!GameModules.ValhallaModel.checkBagIsFull(DRAWS[times])) this.activity?.drawClick(times);
    else {
      const func = (): unknown => openWindow('ValhallaDecompose');
      UserWarn.ins().showCheckBox('ValhallaBagFull', text(FULL), { func }, null, 'checkBox', { title: text(NOTICE) });
    }
  }

  protected draw(data: ActivityLimitValhallaData): void {
    const [boat] = data.getConfig()?.cost ?? [];
    // The boat comes before jade; without a configured cost, jade is the only currency in the bar.
    this.currencyList.updateData([...(boat ? [boat.id] : []), Item.Jade].map((itemId) => ({ itemId })));
    showBoats(this.costItemOnce, data, Times.Once);
    showBoats(this.costItemTen, data, Times.Many);
    ShowRedPoint(this.btnBuyOnce, data.needsNoJade(Times.Once));
    ShowRedPoint(this.btnBuyTen, data.needsNoJade(Times.Many));
    this.btnChance.visible = !!data.getConfig()?.ranks;
    // An event without a guarantee counts as infinitely far from it, see `untilSure` in the rules.
    // The label is then hidden, so its text does not matter.
    this.sureLab.visible = Number.isFinite(data.untilSure);
    this.sureLab.text = say('再放{0}只纸舟之内，{1}必定归来', data.untilSure, itemName(data.chosen));
    // The chosen hero must stay in front of the configured items: the tap handler in `initUI`
    // recognises him by index 0 alone.
    this.listRewards.updateData([
      { id: data.chosen, count: 0, blockClick: true },
      ...(data.getConfig()?.showItem ?? []),
    ]);
    this.showHero(data.chosen);
    this.showMarks(data);
  }

  private showHero(id: number): void {
    const row = rowOf(GameModules.Config, id);
    // For a hero without a row, the previous picture, name and skills stay as they are.
    if (!row) return;
    showStanding(this.figure, row.appearId);
    this.elementImg.source = elementIcon(id);
    this.jobIcon.setJobData(id);
    this.nameLab.text = itemName(id);
    QualityUtil.setLabelQualityStyle(this.nameLab, row.quality);
    // The last skill in the row is the one presented. An empty list gives id 0, and a missing
    // skill row gives word 0 for name and description, so the labels are still filled.
    const skill = row.skills.at(-1) ?? 0;
    const { skillName = 0, desc = 0 } = GameModules.Config.SkillConfig?.[skill] ?? {};
    this.skillItem.data = { id: skill, skillType: SkillDetailType.Skill, quality: row.quality, blockClick: true };
    this.skillLab.text = say('满星技能 · {0}', text(skillName));
    this.skillDescLab.textFlow = parseMarkup(text(desc));
    this.showFighter(id);
  }

  private showFighter(id: number): void {
    const skills = fighterSkills(id);
    // The field holds what the player asked for, this constant what can be shown. A hero without
    // fighter skills falls back to the card and hides the switch, but the wish survives and
    // applies again to the next hero who has them.
    const isFighter = this.isFighter && skills.length > 0;
    this.btnSwitch.visible = skills.length > 0;
    this.btnSwitch.label = isFighter ? say('看英灵') : say('看斗法');
    // Exactly one of the two blocks is visible and takes up space.
    setIncludeInLayoutVisible(this.cardGroup, !isFighter);
    setIncludeInLayoutVisible(this.fighterLab, isFighter);
    const lines = skills.map(({ name, desc }) => `<font color=${SKILL}>${name}</font>  ${desc}`);
    this.fighterLab.textFlow = parseMarkup(lines.join('\n'));
  }

  private showMarks(data: ActivityLimitValhallaData): void {
    this.labScore.text = String(data.score);
    this.boxes.show(data.score, onBar(data.GetMarkDataList()), {
      isEven: true,
      // The score itself identifies the milestone in the request.
      claim: ({ score }) => data.claim(score),
    });
    const [once, again] = scoreRows(data.id);
    // Picks the round that `keyScore` belongs to, then the first reward of its last milestone. If
    // the single milestones end at 30, a key score of 30 is not above that and uses their last
    // row; 130 is above it and uses the last repeated row. If the list has no rows, the icon keeps
    // its former content.
    const great = (data.keyScore > (once.at(-1)?.score ?? 0) ? again : once).at(-1)?.rewards[0];
    if (great) this.keyIcon.data = { ...great, blockClick: true };
    this.labKeyScore.text = say('满{0}只', data.keyScore);
  }
}

// ---- selection of the chosen hero

interface Choice extends Stack {
  isSelect: boolean;
}

export interface LimitValhallaSelectItem extends LimitValhallaSelectItemSkin {}
export class LimitValhallaSelectItem extends ItemRenderer<Choice> {
  protected override dataChanged(): void {
    const { id, isSelect } = this.data;
    this.tile.data = { id, select: isSelect };
    this.nameLab.text = itemName(id);
    QualityUtil.setLabelQualityStyle(this.nameLab, QualityUtil.getItemQualityById(id));
    this.ownLab.text = GameModules.ValhallaModel.isHaveById(id) ? say('已拥有') : '';
  }
}

export interface LimitValhallaSelectView extends LimitValhallaSelectViewSkin {}
/** The selection applies only after a confirmation. */
export class LimitValhallaSelectView extends eventWindow<ActivityLimitValhallaData>(look) {
  /**
   * Position of the marked hero. It is local until `choose` sends it, so closing the window
   * discards it.
   */
  private index = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(CHOOSE);
    this._AddItemClick(this.list, ({ itemIndex }: ItemTapEvent) => {
      this.index = itemIndex;
      this.refresh();
    });
    // An empty list or a missing entry gives id 0.
    this._AddClick(this.btnInfo, () => tellOf(this.list.dataProvider?.getItemAt(this.index)?.id ?? 0, true));
    this._AddClick(this.btnSelect, this.choose);
  }

  protected override OnOpen(...args: unknown[]): void {
    // Set before the base class opens the window, so that a draw made during opening already marks
    // the present choice.
    this.index = this.activity?.GetSelectRewardIdx() ?? 0;
    super.OnOpen(...args);
  }

  private choose(): void {
    const { activity, index } = this;
    // An unchanged choice closes the window without a request. Otherwise the window waits for the
    // callback, which looks at `m_IsOpen` first because the player may have closed it in the
    // meantime.
    if (index === activity?.GetSelectRewardIdx()) this.CloseSelf();
    else activity?.operate(Step.Choose, index, 0, () => this.m_IsOpen && this.CloseSelf());
  }

  protected draw(data: ActivityLimitValhallaData): void {
    const heroes = data.getConfig()?.selectRewards ?? [];
    // The selection flag goes into copies, so the configured rows stay unchanged.
    this.list.updateData(heroes.map((hero, i): Choice => ({ ...hero, isSelect: i === this.index })));
    this.saysLab.textFlow = parseMarkup(text(GameModules.Config.AssetsConfig?.[heroes[this.index]?.id]?.desc ?? 0));
  }
}

// ---- score rewards

export interface LimitValhallaScoreItem extends LimitValhallaScoreItemSkin {}
export class LimitValhallaScoreItem extends ItemRenderer<{ score: number; rewards: readonly Stack[] }> {
  protected override dataChanged(): void {
    const { score, rewards } = this.data;
    // A copy, so the icon does not hold the configured reward itself. Without rewards it is an
    // empty object.
    this.itemIcon.data = { ...rewards[0] };
    this.scoreLab.text = say('{0}只', score);
  }
}

export interface LimitValhallaScoreView extends LimitValhallaScoreViewSkin {}
/** Rewards for the first round of scores. */
export class LimitValhallaScoreView extends eventWindow<ActivityLimitValhallaData>(look) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(SCORES);
    this.aboutLab.textFlow = parseMarkup(text(AGAIN_AND_AGAIN));
  }

  protected draw({ id }: ActivityLimitValhallaData): void {
    this.list.updateData(scoreRows(id)[0]);
  }
}

/** Probabilities of all rewards. The server uses the same numbers. */
export class LimitValhallaChanceView extends PoolsView {
  /**
   * The first rank holds just the chosen hero, and only it can carry the note on the guarantee.
   * With `sure` at 60 the note names 59 boats, since the sixtieth is the certain one. `data!`
   * holds because a row can only come from existing data. Without a row the list of pools is
   * empty.
   */
  protected override pools(): readonly Pool[] {
    const data = ActivityLimitValhallaData.getActivityData();
    const row = data?.getConfig();
    return row
      ? ranksFor(row, data!.GetSelectRewardIdx()).map((rank, i) => ({
          ...rank,
          note: i || !row.sure ? undefined : say('放满{0}只纸舟他还没有来，下一只必定载着他', row.sure - 1),
        }))
      : [];
  }
}
