export { MapEntity as HomelandNpcEntity } from '../../../battle/entity/MapEntity';
export { HomelandMapRaid, HomelandNpcData } from './HomelandMapRaid';
export { HomelandNpcMoveTeam } from './HomelandNpcMoveTeam';
export { HomelandPlayerHandler, HomelandPlayerMgr } from './HomelandPlayerMgr';
export { HomelandWorkerMoveTeam } from './HomelandWorkerMoveTeam';
