/*
 * Drives three orb windows: one turns surplus copies into dust, one lists the shops that take
 * dust, and one explains the odds of summoning. They read the config tables at the moment of use
 * and keep no orb data of their own. What counts as surplus is decided by the orb rules, so an orb
 * stays out of the decompose list until it is complete. The first two windows also silence their
 * red dots through keyed records, one written on opening and the other on closing.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../engine';
import { itemName } from '../../../ui/details';
import type { Stack } from '../../../ui/rows';
import { CommonExchangeShopPanel, type ShopEntry } from '../../../ui/shop/CommonExchangeShopPanel';
import { entryFrom } from '../../../ui/shop/exchange';
import { GameUtil } from '../../../ui/values/GameUtil';
import { percent } from '../../../ui/values/percent';
import { type Decompose, DecomposePanel } from '../../base/DecomposePanel';
import { orbs, positionPicture } from './describe';
import { type Orb, type OrbCallRow, type OrbTables, orbQuality, spareCopies } from './rules';
import { DECOMPOSED, EXCHANGED } from './seen';

const ODDS = 30035142; // 引星几率
const NOTHING = 30035157; // 请先选择宝珠
const STEP = 30035100; // 一阶
const DUST = 199;
/** By summon level. */
const LEVEL_COLORS = [0x54dcfb, 0x836cea, 0xead56c, 0xeaa76c, 0xea6c6c];
const ENOUGH_DUST = 10;
/**
 * A function rather than a constant, so the config is looked up at each use and not once while the
 * module loads.
 */
const tables = (): OrbTables => GameModules.Config;

/** Converts surplus copies of completed orbs to dust. */
export class ArtifactOrbDecomposePanel extends DecomposePanel<Orb> {
  static override NAME = 30035012; // 分解
  protected override events = [MessageDef.ARTIFACT_ORB_DECOMPOSE, MessageDef.ARTIFACT_ORB_MAIN_SLOT_UPDATE];

  /**
   * Needs both surplus copies and no visit recorded today. If the record model is absent, the
   * comparison with false lets the dot show.
   */
  static checkShowRedPoint = (): boolean =>
    orbs().isHaveExceedOrb() && GameModules.TemporaryRecordsModel?.checkSameDayRecord(DECOMPOSED) !== false;

  protected override OnOpen(): void {
    super.OnOpen();
    GameModules.TemporaryRecordsModel?.setSameDayRecord(DECOMPOSED);
  }

  protected override decompose(): Decompose<Orb> {
    // Zero unless the orb has all its stars and all its special attributes. An orb with 50 copies
    // and one star missing therefore yields 0 and is not listed.
    const copies = (orb: Orb) => spareCopies(tables(), orb);
    const returnsOf = (orb: Orb): Stack[] => {
      // Dust for a single copy, looked up by the orb's quality and then multiplied by the spare
      // copies: 5 per copy and 3 copies give 15. A quality without an entry returns nothing.
      const each = tables().OrbBaseConfig?.orbChange[orbQuality(tables(), orb.id)];
      return each ? [{ id: each.id, count: each.count * copies(orb) }] : [];
    };
    return {
      items: () => orbs().all.filter((orb) => copies(orb) > 0),
      keyOf: ({ id }) => id,
      look: (orb) => ({ id: orb.id, element: positionPicture(orb), count: copies(orb) }),
      qualityOf: ({ id }) => orbQuality(tables(), id),
      upTo: [
        { quality: 0, text: 30035013 }, // 快速选择
        { quality: 4, text: 30035014 }, // 四品及以下
        { quality: 6, text: 30035015 }, // 六品及以下
        { quality: 7, text: 30035016 }, // 七品及以下
      ],
      returns: (chosen) => GameUtil.minifyItemList(chosen.flatMap(returnsOf)),
      // Passes ids without counts, so the amounts shown in the window are not part of the request.
      send: (chosen) => orbs().sendOrbDecompose(chosen.map(({ id }) => id)),
      nothing: NOTHING,
      rule: say('宝珠提升至极限后，多出的才可以分解'),
    };
  }
}

/** Shop for orb dust. */
export class ArtifactOrbExchangePanel extends CommonExchangeShopPanel {
  static checkShowRedPoint = (): boolean =>
    !GameModules.TemporaryRecordsModel?.checkLoginRecord(EXCHANGED) &&
    GameModules.ItemModel.checkItemEnough(DUST, ENOUGH_DUST, false);

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([{ itemId: DUST }]);
  }

  override getShopCfgList(): ShopEntry[] {
    // Keeps the order of the configured ids. An id without a shop row, or one whose display
    // conditions fail, is dropped; a row without conditions is checked against an empty list.
    return (tables().OrbBaseConfig?.shopIds ?? []).flatMap((id) => {
      const row = GameModules.Config.ShopConfig?.[id];
      const isOpen = row && GameModules.UnlockSystem.checkConditions(row.showConds ?? []);
      return isOpen ? [entryFrom(row)] : [];
    });
  }

  /**
   * The dust is checked at closing time. A player who arrives with 12 and leaves with 7 is below
   * the threshold of 10, so no record is written and the dot can return in the same login.
   */
  protected override OnClose(): void {
    // Hide the red dot only if it was visible.
    if (ArtifactOrbExchangePanel.checkShowRedPoint())
      GameModules.TemporaryRecordsModel?.setLoginRecord(EXCHANGED, true);
  }
}

export interface ArtifactOrbSummonHelpRewardItem extends ArtifactOrbSummonHelpRewardItemSkin {}
/** Rewards of a level, with the probability of reaching the next one. */
export class ArtifactOrbSummonHelpRewardItem extends ItemRenderer<OrbCallRow> {
  protected override dataChanged(): void {
    const { id, nextRate, rewards } = this.data;
    this.item.setData(id);
    // Levels start at 1 and the colours at index 0. Level 5 takes the last colour, and level 6
    // would fall back to white.
    this.levelRect.fillColor = LEVEL_COLORS[id - 1] ?? 0xffffff;
    // Copied first because reverse works in place: without the copy, the config row's own reward
    // list would be flipped each time the item is drawn.
    this.list.updateData([...rewards].reverse());
    Util.setIncludeInLayoutVisible(this.nextGroup, nextRate > 0);
    this.nextLab.text = percent(nextRate, 0, Math.floor);
  }
}

/** All possible rewards of summons with their probabilities. */
export interface ArtifactOrbSummonHelpPanel extends ArtifactOrbSummonHelpPanelSkin {}
export class ArtifactOrbSummonHelpPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(ODDS);
    const { OrbCallConfig = {}, OrbBaseConfig } = tables();
    this.rewardList.updateData(Object.values(OrbCallConfig));
    // Takes the first level that has a refund, in ascending order of the table's numeric keys, so
    // the text describes a single refund level.
    const back = Object.values(OrbCallConfig).find((row) => row?.cost);
    const lines = (OrbBaseConfig?.helpLangIds ?? []).map((id) => text(id));
    if (back) {
      const chance = percent(back.costRate ?? 0, 0, Math.floor);
      lines.push(
        say(
          '{0}时，有{1}几率返还{2}×{3}。',
          text(STEP + back.id - 1),
          chance,
          itemName(back.cost!.id),
          back.cost!.count,
        ),
      );
    }
    this.textLab.textFlow = parseMarkup(lines.join('<br>'));
  }
}
