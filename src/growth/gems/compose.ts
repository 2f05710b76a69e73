/*
 * Provides the window in which gems are merged, exchanged, created by recipe and dismantled, with
 * one page for each. Merging and exchange take their slots and chosen gems from GemSlotsPage,
 * while the recipe and dismantling pages keep a single selection of their own. No page changes
 * gems itself: it sends a request through GemModel and redraws when the model reports the result.
 * Gems that arrive or are reloaded in the meantime trigger the same redraw.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import { CostType } from '../../ui/currency';
import { attrLines } from '../../ui/details';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import type { Stack } from '../../ui/rows';
import { GrowthTile, type TileLook } from '../../ui/tiles';
import { limitText } from '../../ui/values/limitText';
import { SystemWindow } from '../../ui/window/SystemWindow';
import { openWindow } from '../../ui/windows';
import { squareOf } from './blocks';
import { FateGemAutoComposePanel } from './FateGemAutoComposePanel';
import { FateGemInfoPanel } from './FateGemInfoPanel';
import {
  EXCHANGED,
  type Gem,
  gemAttributes,
  gemOf,
  gemRow,
  levelOf,
  MERGED,
  Sort,
  SPECIAL,
  SPECIAL_FROM,
  shapesOfLevel,
} from './rules';
import { GemSlotsPage } from './slots';

const LEVEL = 30020021; // {0}级
const RULE = 30035620; // 两枚同级宝石，可兑换一枚同级的指定宝石
const NO_KIND = 30035627; // 请先选择想要的宝石
const SURE = 30035641; // 兑换后材料不可找回，确定要兑换吗？

const base = () => GameModules.Config.GemBaseConfig;

export interface FateGemComposePanel extends FateGemComposePanelSkin {}
/** Merges three gems into one of the next level. */
export class FateGemComposePanel extends GemSlotsPage {
  protected override readonly count = MERGED;
  protected override readonly refusal = 30035615; // 这枚宝石不能放入
  protected override readonly sort = Sort.FreeAndWeakFirst;
  protected override levels = () => base()?.comFilterLevel ?? [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.composeBtn, () => {
      // Without uids there is nothing to merge and no request is sent.
      const uids = this.takeAll();
      if (uids) GameModules.GemModel.sendComposeGem(uids);
    });
    this._AddClick(this.oneKeyComposeBtn, () => openWindow(FateGemAutoComposePanel));
  }

  protected override OnOpen(): void {
    super.OnOpen();
    for (const event of [MessageDef.Gem_Compose_Update, MessageDef.Gem_Info_Update, MessageDef.Gem_Add_Gem_Update])
      this.observe(event, this.refresh);
  }

  protected override refresh(): void {
    super.refresh();
    // For different kinds the result is random.
    const kinds = new Set(this.chosen.map(({ id }) => gemRow(GameModules.Config, id)?.type ?? 0));
    // Three gems of kind 2 and level 4 lead to the gem of kind 2 and level 5. With empty slots,
    // mixed kinds or no such next gem, `next` stays undefined and the unknown label is shown.
    const next = kinds.size === 1 ? gemOf(GameModules.Config, [...kinds][0], this.level + 1) : undefined;
    this.resultTile.data = { id: next ?? 0 };
    this.unknownLab.visible = !next;
  }
}

export interface FateGemExchangePanel extends FateGemExchangePanelSkin {}
/** Exchanges two gems for one of the same level and a chosen kind. */
export class FateGemExchangePanel extends GemSlotsPage {
  protected override readonly count = EXCHANGED;
  protected override readonly refusal = 30035625; // 只能兑换同级的宝石
  protected override readonly sort = Sort.FreeAndBestFirst;
  protected override levels = () => base()?.excFilterLevel ?? [];
  /**
   * The wanted kind; 0 until one is chosen.
   */
  private type = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.typeList, ({ item }: ItemTapEvent) => {
      // Only the list of kinds is redrawn, so the gems in the slots stay.
      this.type = (item as KindData).type;
      this.showKinds();
    });
    this.ruleLab.textFlow = parseMarkup(text(RULE));
    this._AddClick(this.exchangeBtn, this.exchange);
  }

  protected override OnOpen(): void {
    // Reset before the base class opens the page, so that a redraw there doesn't show the kind
    // chosen last time.
    this.type = 0;
    super.OnOpen();
    for (const event of [MessageDef.Gem_Exchange_Gem_Update, MessageDef.Gem_Info_Update, MessageDef.Gem_Add_Gem_Update])
      this.observe(event, this.refresh);
  }

  protected override refresh(): void {
    super.refresh();
    this.showKinds();
    // Without a configured maximum the limit counts as infinite.
    this.timesLab.text = `${GameModules.GemModel.getExchangeTimes()}/${limitText(base()?.exchangeMax ?? Number.POSITIVE_INFINITY)}`;
  }

  private showKinds(): void {
    const types = base()?.filterType ?? [];
    this.typeList.updateData(types.map((type): KindData => ({ type, isChosen: type === this.type })));
  }

  private exchange(): void {
    // Copied, because the request is sent only after the confirmation and must use the kind that
    // was chosen at this point.
    const { type } = this;
    if (!type) {
      tip(NO_KIND);
      return;
    }
    // Taken after the check of the kind, so that a missing kind is reported first.
    const uids = this.takeAll();
    if (!uids) return;
    // Nothing is sent until the warning calls this function.
    const send = { func: () => GameModules.GemModel.sendExchangeGem(uids, type) };
    UserWarn.ins().showCheckBox('GemExchangeTip', text(SURE), send);
  }
}

interface KindData {
  type: number;
  isChosen: boolean;
}

/** A kind of gem to choose from. */
export class GemKindTile extends GrowthTile<KindData> {
  protected override look = ({ type, isChosen }: KindData): TileLook => ({
    picture: squareOf(type),
    quality: 3,
    selected: isChosen,
  });
}

interface RecipeData {
  id: number;
  /**
   * Ready-made text, such as 2/3 for held and needed, or ×3 for what dismantling returns.
   */
  count?: string;
  isChosen?: boolean;
}

/** Gem with an unknown shape. */
export class GemRecipeTile extends GrowthTile<RecipeData> {
  /**
   * Id 0 stands for no gem and gets no level text.
   */
  protected override look = ({ id, count, isChosen }: RecipeData): TileLook => ({
    id,
    level: id ? text(LEVEL, levelOf(GameModules.Config, id)) : '',
    count,
    selected: isChosen,
  });
}

const nameOf = (id: number): string => text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0);
/**
 * An id without a recipe gives an empty list.
 */
const recipeOf = (id: number): Stack[] => GameModules.Config.GemComposeConfig?.[id]?.consume ?? [];

export interface FateGemSpecialComposePanel extends FateGemSpecialComposePanelSkin {}
/** Creates gems above the sixth level with recipes. */
export class FateGemSpecialComposePanel extends BaseView {
  /**
   * The chosen recipe, which is also the id of the gem it creates; 0 if there are no recipes.
   */
  private id = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.targetList, ({ item }: ItemTapEvent) => this.setSelectId((item as RecipeData).id));
    this._AddClick(this.composeBtn, () => {
      if (this.id) GameModules.GemModel.sendSpecialCompose(this.id, 1, true);
    });
    this._AddClick(this.infoBtn, () => {
      // The shape of the result isn't known yet, so the first one of its level serves as an
      // example. If the level has none, no window opens.
      const shape = shapesOfLevel(GameModules.Config, levelOf(GameModules.Config, this.id))[0];
      if (shape) openWindow(FateGemInfoPanel, this.id, shape.id, 0);
    });
  }

  protected override OnOpen(): void {
    // Each of these events can change the number of held materials, so the page is redrawn with
    // the same selection.
    for (const event of [MessageDef.Gem_Compose_Update, MessageDef.Gem_Info_Update, MessageDef.Gem_Add_Gem_Update])
      this.observe(event, () => this.setSelectId(this.id));
    // The targets are sorted by id, so the page opens with the lowest one.
    this.setSelectId(this.targets[0] ?? 0);
  }

  private get targets(): number[] {
    const ids = Object.keys(GameModules.Config.GemComposeConfig ?? {}).map(Number);
    // Recipes whose gem has no row in the tables are left out.
    return ids.filter((id) => gemRow(GameModules.Config, id)).sort((a, b) => a - b);
  }

  /**
   * Serves as selection and as redraw, since it rebuilds everything from the id.
   */
  private setSelectId(id: number): void {
    const { GemModel: model, Config } = GameModules;
    this.id = id;
    this.targetList.updateData(this.targets.map((each): RecipeData => ({ id: each, isChosen: each === id })));
    this.nameLab.text = nameOf(id);
    this.attrList.updateData(attrLines(gemAttributes(Config, id)));
    const consume = recipeOf(id);
    // Gems on the board are not counted as material.
    const held = (kind: number) => model.getGemCount(kind, false);
    this.materialList.updateData(consume.map(({ id: kind, count }) => ({ id: kind, count: `${held(kind)}/${count}` })));
    // With 2 of 3 gems held, the button is off. The check of the id is needed because `every` is
    // true for an empty recipe list.
    this.composeBtn.enabled = !!id && consume.every(({ id: kind, count }) => held(kind) >= count);
  }
}

/** The levels that can be dismantled, independent of the filters for other pages. */
const specialLevels = (): number[] => [SPECIAL_FROM, SPECIAL_FROM + 1, SPECIAL_FROM + 2, SPECIAL_FROM + 3];

export interface FateGemSpecialDecomposePanel extends FateGemSpecialDecomposePanelSkin {}
/** Dismantles such gems again for jade. */
export class FateGemSpecialDecomposePanel extends BaseView {
  /**
   * The selected gem. It may be gone after an event, so setSelectData looks it up again.
   */
  private gem: Gem | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The bag has to be set up before the page opens, as every selection ends with its update.
    this.bag.use({
      host: this,
      levels: specialLevels,
      sort: Sort.FreeAndBestFirst,
      // Marks the selected gem. It reads the selection at each redraw, not just once.
      look: (gem) => ({ gem, isChosen: gem.uid === this.gem?.uid }),
      tap: ({ gem, isPlaced }) => {
        // Empty and locked slots have no gem, so a tap there does nothing.
        if (!gem?.uid) return;
        if (isPlaced)
          tip(30035616); // 宝石已嵌入宝石盘，请先取下
        else this.setSelectData(gem as Gem);
      },
    });
    this._AddClick(this.decomposeBtn, () => {
      // The uid is sent along because gems with the same id can differ in shape.
      if (this.gem) GameModules.GemModel.sendSpecialCompose(this.gem.id, 1, false, this.gem.uid);
    });
  }

  protected override OnOpen(): void {
    for (const event of [MessageDef.Gem_Compose_Update, MessageDef.Gem_Info_Update, MessageDef.Gem_Add_Gem_Update])
      this.observe(event, () => this.setSelectData(this.gem));
    // Select the best gem that is not on the board.
    const { GemModel: model } = GameModules;
    const gems = model.getFilterGemList([], specialLevels(), Sort.FreeAndBestFirst);
    // If all such gems are on the board, nothing is selected.
    this.setSelectData(gems.find(({ uid }) => !model.checkGemIsPlaced(uid)));
  }

  /** A dismantled gem no longer exists, so select another one. */
  private setSelectData(wanted?: Gem): void {
    const { GemModel: model, Config } = GameModules;
    // Fetched by uid from the current list. If the gem is gone, the selection becomes empty and
    // the hint appears.
    const gem = wanted && model.getGemData(wanted.uid);
    this.gem = gem ?? undefined;
    this.hintLab.visible = !gem;
    // Gems on the board count here too, so the hint may ask for a choice although each of them
    // must be taken off first.
    const hasAny = model.getFilterGemList([], specialLevels(), Sort.FreeAndBestFirst).length > 0;
    this.hintLab.text = hasAny ? say('点选一枚7级以上的宝石') : say('合成到7级以上的宝石，才可以拆解');
    this.mainTile.visible = this.cost.visible = this.backLab.visible = !!gem;
    this.decomposeBtn.enabled = !!gem;
    if (gem) {
      this.mainTile.data = { id: gem.id };
      // This is the jade that dismantling costs. GemModel checks the same price before it sends
      // the request.
      const costCount = base()?.price[levelOf(Config, gem.id)] ?? 0;
      this.cost.data = { costType: CostType.Prop, costId: Item.Jade, costCount };
    }
    // Lists the materials of the recipe by which this gem is created.
    this.materialList.updateData(gem ? recipeOf(gem.id).map(({ id, count }) => ({ id, count: `×${count}` })) : []);
    // Comes last, since the bag marks the gem that was stored above.
    this.bag.update();
  }
}

/** Merging, exchange and recipes of gems. */
export class FateGemComposeMainWin extends SystemWindow {
  static override SYSTEM = System.Gems;

  /**
   * Recipes and dismantling depend on SPECIAL, the same system that opens the higher levels in the
   * filter of the bag.
   */
  protected override pages = () => [
    { page: FateGemComposePanel, name: () => say('合成') },
    { page: FateGemExchangePanel, name: 30035623 }, // 兑换
    { page: FateGemSpecialComposePanel, name: () => say('珍稀'), system: SPECIAL, items: [Item.Jade] },
    { page: FateGemSpecialDecomposePanel, name: () => say('拆解'), system: SPECIAL, items: [Item.Jade] },
  ];
}
