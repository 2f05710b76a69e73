import type { RequestId } from '../../net/protocol/messages';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { server } from '../modules/server';
import { tip } from '../text/words';

const open = (name: string) => (): void => {
  GameModules.ViewManager.open(registry.find(name));
};

/** `core` may not import `net` at run time, so the number is repeated here; the type checks it. */
const GM_LINE: typeof RequestId.gmLine = 100;

/** Console commands that the client runs itself. */
const LOCAL: Record<string, (argument: string | undefined) => void> = {
  guide: (id) => Number(id) && GameModules.GuideUtil?.Start(Number(id)),
  rewardTest: (count) => {
    const many = Number.parseInt(count ?? '', 10) || 1;
    const rewards = Array.from({ length: Math.max(0, many) }, (_, i) => ({ type: 0, id: 1, count: i + 1 }));
    GameModules.ViewManager.open(registry.get('GetRewardView'), rewards);
  },
  hideUI: (group) => registry.get('GMModel')?.onHideMainUI(Number.parseInt(group ?? '', 10)),
  mineEditor: open('MineEditorPanel'),
  battleEditor: open('EditorBattleView'),
  islandEditor: open('IslandMapEditorPanel'),
  islandCrowd: () => GameModules.IslandSceneModel?.pressureTest(),
  roleSpine: open('DisguiseFashionToolView'),
  tfBattle: open('TeamFightTestBattlePanel'),
  flappyManEditor: open('FlappyManEditorView'),
  valhallaMapEditor: open('ValhallaEditorTactical'),
};

/** Sends a line to the server. Returns the error message, or undefined on success. */
const askServer = (line: string): Promise<string | undefined> =>
  new Promise((resolve) => {
    const refused = (refusal?: { msg?: string }): void => {
      const why = refusal?.msg ?? '';
      if (why) tip(why);
      resolve(why || 'refused');
    };
    server.Rpc(GM_LINE, { cmd: line }, () => resolve(undefined), undefined, refused, resolve);
  });

/** Runs a line of the GM console. Unknown commands go to the server, which checks the account's permission. */
GameModules.gm = async (line) => {
  const [word, argument] = line.split(' ');
  if (!Object.hasOwn(LOCAL, word)) return askServer(line);
  LOCAL[word](argument);
  return undefined;
};
