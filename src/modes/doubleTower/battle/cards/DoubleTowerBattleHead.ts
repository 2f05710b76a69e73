/*
 * Shows the state of one side and lets the player tap its skills, equipment and formation for
 * details. bind ties a head to a battle and a camp and fills everything once. After that the head
 * does not listen for changes itself: its owner calls the refresh methods, and these read the
 * current values from the battle again. The head also hands itself to the chariot as its HP bar.
 */
import { GameConst } from '../../../../core/constants/GameConst';
import { chain, scale } from '../../../../core/effects/chain';
import { GameModules } from '../../../../core/modules/GameModules';
import { text } from '../../../../core/text/words';
import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import { Component, ItemTapEvent, Tween } from '../../../../engine';
import { CommonDescPop } from '../../../../ui/popups/bubbles/CommonDescPop';
import { QualityUtil } from '../../../../ui/values/QualityUtil';
import { openWindow } from '../../../../ui/windows';
import { type Camp, RANKED_BATTLE } from '../../constants';
import type { Battle } from '../step';
import { getShowDatas, type ShownSkill } from './showDatas';

/**
 * Id of the unlockable system behind the formation button; bind hides the button while it is
 * locked.
 */
const BOARDS = 228;
/**
 * Opacity of a skill icon that is not active.
 */
const NO_HALO = 0.4;

/** An icon in the list of a side's skills. */
export interface HeadBuff {
  icon: string;
  /** The skill was just added. */
  playAnim: boolean;
  isActivate: boolean;
  skill: number;
}

export interface DoubleTowerBattleHeadBuffItem extends DoubleTowerBattleHeadBuffItemSkin {}
export class DoubleTowerBattleHeadBuffItem extends ItemRenderer<HeadBuff> {
  protected override dataChanged(): void {
    const { icon, playAnim, isActivate } = this.data;
    this.iconImg.source = icon;
    this.iconImg.alpha = isActivate ? 1 : NO_HALO;
    // A new skill starts at double size, shrinks slightly below its normal size and then settles
    // at 1.
    if (playAnim)
      chain(this.iconImg, [
        [0, scale(2)],
        [5, scale(0.9)],
        [4, scale(1)],
      ]);
  }
  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this.iconImg);
  }
}

/** Ids of the background colours for the four qualities of equipment. */
const GROUNDS = [3, 4, 6, 7];
export interface DoubleTowerEquipIcon extends DoubleTowerEquipIconSkin {}
/** Equipment of a side, by its id. */
export class DoubleTowerEquipIcon extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const row = GameModules.Config.DoubleTowerEquipConfig?.[this.data];
    this.iconImg.source = row?.icon ?? '';
    // Quality counts from 1, the array from 0: quality 1 gives 3 and quality 4 gives 7. A quality
    // outside this range falls back to 3.
    this.groundImg.source = row ? QualityUtil.getItemQualityFrameBg(GROUNDS[row.quality - 1] ?? 3) : '';
  }
}

export interface DoubleTowerBattleHead extends DoubleTowerBattleHeadSkin {}
/** Status bar of a side: player, HP, shield, equipment and active halos. */
export class DoubleTowerBattleHead extends Component {
  private battle?: Battle;
  private camp: Camp = 1;
  /**
   * Skill ids from the last update, kept to find out which ones are new.
   */
  private shown = new Set<number>();

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The camp is read at the tap, so it is right although this listener is added before bind sets
    // it.
    this.buffList.addEventListener(
      ItemTapEvent.ITEM_TAP,
      ({ item }: ItemTapEvent) => openWindow('DoubleTowerBuffInfoPanel', item as HeadBuff, this.camp),
      this,
    );
    this.formationBtn.addClickEvent(this.onFormationBtnClick, this);
    this.equipItem.addClickEvent(this.explainEquipment, this);
  }

  bind(battle: Battle, camp: Camp): void {
    this.battle = battle;
    this.camp = camp;
    // The skin has one state for each side.
    this.currentState = camp === 1 ? 'Own' : 'Enemy';
    this.formationBtn.visible = GameModules.UnlockSystem.isSystemUnlock(BOARDS);
    battle.entities.GetChariotEntity(camp).InitHpBar(this);
    this.showPlayer();
    this.refreshEquip();
    this.onUpdateChiyouShiled();
    this.updateBuffList();
  }

  private showPlayer(): void {
    const { DoubleTowerModel: model, PlayerInfoModel: player } = GameModules;
    const isOwn = this.camp === 1;
    // Uses `||`, so an empty name is replaced too, not only a missing one.
    this.nameLab.text = (isOwn ? player.playerInfo?.name : model.getEnemyName()) || GameConst.NAMELESS;
    this.headCell.data = isOwn ? player.getPlayerIconData() : model.getEnemyAvatar();
    const isRanked = model.battleType === RANKED_BATTLE;
    // Taken out of the layout as well, so a hidden icon leaves no gap.
    this.rankIcon.visible = this.rankIcon.includeInLayout = isRanked;
    if (isRanked) this.rankIcon.data = { rank: model.getRankAndStar(isOwn ? model.myPoint : model.enemyPoint).rank };
  }

  RefreshHpBar(hp: number, maxHp: number): void {
    // The maximum stays at 1 or more, so the bar never divides by zero, and HP below zero counts
    // as 0.
    this.hpBar.maximum = Math.max(Math.round(maxHp), 1);
    this.hpBar.value = Math.max(Math.round(hp), 0);
  }

  onUpdateChiyouShiled(): void {
    const shield = this.battle?.entities.GetChariotEntity(this.camp).chiyouShield;
    // No shield counts as 0. A rest of 0.4 also rounds to 0 and hides the bar.
    const value = Math.round(shield?.value ?? 0);
    this.chiyouShieldBar.visible = value > 0;
    if (!value) return;
    // The shield can be larger than its stated maximum; the bar then grows with it and does not
    // overflow.
    this.chiyouShieldBar.maximum = Math.max(shield!.getMaximum(), value);
    this.chiyouShieldBar.value = value;
    this.chiyouShieldBar.labelFunction = () => `${value}`;
  }

  /**
   * Looked up on each call, so a change of equipment needs no copy here. Undefined before bind or
   * if the table has no such row.
   */
  private get equipment() {
    const id = this.battle?.rewards.purses[this.camp].equipment ?? 0;
    return this.battle?.tables.DoubleTowerEquipConfig?.[id];
  }

  refreshEquip(): void {
    const row = this.equipment;
    this.equipItem.visible = this.equipItem.includeInLayout = !!row;
    if (row) this.equipIcon.data = row.id;
  }

  private explainEquipment(): void {
    const row = this.equipment;
    if (!row) return;
    const [titleText, descText] = [text(row.nameDesc), text(row.equipSkillDesc)];
    CommonDescPop.show({ titleText, descText, bindNode: this.equipItem });
  }

  onFormationBtnClick(): void {
    openWindow('DoubleTowerFormationInfoPanel', this.camp);
  }

  updateBuffList(skills: readonly ShownSkill[] = this.battle ? getShowDatas(this.battle, this.camp) : []): void {
    // Example: 3 and 5 were shown and now 5 and 8 are. Only 8 plays its animation. A skill that
    // disappears and returns later counts as new again.
    const before = this.shown;
    this.shown = new Set(skills.map(({ id }) => id));
    this.buffList.updateData(
      skills.flatMap(({ id, isActivate }): HeadBuff[] => {
        const row = GameModules.Config.DoubleTowerSkillConfig?.[id];
        // A skill without a row in the table is left out of the list.
        return row ? [{ icon: row.skillIcon, playAnim: !before.has(id), isActivate, skill: id }] : [];
      }),
    );
  }
}
