export { AnimTimeline } from './AnimTimeline';
export { MarqueeLine } from './MarqueeLine';
export { MovieBaseObject } from './MovieBaseObject';
export { TrailRenderer } from './TrailRenderer';
