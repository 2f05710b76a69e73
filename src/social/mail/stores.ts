import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { ItemType } from '../../ui/items/ItemIcon';

const ARTIFACT = 16;

/** Kinds of goods with limited storage, and the message when it is full. */
const STORES: Readonly<Record<number, { isFull(id: number): unknown; says: number }>> = {
  [ItemType.Pet]: { isFull: () => (GameModules.PetModel?.getLeftComposeCount() ?? 1) <= 0, says: 30032322 }, // 灵宠栏已满，请先整理
  [ARTIFACT]: { isFull: (id) => GameModules.ArtifactModel?.checkArtifactListIsFull({ id, count: 1 }), says: 30035038 }, // 法宝栏已满，请先整理
  [ItemType.Mount]: { isFull: () => GameModules.MountModel?.CheckGridIsFull?.(), says: 30030637 }, // 坐骑栏已满，请先整理
  [ItemType.Gem]: { isFull: () => GameModules.GemModel?.checkGemBagIsFull?.(), says: 30035633 }, // 宝石栏已满，请先整理
  [ItemType.ValhallaHero]: { isFull: () => GameModules.ValhallaModel?.checkBagIsFull?.(1), says: 30036073 }, // 英灵殿已满，请先整理
};

/** Returns the reason why there is no space for some items; undefined if there is. */
export function noRoomFor(items: readonly { id: number }[]): string | undefined {
  const kinds = items.map(({ id }) => ({ id, store: STORES[GameModules.Config.AssetsConfig?.[id]?.type ?? 0] }));
  const full = kinds.find(({ id, store }) => store?.isFull(id));
  return full && text(full.store.says);
}
