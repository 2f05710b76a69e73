export { TaskList } from './TaskList';
export { TaskRow } from './TaskRow';
