export { AnimTimeline } from './AnimTimeline';
export { MovieBaseObject } from './MovieBaseObject';
export { TrailRenderer } from './TrailRenderer';
