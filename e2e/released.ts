import { release } from '../tools/release';

/** Builds the release once for all journeys, unless `./test` has done so. They run at the same time, so none of them may replace its files. */
export default async (): Promise<void> => {
  process.env.OPEN_RELEASE ||= await release({ openToTools: true, subpackages: true });
};
