import type { Camp } from '../../constants';
import type { DoubleTowerHeroData } from '../../heroes';
import type { BulletRes, DoubleTowerHeroRow, EffectRes } from '../../tables';
import type { Point } from '../show';
import type { DoubleTowerChariotEntity } from './DoubleTowerChariotEntity';
import type { DoubleTowerBaseEntitySnapshotData } from './snapshot';

/** Data to create an entity. */
export interface EntityRecord {
  pos: Point;
  type: number;
  camp: Camp;
  heroData: DoubleTowerHeroData;
}

export interface ChariotRecord extends EntityRecord {
  /** Start position of its soldiers. */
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
  /** Coins that the other side gets for its death. */
  money: number;
  modelId: number;
  projectileRes?: BulletRes;
  projectileHitRes?: string;
  attackRange: number;
  /** 1: melee attack, 2: ranged attack. */
  attackModeType: number;
  /** In percent. */
  resScale: number;
  route: number;
}

export interface SummonRecord extends SoldierRecord {
  buffList: number[];
  masterData: DoubleTowerBaseEntitySnapshotData;
  /** Id in `DoubleTowerSkillTargetConfig`. */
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
  /** Paths of the types 2, 4 and 5 are curved, all others straight. */
  type: number;
  pos?: Point;
  targetPos?: Point;
  /** Number of px in 20 ms. */
  speed: number;
  targetIds?: number[];
  bulletResData?: BulletRes;
  hitEffData?: EffectRes;
  scale?: number;
  /** Called for each hit entity. For full-screen bullets, called once without an id. */
  hitCallback(id?: number): void;
}
