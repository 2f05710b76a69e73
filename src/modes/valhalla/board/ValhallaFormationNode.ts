import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Component, Ease, Tween } from '../../../engine';
import { percent } from '../../../ui/values/percent';
import { type Knot, NONE, Node } from '../boards/rules';

export enum PanelState {
  Place = 1,
  Research = 2,
}

/** Data of a node for its cell. Windows about a single knot provide only a part of it. */
export interface NodeData {
  id: number;
  type: Node;
  panelState?: PanelState;
  formationId?: number;
  /** Link on the node; −1 for none. */
  connectId?: number;
  skillGroupId?: number;
  skillLevel?: number;
  punishLevel?: number;
  nodeData?: Knot | null;
  isActive?: boolean;
}

const LEVEL = 30036178; // {0}级
const [WHITE, ASLEEP] = [0xffffff, 0x8a93b4];
const STATES: Record<Node, string> = {
  [Node.Start]: 'Start',
  [Node.Skill]: 'Skill',
  [Node.Normal]: 'Normal',
  [Node.Punish]: 'Punish',
  [Node.Path]: 'Empty',
};
/** Duration of the animations in ms. */
const [SWELLS, FADES, BEAT] = [160, 420, 500];

export interface ValhallaFormationNode extends ValhallaFormationNodeSkin {}
/** A node with its link; highlighted if active. */
export class ValhallaFormationNode extends Component {
  data: NodeData | undefined;

  setData(data: NodeData): void {
    this.data = data;
    this.updataPoint();
  }

  /** Updates the display. */
  updataPoint(): void {
    const { data } = this;
    if (!data) return;
    this.currentState = STATES[data.type] ?? 'Empty';
    const light = data.isActive === false ? ASLEEP : WHITE;
    if (data.type === Node.Normal) this.showKnot(data, light);
    else this.tint = light;
    if (data.type === Node.Punish) this.labPunish.text = text(LEVEL, data.punishLevel ?? 0);
    if (data.type === Node.Skill)
      this.skillItem.data = {
        skillGroupId: data.skillGroupId,
        skillLevel: data.isActive ? data.skillLevel : 0,
        isShowName: true,
        blockClick: true,
      };
  }

  private showKnot({ panelState, connectId = NONE, nodeData: knot, isActive, formationId }: NodeData, light: number) {
    const isPlacing = panelState !== PanelState.Research;
    const hasLink = isPlacing && connectId !== NONE;
    this.tint = WHITE;
    this.connect.visible = hasLink;
    if (hasLink) this.connect.data = { id: connectId };
    this.connect.tint = light;
    const level = hasLink ? GameModules.ValhallaFormationModel.getConnectItemLevelById(connectId) : 0;
    this.labConnectLv.text = hasLink ? text(LEVEL, level) : '';
    this.imgBg1.source = `hk_lz_bm_pzk_${knot?.quality ?? 1}${knot?.extra ? '_qh' : ''}_png`;
    this.imgBg1.tint = isPlacing && !isActive ? ASLEEP : WHITE;
    this.imgLock.visible = !isPlacing && !!formationId && !!knot?.lock;
    const share = GameModules.ValhallaFormationModel.getNodeLastAddition(knot?.mapId ?? 0, knot?.id ?? 0);
    this.labNodeValue.text = isPlacing || !formationId ? '' : percent(share);
  }

  /** Marks the node whose knot is being washed. */
  showSelectedState(isSelected: boolean): void {
    this.imgSelected.visible = isSelected;
    Tween.removeTweens(this.imgSelected);
    if (!isSelected) return;
    Tween.get(this.imgSelected, { loop: true })
      .set({ scaleX: 1.1, scaleY: 1.1 })
      .to({ scaleX: 0.92, scaleY: 0.92 }, BEAT, Ease.quadOut)
      .to({ scaleX: 1.1, scaleY: 1.1 }, BEAT, Ease.sineInOut);
  }

  /** Marks a node on which a link could be placed. `isGood`: suitable for the dragged link. */
  playConnectNodeAnim(isInReach: boolean, isGood = false): void {
    this.imgReach.visible = isInReach;
    this.imgReach.alpha = isGood ? 1 : 0.5;
    Tween.removeTweens(this.imgReach);
    this.imgReach.scaleX = this.imgReach.scaleY = 1;
    if (isInReach && isGood)
      Tween.get(this.imgReach, { loop: true })
        .to({ scaleX: 1.14, scaleY: 1.14 }, BEAT, Ease.sineInOut)
        .to({ scaleX: 1, scaleY: 1 }, BEAT, Ease.sineInOut);
  }

  /** While a link is dragged: shows whether the node would become active or inactive. */
  foretell(isAwake: boolean, willBe = isAwake): void {
    const wakes = willBe && !isAwake;
    this.imgWakes.visible = wakes && this.data?.type !== Node.Path;
    if (this.data?.type !== Node.Normal) this.tint = isAwake || wakes ? WHITE : ASLEEP;
    this.alpha = isAwake && !willBe ? 0.45 : 1;
  }

  /** Effect for a newly active or changed node. */
  playShineSpine(delay = 0): void {
    Tween.get(this.imgShine, { override: true })
      .set({ visible: false, scaleX: 0.6, scaleY: 0.6, alpha: 1 })
      .wait(delay)
      .set({ visible: true })
      .to({ scaleX: 1.1, scaleY: 1.1 }, SWELLS, Ease.sineOut)
      .to({ scaleX: 1.9, scaleY: 1.9, alpha: 0 }, FADES, Ease.sineOut)
      .set({ visible: false });
  }

  /** Resets the object for reuse. */
  rest(): void {
    this.showSelectedState(false);
    this.playConnectNodeAnim(false);
    this.foretell(false);
    Tween.removeTweens(this.imgShine);
    this.imgShine.visible = false;
  }
}

/** Node on a board. */
export class ValhallaFormationMovebleNode extends ValhallaFormationNode {}
