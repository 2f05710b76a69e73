import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { SkeletonFiles } from '../../ui/spine/SkeletonFiles';
import type { RoomPlayer } from './messages';
import type { HorseRow } from './tables';

/** Frame picture of an avatar in the colour of its seat. */
export const frameOf = (seat: number): string =>
  ['xyzf_frame_zy05', 'xyzf_frame_zy03', 'xyzf_frame_zy04', 'xyzf_frame_zy02'][seat] ?? '';

/** Skeleton of a rider. Tables may have one for each seat, with the number of the seat appended. */
export function riderFigure({ spinePlayer }: HorseRow, seat: number): string {
  const own = `${spinePlayer}_${seat + 1}`;
  return SkeletonFiles.getSpinePath(own)[0] ? own : spinePlayer;
}

/** Name of a player. Robots have a text id as their name. */
export const nameOf = (player: RoomPlayer | null | undefined): string =>
  player?.isRobot ? text(Number(player.name)) : (player?.name ?? '');

export const headOf = (player: RoomPlayer | null | undefined): { id?: number; url?: string } => ({
  id: player?.avatar,
  url: player?.avatarUrl,
});

export const isMe = (player: RoomPlayer | null | undefined): boolean =>
  !!player && player.dbid === GameModules.ActorModel.actorID;
