/*
 * Lets the player drag links between bag and boards, and switch the lower panel to washing knots.
 * Each manual change goes into the `BoardDraft` of its board, which redraws the view at once and
 * sends the change afterwards; board, bag and level are all drawn from the draft rather than from
 * the confirmed state. Model messages lead to the same update methods. Actions on a whole board
 * wait until no draft is busy. `openBoard` must set the board before anything else is drawn, since
 * nearly all methods depend on `formation`.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { RedTrees } from '../../../core/red/trees';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, Ease, Image, type ItemTapEvent, parseMarkup, Tween } from '../../../engine';
import { Pages } from '../../../ui/lists/Pages';
import type { Stack } from '../../../ui/rows';
import { CardDrag, cellAt } from '../../../ui/touch';
import { openWindow, showWayTo } from '../../../ui/windows';
import { linkList } from '../boards/links';
import { type Knot, NONE, Node, type NodeRow } from '../boards/rules';
import { BoardCamera } from './BoardCamera';
import { BoardDraft, type Move, moveOf } from './BoardDraft';
import { type LinkData, linkData, ValhallaFormationConnect, type ValhallaFormationMovebleItem } from './links';
import { openSkillOf } from './skills';
import { filtered, filterName } from './ValhallaFormationFilterLayer';
import { PanelState } from './ValhallaFormationNode';

const [BOARD_HELP, KNOT_HELP] = [138, 139];
const LEVEL = 30036164; // 总等级：{0}
const PUNISHES = 30036210; // 激活这个煞点后，整座法阵的阵纹等级{0}
const WAITS = 30036199; // 请先决定是否采用上次洗练的结果
const STOPPED = 30036189; // 自动洗练已停止
/** Key for boards that the player has viewed since login. */
const SEEN = 'ValhallaFormationHasUnplacedNode';
/** Item needed for washing. */
const SAND = 229;
/**
 * Links per page, and also the number of cells shown, so that page and grid match.
 */
const BAG = 12;
/** Duration of the animations in ms. */
const [FADES, SLIDES] = [170, 330];

const model = () => GameModules.ValhallaFormationModel;
const base = () => GameModules.Config.ValhallaFormationBaseConfig;
const boards = (): number[] => Object.keys(base()?.formationName ?? {}).map(Number);
/**
 * True while a board has free links for empty nodes and has not been viewed since login.
 * `updateUI` sets that record.
 */
const isNews = (formation: number): boolean =>
  !GameModules.TemporaryRecordsModel.checkLoginRecord(SEEN + formation) && model().isHasUnplacedNodeInBag(formation);

interface Tab {
  id: number;
  isSelected: boolean;
}

export interface ValhallaFormationGradeTab extends ValhallaFormationGradeTabSkin {}
/** Tab of a board. */
export class ValhallaFormationGradeTab extends ItemRenderer<Tab> {
  protected override dataChanged(): void {
    const { id, isSelected } = this.data;
    // A locked board shows the lock instead of its element.
    const isLocked = model().isFormationLock(id);
    this.plate.source = isSelected ? 'tab_selected_png' : 'tab_normal_png';
    this.nameLab.text = text(base()?.formationName[id] ?? 0);
    this.nameLab.textColor = isSelected ? 0x663522 : 0xfff8e6;
    this.elementImg.source = isLocked ? '' : ResDataPath.GetElementIcon(model().getFormationElement(id));
    this.lockImg.visible = isLocked;
    this.redPoint.visible = isNews(id);
  }
}

/** The dragged link and its origin. */
interface Held {
  link: number;
  /**
   * Missing if the link comes from the bag. Such a link cannot be dropped on the bag, and it
   * leaves no node to fill or clear.
   */
  from?: number;
  /** The cell that hides it until the pictures are loaded. */
  cell?: DisplayObject;
}

export interface ValhallaFormationMainView extends ValhallaFormationMainViewSkin {}
/** Editor of the boards: the player places links on nodes. Nodes connected to the start are active. */
export class ValhallaFormationMainView extends BaseView {
  static override NAME = 30036137; // 灵阵
  /**
   * Static because drafts outlive the open window and ask for it when a late reply arrives.
   */
  static isOpen = false;
  static panelState = PanelState.Place;
  /**
   * `declare` only states the type and creates no field, so a value set by the base class is kept.
   */
  declare mWindowHelpId: number;

  private formation = 1;
  /**
   * Board → its draft, created at first use and never removed, so unconfirmed changes survive
   * switching boards and closing the window.
   */
  private readonly drafts = new Map<number, BoardDraft>();
  /** Action to run after pending changes are confirmed. */
  private next: (() => void) | undefined;
  private camera!: BoardCamera;
  private drag!: CardDrag<Held, NodeRow | DisplayObject>;
  /**
   * Set only during a drag. Together with `goal` it lets the preview be repeated without a
   * movement of the finger.
   */
  private held: Held | undefined;
  private goal: NodeRow | DisplayObject | undefined;
  private pages!: Pages<Stack>;
  private filter = { type: 0, level: 0 };
  /** Node whose knot is being washed. */
  private washed = NONE;

  /**
   * Every value except `false` counts as a wish for the tip, including arguments of another type
   * from a general caller.
   */
  static openCheck(showTip: unknown = true): boolean {
    return model().isUnlockFormation(showTip !== false);
  }

  static checkRedPoint(): boolean {
    return ValhallaFormationMainView.openCheck(false) && boards().some(isNews);
  }

  // ---- creation

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.mWindowHelpId = BOARD_HELP;
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(KNOT_HELP));
    this.camera = new BoardCamera({
      window: this.boardGroup,
      board: this.nodeMap,
      tapped: (x, y) => this.tapNode(this.nodeMap.nodeAt(x, y)),
      // A second finger means zooming, so the link already picked up is let go.
      pinched: () => this.drag.cancel(),
    });
    this.pages = new Pages({
      ...{ left: this.btnListLeft, right: this.btnListRight, label: this.labListPage, size: BAG },
      show: (links) => this.showLinks(links),
    });
    this._AddItemClick(this.gradeTabBar, ({ item }: ItemTapEvent) => this.chooseBoard((item as Tab).id));
    this._AddItemClick(this.showItemList, ({ item }: ItemTapEvent) => {
      // Cells that only fill up the page have no link, and a tap on them does nothing.
      const id = (item as LinkData).connectData?.id;
      if (id) openWindow('ValhallaFormationInfoShow', id);
    });
    this._AddClick(this.btnPanelSwitch, () => this.switchPanel(this.other));
    // Goes through `afterMoves` because the action would otherwise start from a board that lacks
    // the player's latest moves.
    this._AddClick(this.btnAutoPlace, () => this.afterMoves((formation) => model().autoAllPlace(formation)));
    this._AddClick(this.btnAllTakeOff, () => this.afterMoves((formation) => model().autoAllTakeOff(formation)));
    this._AddClick(this.btnSort, this.chooseFilter);
    this._AddClick(this.btnSwitch, () => openWindow('ValhallaFormationElementChangeView', this.formation));
    this._AddClick(this.btnCompose, () => openWindow('ValhallaFormationComposeMainView'));
    this._AddClick(this.btnMake, () => openWindow('ValhallaFormationMakeView'));
    this._AddClick(this.skillShow, () => openWindow('ValhallaFormationSkillShowView'));
    this._AddClick(this.btnEntryShow, () =>
      openWindow('ValhallaFormationEntriesShow', this.btnEntryShow, this.formation),
    );
    this._AddClick(this.btnAttr, () => openWindow('ShowTotalAttrView', model().getAttrs()));
    this._AddClick(this.autoLockClickGroup, this.checkAutoWash);
    this.knotPanel.sandItem.data = { itemId: SAND };
    this.letDrag();
  }

  /**
   * Connects dragging with the draft: `cardAt` decides what can be picked up, `placeAt` where it
   * may land, `over` updates the preview and `drop` makes the change.
   */
  private letDrag(): void {
    const cells = cellAt(() => this.showItemList.children as ValhallaFormationMovebleItem[]);
    const bag = cellAt(() => [this.formationItemGroup]);
    const goal = (x: number, y: number): NodeRow | undefined => {
      // The bag is tested first, so a node hidden behind it cannot be a target. Only normal nodes
      // accept links.
      const row = bag(x, y) ? undefined : this.nodeMap.nodeAt(x, y);
      return row?.type === Node.Normal ? row : undefined;
    };
    this.drag = new CardDrag<Held, NodeRow | DisplayObject>(this, {
      cardAt: (x, y) => {
        // Nothing can be picked up in the washing panel or while the board fades, when the nodes
        // are about to be exchanged.
        if (!this.isPlacing || this.lockClickGroup.visible) return undefined;
        return this.heldInBag(cells(x, y)) ?? this.heldOnBoard(x, y);
      },
      // Only a link that came from a node can be dropped on the bag, which removes it from the
      // board.
      placeAt: (x, y, { from }) => goal(x, y) ?? (from === undefined ? undefined : bag(x, y)),
      copy: ({ link }) => Object.assign(new ValhallaFormationConnect(), { data: { id: link } }),
      lift: (held, isLifted) => this.lift(held, isLifted),
      over: (place) => {
        this.goal = place;
        this.tellDrop();
      },
      drop: (held, place) => {
        if (!place) return;
        // `put` shows the change at once and leaves sending and undoing to the draft.
        this.draft.put(this.moveTo(held, place));
        if (held.from === undefined) GameModules.GuideUtil?.endDragGuide();
      },
    });
  }

  private get isPlacing(): boolean {
    return ValhallaFormationMainView.panelState === PanelState.Place;
  }

  private heldInBag(cell: ValhallaFormationMovebleItem | undefined): Held | undefined {
    const { connectData, isPlaced } = cell?.data ?? {};
    // A link that is already placed cannot be taken from the bag a second time.
    return connectData && !isPlaced ? { link: connectData.id, cell } : undefined;
  }

  private heldOnBoard(x: number, y: number): Held | undefined {
    // The board can be moved and zoomed beyond its window, so the point must also lie within the
    // visible group.
    const from = cellAt(() => [this.boardGroup])(x, y) && this.nodeMap.nodeAt(x, y)?.id;
    // Reads the draft, so a link that was just placed can be moved on before the server confirms
    // it.
    const link = from && this.draft.nodeMap[from];
    return link ? { link, from, cell: this.nodeMap.cellOf(from)?.connect } : undefined;
  }

  private moveTo({ link, from }: Held, place: NodeRow | DisplayObject): Move {
    // A node row has an `id`, the bag does not. Moving link 7 from node 3 to node 5, which holds
    // link 9, gives { 3: 9, 5: 7 }; dropping it on the bag gives { 3: undefined }.
    return moveOf(this.draft.nodeMap, link, from, 'id' in place ? place.id : undefined);
  }

  private lift(held: Held, isLifted: boolean): void {
    // Keeps the camera still, or the same finger would move the board along with the link.
    this.camera.isHeld = isLifted;
    if (held.cell) held.cell.alpha = isLifted ? 0.3 : 1;
    // Must be set before `foresee`, which reads it. After the drag it is empty, and this ends the
    // preview.
    this.held = isLifted ? held : undefined;
    this.foresee();
  }

  /** Highlights the nodes where the dragged link would be active, and previews its effect at the finger. */
  private foresee(): void {
    const { held } = this;
    // Passes a function instead of a finished move, since the result differs for each node that is
    // tried.
    this.nodeMap.offer(held && ((to) => moveOf(this.draft.nodeMap, held.link, held.from, to)));
    this.tellDrop();
  }

  private tellDrop(): void {
    const { held, goal } = this;
    // Without a held link or a target there is no move to preview. An undefined level makes
    // `showLevel` fall back to the current one.
    this.showLevel(this.nodeMap.foresee(held && goal && this.moveTo(held, goal)));
  }

  // ---- open and close

  protected override OnOpen(): void {
    const Model = registry.get('ValhallaFormationModel');
    // Automatic washing, running or finished unseen, decides which board opens. Read before
    // `setHasAutoWash(false)` resets the state.
    const washed = Model?.Auto_Wash || Model?.IsHasAutoWash ? model().autoWashFormationId : NONE;
    model().setPanel(this);
    model().setHasAutoWash(false);
    ValhallaFormationMainView.isOpen = true;
    ValhallaFormationMainView.panelState = washed === NONE ? PanelState.Place : PanelState.Research;
    this.filter = { type: 0, level: 0 };
    // Also dispatched after every change of links.
    this.observe(MessageDef.VALHALLA_FORMATION_INFO_UPDATE, this.updateBoard);
    this.observe(MessageDef.VALHALLA_FORMATION_CONNECT_ITEM_UPDATE, () => {
      this.updateBag();
      this.updateUI();
    });
    this.observe(MessageDef.VALHALLA_FORMATION_ELEMENT_UPDATE, this.elementChanged);
    // The message carries the panel and, optionally, the node to select.
    this.observe(MessageDef.VALHALLA_FORMATION_PANEL_STATE_UPDATE, this.switchPanel);
    this.observe(MessageDef.VALHALLA_FORMATION_TEMP_WASH_UPDATE, this.knotWashed);
    this.observe(MessageDef.VALHALLA_FORMATION_KNOT_LOCK_UPDATE, (knot) => this.nodeMap.setNodeData(knot));
    this.observe(MessageDef.VALHALLA_FORMATION_AUTO_WASH_UPDATE, (isRunning) => {
      this.autoLockClickGroup.visible = isRunning;
    });
    this.autoLockClickGroup.visible = !!Model?.Auto_Wash;
    // Closing the window during a fade can leave the board transparent and the input locked, so
    // everything that `fade` touches is reset.
    Tween.removeTweens(this.boardGroup);
    this.boardGroup.alpha = 1;
    this.bgImg2.alpha = 0;
    this.lockClickGroup.visible = false;
    // Set before `showPanel`, which selects this knot if the washing panel opens.
    this.washed = washed === NONE ? NONE : model().autoWashNodeId;
    // The board comes before the panel: selecting a knot needs the cells of the right board.
    this.openBoard(washed === NONE ? 1 : washed);
    this.showPanel(true);
    this.updateBag();
    this.pages.goTo(0);
    this.awaitPictures();
  }

  /** At the first opening, shows texts only after their background pictures are loaded. */
  private awaitPictures(): void {
    const showWith = (picture: string, ...parts: DisplayObject[]): void => {
      for (const part of parts) part.alpha = 0;
      Image.getAsset(picture, () => {
        for (const part of parts) part.alpha = 1;
      });
    };
    showWith('board_start_png', this.nodeMap, this.entryGroup);
    showWith('link_1_png', this.showItemList);
  }

  protected override OnClose(): void {
    // The drafts are left alone here and finish sending. Their callbacks see this flag and no
    // longer redraw.
    ValhallaFormationMainView.isOpen = false;
    model().setPanel(null);
    model().setHasAutoWash(false);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.YangchengTree, 'ValhallaFormationDispatch', this.btnMake);
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.limitPackageBtn, registry.get('ValhallaFormationLimitPackageIconRule')!);
  }

  // ---- boards

  getCurFormationId(): number {
    return this.formation;
  }

  private get draft(): BoardDraft {
    // Held in a constant so that the callback keeps comparing with the draft's own board,
    // whichever one is open later.
    const { formation } = this;
    let draft = this.drafts.get(formation);
    if (!draft) {
      // Continues to send changes after the player leaves the board.
      draft = new BoardDraft(formation, () => {
        // A reply for another board must not redraw the open one, but a waiting action may still
        // depend on it, so `goOn` runs in any case.
        if (ValhallaFormationMainView.isOpen && formation === this.formation) this.updateBoard();
        this.goOn();
      });
      this.drafts.set(formation, draft);
    }
    return draft;
  }

  /** Runs an action on the whole board after all manual changes are confirmed. */
  private afterMoves(act: (formation: number) => void): void {
    const { formation } = this;
    // The board is fixed at the tap, so switching boards while waiting does not redirect the
    // action. A second request before the first has run replaces it.
    this.next = () => act(formation);
    this.goOn();
  }

  private goOn(): void {
    const { next } = this;
    // Waits for the drafts of all boards, since a link taken from one board may be used on
    // another.
    if (!next || [...this.drafts.values()].some(({ isBusy }) => isBusy)) return;
    // Cleared before the call, so that an update caused by the action cannot start it again.
    this.next = undefined;
    next();
  }

  private chooseBoard(formation: number): void {
    if (formation === this.formation) return;
    // A locked board is never opened. At most a window about it appears, if there is an unlock
    // entry.
    if (model().isFormationLock(formation)) {
      if (base()?.formationUnlock[formation]) openWindow('ValhallaFormationSkillGroupInfo', formation);
      return;
    }
    this.fade(formation, () => {
      // The selected node belongs to the old board, so it is forgotten before the new one opens.
      this.washed = NONE;
      this.openBoard(formation);
      this.updateBag();
      if (!this.isPlacing) this.selectKnot();
    });
  }

  private openBoard(formation: number): void {
    // Must be first: `draft`, `showSky` and `updateUI` all work on the current board. `updateUI`
    // comes last because it reads the level that `show` has produced.
    this.formation = formation;
    this.nodeMap.formationId = formation;
    this.showSky();
    this.nodeMap.show({ nodeMap: this.draft.nodeMap, state: ValhallaFormationMainView.panelState, isStill: true });
    this.camera.show(this.nodeMap.area);
    this.updateUI();
  }

  takeOff(node: number): void {
    // A key with an undefined value removes the link. An empty object would count as no move at
    // all.
    this.draft.put({ [node]: undefined });
  }

  private updateBoard(): void {
    this.nodeMap.show({ nodeMap: this.draft.nodeMap, state: ValhallaFormationMainView.panelState });
    this.updateUI();
    this.updateBag();
    // Update the preview if a reply arrives during a drag.
    if (this.held) this.foresee();
  }

  private updateUI(): void {
    const { formation, isPlacing } = this;
    // Hides the hint about free links after the board was viewed.
    GameModules.TemporaryRecordsModel.setLoginRecord(SEEN + formation, true);
    // Sent after the board is recorded as viewed, so that listeners and the tabs below already
    // find it seen. The button for automatic placing asks the model directly and keeps its red
    // point.
    dispatch(`${MessageDef.RED_POINT_UPDATE}ValhallaFormation`);
    this.gradeTabBar.updateData(boards().map((id): Tab => ({ id, isSelected: id === formation })));
    const hasRoom = model().isHasUnplacedNode(formation);
    // Exactly one of the two buttons is shown: placing while a node is free, taking off once the
    // board is full.
    Util.setIncludeInLayoutVisible(this.btnAutoPlace, hasRoom);
    Util.setIncludeInLayoutVisible(this.btnAllTakeOff, !hasRoom);
    UIUtils.ShowRedPoint(this.btnAutoPlace, model().isHasUnplacedNodeInBag(formation));
    this.btnPanelSwitch.icon = isPlacing ? 'hk_lz_btn_jdyj_png' : 'hk_lz_btn_zwjh_png';
    this.btnPanelSwitch.label = isPlacing ? say('阵眼') : say('布阵');
    showWayTo(this.btnCompose, 'ValhallaFormationComposeMainView');
    showWayTo(this.btnMake, 'ValhallaFormationMakeView');
    this.showLevel();
  }

  /** Shows the level of the board, or the level that it would have after placing the dragged link. */
  private showLevel(next = this.nodeMap.level): void {
    const { level } = this.nodeMap;
    // Level 12 with a preview of 15 shows "12 → 15" in green, and a preview of 10 shows "12 → 10"
    // in red. Without a difference the normal caption appears in white.
    this.labLv.textFlow = parseMarkup(next === level ? text(LEVEL, level) : `${level} → ${next}`);
    this.labLv.textColor = next > level ? 0xa8f08a : next < level ? 0xff9a86 : 0xffffff;
  }

  // ---- the sky, in the colour of the element

  private get element(): number {
    // Negative values become 0, so that the picture names below stay valid.
    return Math.max(0, model().getFormationElement(this.formation));
  }

  private showSky(): void {
    const { element } = this;
    this.bgImg0.source = `hk_lz_bg${element}_png`;
    // Element 0 has its own background but uses the title picture with number 6.
    this.titleImg.source = `hk_lz_txt_bt${element || 6}_png`;
  }

  private elementChanged(): void {
    // The board stays the same, but the new colour is only put in place while its nodes are
    // invisible.
    this.fade(this.formation, () => {
      this.showSky();
      this.updateBoard();
    });
  }

  /** Fades out the board, calls `change` and fades it in again with another background. */
  private fade(formation: number, change: () => void): void {
    const next = Math.max(0, model().getFormationElement(formation));
    // Blocks input and dragging until the last step. Both are released only at the end of the
    // tween, so it must not be stopped halfway without a reset as in `OnOpen`.
    this.lockClickGroup.visible = true;
    // The new background appears above the old one within 340 ms, while the board disappears for
    // 170 ms and returns for 340 ms. `change` has to call `showSky` in between: the upper picture
    // is hidden at 510 ms, and the lower one must show the same by then.
    this.bgImg2.source = `hk_lz_bg${next}_png`;
    Tween.get(this.bgImg2, { override: true })
      .set({ alpha: 0 })
      .to({ alpha: 1 }, 2 * FADES);
    Tween.get(this.boardGroup, { override: true })
      .to({ alpha: 0 }, FADES, Ease.sineInOut)
      .call(change)
      .to({ alpha: 1 }, 2 * FADES, Ease.sineInOut)
      .call(() => {
        this.bgImg2.alpha = 0;
        this.lockClickGroup.visible = false;
      });
  }

  // ---- links

  private updateBag(): void {
    this.btnSort.label = filterName(this.filter);
    // Keeps to the filter but chooses no page. Callers that need the first page call `goTo(0)`
    // afterwards.
    this.pages.open(filtered(this.links(), this.filter));
  }

  /** The player's links, including unconfirmed changes. */
  private links(): Stack[] {
    const owned = new Map<number, number>();
    // Ids that differ only in sign are counted as one link: 2 of id 5 and 1 of id -5 make 3 of id
    // 5.
    for (const { id, count } of model().getConnectDataList())
      owned.set(Math.abs(id), (owned.get(Math.abs(id)) ?? 0) + count);
    return linkList({
      connect: [...owned].map(([id, count]) => ({ id, count })),
      formation: boards().flatMap((id) => {
        // Boards without data are left out by the empty array.
        const board = model().getFormationInfo(id);
        // Looks the draft up directly instead of using the getter, so that no draft is created for
        // boards that were never opened.
        return board ? { ...board, nodeMap: this.drafts.get(id)?.nodeMap ?? board.nodeMap } : [];
      }),
    });
  }

  private showLinks(links: readonly Stack[]): void {
    // Fills the page to 12 cells: 5 links are followed by 7 empty objects, so the grid keeps its
    // shape.
    this.showItemList.updateData(Array.from({ length: BAG }, (_, i) => (links[i] ? linkData(links[i]) : {})));
    this.emptyLab.visible = !links.length;
  }

  private chooseFilter(): void {
    // Returns one callback per property. The page goes back to the first because the filtered list
    // may be shorter than the page that was open.
    const choose = (what: 'type' | 'level') => (value: number) => {
      this.filter[what] = value;
      this.updateBag();
      this.pages.goTo(0);
    };
    const { type, level } = this.filter;
    openWindow('ValhallaFormationFilterLayer', this.btnSort, type, level, choose('type'), choose('level'));
  }

  // ---- nodes

  private tapNode(row: NodeRow | undefined): void {
    // Skill nodes open in both panels. A punishing node without a level falls through to the check
    // for normal nodes and is ignored. For an empty normal node, the window gets link 0.
    if (row?.type === Node.Skill) openSkillOf(this.formation, row.id);
    else if (row?.type === Node.Punish && row.punishLevel) tip(PUNISHES, row.punishLevel);
    else if (row?.type !== Node.Normal) return;
    else if (!this.isPlacing) this.choose(row.id);
    else openWindow('ValhallaFormationInfoShow', this.draft.nodeMap[row.id] ?? 0, this.formation, row.id);
  }

  /** Selects a knot for washing, unless a previous result awaits a decision. */
  private choose(node: number): void {
    // An undecided result belongs to one knot of the board, so another cannot be chosen until it
    // is accepted or dropped.
    if (model().getNodeDataByFormationId(this.formation)) tip(WAITS);
    else this.select(node);
  }

  private select(node: number): void {
    this.washed = node;
    this.nodeMap.select(node);
    this.knotPanel.show(this.formation, node);
    const { x, y } = this.nodeMap.placeOf(node);
    // Scrolls only after the selection, so that the chosen knot is not left outside the window.
    this.camera.reveal(x, y);
  }

  /** Selects the knot with an unconfirmed result, or the last selected one. */
  private selectKnot(): void {
    const waiting = model().getNodeDataByFormationId(this.formation)?.id;
    // The last knot counts only if it exists on this board; otherwise the first normal node is
    // taken.
    const last = this.nodeMap.cells.has(this.washed) ? this.washed : this.nodeMap.firstOf(Node.Normal)?.id;
    // An undecided result has priority over both, because `choose` would refuse to leave it
    // anyway.
    this.select(waiting ?? last ?? NONE);
  }

  private knotWashed(knot: Knot): void {
    // The result of a board that is not open needs no drawing here, as `openBoard` draws it
    // afresh.
    if (knot.mapId !== this.formation) return;
    // Entries can also change the level of the board's skills.
    this.nodeMap.show({ nodeMap: this.draft.nodeMap, state: ValhallaFormationMainView.panelState });
    this.nodeMap.cells.get(knot.id)?.playShineSpine();
    // Another knot may have been selected before the reply arrived.
    const waiting = model().getNodeDataByFormationId(knot.mapId)?.id;
    // Returns to the knot with the result, but only in the washing panel, since the other panel
    // has no selection.
    if (waiting && waiting !== this.washed && !this.isPlacing) this.select(waiting);
  }

  /** During automatic washing, a tap anywhere stops it. */
  checkAutoWash(): boolean {
    // The return value tells the caller whether the tap was used up by stopping the washing.
    if (!registry.get('ValhallaFormationModel')?.Auto_Wash) return false;
    model().closeAutoWash();
    tip(STOPPED);
    return true;
  }

  // ---- lower panel: links or washing

  private get other(): PanelState {
    return this.isPlacing ? PanelState.Research : PanelState.Place;
  }

  private switchPanel(state: PanelState, node?: number): void {
    ValhallaFormationMainView.panelState = state;
    // Set before `showPanel`, whose `selectKnot` reads it. Without a node, the earlier selection
    // is kept.
    if (node) this.washed = node;
    this.showPanel();
    this.updateBoard();
  }

  private showPanel(isStill = false): void {
    const [comes, goes] = this.isPlacing
      ? [this.formationItemGroup, this.pointResearchGroup]
      : [this.pointResearchGroup, this.formationItemGroup];
    // Both groups may still be moving after a quick change of panels, and an old tween would
    // overwrite the values set below.
    Tween.removeTweens(comes);
    Tween.removeTweens(goes);
    // The selection follows the panel: it is cleared for placing and restored for washing.
    if (this.isPlacing) this.nodeMap.select(NONE);
    else this.selectKnot();
    goes.visible = false;
    comes.visible = true;
    // The final state is set first, so a still opening is complete without a tween. Otherwise the
    // group starts 100 px lower and transparent, and slides up in 330 ms.
    comes.alpha = 1;
    comes.bottom = 0;
    if (!isStill) Tween.get(comes).set({ alpha: 0, bottom: -100 }).to({ alpha: 1, bottom: 0 }, SLIDES, Ease.sineOut);
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // Finds the first node of a type on the open board, so the targets must be fetched again after
    // switching. If the board has none, `NONE` is looked up instead.
    const first = (type: Node) => this.nodeMap.cellOf(this.nodeMap.firstOf(type)?.id ?? NONE);
    return {
      1: this.showItemList.children[0],
      2: first(Node.Normal),
      3: this.btnAutoPlace,
      4: first(Node.Skill),
      5: this.btnCompose,
      6: this.btnPanelSwitch,
      7: this.knotPanel.btnQuench,
      8: this.knotPanel.btnReplace,
      9: this.knotPanel.btnAssist,
      10: this.btnMake,
      11: this.btnSwitch,
    };
  }
}
