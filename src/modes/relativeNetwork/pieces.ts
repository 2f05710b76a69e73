import { chain, scale } from '../../core/effects/chain';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, Ease } from '../../engine';
import type { Person, Relation } from './net';

export interface PersonCard {
  id: number;
  name: string;
  headIcon: string;
  isHide: boolean;
}

export const cardOf = ({ chat, nameID, icon }: Person, isHide = false): PersonCard => ({
  id: chat,
  name: text(nameID),
  headIcon: icon,
  isHide,
});

/** Size of a card. */
const [WIDTH, HEIGHT] = [108, 134];

export interface RelativeNetworkItem extends RelativeNetworkItemSkin {}
/** Card of a person, or the empty place of a hidden one. */
export class RelativeNetworkItem extends ItemRenderer<PersonCard> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { name, headIcon, isHide } = this.data;
    this.currentState = isHide ? 'hidden' : 'known';
    this.headImg.source = headIcon;
    this.nameLab.text = name;
  }

  reveal(): void {
    this.data = { ...this.data, isHide: false };
    this.playScale();
  }

  playScale(): void {
    chain(this.content, [
      [0, scale(0.7)],
      [4, scale(1.18), Ease.cubicOut],
      [4, scale(0.95), Ease.sineInOut],
      [4, scale(1), Ease.sineInOut],
    ]);
  }

  /** Animation for a person who was dropped on a wrong place. */
  refuse(): void {
    chain(
      this.content,
      [-8, 7, -5, 3, 0].map((rotation) => [2, { rotation }, Ease.sineInOut]),
    );
  }
}

export interface RelativeNetworkLineItem extends RelativeNetworkLineItemSkin {}
/** Arrow with a text between two people. The text describes the person at its tip. */
export class RelativeNetworkLineItem extends Component {
  set data({ length, rot, desc, isMutual, x, y }: Relation) {
    this.x = x;
    this.y = y;
    this.descLab.text = text(desc);
    // An arrow's picture continues below both cards, and its head is drawn half a card's width from the end. `edge` is the distance from the
    // middle of a card to its edge in the direction of the line.
    const angle = (rot * Math.PI) / 180;
    const edge = Math.min(WIDTH / Math.abs(Math.cos(angle)), HEIGHT / Math.abs(Math.sin(angle))) / 2;
    const width = length - 2 * edge + WIDTH;
    for (const arrow of [this.singleImg, this.doubleImg]) {
      arrow.width = width;
      arrow.anchorOffsetX = width / 2;
      arrow.rotation = rot;
    }
    this.singleImg.visible = !isMutual;
    this.doubleImg.visible = isMutual;
  }
}

export interface RelativeNetworkTipsView extends RelativeNetworkTipsViewSkin {}
/** Shows two people who are related. */
export class RelativeNetworkTipsView extends BaseEuiView {
  protected override OnOpen(one: PersonCard, other: PersonCard): void {
    this.oneItem.data = one;
    this.otherItem.data = other;
  }
}
