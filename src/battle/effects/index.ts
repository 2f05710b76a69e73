export { MapEffMgr } from './MapEffMgr';
