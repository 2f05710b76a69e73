export { MainTaskLayer } from './MainTaskLayer';
export { TaskList } from './TaskList';
export { TaskRow } from './TaskRow';
