import { EntityType } from '../../battle/entity/BattleEntityData';
import { GetEntityData } from '../../battle/entity/figures';
import { GameMap } from '../../battle/map/GameMap';
import type { MapRaid } from '../../battle/map/MapRaid';
import { ADBirdMoveTeam } from '../../battle/map/teams/ADBirdMoveTeam';
import { registry } from '../../core/modules/registry';
import { openWindow } from '../../ui/windows';

interface BirdWindow {
  /** -1 if no bird is due. */
  nextReciveTime: number;
  CURRENT_BIRD_COUNT: number;
  ResetAdBirdTime(): void;
  OnUpdateCheckShowAdBird(elapsed: number): void;
}

const COMES_FROM = 500;
const LEAVES_TO = 800;
const NOWHERE = 10_000;

const handleOf = (owner: string, bird: number): string => `bird_${owner}_${bird}`;
const ownerOf = (bird: string): string => bird.split('_')[1];

/** The window that determines when birds appear. */
export const birdWindow = (): BirdWindow | undefined =>
  registry.get('AdBirdRewardView') as unknown as BirdWindow | undefined;

/** Creates a bird above a character that carries a reward. */
export function CreateFollowADBird(raid: MapRaid, owner: string, id: number): string {
  const master = raid.GetEntity(owner);
  const handle = handleOf(owner, id);
  const team = raid.AddTeam(
    handle,
    [
      {
        ...GetEntityData({ handler: handle, type: EntityType.ADBird, id }),
        x: master ? master.x + COMES_FROM : NOWHERE,
        y: master ? master.y - COMES_FROM : -NOWHERE,
        mSpeedBuff: 0.75,
      },
    ],
    ADBirdMoveTeam,
  );
  team.owner = master;
  const bird = team.GetMapEntity();
  if (bird) GameMap.GetMap().mMapEntityView.AddToTopLayer(bird);
  return handle;
}

/** The player collects the reward and the bird flies away. */
export function meetBird(raid: MapRaid, handle: string): void {
  openWindow('AdBirdRewardView', () => {
    const team = raid.GetMoveTeamByHandle(handle);
    const master = raid.GetEntity(ownerOf(handle));
    const to = master ? { x: master.x - LEAVES_TO, y: master.y - LEAVES_TO } : { x: -1000, y: -1000 };
    if (team instanceof ADBirdMoveTeam) team.MoveExit(to, () => raid.RemoveEntity(handle));
    const window = birdWindow();
    // The player may have left the map, which removes its birds.
    if (window) window.CURRENT_BIRD_COUNT = Math.max(0, window.CURRENT_BIRD_COUNT - 1);
  });
}
