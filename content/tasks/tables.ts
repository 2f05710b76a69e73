import { systemRows, taskRows } from './story';

export const tables = { TaskConfig: taskRows, SystemConfig: systemRows };
