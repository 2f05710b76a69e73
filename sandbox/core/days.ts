export { DAY, dayOf, startOfDay } from '../../src/core/dates/days';
