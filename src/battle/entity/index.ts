export { MapEntity } from './MapEntity';
