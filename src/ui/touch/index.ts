import './displayObject';

export { AutoReleaseBase } from './AutoReleaseBase';
export { CardDrag, type CardDragOptions, cellAt } from './CardDrag';
export { Joystick } from './Joystick';
export { repeatUpgrade } from './longPress';
