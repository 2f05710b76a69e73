import type { Camp } from '../../constants';
import type { DoubleTowerHeroData } from '../../heroes';
import type { BulletRes, DoubleTowerHeroRow, EffectRes } from '../../tables';
import type { Point } from '../show';
import type { DoubleTowerChariotEntity } from './DoubleTowerChariotEntity';
import type { DoubleTowerBaseEntitySnapshotData } from './snapshot';

/** What entities are made from. */
export interface EntityRecord {
  pos: Point;
  type: number;
  camp: Camp;
  heroData: DoubleTowerHeroData;
}

export interface ChariotRecord extends EntityRecord {
  /** From here its soldiers start. */
  spawnPos: Point;
}

export interface HeroRecord extends EntityRecord {
  chariot: DoubleTowerChariotEntity;
  configData: DoubleTowerHeroRow;
}

export interface SoldierRecord extends EntityRecord {
  moveType: number;
  searchType: number;
  soldierId: number;
  /** Coins for the other side at its death. */
  money: number;
  modelId: number;
  projectileRes?: BulletRes;
  projectileHitRes?: string;
  attackRange: number;
  /** 1 strikes, 2 shoots. */
  attackModeType: number;
  /** Percent. */
  resScale: number;
  route: number;
}

export interface SummonRecord extends SoldierRecord {
  buffList: number[];
  masterData: DoubleTowerBaseEntitySnapshotData;
  /** Row in `DoubleTowerSkillTargetConfig`. */
  target: number;
  extraAttrs: Record<number, number>;
  lifeTime: number;
  startPos: Point;
  excludeBuffs?: number[];
}

export interface BulletRecord {
  id: number;
  ownerId: number;
  camp: Camp;
  /** 2, 4 and 5 fly a curve, all others straight. */
  type: number;
  pos?: Point;
  targetPos?: Point;
  /** Pixels in 20 ms. */
  speed: number;
  targetIds?: number[];
  bulletResData?: BulletRes;
  hitEffData?: EffectRes;
  scale?: number;
  /** Runs for each entity that is hit; once without an entity for bullets that fill the screen. */
  hitCallback(id?: number): void;
}
