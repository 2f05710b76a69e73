export { HomelandMapRaid } from './HomelandMapRaid';
export { HomelandNpcMoveTeam } from './HomelandNpcMoveTeam';
export { HomelandPlayerHandler, HomelandPlayerMgr } from './HomelandPlayerMgr';
export { HomelandWorkerMoveTeam } from './HomelandWorkerMoveTeam';
