import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { SpineHelper } from '../../../ui/spine';
import { FishConst } from '../model/FishConst';
import { Escape } from '../rules';

const NAMES = Array.from({ length: 12 }, (_, i) => `a_${i + 1}`);

/** Duration of each rod animation in ms; 0 until a rod has loaded. All rods have the same durations. */
export const durations: Record<string, number> = Object.fromEntries(NAMES.map((name) => [name, 0]));

/** Reads the durations from the first rod in the tables. */
export async function measureRod(): Promise<void> {
  const [first] = records(GameModules.Config.FishRodConfig);
  if (durations.a_1 || !first) return;
  const rod = SpineHelper.createAsyncSpine(GameModules.FishingModel.getRodResById(first.id));
  await rod?.loadEnsure();
  if (rod) for (const name of NAMES) durations[name] = Math.ceil(1000 * rod.durationOf(name));
}

/** Calculates the number of waiting loops and the total length of a cast that ends in `left` ms. */
export function calWaitCount(left: number, escape: Escape, body: number): { waitCount: number; waitAllTime: number } {
  const names = FishConst.Fish_AnimConfig[body] ?? FishConst.Fish_AnimConfig[0];
  const ends = [names.scuess, names.konggan, names.fail][escape];
  const phases = escape === Escape.Empty ? [names.huigan, ends] : [names.huigan, ...names.have, ends];
  const fixed = phases.reduce((sum, name) => sum + durations[name], 0);
  const wait = durations[names.wait];
  // Animation lengths are unknown until a rod was measured: wait one loop and use the server's time.
  if (!wait) return { waitCount: 1, waitAllTime: Math.max(0, left) };
  const waitCount = Math.max(1, Math.ceil(Math.max(0, left - fixed) / wait));
  return { waitCount, waitAllTime: fixed + waitCount * wait };
}
