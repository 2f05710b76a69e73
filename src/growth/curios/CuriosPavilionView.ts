/*
 * Displays the curio collection, filtered by shop, ownership and possible star upgrades, and
 * grouped by level, use or quality. The data flows from getShownProps through known, which applies
 * the shop tab, to listed, which applies the check boxes and sorts. refresh then hands the result
 * to the book. Changing a filter or the grouping goes through restart and begins at the top,
 * whereas data updates only call refresh and leave the scroll position alone. Tapping a card opens
 * the detail window with the listed ids for switching.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { WindowHelpId } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { Container, type DisplayObject } from '../../engine';
import type { Book } from '../../ui/books';
import { PopupList } from '../../ui/popups';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { GameUtil } from '../../ui/values/GameUtil';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { CuriosDecomposePanel } from './CuriosDecomposePanel';
import { CurioCard } from './cells';
import type { CurioProp } from './props';
import { ALL_SHOPS, shopNames } from './shops';

const TITLE = 30038302; // 秘宝阁
const OWNED = 30038303; // 已收集
const LEVEL = 30030033; // 级
const COLUMNS = 4;
const CARD = 204;

/**
 * The values must stay 0, 1, 2 without gaps: the drop-down lists SIFTS in ascending key order, and
 * the chosen index is used directly as a Sift.
 */
enum Sift {
  Level,
  Use,
  Quality,
}

/** Groupings of the curios. The group with the lowest key comes last. */
const SIFTS: Record<Sift, { name: () => string; key(prop: CurioProp): number; title(key: number): string }> = {
  [Sift.Level]: { name: () => say('按等级'), key: ({ level }) => level, title: (level) => `${level}${text(LEVEL)}` },
  [Sift.Use]: {
    name: () => say('按用途'),
    // Negated because higher keys come first: types 1 and 3 become -1 and -3, so type 1 leads. The
    // title reverses the sign to find the name.
    key: ({ config }) => -config.attrType,
    title: (key) => text(GameModules.Config.CuriosAttrTypeConfig?.[-key]?.name ?? 0),
  },
  [Sift.Quality]: {
    name: () => say('按品质'),
    key: ({ quality }) => quality,
    title: (quality) => `${QualityUtil.getQualityName(quality)}${text(LEVEL)}`,
  },
};

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/curios/pavilion': { CuriosAttrTypeConfig?: Record<number, { name: number } | undefined> };
  }
}

export interface CuriosPavilionView extends CuriosPavilionViewSkin {}
/** Page with all curios. */
export class CuriosPavilionView extends BaseView {
  static override NAME = TITLE;
  private siftType = Sift.Quality;
  /**
   * Shop ids in the order of the tabs, so that selectedIndex leads to the shop.
   */
  private shops: number[] = [];
  /**
   * Keeps the own box from being preset again when the page is reopened.
   */
  private wasOpen = false;

  /** Whether a curio can be made, or can grow. */
  static checkRedPoint(): boolean {
    // Checks all visible curios regardless of the tab and the check boxes, and stays false until
    // the server's data has arrived.
    const { CuriosModel: model } = GameModules;
    return (
      !!model.curiosData &&
      model
        .getShownProps()
        .some((prop) => model.checkCanCompose(prop) || model.checkCanLevelUpStar(prop) || model.checkCanLevelUp(prop))
    );
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.decomposeBtn, () => openWindow(CuriosDecomposePanel));
    this._AddClick(this.totalBtn, () => openWindow('ShowTotalAttrView', GameModules.CuriosModel.getAttrs()));
    this._AddClick(this.siftBtn, this.chooseSift);
    for (const part of [this.ownBox, this.starBox, this.shopTabs]) this._AddChange(part, this.restart);
  }

  protected override OnOpen(): void {
    const { CURIOS_PROP_UPDATE, CURIOS_DECOMPOSE, CURIOS_INFO_UPDATE, CURIOS_DETAIL } = MessageDef;
    for (const event of [CURIOS_PROP_UPDATE, CURIOS_DECOMPOSE, CURIOS_INFO_UPDATE])
      this.observe(event, () => this.refresh());
    // Lets other parts of the game request the details of a curio by its id.
    this.observe(CURIOS_DETAIL, (id) => this.open(id));
    const tabs = shopNames();
    this.shops = tabs.map(({ shop }) => shop);
    this.shopTabs.updateData(tabs.map(({ name }) => name));
    this.shopTabs.selectedIndex = 0;
    // Without any curios, show all existing ones. Later the player's choice stays.
    if (!this.wasOpen) this.ownBox.selected = GameModules.CuriosModel.getShownProps().some(({ isHave }) => isHave);
    this.wasOpen = true;
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.firstRechargeGroup, registry.get('CuriosFirstChargeIconRule')!);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.YangchengTree, 'CuriosDecompose', this.decomposeBtn);
  }

  /** All curios of the selected shop. */
  private get known(): CurioProp[] {
    // Falls back to all shops when no tab matches the index, for example before the tabs are
    // filled.
    const shop = this.shops[this.shopTabs.selectedIndex] ?? ALL_SHOPS;
    const props = GameModules.CuriosModel.getShownProps();
    return shop === ALL_SHOPS ? props : props.filter(({ config }) => config.materialType === shop);
  }

  /**
   * The own box also lets through curios that can be composed right now, so that they are not
   * overlooked. The star box leaves only those whose next star can be paid. Within equal quality,
   * owned curios come first, then higher levels, then lower ids.
   */
  private listed(props: readonly CurioProp[]): CurioProp[] {
    const { CuriosModel: model } = GameModules;
    return props
      .filter(
        (prop) =>
          (!this.ownBox.selected || prop.isHave || model.checkCanCompose(prop)) &&
          (!this.starBox.selected || model.checkCanLevelUpStar(prop)),
      )
      .sort((a, b) => b.quality - a.quality || Number(b.isHave) - Number(a.isHave) || b.level - a.level || a.id - b.id);
  }

  /** Shows another selection from its first row. */
  private restart(): void {
    this.book.list.scrollV = 0;
    this.refresh();
  }

  private refresh(): void {
    // Read once, because each access to the getter builds the list again.
    const { known } = this;
    const sift = SIFTS[this.siftType];
    const entries = this.listed(known);
    const isOwn = ({ isHave }: CurioProp) => isHave;
    this.siftBtn.label = sift.name();
    this.powerLab.text = say('战力 {0}', GameUtil.calPowerByAttr(GameModules.CuriosModel.getAttrs()));
    // Counts from known, so the check boxes do not alter the collection progress; only the shop
    // tab does.
    this.ownedLab.text = `${text(OWNED)}${known.filter(isOwn).length}/${known.length}`;
    Util.setIncludeInLayoutVisible(this.decomposeBtn, CuriosDecomposePanel.checkHaveCount());
    this.emptyGroup.visible = !entries.length;
    const book: Book<CurioProp> = {
      entries,
      group: sift.key,
      title: (key) => {
        // Counts the whole group and not just the listed cards: with 4 of 10 owned the title says
        // 4/10 even if the own box hides the other 6.
        const group = known.filter((prop) => sift.key(prop) === key);
        // Omitted when grouping by level, where curios not owned all sit at level 0 and a ratio
        // would say little.
        const owned = this.siftType === Sift.Level ? '' : `（${group.filter(isOwn).length}/${group.length}）`;
        return sift.title(key) + owned;
      },
      // Passes the entries as drawn, so that switching in the detail window follows the order on
      // the page.
      open: ({ id }) => this.open(id, entries),
      cell: 'CurioCard',
      columns: COLUMNS,
      height: CARD,
    };
    this.book.show(book);
  }

  private open(id: number, entries: readonly CurioProp[] = this.listed(this.known)): void {
    const ids = entries.map((prop) => prop.id);
    // A curio hidden by the current filters, such as one requested through CURIOS_DETAIL, opens
    // alone instead of within a list that lacks it.
    openWindow('CuriosLevelUpMainWin', ids.includes(id) ? ids : [id], id);
  }

  private chooseSift(): void {
    openDropDown(this.siftBtn, {
      list: new PopupList(),
      host: this,
      entries: Object.values(SIFTS).map(({ name }) => ({ str: name() })),
      selected: this.siftType,
      choose: (index) => {
        this.siftType = index;
        this.restart();
      },
    });
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const { CuriosModel: model } = GameModules;
    // Searches the book's display tree at the moment of the call, so a curio without a visible
    // card cannot become a target and the entry may be undefined.
    const cards = cardsIn(this.book);
    return {
      1: cards.find(({ data }) => model.checkCanLevelUp(data)),
      2: cards.find(({ data }) => model.checkCanLevelUpStar(data)),
    };
  }
}
WindowHelpId(61)(CuriosPavilionView);

/** The visible cards, row by row. */
const cardsIn = (part: DisplayObject): CurioCard[] =>
  part instanceof CurioCard
    ? part.visible
      ? [part]
      : []
    : part instanceof Container
      ? part.children.flatMap(cardsIn)
      : [];
